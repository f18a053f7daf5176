import { onlineManager } from '@tanstack/react-query'
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native'
import { renderRouter } from 'expo-router/testing-library'
import { useState } from 'react'
import { AppState, type AppStateStatus } from 'react-native'
import { setToken } from '#/core/api/token'
import { Text } from '#/core/ui/text'
import { passTime, startExchange } from '#/exchange/testing'
import {
  latestMark,
  useContractBook,
  useContractMark,
  useContractTicker,
  useFuturesStream,
} from './useFuturesStream'

const HOUR_MS = 3_600_000
const drawn: { symbol: string; bid: number | undefined; last: number | undefined }[] = []

function Contract() {
  const [symbol, setSymbol] = useState('BTC/USDT')
  useFuturesStream(symbol)
  const bid = useContractBook(symbol)?.bids[0]?.price
  const last = useContractTicker(symbol, (ticker) => ticker?.close)
  const mark = useContractMark('SOL/USDT', (price) => (price > 0 ? 'SOL is known' : 'SOL is not known'))
  drawn.push({ symbol, bid, last })
  return (
    <>
      <Text onPress={() => setSymbol('ETH/USDT')}>{bid && last ? `${symbol} live` : 'waiting'}</Text>
      <Text>{mark}</Text>
    </>
  )
}

const tellAppState = (state: AppStateStatus) =>
  act(() => {
    AppState.currentState = state
    jest.mocked(AppState.addEventListener).mock.calls.forEach(([, listen]) => listen(state))
  })

test('a screen follows its contract, polls only in front, and never mixes two contracts', async () => {
  const exchange = await startExchange()
  setToken('somebody')
  const polls = () => exchange.requests.filter(({ url }) => url.startsWith('/market/data/futures')).length
  AppState.currentState = 'background'
  await renderRouter({ index: Contract })
  await passTime(1000)
  await screen.findByText('BTC/USDT live')
  expect(polls()).toBe(0)

  await tellAppState('active')
  // On return the stream switch is asked again. Until it has answered, everything counts as off and is polled once.
  await waitFor(() => expect(polls()).toBe(2))

  await fireEvent.press(screen.getByText(/BTC/))
  await passTime(1000)
  await screen.findByText('ETH/USDT live')
  const isMixed = ({ symbol, bid = 0, last = 0 }: (typeof drawn)[number]) =>
    symbol === 'ETH/USDT' && Math.max(bid, last) > 10_000
  expect(drawn.filter(isMixed)).toEqual([])
  expect(exchange.requests.find(({ url }) => url.includes('/futures/'))?.headers).not.toHaveProperty(
    'authorization',
  )
  await screen.findByText('SOL is known')
  expect(latestMark('SOL/USDT')).toBeGreaterThan(0)

  // A socket that works is replaced, too, once the phone is on another line.
  const close = jest.spyOn(WebSocket.prototype, 'close')
  await act(async () => [false, true].forEach((online) => onlineManager.setOnline(online)))
  expect(close).toHaveBeenCalledTimes(1)

  // An old price is no price, also for a phone that slept all the while, or whose clock was set back.
  for (const path of ['/market/data/futures', '/tx/futures/mark-price'])
    exchange.tell('fault', { path, status: 503, times: 100 })
  for (const change of [-HOUR_MS, HOUR_MS + 16_000]) {
    jest.setSystemTime(Date.now() + change)
    expect(await act(() => latestMark('SOL/USDT'))).toBe(0)
  }
  await screen.findByText('SOL is not known')
  await screen.findByText('waiting')
})
