import Big from 'big.js'
import { asRecord, exactNumber, firstPresent, readText } from '#/core/answers/readAnswer'
import { reader } from '#/core/answers/rowReader'
import { plain } from '#/core/format/amount'
import { fmtPrice } from '#/core/format/numbers'

export const MAX_DP = 8

const fixed = (value: number, decimals: number) =>
  new Big(value).round(decimals, Big.roundHalfUp).toFixed(decimals)

/** How many coins a coin-margined order stands for. */
export function coinMCoinQty(contracts: unknown, faceValue: unknown, price: unknown): number | undefined {
  const [count = 0, face = 0, at = 0] = [contracts, faceValue, price].map(exactNumber)
  return count > 0 && face > 0 && at > 0 ? (count * face) / at : undefined
}

export const formatCoinQty = (quantity: number): string => plain(fixed(quantity, 8))

/** A profit with its sign. One that is too small for its decimals gets more of them, never "0". */
export function formatPnl(value: unknown, decimals: number): { text: string; sign: 1 | -1 | 0 } {
  const profit = typeof value === 'number' ? value : parseFloat(readText(value))
  if (!Number.isFinite(profit)) return { text: '--', sign: 0 }
  if (profit === 0) return { text: '0', sign: 0 }
  const sign = profit > 0 ? 1 : -1
  const written = [decimals, MAX_DP].map((places) => fixed(Math.abs(profit), places))
  const visible = written.find((digits) => /[1-9]/.test(digits)) ?? '<0.00000001'
  return { text: (sign > 0 ? '+' : '-') + visible, sign }
}

/** Profit in a coin needs more decimals than profit in dollars. */
export const futuresPnlDp = (inverse: boolean, decimals = 4): number => (inverse ? MAX_DP : decimals)

export interface SpotFee {
  feeShown: number | undefined
  feeCoin: string
}

export function resolveMobileSpotFeeShown(row: unknown): SpotFee {
  const record = asRecord(row)
  const read = reader(row)
  const name = (...names: string[]) => read.coin(...names).trim()
  /** Some rows have the whole pair where a coin belongs. */
  const coin = (...names: string[]) => (name(...names).includes('/') ? '' : name(...names))
  const pair = [name('symbol', 'pair'), name('coinSymbol', 'coin_symbol')].find((one) => one.includes('/'))
  const [pairBase = '', pairQuote = ''] = pair?.split('/') ?? []
  const base = coin('coinSymbol', 'coin_symbol') || pairBase
  // The exchange calls the quote coin the base symbol.
  const quote = coin('baseSymbol', 'base_symbol') || pairQuote || 'USDT'
  const isSale = ['1', 'SELL'].includes(name('direction', 'side'))
  return {
    feeCoin:
      coin('feeShownCoin', 'fee_shown_coin', 'feeCoin', 'feeSymbol') || (isSale && base ? base : quote),
    feeShown: readFee(record),
  }
}

function readFee(record: Record<string, unknown>): number | undefined {
  if (!('feeShown' in record) && !('fee_shown' in record))
    return Math.max(0, exactNumber(firstPresent(record, 'fee', 'tradeFee')) ?? 0)
  // An empty `feeShown` means that the exchange does not know the fee, which is not the same as none.
  const shown = exactNumber('feeShown' in record ? record.feeShown : record.fee_shown)
  return shown !== undefined && shown >= 0 ? shown : undefined
}

export function formatMobileSpotFee(amount: number | undefined, coin: string): string {
  if (amount === undefined) return '--'
  const name = coin.trim().toUpperCase()
  const figure = amount > 0 && Number.isFinite(amount) ? feeFigure(amount) : '0'
  return name ? `${figure} ${name}` : figure
}

/** Six decimals at least; beyond them, no zeros at the end. */
const feeFigure = (amount: number): string =>
  fmtPrice(amount, amount < 1e-8 ? 12 : 8).replace(/(\.\d{6}\d*?)0+$/, '$1')
