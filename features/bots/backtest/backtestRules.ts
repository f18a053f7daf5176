import { exactNumber } from '#/core/answers/readAnswer'
import { positive } from '#/core/format/amount'
import { fmtCoins } from '#/core/format/numbers'
import { sanitizeNum } from '#/core/format/text'
import type { TextKey } from '#/core/texts/i18n'
import type { BacktestableType } from '#/features/bots/botRules'

export type SampleShape = 'trend' | 'sideways' | 'volatile'

/** What the fields of all types hold at first, by the exchange's own names. */
export const initialFields = {
  intervalSteps: '5',
  perBuyQuote: '50',
  lowerPrice: '',
  upperPrice: '',
  gridCount: '10',
  perGridQuote: '25',
  baseOrderQuote: '100',
  safetyOrderQuote: '100',
  maxSafetyOrders: '3',
  priceDeviationPct: '2',
  takeProfitPct: '3',
}
export type FieldName = keyof typeof initialFields

interface Param {
  name: FieldName
  label: TextKey
  /** When left out, what the field holds at first. */
  placeholder?: string
  isWhole?: boolean
}

/** The parameters of each type in the order in which they are sent; the screen shows them in these rows. */
export const paramsOf: Record<BacktestableType, readonly (readonly Param[])[]> = {
  RECURRING_BUY: [
    [
      { name: 'intervalSteps', label: 'bots.backtest.intervalSteps', isWhole: true },
      { name: 'perBuyQuote', label: 'bots.backtest.perBuyQuote' },
    ],
  ],
  SPOT_GRID: [
    [
      { name: 'lowerPrice', label: 'bots.create.fieldLower', placeholder: '90' },
      { name: 'upperPrice', label: 'bots.create.fieldUpper', placeholder: '110' },
    ],
    [
      { name: 'gridCount', label: 'bots.create.fieldGridCount', isWhole: true },
      { name: 'perGridQuote', label: 'bots.create.fieldPerGridQuote' },
    ],
  ],
  DCA: [
    [
      { name: 'baseOrderQuote', label: 'bots.backtest.baseOrderQuote' },
      { name: 'safetyOrderQuote', label: 'bots.backtest.safetyOrderQuote' },
    ],
    [
      { name: 'maxSafetyOrders', label: 'bots.backtest.maxSafetyOrders', isWhole: true },
      { name: 'priceDeviationPct', label: 'bots.backtest.priceDeviationPct' },
      { name: 'takeProfitPct', label: 'bots.backtest.takeProfitPct' },
    ],
  ],
}

const namesOf = (type: BacktestableType) => paramsOf[type].flat().map(({ name }) => name)

export const buildBacktestParams = (type: BacktestableType, fields: Record<FieldName, string>): string =>
  JSON.stringify(Object.fromEntries(namesOf(type).map((name) => [name, sanitizeNum(fields[name])])))

/** A hundred made-up prices, to try things out with. */
export function sampleSeries(shape: SampleShape): number[] {
  return Array.from({ length: 100 }, (_, at) => {
    const wave = Math.sin(at / 6)
    const jump = at % 7 !== 0 ? 0 : at % 14 === 0 ? -9 : 9
    const price = {
      trend: 100 + 0.6 * at + 3 * wave,
      sideways: 100 + 5 * wave,
      volatile: 100 + 12 * wave + jump,
    }[shape]
    return Math.max(1, Math.round(price * 100) / 100)
  })
}

/** The price series to send: the text of the field, unchecked, or the sample while it is empty. */
export const seriesText = (custom: string, shape: SampleShape): string =>
  custom.trim() || JSON.stringify(sampleSeries(shape))

export interface BacktestForm {
  type: BacktestableType
  symbol: string
  startingQuote: string
  feeRate: string
  fields: Record<FieldName, string>
}

/** Every number that a run would send, besides the price series, as it was typed. */
export const typedNumbers = ({ type, startingQuote, feeRate, fields }: BacktestForm): string[] => [
  startingQuote,
  feeRate,
  ...namesOf(type).map((name) => fields[name]),
]

/** The key of the text that says what is wrong with the form. The exchange checks the rest. */
export function checkBacktest({ type, symbol, startingQuote, fields }: BacktestForm): TextKey | undefined {
  if (symbol.trim() === '') return 'bots.errors.symbolRequired'
  if (!positive(startingQuote)) return 'bots.backtest.startingQuoteRequired'
  const [lower, upper] = [positive(fields.lowerPrice), positive(fields.upperPrice)]
  if (type === 'SPOT_GRID' && !(lower && upper?.gt(lower))) return 'bots.errors.bandRequired'
  return undefined
}

const MISSING = '--'

/** A fraction as a signed percentage: 0.0523 is +5.23%. */
export function signedPercent(value: unknown): string {
  const share = exactNumber(value)
  return share === undefined ? MISSING : `${share >= 0 ? '+' : ''}${(share * 100).toFixed(2)}%`
}
export function winRateText(value: unknown): string {
  const share = exactNumber(value)
  return share === undefined ? MISSING : `${(share * 100).toFixed(1)}%`
}
export const amountText = (value: unknown): string => fmtCoins(exactNumber(value), 2)
export const countText = (value: unknown): string => String(exactNumber(value) ?? MISSING)

/** The values of an equity curve that can be drawn. */
export const readCurve = (value: unknown): number[] =>
  Array.isArray(value) ? value.map((entry) => Number(entry ?? 0)).filter(Number.isFinite) : []
