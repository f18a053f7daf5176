import { useForexMarkets } from './forexQueries'
import { fmtFx } from './forexRules'

/** Writes prices with the decimals of their own instrument. */
export function usePriceText(symbol: string): (price: number | undefined) => string {
  const digits = useForexMarkets()?.find((market) => market.symbol === symbol)?.digits
  // Nothing is priced at 0: such a price could not be read.
  return (price) => fmtFx(price || undefined, digits)
}
