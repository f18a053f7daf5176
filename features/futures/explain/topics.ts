/** What one figure of the futures tab means. These texts are English in every language. */
export interface MetricTopic {
  /**
   * Heading of the sheet. It may differ from the label beside the figure, which is translated
   * while this is not.
   */
  title: string
  /**
   * Stands beside the badge, and may shrink there when the line is too narrow for both.
   */
  subtitle: string
  /**
   * One or two words for the small coloured tag, which has no style for long text.
   */
  badge: string
  /**
   * Required, because it is the one part of the body that is drawn for every topic.
   */
  description: string
  /**
   * Leave it out where nothing is calculated, as order_price does. The modal tests for undefined
   * only, so an empty text would still open a box with nothing in it. A line break separates the
   * cases of long and short. With an entry of 100, a mark price of 110 and a size of 2, the
   * floating_pnl formula gives +20 for a long and −20 for a short.
   */
  formula?: string
  /**
   * Optional under the same rule as the formula: open_price and close_price have neither, so their
   * sheets show just the description and the button.
   */
  tips?: string
}

/**
 * The keys are the ids by which other code asks for a topic, so renaming one means changing its
 * callers too. "satisfies" checks every entry against MetricTopic and still keeps the exact keys;
 * a Record<string, MetricTopic> annotation would turn them into plain strings, and a misspelt id
 * would compile. Liquidation has three entries because the figure differs: the price of one
 * position, the price at which the whole cross account goes, and the case where account equity
 * can't be read. The caller has to choose among them.
 */
const texts = {
  floating_pnl: {
    badge: 'PnL',
    subtitle: 'Floating Profit & Loss',
    title: 'Floating PNL (Unrealized)',
    formula:
      '• Long: (Mark Price - Avg. Entry Price) × Size\n• Short: (Avg. Entry Price - Mark Price) × Size',
    description: 'What you would gain or lose if this position were closed now, at the mark price.',
    tips: 'The mark price is used instead of the last trade, so that a sudden wick does not liquidate you. What you really earn is decided by the price at which the position closes.',
  },
  size: {
    badge: 'Size',
    subtitle: 'Contract Value / Quantity',
    title: 'Position Size',
    formula: 'Size = Contract Quantity × Mark Price',
    description:
      'How much you have in the market: the value of the position, or its number of contracts. For USDT-M it is the quantity times the mark price, in USDT.',
    tips: 'A larger size means more exposure to every price move, and needs more maintenance margin.',
  },
  margin: {
    badge: 'Collateral',
    subtitle: 'Allocated Collateral',
    title: 'Position Margin',
    formula: '• Initial Margin = Position Size / Leverage\n• Total Margin = Initial Margin + Added Margin',
    description: 'The money that backs this position at its leverage.',
    tips: 'In isolated mode you can put in more with the Add button. That moves the liquidation price further away.',
  },
  margin_ratio: {
    badge: 'Risk Metric',
    subtitle: 'Liquidation Risk Indicator',
    title: 'Margin Ratio',
    formula: 'Margin Ratio = Maintenance Margin / Margin Balance × 100%',
    description: 'How close the position is to being closed by force, which happens at 100%.',
    tips: 'The lower, the safer. Keep it low by adding margin, or limit what you can lose with a stop-loss.',
  },
  avg_price: {
    badge: 'Entry',
    subtitle: 'Volume-Weighted Average Price',
    title: 'Avg. Entry Price',
    formula: 'Avg. Price = Total Executed Notional / Total Filled Size',
    description:
      'The average price of all fills that opened or increased this position, each weighted by its size.',
    tips: 'Adding to a position moves this price towards the price of the new fill, and with it the point at which you break even.',
  },
  mark_price: {
    badge: 'Fair Value',
    subtitle: 'Benchmark Fair Price',
    title: 'Mark Price',
    formula: 'Mark Price = Spot Index Price × (1 + Funding Basis)',
    description: 'A fair price for the contract, built from spot index prices and a funding basis.',
    tips: 'It decides your unrealized PnL and when a position is liquidated, and is harder to manipulate than the last traded price.',
  },
  liq_price: {
    badge: 'Warning',
    subtitle: 'Forced Close Threshold',
    title: 'Liquidation Price',
    formula: 'Triggered when: Margin Balance ≤ Maintenance Margin',
    description:
      'The estimated mark price at which the margin ratio reaches 100% and the position is taken over for liquidation.',
    tips: 'Adding margin to an isolated position, or using less leverage, moves this price further away.',
  },
  liq_price_cross: {
    badge: 'Cross',
    subtitle: 'Cross-Margin Account Threshold',
    title: 'Liq. price (account)',
    formula: 'Triggered when: Cross Account Equity ≤ Total Maintenance Margin',
    description:
      'The price of this symbol at which your whole cross account would be liquidated, if your other positions stayed at their current prices.',
    tips: 'More collateral in the account, or less cross exposure, moves this price further away.',
  },
  liq_price_unavailable: {
    badge: 'Cross',
    subtitle: 'Cross-Margin Account Level',
    title: 'Liquidation Price Unavailable',
    formula: 'Account equity read temporarily unavailable',
    description:
      'The liquidation price of your cross account cannot be worked out at the moment, so none is shown.',
    tips: 'The stored figure of an isolated position does not apply to a cross position and is hidden, so that it cannot mislead you.',
  },
  realized_pnl: {
    badge: 'Settled',
    subtitle: 'Settled Profit & Loss',
    title: 'Realized PNL',
    formula: 'Realized PNL = Closed PNL - Trading Fees - Funding Fees',
    description:
      'The profit or loss already booked from closed parts of this position, after trading and funding fees.',
    tips: 'It has been settled into your available balance, and later price moves no longer change it.',
  },
  order_price: {
    badge: 'Order',
    subtitle: 'Target Execution Price',
    title: 'Order Price',
    description: 'The price that a limit or stop order waits for.',
    tips: 'A limit order fills at this price or a better one. A market order fills at once at the best available price.',
  },
  order_amount: {
    badge: 'Quantity',
    subtitle: 'Order Quantity / Size',
    title: 'Order Amount',
    description: 'The quantity committed to this pending order.',
    tips: 'Each partial fill reduces the volume that is still waiting.',
  },
  order_margin: {
    badge: 'Margin',
    subtitle: 'Frozen Collateral',
    title: 'Order Margin',
    description: 'The margin frozen from your available futures balance while this order waits.',
    tips: 'When you cancel the order, it returns to your available balance at once.',
  },
  open_price: {
    badge: 'History',
    subtitle: 'Historical Entry Price',
    title: 'Open Price',
    description: 'The price at which this position or order was opened.',
  },
  close_price: {
    badge: 'History',
    subtitle: 'Historical Exit Price',
    title: 'Close Price',
    description: 'The price at which this position was closed, liquidated or settled.',
  },
} satisfies Record<string, MetricTopic>

/**
 * Derived from the keys, so a new entry above is a valid id at once and there is no second list to
 * maintain.
 */
export type TopicId = keyof typeof texts
/**
 * The same object under a wider type. In the type of texts, open_price has no formula property at
 * all, so reading formula from an entry with an unknown id would not compile. Here each entry is a
 * MetricTopic, whose formula and tips may be undefined. The Record over TopicId also means that a
 * lookup with a valid id needs no check for a missing entry.
 */
export const topics: Record<TopicId, MetricTopic> = texts
