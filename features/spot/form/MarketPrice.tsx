/*
 * Shows a pair's latest close followed by its quote coin, or '--' while no close above zero is
 * known.
 */
import { fmtPrice } from '#/core/format/numbers'
import { MarketPriceBox } from '#/core/ui/MarketPriceBox'
import { usePair } from '#/market-data/spotPrices'

export function MarketPrice({ symbol, label }: { symbol: string; label: string }) {
  const quote = symbol.split('/')[1] ?? ''
  // The selector returns finished text, so zero and negative closes become '--' here, while the
  // fallback below covers a pair without a value.
  const price = usePair(symbol, (pair) => (pair.close > 0 ? `${fmtPrice(pair.close)} ${quote}` : '--'))
  return <MarketPriceBox label={label} price={price ?? '--'} />
}
