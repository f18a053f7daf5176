import { asRecord, parseJson, readText } from '#/core/answers/readAnswer'
import { asSent } from '#/core/format/amount'
import { asCoin, BOT_TYPES, type BotType, type CreateBotFields } from '#/features/bots/botRules'
import type { GridSuggestion, SpacingMode } from '#/features/bots/grid/gridRules'
import { coinsOf, priceDecimals, seedNum } from '#/features/bots/pairs/pairRules'
import { fieldsOf, type ParamName } from './fields'

export type Side = 'BUY' | 'SELL'
/** Each type keeps its own texts, also while another one is chosen. */
type Texts = Readonly<Record<BotType, Readonly<Partial<Record<ParamName, string>>>>>

/** The form of a new bot: what the user has typed and chosen. */
export interface BotDraft {
  type: BotType
  /** BTC/USDT; empty until one is chosen. */
  pair: string
  base: string
  quote: string
  texts: Texts
  spacing: SpacingMode
  side: Side
  limitCoin: string
  limit: string
  acknowledged: boolean
  /** The pair whose price has filled the fields. */
  seededFor: string
  /** The form began with another bot's values. */
  isCopy: boolean
  /** Where a suggested band comes from, or why there is none. */
  suggestion: string
}

const initialTexts = Object.fromEntries(
  BOT_TYPES.map((type) => [
    type,
    Object.fromEntries(fieldsOf[type].map(({ name, initial = '' }) => [name, initial])),
  ]),
) as Texts

export const emptyDraft: BotDraft = {
  type: 'SPOT_GRID',
  pair: '',
  base: '',
  quote: 'USDT',
  texts: initialTexts,
  spacing: 'ARITHMETIC',
  side: 'BUY',
  limitCoin: 'USDT',
  limit: '',
  acknowledged: false,
  seededFor: '',
  isCopy: false,
  suggestion: '',
}

export const textOf = (draft: BotDraft, name: ParamName, type = draft.type): string =>
  draft.texts[type][name] ?? ''

export const withTexts = (
  draft: BotDraft,
  type: BotType,
  texts: Partial<Record<ParamName, string>>,
): BotDraft => ({ ...draft, texts: { ...draft.texts, [type]: { ...draft.texts[type], ...texts } } })

/** Texts for the fields that depend on the price; empty ones for a price of 0. */
function textsAt(price: number): Partial<Record<ParamName, string>> {
  const decimals = priceDecimals(price)
  return {
    lowerPrice: seedNum(price * 0.9, decimals),
    upperPrice: seedNum(price * 1.1, decimals),
    totalBaseQty: seedNum(200 / price, 8),
    orderBaseQty: seedNum(50 / price, 8),
  }
}

function changeTexts(draft: BotDraft, change: (name: ParamName, text: string) => string): BotDraft {
  const changed = BOT_TYPES.map((type) => [
    type,
    Object.fromEntries(fieldsOf[type].map(({ name }) => [name, change(name, textOf(draft, name, type))])),
  ])
  return { ...draft, texts: Object.fromEntries(changed) as Texts }
}

export function choosePair(draft: BotDraft, pair: string): BotDraft {
  const { base, quote } = coinsOf(pair)
  const next = { ...draft, pair, base, quote, limitCoin: quote }
  if (pair === draft.pair) return next
  const unpriced = textsAt(0)
  return { ...changeTexts(next, (name, text) => unpriced[name] ?? text), seededFor: '', suggestion: '' }
}

/** Fills what depends on the price, once for each pair that is chosen. What was typed before the price came stays. */
export function seeded(draft: BotDraft, price: number): BotDraft {
  const seeds = textsAt(price)
  return { ...changeTexts(draft, (name, text) => text || (seeds[name] ?? '')), seededFor: draft.pair }
}

export function withSuggestion(draft: BotDraft, type: BotType, found: GridSuggestion): BotDraft {
  const decimals = priceDecimals(found.upperPrice)
  return withTexts(draft, type, {
    lowerPrice: seedNum(found.lowerPrice, decimals),
    upperPrice: seedNum(found.upperPrice, decimals),
    gridCount: String(found.gridCount),
  })
}

export interface DraftAddress {
  type?: string | string[]
  symbol?: string | string[]
  /** The parameters of another bot, as JSON. */
  clone?: string | string[]
}

/** The form as the screen's URL asks for it: empty, or a copy of another bot. What can't be read is left out. */
export function draftFrom({ type, symbol, clone }: DraftAddress): BotDraft {
  const known = BOT_TYPES.find((one) => one === type)
  const isStrange = typeof type === 'string' && type !== '' && !known
  let draft = {
    ...emptyDraft,
    type: isStrange ? BOT_TYPES[0] : (known ?? emptyDraft.type),
    isCopy: Boolean(clone),
  }
  if (typeof symbol === 'string' && symbol !== '')
    // Counts as filled: the band is the other bot's, whatever the price is now.
    draft = { ...choosePair(draft, symbol), seededFor: symbol }
  const params = asRecord(typeof clone === 'string' ? parseJson(clone) : undefined)
  for (const one of BOT_TYPES)
    for (const { name } of fieldsOf[one]) {
      const text = readText(params[name])
      if (text !== '') draft = withTexts(draft, one, { [name]: text })
    }
  if (params.gridSpacingMode === 'GEOMETRIC') draft.spacing = 'GEOMETRIC'
  if (params.side === 'SELL') draft.side = 'SELL'
  return draft
}

/** The parameters of the bot as the exchange names them, all of them texts. */
function paramsOf(draft: BotDraft): Record<string, string> {
  const { type, side } = draft
  const read = (...names: ParamName[]) =>
    Object.fromEntries(names.map((name) => [name, asSent(textOf(draft, name))]))
  const filled = (...names: ParamName[]) =>
    Object.fromEntries(Object.entries(read(...names)).filter(([, text]) => text !== ''))
  const grid = ['lowerPrice', 'upperPrice', 'gridCount', 'perGridQuote'] as const
  const spacing = draft.spacing === 'GEOMETRIC' && { gridSpacingMode: draft.spacing }
  switch (type) {
    case 'SPOT_GRID':
      return { ...filled(...grid), ...spacing }
    case 'FUTURES_GRID':
      return { ...read(...grid), ...filled('leverage'), ...spacing }
    case 'RECURRING_BUY':
      return filled('perBuyQuote', 'intervalSeconds')
    case 'DCA':
      return filled(
        'baseOrderQuote',
        'safetyOrderQuote',
        'maxSafetyOrders',
        'priceDeviationPct',
        'takeProfitPct',
      )
    case 'TWAP':
      return {
        side,
        ...read('sliceCount', 'intervalSeconds', side === 'BUY' ? 'totalQuote' : 'totalBaseQty'),
      }
    case 'SIGNAL':
      return filled('orderQuote', 'orderBaseQty')
  }
}

export const isGrid = (type: BotType): type is 'SPOT_GRID' | 'FUTURES_GRID' =>
  type === 'SPOT_GRID' || type === 'FUTURES_GRID'

export const createFieldsOf = (draft: BotDraft): CreateBotFields => ({
  type: draft.type,
  symbol: asCoin(draft.pair),
  baseCoin: asCoin(draft.base) || undefined,
  quoteCoin: asCoin(draft.quote) || undefined,
  params: JSON.stringify(paramsOf(draft)),
})

export const limitOf = ({ limitCoin, limit }: BotDraft) => ({
  reserveCoin: asCoin(limitCoin),
  reserveAmount: asSent(limit),
})
