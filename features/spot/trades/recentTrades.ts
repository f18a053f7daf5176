import { focusManager } from '@tanstack/react-query'
import { asRecord, firstPresent, parseJson, readText } from '#/core/answers/readAnswer'
import { apiFetch, isSuccess } from '#/core/api/client'
import { atIntervals } from '#/market-data/atIntervals'
import { wsManager } from '#/market-data/wsManager'

export const TRADES_MAX_ROWS = 12
export const TRADES_FLUSH_MS = 400
const POLL_MS = 5000
/** A pair without trades sends nothing at all; after this time that is taken for an answer. */
const PATIENCE_MS = 6000

/** Base coins whose trades `/market/data/spot/trades` has. The candle service has those of all others. */
export const SPOT_TRADES_COINS = (
  'BTC ETH BNB SOL XRP ADA DOGE TRX LTC DOT AVAX LINK UNI MATIC SHIB ETC FIL ATOM NEAR OP ARB APE AAVE MKR INJ SEI ' +
  'SUI APT PEPE WIF BONK FLOKI RENDER FET GRT SAND MANA AXS IMX LDO CRV COMP ENS DYDX STX ICP VET ALGO NEO EOS XLM ' +
  'HBAR EGLD FLOW KAVA ZEC DASH BCH BSV'
).split(' ')

export interface TradeTick {
  id: string
  price: number
  /** In the base coin. */
  amount: number
  time: number
  /** The taker's side. */
  side: 'buy' | 'sell'
}

const unpack = (value: unknown): unknown => (typeof value === 'string' ? parseJson(value) : value)

export function mapTrade(raw: unknown, index: number): TradeTick | undefined {
  const entry = asRecord(unpack(raw))
  const price = parseFloat(readText(firstPresent(entry, 'price', 'p')))
  if (!Number.isFinite(price) || price <= 0) return undefined
  const amount = parseFloat(readText(firstPresent(entry, 'qty', 'q', 'amount')))
  const time = firstPresent(entry, 'time', 'T') ?? Date.now()
  return {
    id: readText(firstPresent(entry, 'id', 'a') ?? `${readText(time)}-${index}`),
    price,
    amount: Number.isFinite(amount) ? amount : 0,
    time: Number(time),
    side: entry.side === 'buy' || entry.isBuyerMaker === false ? 'buy' : 'sell',
  }
}

const readTicks = (list: unknown[]): TradeTick[] =>
  list.slice(0, TRADES_MAX_ROWS).flatMap((entry, index) => mapTrade(entry, index) ?? [])

/** `symbol` is a pair without its slash. */
export function tradesPath(symbol: string): string {
  const base = symbol.toUpperCase().replace(/(?:USDT|USDC|BTC|ETH|BNB)$/, '')
  return SPOT_TRADES_COINS.includes(base)
    ? `/market/data/spot/trades?symbol=${symbol}&limit=30`
    : `/market/data/candles/trades?symbol=${symbol}`
}

export interface TradesView {
  ticks: TradeTick[]
  /** Whether an empty list means that there are no trades, and is not still loading. */
  isReady: boolean
  hasFailed: boolean
}
export const noTradesYet: TradesView = { ticks: [], isReady: false, hasFailed: false }

/** Follows a pair's trades over the socket, and polls while that brings none. Returns a function that stops it. */
export function followTrades(symbol: string, show: (view: TradesView) => void): () => void {
  const name = symbol.toUpperCase()
  let view = noTradesYet
  let stopped = false
  let asking = false
  let hasSocketTicks = false

  const change = (changes: Partial<TradesView>) => {
    view = { ...view, ...changes }
    show(view)
  }
  const redraw = atIntervals(TRADES_FLUSH_MS, (ticks: TradeTick[]) =>
    change({ ticks, isReady: true, hasFailed: false }),
  )

  const leave = wsManager.subscribe(`trades.${name}`, (frame) => {
    const list = [frame.trades, frame.data].find(Array.isArray) as unknown[] | undefined
    if (frame.type !== 'trades' || readText(frame.symbol).replace('/', '').toUpperCase() !== name || !list)
      return
    if (!view.isReady) change({ isReady: true })
    const ticks = readTicks(list)
    if (ticks.length === 0) return
    hasSocketTicks = true
    redraw.next(ticks)
  })

  async function poll() {
    const isLive = () => hasSocketTicks && wsManager.connected
    if (asking || isLive() || !focusManager.isFocused()) return
    asking = true
    try {
      const answer = await apiFetch(tradesPath(name), { skipAuth: true, retries: 0 })
      if (stopped) return
      const list = isSuccess(answer) ? unpack(answer.data) : undefined
      const ticks = Array.isArray(list) ? readTicks(list) : []
      // A live list is newer than any answer; one whose socket is gone stands still.
      if (ticks.length > 0 && !isLive()) change({ ticks })
      change({
        isReady: view.isReady || ticks.length > 0 || !wsManager.connected,
        hasFailed: list === undefined,
      })
    } catch {
      if (!stopped) change({ hasFailed: true })
    } finally {
      asking = false
    }
  }
  void poll()
  const pollTimer = setInterval(() => void poll(), POLL_MS)
  const patience = setTimeout(() => change({ isReady: true }), PATIENCE_MS)

  return () => {
    stopped = true
    leave()
    redraw.cancel()
    clearTimeout(patience)
    clearInterval(pollTimer)
  }
}
