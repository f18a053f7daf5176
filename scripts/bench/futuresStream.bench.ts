import './appSources.ts'
import { compare } from './frame.ts'

const { StreamGatewayManager } = await import('../../market-data/futures/gateway.ts')
const { FuturesStreamController } = await import('../../market-data/futures/controller.ts')

const FRAMES = 100_000
const level = (price: number, at: number) => [(price + at / 10).toFixed(1), ((at * 37) % 11) / 8 + 0.001]
const rungs = Array.from({ length: 20 }, (_empty, index) => index + 1)

/** Of ten frames four are books, three tickers, two lists of trades and one all mark prices. */
const texts = Array.from({ length: FRAMES }, (_empty, seq) => {
  const price = 64_000 + (seq % 977)
  const head = { epoch: '0001', seq, ts: 1_700_000_000_000 + seq, age: 9 }
  const turn = seq % 10
  if (turn < 4) {
    const data = { bids: rungs.map((at) => level(price, -at)), asks: rungs.map((at) => level(price, at)) }
    return JSON.stringify({ ch: 'fdepth.BTCUSDT', ...head, data })
  }
  if (turn < 7) {
    const data = {
      symbol: 'BTCUSDT',
      close: String(price),
      volume: '18234.5',
      turnover: '1171566625',
      chg: 0.012,
      fundingRate: '0.0001',
      markPrice: String(price + 1),
    }
    return JSON.stringify({ ch: 'fticker.BTCUSDT', ...head, data })
  }
  if (turn < 9) {
    const data = rungs.map((at) => ({
      id: seq * 20 + at,
      price: String(price),
      qty: '0.25',
      time: head.ts,
      isBuyerMaker: true,
    }))
    return JSON.stringify({ ch: 'ftrades.BTCUSDT', ...head, data })
  }
  const marks = Object.fromEntries(rungs.map((at) => [`COIN${at}USDT`, String(at * 1.5)]))
  return JSON.stringify({ type: 'markPrices', ts: head.ts, age: 9, marks: { BTCUSDT: price, ...marks } })
})

async function deliverAll() {
  const socket = { readyState: 1, send() {}, close() {} } as unknown as WebSocket
  const noTimers = { setTimer: () => 0, clearTimer() {}, setIntervalTimer: () => 0, clearIntervalTimer() {} }
  const manager = new StreamGatewayManager({
    wsUrl: 'wss://exchange.test',
    switchClient: {
      url: '',
      isCachedYesValid: () => true,
      invalidate() {},
      isEnabled: () => Promise.resolve(true),
    },
    createWebSocket: () => socket,
    ...noTimers,
  })
  const controller = new FuturesStreamController({
    symbol: 'BTC/USDT',
    manager,
    fetchJson: () => new Promise(() => {}),
    includeTrades: true,
    includeMarks: true,
    ...noTimers,
  })
  let delivered = 0
  controller.onChange(() => delivered++)
  controller.start()
  await new Promise(setImmediate)
  socket.onopen?.({} as Event)
  const start = performance.now()
  for (const data of texts) socket.onmessage?.({ data } as MessageEvent)
  const duration = performance.now() - start
  if (delivered !== FRAMES) throw new Error(`only ${delivered} of ${FRAMES} frames were delivered`)
  return duration
}

export default () =>
  compare({
    name: '100,000 frames of the futures stream, parsed, ordered and delivered',
    target: 3,
    baseline() {
      for (const text of texts) JSON.parse(text)
    },
    ours: deliverAll,
  })
