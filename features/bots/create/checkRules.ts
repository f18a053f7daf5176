/*
 * Finds what keeps a draft from becoming a bot, or from being started at once, and returns only
 * the first problem, or undefined when there is none. checkDraft goes from the pair to the fields
 * of the chosen type, then to the smallest order and last to the accepted risks. checkLimit is a
 * separate question about the spending limit. Both read the typed texts anew and change nothing in
 * the draft.
 */
import Big from 'big.js'
import { plain, positive } from '#/core/format/amount'
import type { TextIn } from '#/core/texts/i18n'
import { breakEvenOf, readCount, readGrid, type TypedGrid } from '#/features/bots/grid/gridRules'
import { isInDollars } from '#/features/bots/pairs/pairRules'
import { isGrid, textOf, type BotDraft } from './draftRules'
import type { ParamName } from './fields'

type ErrorName = TextIn<'bots.errors'>
export interface DraftProblem {
  text: ErrorName
  values?: Record<string, string>
}

/** The first thing that keeps this bot from being made. `least` is the smallest order of its pair. */
export function checkDraft(draft: BotDraft, least = 0): DraftProblem | undefined {
  if (draft.pair.trim() === '') return { text: 'symbolRequired' }
  // The order matters: checkMinimum passes over amounts that it can't read, because checkParams
  // has reported the required ones before.
  const problem = checkParams(draft) ?? checkMinimum(draft, least)
  if (problem) return problem
  return draft.acknowledged ? undefined : { text: 'risksRequired' }
}

export const typedGridOf = (draft: BotDraft): TypedGrid => ({
  lowerPrice: textOf(draft, 'lowerPrice'),
  upperPrice: textOf(draft, 'upperPrice'),
  gridCount: textOf(draft, 'gridCount'),
})

function checkParams(draft: BotDraft): DraftProblem | undefined {
  const { type, side } = draft
  const amount = (field: ParamName, text: ErrorName) =>
    positive(textOf(draft, field)) ? undefined : { text }
  // Asks for "at least" instead of refusing "less than", so that a NaN would be refused, too.
  const count = (field: ParamName, least: number, text: ErrorName) =>
    readCount(textOf(draft, field)) >= least ? undefined : { text }
  switch (type) {
    case 'SPOT_GRID':
    case 'FUTURES_GRID': {
      const typed = typedGridOf(draft)
      // The count is replaced by 2 here, so that a bad count isn't reported as a bad band. It gets
      // its own check on the next line.
      if (!readGrid({ ...typed, gridCount: '2' })) return { text: 'bandRequired' }
      const problem = count('gridCount', 2, 'gridCountRequired') ?? amount('perGridQuote', 'perGridRequired')
      // Only a spot grid goes on to the fee check. Between 2.25 and 2.75, 150 grids are refused
      // for it with stepBelowFee, but accepted for a futures grid.
      if (problem || type === 'FUTURES_GRID') return problem
      return breakEvenOf(typed).kind === 'warn' ? { text: 'stepBelowFee' } : undefined
    }
    case 'RECURRING_BUY':
      return amount('perBuyQuote', 'perBuyRequired') ?? count('intervalSeconds', 1, 'intervalRequired')
    // maxSafetyOrders isn't asked for: when it is empty, paramsOf leaves it out.
    case 'DCA':
      return (
        amount('baseOrderQuote', 'baseOrderRequired') ??
        amount('safetyOrderQuote', 'safetyOrderRequired') ??
        amount('priceDeviationPct', 'deviationRequired') ??
        amount('takeProfitPct', 'takeProfitRequired')
      )
    // Only the total of the chosen side counts, as paramsOf sends no other.
    case 'TWAP':
      return (
        count('sliceCount', 2, 'slicesRequired') ??
        count('intervalSeconds', 1, 'intervalRequired') ??
        (side === 'BUY'
          ? amount('totalQuote', 'totalQuoteRequired')
          : amount('totalBaseQty', 'totalBaseRequired'))
      )
    // One of the two sizes is enough, in the quote coin or in the base coin.
    case 'SIGNAL': {
      const isEmpty = (name: ParamName) => textOf(draft, name).trim() === ''
      return isEmpty('orderQuote') && isEmpty('orderBaseQty') ? { text: 'orderSizeRequired' } : undefined
    }
  }
}

/** The field that holds the size of one order in the quote coin. */
const orderSizes = {
  SPOT_GRID: 'perGridQuote',
  FUTURES_GRID: 'perGridQuote',
  RECURRING_BUY: 'perBuyQuote',
  DCA: 'baseOrderQuote',
  SIGNAL: 'orderQuote',
} as const

/** A hundredth of a bitcoin is a lot of money: only dollars are rounded to cents. */
const writeSum = ({ pair }: BotDraft, sum: Big, rounding: Big.RoundingMode): string =>
  isInDollars(pair) ? sum.toFixed(2, rounding) : plain(sum.round(8, rounding))

function checkMinimum(draft: BotDraft, least: number): DraftProblem | undefined {
  // A least of 0, the default of checkDraft, turns this check off.
  if (!(least > 0)) return undefined
  const { type, side, quote } = draft
  const smallest = { min: plain(least), coin: quote || 'USDT' }
  if (type === 'TWAP') {
    const slices = readCount(textOf(draft, 'sliceCount'))
    const total = side === 'BUY' ? positive(textOf(draft, 'totalQuote')) : undefined
    // The total has to cover the smallest order once per slice: with 10 slices and a least of 15,
    // 149.99 is refused and 150 passes. A sale has no total in the quote coin, so it isn't
    // compared.
    const need = new Big(least).times(slices)
    if (!total || total.gte(need)) return undefined
    // Rounded up, so that the total named in the message is accepted: 3 slices of at least 1.001
    // dollars need 3.003, which is written as 3.01.
    const values = { ...smallest, slices: String(slices), need: writeSum(draft, need, Big.roundUp) }
    return { text: 'sliceBelowMinimum', values }
  }
  return positive(textOf(draft, orderSizes[type]))?.lt(least)
    ? { text: 'belowMinimum', values: smallest }
    : undefined
}

/** What keeps a bot from being started at once: every type but a signal bot needs a spending limit for that. */
export function checkLimit(draft: BotDraft): DraftProblem | undefined {
  const { type, limitCoin, limit, quote } = draft
  if (type === 'SIGNAL') return undefined
  const most = positive(limit)
  if (!most || limitCoin.trim() === '') return { text: 'reserveRequired' }
  // A limit can only be compared with the grid's cost in the same coin, whatever its case or the
  // spaces around it.
  if (!isGrid(type) || limitCoin.trim().toUpperCase() !== quote.trim().toUpperCase()) return undefined

  const grids = readCount(textOf(draft, 'gridCount'))
  const perGrid = positive(textOf(draft, 'perGridQuote'))
  const typed = type === 'FUTURES_GRID' ? positive(textOf(draft, 'leverage')) : undefined
  // Leverage multiplies what the limit can pay for; a missing one, or one up to 1, counts as 1. A
  // limit of 100 with leverage 3 carries 300, so 20 grids may take 15 each.
  const buyingPower = most.times(typed?.gt(1) ? typed : 1)
  // Missing amounts are left to checkDraft. A cost that equals the buying power exactly is still
  // accepted.
  if (!perGrid || !(grids > 0) || perGrid.times(grids).lte(buyingPower)) return undefined
  // Rounded down, or the amount that the message names would be refused, too.
  const max = writeSum(draft, buyingPower.div(grids), Big.roundDown)
  return { text: 'perGridExceedsReserve', values: { max, coin: quote } }
}
