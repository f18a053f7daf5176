import { fmtPrice } from '#/core/format/numbers'
import { FormFigure, type FormFigureProps } from '#/core/order-form/FormFigure'
import { MarketPriceBox } from '#/core/order-form/MarketPriceBox'
import { useContractMark } from './futures/useFuturesStream'
import { usePair } from './spotPrices'

interface LiveFigureProps extends Omit<FormFigureProps, 'value'> {
  symbol: string
  /** Gets the price; 0 or NaN while it is not known. */
  read: (price: number) => string
}

/** A figure that is worked out anew with the last price of a spot pair, and drawn again only when its text changes. */
export function LiveFigure({ symbol, read, ...figure }: LiveFigureProps) {
  return <FormFigure {...figure} value={usePair(symbol, (pair) => read(pair.close)) ?? read(0)} />
}

/** Like `LiveFigure`, with the mark price of a futures contract. */
export function ContractFigure({ symbol, read, ...figure }: LiveFigureProps) {
  return <FormFigure {...figure} value={useContractMark(symbol, read)} />
}

/** A spot pair's current price, in the place where a limit order has its price field. */
export function MarketPrice({ symbol, label }: { symbol: string; label: string }) {
  const quote = symbol.split('/')[1] ?? ''
  const price = usePair(symbol, (pair) => (pair.close > 0 ? `${fmtPrice(pair.close)} ${quote}` : '--'))
  return <MarketPriceBox label={label} price={price ?? '--'} />
}
