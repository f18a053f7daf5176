import { FuturesStreamController } from '../../market-data/futures/controller'
import { StreamGatewayManager } from '../../market-data/futures/gateway'

declare const print: (line: string) => void

const CONTRACTS = 600
const FRAMES = 1_500

const level = (price: number, at: number) => [
  (price + at / 10).toFixed(1),
  String(((at * 37) % 11) / 8 + 0.001),
]
const rungs = Array.from({ length: 20 }, (_empty, index) => index + 1)

/** Books, tickers and mark prices take turns, as they come. */
const frames = Array.from({ length: 2 * FRAMES }, (_empty, seq) => {
  const price = 64_000 + (seq % 977)
  const head = { epoch: '0001', seq, ts: 1_700_000_000_000 + seq, age: 9 }
  const turn = seq % 3
  if (turn === 0) {
    const data = { bids: rungs.map((at) => level(price, -at)), asks: rungs.map((at) => level(price, at)) }
    return { ch: 'fdepth.BTCUSDT', ...head, data }
  }
  if (turn === 1) {
    const data = {
      symbol: 'BTCUSDT',
      close: String(price),
      volume: '18234.5',
      turnover: '1171566625',
      chg: 0.012,
      fundingRate: '0.0001',
      markPrice: String(price + 1),
    }
    return { ch: 'fticker.BTCUSDT', ...head, data }
  }
  const marks: Record<string, string> = { BTCUSDT: String(price) }
  for (let at = 1; at < CONTRACTS; at++) marks[`COIN${at}USDT`] = String(at * 1.5 + seq / 1000)
  return { type: 'markPrices', ts: head.ts, age: 9, marks }
}).map((frame) => JSON.stringify(frame))

const rounds = [frames.slice(0, FRAMES), frames.slice(FRAMES)]

/** Only the second round counts, when the engine has run all of the code before. */
function timed(take: (text: string) => void): number {
  let start = 0
  for (const texts of rounds) {
    start = Date.now()
    for (const text of texts) take(text)
  }
  return (Date.now() - start) / FRAMES
}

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
  includeMarks: true,
  ...noTimers,
})
let seen = 0
// Of twenty frames a second the tab draws every fifth, with the prices of ten positions beside its own.
const positions = Array.from({ length: 10 }, (_empty, at) => `COIN${at * 50 + 1}/USDT`)
controller.onChange(({ markPrice }) => {
  if (markPrice && (seen % 5 > 0 || positions.every((symbol) => controller.markOf(symbol)))) seen++
})
controller.start()

// The stream asks whether it may run before it opens its socket, which takes a few microtasks.
void Promise.resolve()
  .then(() => {})
  .then(() => {})
  .then(() => {
    socket.onopen?.({} as Event)
    const take = (data: string) => socket.onmessage?.({ data } as MessageEvent)
    const parse = (text: string) => void JSON.parse(text)
    const answer = { bare: timed(parse), ours: timed(take) }
    if (seen < 2 * FRAMES - 2) throw new Error(`only ${seen} frames were delivered`)
    print(JSON.stringify(answer))
  })
