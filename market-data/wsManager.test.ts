import { onlineManager } from '@tanstack/react-query'
import { addNetworkStateListener } from 'expo-network'
import { AppState, type AppStateStatus } from 'react-native'
import { setToken } from '#/core/api/token'
import { onNetworkChange } from '#/core/platform/network'
import { messageToChannel, WsManager } from './wsManager'

/** A socket that does what the test says. */
class Line {
  static readonly CONNECTING = 0
  static readonly OPEN = 1
  static readonly CLOSING = 2
  static readonly CLOSED = 3
  static opened: Line[] = []
  readyState = 0
  sent: unknown[] = []
  onopen?: () => void
  onmessage?: (event: { data: string }) => void
  onclose?: (event: { reason: string }) => void
  constructor() {
    Line.opened.push(this)
  }
  send = (text: string) => void this.sent.push(JSON.parse(text))
  close = () => void (this.readyState = Line.CLOSING)
  begin() {
    this.readyState = Line.OPEN
    this.onopen?.()
  }
  end(reason = '') {
    this.readyState = Line.CLOSED
    this.onclose?.({ reason })
  }
}
const line = () => Line.opened.at(-1)!
/** Tells the newest manager the app's state. */
const tellAppState = (state: AppStateStatus) =>
  jest.mocked(AppState.addEventListener).mock.lastCall![1](state)
const ignore = () => {}

beforeEach(() => {
  jest.useFakeTimers()
  setToken(null)
  Line.opened = []
  globalThis.WebSocket = Line as unknown as typeof WebSocket
})

test('signs in first, asks for every channel, and leaves with the last listener', () => {
  setToken('one')
  const manager = new WsManager('wss://exchange.test')
  const leavePrices = manager.subscribe('spot_prices', ignore)
  const leaveBook = manager.subscribe('depth.BTCUSDT', ignore)
  expect(Line.opened).toHaveLength(1)
  line().begin()
  const whole = { type: 'subscribe', channels: ['spot_prices', 'depth.BTCUSDT'] }
  expect(line().sent.splice(0)).toEqual([{ type: 'auth', token: 'one' }, whole])

  setToken(null)
  manager.subscribe('spot_prices', () => {})()
  leaveBook()
  leaveBook()
  jest.advanceTimersByTime(25_000)
  expect(line().sent.splice(0)).toEqual([
    { type: 'auth', token: '' },
    whole,
    { type: 'unsubscribe', channels: ['depth.BTCUSDT'] },
    { type: 'ping' },
  ])
  leavePrices()
  expect([line().sent, line().readyState, manager.connected]).toEqual([[], Line.CLOSING, false])
})

test('comes back after a loss, more and more slowly until it succeeds', () => {
  jest.spyOn(Math, 'random').mockReturnValue(0.5)
  const manager = new WsManager('wss://exchange.test')
  manager.subscribe('spot_prices', ignore)
  for (const wait of [1100, 2200, 4400, 8800, 17_600, 33_000, 33_000]) {
    line().end()
    const before = Line.opened.length
    jest.advanceTimersByTime(wait - 1)
    expect(Line.opened).toHaveLength(before)
    jest.advanceTimersByTime(1)
    expect(Line.opened).toHaveLength(before + 1)
  }
  line().begin()
  expect(manager.getBackoffDelay()).toBe(1100)
  jest.restoreAllMocks()
})

test('an old connection does not disturb the new one, and stays closed', () => {
  const manager = new WsManager('wss://exchange.test')
  manager.subscribe('spot_prices', ignore)
  const early = line()
  tellAppState('background')
  // On Android, a socket that was closed while connecting opens all the same.
  early.begin()
  expect([early.readyState, manager.connected]).toEqual([Line.CLOSING, false])
  tellAppState('active')
  const old = line()
  old.begin()
  tellAppState('background')
  expect(manager.connected).toBe(false)
  jest.advanceTimersByTime(60_000)
  expect(Line.opened).toHaveLength(2)

  tellAppState('active')
  line().begin()
  old.end()
  expect(manager.connected).toBe(true)
  jest.advanceTimersByTime(25_000)
  expect(line().sent.at(-1)).toEqual({ type: 'ping' })
  expect(Line.opened).toHaveLength(3)
})

test('a line too slow for the socket is left alone for five minutes, and a new line is used at once', () => {
  const unanswered = "sent ping but didn't receive pong within 15000ms (after 1 successful ping/pongs)"
  const manager = new WsManager('wss://exchange.test')
  manager.subscribe('spot_prices', ignore)
  const endWhileSilentFor = (milliseconds: number) => {
    line().begin()
    line().onmessage?.({ data: '{}' })
    jest.advanceTimersByTime(milliseconds)
    line().end(unanswered)
  }
  // The line was dead.
  endWhileSilentFor(14_000)
  jest.advanceTimersByTime(2000)
  expect(Line.opened).toHaveLength(2)

  endWhileSilentFor(1000)
  jest.advanceTimersByTime(60_000)
  manager.subscribe('depth.BTCUSDT', ignore)
  tellAppState('background')
  tellAppState('active')
  jest.advanceTimersByTime(239_999)
  expect(Line.opened).toHaveLength(2)
  jest.advanceTimersByTime(1)
  expect(Line.opened).toHaveLength(3)

  endWhileSilentFor(1000)
  expect(manager.connected).toBe(false)
  // The second time the socket still looks open, as it may in a tunnel.
  for (let tunnel = 0; tunnel < 2; tunnel++) {
    const before = line()
    onlineManager.setOnline(false)
    onlineManager.setOnline(true)
    expect(line()).not.toBe(before)
    line().begin()
    expect(manager.connected).toBe(true)
  }

  // Wi-Fi takes over from mobile data without an interruption.
  onlineManager.setEventListener(onNetworkChange)
  const tellKind = (type: string) =>
    jest.mocked(addNetworkStateListener).mock.lastCall![0]({ type: type as never, isInternetReachable: true })
  tellKind('CELLULAR')
  endWhileSilentFor(1000)
  const before = line()
  tellKind('CELLULAR')
  expect(line()).toBe(before)
  tellKind('WIFI')
  expect(line()).not.toBe(before)
})

test('a message reaches everybody on its channel, whatever one of them does with it', () => {
  const manager = new WsManager('wss://exchange.test')
  const heard = jest.fn()
  manager.subscribe('trades.BTCUSDT', () => {
    throw new Error('a mistake')
  })
  manager.subscribe('trades.BTCUSDT', heard)
  line().begin()
  const trade = { type: 'trades', symbol: 'BTCUSDT' }
  for (const data of ['{', 'null', '[]', JSON.stringify(trade)]) line().onmessage?.({ data })
  expect(heard.mock.calls).toEqual([[trade]])
})

test.each([
  [{ type: 'spot_prices', symbol: 'BTCUSDT' }, 'spot_prices'],
  [{ type: 'notification' }, 'notifications'],
  [{ type: 'depth', symbol: 'btcusdt' }, 'depth.btcusdt'],
  [{ type: 'news', symbol: '' }, 'news'],
  [{ type: 'pong' }, undefined],
  [{ symbol: 'BTCUSDT' }, undefined],
  ['depth', undefined],
])('%j goes to %s', (message, channel) => expect(messageToChannel(message)).toBe(channel))
