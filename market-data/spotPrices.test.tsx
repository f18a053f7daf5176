import { act, render, renderHook, screen, waitFor } from '@testing-library/react-native'
import { useState } from 'react'
import { forgetServerData } from '#/core/api/queryClient'
import { Text } from '#/core/ui/text'
import { passTime, startExchange } from '#/exchange/testing'
import type { OrderBook } from './orderBook'
import { followReferenceBook } from './referenceBook'
import { latestPrice, useHasFreshPrice, usePair } from './spotPrices'
import { useReferenceBook } from './useOrderBook'
import { wsManager } from './wsManager'

const Price = () => <Text>{`BTC ${usePair('BTC/USDT', ({ close }) => close)}`}</Text>

test('prices stay after signing out', async () => {
  await startExchange()
  await render(<Price />)
  await screen.findByText(/BTC \d/)
  await act(() => forgetServerData())
  expect(await screen.findByText(/BTC \d/)).toBeOnTheScreen()
})

test('a book that has been left shows none of its prices any more', async () => {
  await startExchange()
  const { result, rerender, unmount } = await renderHook(useReferenceBook, { initialProps: 'BTC/USDT' })
  await waitFor(() => expect(result.current.bids).not.toEqual([]))
  await rerender('NONE/USDT')
  expect(result.current.bids).toEqual([])
  await unmount()
})

test('a field begins with the price of now, not with that of an earlier visit', async () => {
  const exchange = await startExchange()
  const Field = () => {
    const [price, setPrice] = useState(0)
    const isFresh = useHasFreshPrice('BTC/USDT')
    if (isFresh && price === 0) setPrice(latestPrice('BTC/USDT'))
    return <Text>{`begins at ${price}`}</Text>
  }
  const first = await render(<Field />)
  await screen.findByText(/begins at [1-9]/)
  await first.unmount()
  const { now } = Date
  Date.now = () => now() + 10_000
  exchange.prices.set('BTC', 71_000)
  await render(<Field />)
  await screen.findByText(/begins at [1-9]/)
  expect(screen.getByText('begins at 71000')).toBeOnTheScreen()
})

test('prices and books go on by polling while the socket is away, and are live again after it', async () => {
  jest.useFakeTimers()
  const exchange = await startExchange()
  const pass = (seconds: number) => passTime(seconds * 1000)
  const polls = () => exchange.requests.filter(({ url }) => url.startsWith('/market/data/spot/depth')).length
  let book: OrderBook | undefined
  const leave = followReferenceBook('BTCUSDT', (next) => (book = next))
  const { unmount } = await render(<Price />)
  /** The market moves, and what is on screen with it. */
  const expectToFollow = async (seconds: number) => {
    for (let move = 0; move < 5; move++) exchange.tick()
    const price = exchange.prices.of('BTC')
    await pass(seconds)
    expect(screen.getByText(`BTC ${price}`)).toBeOnTheScreen()
    expect(book!.bids[0]!.price).toBeLessThan(price)
    expect(book!.asks[0]!.price).toBeGreaterThanOrEqual(price)
    expect(book!.asks[0]!.price / price).toBeLessThan(1.0001)
  }
  await pass(1)
  await expectToFollow(1)
  await pass(8)
  expect(polls()).toBe(0)
  // The socket stays open, but nothing comes through it.
  await pass(4)
  expect(polls()).toBeGreaterThan(0)

  const { WebSocket } = globalThis
  globalThis.WebSocket = class extends WebSocket {
    constructor() {
      super('wss://exchange.test/nowhere')
    }
  }
  exchange.tell('cut-sockets')
  await pass(1)
  expect(wsManager.connected).toBe(false)
  // A live price wins over lists of its own time, and gives way to much newer ones.
  await expectToFollow(41)
  expect(polls()).toBeGreaterThan(5)

  // Nothing answers any more: prices that are too old count as unknown.
  const { fetch } = globalThis
  globalThis.fetch = () => Promise.reject(new Error('No network'))
  await pass(14)
  expect(book).toEqual({ bids: [], asks: [] })
  expect(latestPrice('BTC/USDT')).toBeGreaterThan(0)
  await pass(60)
  expect(screen.getByText('BTC NaN')).toBeOnTheScreen()
  expect(latestPrice('BTC/USDT')).toBe(0)
  globalThis.fetch = fetch

  globalThis.WebSocket = WebSocket
  await pass(40)
  const before = polls()
  await expectToFollow(1)
  await pass(8)
  expect(polls()).toBe(before)
  leave()
  await unmount()
  // The last timers end a moment after the last component.
  await pass(1)
})
