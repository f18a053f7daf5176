import type { startExchange } from '#/exchange/testing'
import { FuturesStreamController, type FuturesStreamOptions } from './controller'
import { StreamGatewayManager } from './gateway'
import { pollFetchJson } from './pollFetch'
import { createStreamSwitchClient } from './streamSwitch'

type Exchange = Awaited<ReturnType<typeof startExchange>>
interface Alarm {
  at: number
  every?: number
  run: () => void
}

/**
 * For tests of the stream: the real classes and the simulated exchange, with time and the network between them in the
 * test's hands. Minutes pass in moments, and messages can be late, lost or cut off.
 */
export function roughWorld(exchange: Exchange) {
  const world = {
    now: 1_700_000_000_000,
    random: () => exchange.random(),
    /** Milliseconds that the next answer and the next socket message take. */
    answerDelay: (_url: string) => 0,
    messageDelay: () => 0,
    losesMessage: () => false,
    isDown: false,
    /** How far the phone's clock was set back. */
    behind: 0,
    polls: [] as { path: string; at: number }[],
    advance,
    cutSockets: (reason?: string) => sockets.forEach((socket) => socket.drop(reason)),
    /** The open sockets. */
    sockets: () => [...sockets].filter((socket) => socket.readyState === 1),
    newManager,
    newController,
  }
  exchange.now = () => world.now
  const clock = () => world.now - world.behind
  const alarms = new Set<Alarm>()
  const sockets = new Set<RoughSocket>()
  let asking = 0

  const at = (delay: number, run: () => void, every?: number): Alarm => {
    const alarm = { at: world.now + Math.max(0, delay), run, ...(every && { every }) }
    alarms.add(alarm)
    return alarm
  }
  const timers = {
    setTimer: (run: () => void, delay: number) => at(delay, run),
    clearTimer: (alarm: unknown) => void alarms.delete(alarm as Alarm),
    setIntervalTimer: (run: () => void, delay: number) => at(delay, run, delay),
    clearIntervalTimer: (alarm: unknown) => void alarms.delete(alarm as Alarm),
  }
  at(500, () => (exchange.prices.drift(), exchange.tick()), 500)

  /** Lets requests and handlers that have begun finish before time goes on. */
  async function settle() {
    do await new Promise((resolve) => setImmediate(resolve))
    while (asking > 0)
  }

  async function advance(milliseconds: number) {
    const end = world.now + milliseconds
    await settle()
    for (;;) {
      const next = [...alarms].reduce<Alarm | undefined>((a, b) => (a && a.at <= b.at ? a : b), undefined)
      if (!next || next.at > end) break
      world.now = Math.max(world.now, next.at)
      if (next.every) next.at += next.every
      else alarms.delete(next)
      next.run()
      await settle()
    }
    world.now = end
  }

  const fetchFn = (async (url: string, init?: RequestInit) => {
    if (world.isDown) throw new TypeError('Network request failed')
    asking++
    const answer = await exchange.fetch(url, init).finally(() => asking--)
    const delay = world.answerDelay(url)
    if (delay > 0) await new Promise<void>((resolve) => at(delay, resolve))
    return answer
  }) as typeof fetch

  class RoughSocket {
    readyState = 0
    onopen: (() => void) | null = null
    onmessage: ((event: { data: string }) => void) | null = null
    onclose: ((event: { reason: string }) => void) | null = null
    onerror: (() => void) | null = null
    private readonly line: WebSocket
    private lastArrival = 0
    constructor(url: string) {
      sockets.add(this)
      this.line = new exchange.WebSocket(url)
      this.line.onopen = () => {
        if (world.isDown) return this.drop()
        this.readyState = 1
        this.onopen?.()
      }
      this.line.onmessage = ({ data }) => {
        if (world.losesMessage()) return
        // Messages of one connection keep their order, however late they are.
        this.lastArrival = Math.max(this.lastArrival, world.now + world.messageDelay())
        at(
          this.lastArrival - world.now,
          () => this.readyState === 1 && this.onmessage?.({ data: String(data) }),
        )
      }
      this.line.onclose = () => this.drop()
    }
    send(text: string) {
      this.line.send(text)
    }
    close() {
      this.readyState = 3
      sockets.delete(this)
      this.line.close()
    }
    drop(reason = '') {
      if (this.readyState === 3) return
      this.close()
      this.onclose?.({ reason })
    }
  }

  function newManager() {
    const { random } = world
    const switchClient = createStreamSwitchClient({
      apiBase: 'https://exchange.test',
      fetchFn,
      clock,
      ...timers,
    })
    return new StreamGatewayManager({
      wsUrl: 'wss://exchange.test',
      switchClient,
      clock,
      random,
      createWebSocket: (url) => new RoughSocket(url) as unknown as WebSocket,
      ...timers,
    })
  }

  function newController(options: Partial<FuturesStreamOptions> = {}) {
    const headers = { 'X-App-Key': 'key', 'X-App-Version': '1' }
    return new FuturesStreamController({
      symbol: 'BTC/USDT',
      manager: newManager(),
      fetchJson(path) {
        world.polls.push({ path, at: world.now })
        return pollFetchJson(`https://exchange.test${path}`, 8000, fetchFn, headers)
      },
      includeTrades: true,
      includeMarks: true,
      clock,
      jitter: world.random,
      ...timers,
      ...options,
    })
  }

  return world
}
