/** Positions, open orders and history, below the order form. The tab's selected pair comes from `useFuturesTab`. */
export function PositionsPanel() {
  return null
}
