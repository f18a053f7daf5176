/*
 * Describes which fields each strategy asks for, with their labels and first values. The table is
 * more than a layout: draftRules builds the initial texts from it, copies another bot's values by
 * it and goes through it whenever a pair or a price fills the form. A name that isn't listed for a
 * type is therefore dropped from that type's texts at the next such change.
 */
import type { TextKey } from '#/core/texts/i18n'
import type { BotType } from '#/features/bots/botRules'

/** The parameters that the user types, for all strategies, as the exchange names them. */
export type ParamName =
  | 'lowerPrice'
  | 'upperPrice'
  | 'gridCount'
  | 'perGridQuote'
  | 'leverage'
  | 'perBuyQuote'
  | 'intervalSeconds'
  | 'baseOrderQuote'
  | 'safetyOrderQuote'
  | 'maxSafetyOrders'
  | 'priceDeviationPct'
  | 'takeProfitPct'
  | 'totalQuote'
  | 'totalBaseQty'
  | 'sliceCount'
  | 'orderQuote'
  | 'orderBaseQty'

export interface BotField {
  /**
   * Serves as the key in the draft's texts and in the params that are sent. Listing a field here
   * doesn't send it: paramsOf and the checks name their fields themselves.
   */
  name: ParamName
  label: TextKey
  hint?: TextKey
  /**
   * Never used as a value: an empty field reads as an empty text. It may differ from the initial
   * one, as with totalQuote, which shows 1000 but starts with 200.
   */
  placeholder: string
  /**
   * Set for counts, seconds and leverage. checkDraft doesn't look at it, but reads counts with
   * readCount.
   */
  isWhole?: boolean
  /** What the field holds at first. */
  initial?: string
  /** Only asked for on this side. */
  side?: 'BUY' | 'SELL'
}

/**
 * Shared by both grid types, which differ only in the hint for the amount per grid. The two prices
 * have no initial text because they follow from the pair's price: 2.5 gives 2.25 and 2.75.
 */
const band = (perGridHint: TextKey): BotField[] => [
  { name: 'lowerPrice', label: 'bots.create.fieldLower', placeholder: '0' },
  { name: 'upperPrice', label: 'bots.create.fieldUpper', placeholder: '0' },
  {
    name: 'gridCount',
    label: 'bots.create.fieldGridCount',
    hint: 'bots.create.gridCountHint',
    placeholder: '10',
    isWhole: true,
    initial: '20',
  },
  {
    name: 'perGridQuote',
    label: 'bots.create.fieldPerGridQuote',
    hint: perGridHint,
    placeholder: '25',
    initial: '20',
  },
]

/** The fields of each type, in the order in which they stand on the screen. */
export const fieldsOf: Readonly<Record<BotType, readonly BotField[]>> = {
  SPOT_GRID: band('bots.create.perGridHint'),
  FUTURES_GRID: [
    ...band('bots.create.perGridMarginHint'),
    {
      name: 'leverage',
      label: 'bots.create.leverage',
      hint: 'bots.create.leverageHint',
      placeholder: '3',
      isWhole: true,
      initial: '3',
    },
  ],
  RECURRING_BUY: [
    {
      name: 'perBuyQuote',
      label: 'bots.create.perBuy',
      hint: 'bots.create.perBuyHint',
      placeholder: '20',
      initial: '20',
    },
    {
      name: 'intervalSeconds',
      label: 'bots.create.interval',
      hint: 'bots.create.intervalHint',
      placeholder: '86400',
      isWhole: true,
      initial: '86400',
    },
  ],
  DCA: [
    { name: 'baseOrderQuote', label: 'bots.create.baseOrder', placeholder: '50', initial: '50' },
    { name: 'safetyOrderQuote', label: 'bots.create.safetyOrder', placeholder: '50', initial: '50' },
    { name: 'priceDeviationPct', label: 'bots.create.deviation', placeholder: '2', initial: '2' },
    { name: 'takeProfitPct', label: 'bots.create.takeProfit', placeholder: '1.5', initial: '1.5' },
    {
      name: 'maxSafetyOrders',
      label: 'bots.create.maxSafety',
      hint: 'bots.create.maxSafetyHint',
      placeholder: '3',
      isWhole: true,
      initial: '3',
    },
  ],
  TWAP: [
    {
      name: 'totalQuote',
      label: 'bots.create.totalQuote',
      hint: 'bots.create.totalQuoteHint',
      placeholder: '1000',
      initial: '200',
      side: 'BUY',
    },
    {
      name: 'totalBaseQty',
      label: 'bots.create.totalBase',
      hint: 'bots.create.totalBaseHint',
      placeholder: '0.5',
      side: 'SELL',
    },
    { name: 'sliceCount', label: 'bots.create.slices', placeholder: '10', isWhole: true, initial: '10' },
    {
      name: 'intervalSeconds',
      label: 'bots.create.interval',
      placeholder: '60',
      isWhole: true,
      initial: '300',
    },
  ],
  SIGNAL: [
    {
      name: 'orderQuote',
      label: 'bots.create.orderQuote',
      hint: 'bots.create.orderQuoteHint',
      placeholder: '50',
      initial: '50',
    },
    {
      name: 'orderBaseQty',
      label: 'bots.create.orderBase',
      hint: 'bots.create.orderBaseHint',
      placeholder: '0.001',
    },
  ],
}
