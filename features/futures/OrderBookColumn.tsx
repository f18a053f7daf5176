/*
 * Feeds the depth ladder of the futures tab from live streams. The tab's pair is turned into a
 * stream symbol, under which book, last price, change and mark are read, while the coin names come
 * from the pair itself. A tapped price goes into the order draft as plain text, unless the
 * contract is inverse.
 */
import { plain } from '#/core/format/amount'
import { changeDraft } from '#/features/futures/form/draft'
import { useContractBook, useContractMark, useContractTicker } from '#/market-data/futures/useFuturesStream'
import { DepthLadder } from '#/market-data/OrderBookLadder'
import { isInverse } from './rules/contracts'
import { baseOf, quoteOf, streamSymbol } from './rules/pairs'
import { useTabContract } from './tabQueries'
import { useFuturesTab } from './tabState'

/** Coin-margined contracts show the book of their coin against USDT; a tap on its prices fills in nothing. */
export function OrderBookColumn() {
  const pair = useFuturesTab((tab) => tab.pair)
  const inverse = isInverse(useTabContract())
  const symbol = streamSymbol(pair)
  const depth = useContractBook(symbol)
  const close = useContractTicker(symbol, (ticker) => ticker?.close ?? 0)
  const chg = useContractTicker(symbol, (ticker) => ticker?.chg ?? 0)
  const mark = useContractMark(symbol, (price) => price)
  // Stands in for an inverse contract while the stream symbol's mark is missing or 0; other
  // contracts get 0 then.
  const ownMark = useContractMark(pair, (price) => price)
  return (
    <DepthLadder
      symbol={symbol}
      baseCoin={baseOf(pair)}
      quoteCoin={quoteOf(pair)}
      markPrice={mark || (inverse ? ownMark : 0)}
      levels={11}
      showRatioBar
      showControls
      externalDepth={depth ?? null}
      externalTicker={{ close, chg }}
      forceExternal={inverse}
      referenceLabel={inverse}
      {...(!inverse && { onPriceTap: (price: number) => changeDraft({ price: plain(price) }) })}
    />
  )
}
