import { focusManager } from '@tanstack/react-query'
import { apiFetch, isSuccess } from '#/core/api/client'
import { asRecord } from '#/core/format/lenient'
import { atIntervals } from './atIntervals'
import { parseLevels, sortBook, type OrderBook } from './orderBook'
import { wsManager } from './wsManager'

/** The book is redrawn at most this often, however fast it comes in. */
export const DEPTH_WS_THROTTLE_MS = 350
export const DEPTH_REST_DELAY_MS = 3000
export const DEPTH_REST_INTERVAL_MS = 5000

/**
 * Follows a pair's book on the general socket (`symbol` without a slash), and asks for it over HTTP for as long as the
 * socket gives none. Returns what ends it.
 */
export function followReferenceBook(symbol: string, show: (book: OrderBook) => void): () => void {
  let live = false
  let left = false
  const redraw = atIntervals(DEPTH_WS_THROTTLE_MS, (message) => show(readBook(message)))
  const unsubscribe = wsManager.subscribe(`depth.${symbol}`, (message) => {
    if (message.type !== 'depth' || message.symbol !== symbol) return
    live = true
    redraw.next(message)
  })

  async function ask(): Promise<void> {
    // What the socket brought before it went away is a dead book, and a tap would put its prices into an order.
    if (!wsManager.connected) live = false
    if (!live && focusManager.isFocused()) {
      const book = await fetchDepth(symbol)
      if (book && !live && !left) show(book)
    }
    clearTimeout(poll)
    if (!left) poll = setTimeout(() => void ask(), DEPTH_REST_INTERVAL_MS)
  }
  let poll = setTimeout(() => void ask(), DEPTH_REST_DELAY_MS)
  // Back in the app, an old book is not left standing until the next turn.
  const unfocus = focusManager.subscribe((focused) => {
    if (focused) void ask()
  })

  return () => {
    left = true
    unsubscribe()
    unfocus()
    redraw.cancel()
    clearTimeout(poll)
  }
}

const readBook = (value: unknown): OrderBook => {
  const { bids, asks } = asRecord(value)
  return sortBook({ bids: parseLevels(bids), asks: parseLevels(asks) })
}

/** The first of the two sources that has a book. */
async function fetchDepth(symbol: string): Promise<OrderBook | undefined> {
  for (const path of ['/market/data/spot/depth', '/market/data/candles/orderbook'])
    try {
      const answer = await apiFetch(`${path}?symbol=${encodeURIComponent(symbol)}`, { skipAuth: true })
      const book = readBook(answer.data)
      if (isSuccess(answer) && book.bids.length + book.asks.length > 0) return book
    } catch {
      // The next source, or the next attempt.
    }
  return undefined
}
