import { focusManager } from '@tanstack/react-query'
import { asRecord } from '#/core/answers/readAnswer'
import { apiFetch, isSuccess } from '#/core/api/client'
import { atIntervals } from './atIntervals'
import { emptyBook, parseLevels, sortBook, type OrderBook } from './orderBook'
import { wsManager } from './wsManager'

/** The book is redrawn at most this often, however fast it comes in. */
export const DEPTH_WS_THROTTLE_MS = 350
export const DEPTH_REST_DELAY_MS = 3000
export const DEPTH_REST_INTERVAL_MS = 5000

/** The prices in a book move all the time: nobody can trade by one that is older. */
export const BOOK_MAX_AGE_MS = 10_000
/** How long a book that is too old may still be shown while a new one is on its way. */
const GRACE_MS = 3000
/** Books are polled every few seconds: a request on a dead connection must not hold up the next one for long. */
export const bookRequest = { skipAuth: true, retries: 0, timeout: 5000 }

/**
 * Follows a pair's book on the general socket (`symbol` without a slash), and asks for it over HTTP for as long as the
 * socket gives none. When neither has a recent one, the book is empty. Returns a function that ends it.
 */
export function followReferenceBook(symbol: string, show: (book: OrderBook) => void): () => void {
  let live = false
  let left = false
  let asking = false
  let arrivedAt = Date.now()
  let askAt = arrivedAt + DEPTH_REST_DELAY_MS
  let isEmpty = true
  const take = (book: OrderBook) => {
    isEmpty = book === emptyBook
    show(book)
  }
  const redraw = atIntervals(DEPTH_WS_THROTTLE_MS, (message) => take(readBook(message)))
  const unsubscribe = wsManager.subscribe(`depth.${symbol}`, (message) => {
    if (message.type !== 'depth' || message.symbol !== symbol) return
    live = true
    arrivedAt = Date.now()
    redraw.next(message)
  })

  async function ask(): Promise<void> {
    asking = true
    const book = await fetchDepth(symbol)
    asking = false
    askAt = Date.now() + DEPTH_REST_INTERVAL_MS
    if (!book || live || left) return
    arrivedAt = Date.now()
    take(book)
  }

  function watch(): void {
    const now = Date.now()
    const age = now - arrivedAt
    // Once the socket is gone, or has fallen silent, its last book isn't live any more.
    if (!wsManager.connected || age > BOOK_MAX_AGE_MS) live = false
    if (!isEmpty && age > BOOK_MAX_AGE_MS + GRACE_MS) take(emptyBook)
    if (!live && !asking && now >= askAt && focusManager.isFocused()) void ask()
  }
  const watching = setInterval(watch, 1000)
  // On return to the app, an old book is replaced at once instead of at the next interval.
  const unfocus = focusManager.subscribe((focused) => {
    if (focused) askAt = 0
    watch()
  })

  return () => {
    left = true
    unsubscribe()
    unfocus()
    redraw.cancel()
    clearInterval(watching)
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
      const answer = await apiFetch(`${path}?symbol=${encodeURIComponent(symbol)}`, bookRequest)
      const book = readBook(answer.data)
      if (isSuccess(answer) && book.bids.length + book.asks.length > 0) return book
    } catch {
      // The next source may have a book, or the next attempt.
    }
  return undefined
}
