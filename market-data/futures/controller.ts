/*
 * Keeps depth, ticker, trades and mark prices of one futures contract current from two sources,
 * gateway frames and REST polls. A timer regularly calls `pollNow`, which asks for the kinds that
 * are due and not fresh from the gateway. Frames and answers each pass checks against the other
 * source, so that older data does not replace newer. What is accepted is stored, dated in the
 * kind's `Feed` and sent to the listeners as one state. Changing the contract replaces the feeds
 * and raises an epoch, by which late answers and frames are recognised.
 */
import { asRecord, isRecord, parseJson } from '#/core/answers/readAnswer'
import { quietly } from '#/market-data/quietly'
import {
  ageOf,
  defaultIsGatewayFresh,
  isOvertakenByGateway,
  isOvertakenByPolling,
  openFeeds,
  type Feed,
  type FeedSpacings,
  type Kind,
} from './feed'
import { MARK_ORDER_ALIVE_MS, MARK_PRICES_CHANNEL } from './frameOrder'
import {
  defaultParseDepth,
  defaultParseTicker,
  defaultParseTrades,
  parseMarkPricesFrame,
  type FuturesDepth,
  type FuturesTicker,
  type FuturesTrade,
  type Marks,
} from './frames'
import type { FrameHandler, StreamGatewayManager } from './gateway'
import { MarkBook, normalizeFuturesWsSymbol } from './markPrices'
import { isDistress } from './pollFetch'
import { platformTimers, Timer, type Timers } from './timers'

export const FUTURES_REST_POLL_INTERVAL_MS = 1_000
/** How many times the spacing of polls may double while the server is in trouble. */
export const FALLBACK_BACKOFF_STEPS = 1
/** Up to this share is added to each spacing, so that phones do not ask in step. */
export const FALLBACK_SPREAD = 0.3

/**
 * A snapshot. The fresh flags hold for the moment it was built: when one lapses merely because
 * time passes, no new state is sent.
 */
export interface FuturesStreamState {
  wsSymbol: string
  depth: FuturesDepth | null
  ticker: FuturesTicker | null
  trades: FuturesTrade[]
  markPrice: number | undefined
  marks: Marks
  isDepthGatewayFresh: boolean
  isTickerGatewayFresh: boolean
  isTradesGatewayFresh: boolean
  isMarkGatewayFresh: boolean
}

/**
 * Without `onSwitchChange`, a switch of the gateway is noticed only at the next tick.
 */
type Gateway = Pick<StreamGatewayManager, 'connected' | 'subscribe' | 'isChannelSubscribedOnSocket'> &
  Partial<Pick<StreamGatewayManager, 'onSwitchChange'>>

export interface FuturesStreamOptions
  extends FeedSpacings, Partial<Pick<Timers, 'setIntervalTimer' | 'clearIntervalTimer'>> {
  symbol: string
  manager: Gateway
  fetchJson: (path: string) => Promise<unknown>
  includeTrades?: boolean
  includeMarks?: boolean
  active?: boolean
  /**
   * How often due kinds are looked for, not how often the server is asked. A depth poll launched
   * at 0 with a spacing of 3,000 ms and a jitter of 0.5 is due at 3,450, so with ticks each 1,000
   * ms it leaves at about 4,000.
   */
  pollIntervalMs?: number
  clock?: () => number
  /** From 0 to 1. */
  jitter?: () => number
}

/**
 * An answer without `code` is the payload itself. Any code but the numbers 0 and 200 gives
 * undefined instead of an error, so `poll` does not count it as distress.
 */
function unwrapRestPayload(answer: unknown): unknown {
  if (!isRecord(answer)) return undefined
  if (!('code' in answer)) return answer
  return answer.code === 0 || answer.code === 200 ? answer.data : undefined
}

/**
 * The futures data of one screen: each kind from the gateway while that delivers it fresh, else by polling. It is
 * started once and, after `stop`, dropped.
 */
export class FuturesStreamController {
  /**
   * Completes the channel names and REST paths. While it is empty nothing is polled, not even the
   * marks, though their channel stays subscribed.
   */
  wsSymbol: string
  depth: FuturesDepth | null = null
  ticker: FuturesTicker | null = null
  trades: FuturesTrade[] = []

  /**
   * Replaced, not just changed: a running poll compares its feed object with the one here to learn
   * whether its answer is still wanted.
   */
  private feeds: Record<Kind, Feed>
  private readonly kinds: Kind[]
  private readonly manager: Gateway
  private readonly fetchJson: (path: string) => Promise<unknown>
  private readonly clock: () => number
  private readonly jitter: () => number
  private readonly options: FuturesStreamOptions
  private readonly markBook = new MarkBook()
  private readonly listeners = new Set<(state: FuturesStreamState) => void>()
  /**
   * The `ts` of the last marks frame taken. It puts frames in order and tells a running poll
   * whether one came in meanwhile.
   */
  private lastMarkPricesTs: number | undefined

  private running = false
  private active: boolean
  /** Goes up with every change of contract: frames about the earlier one must never be shown. */
  private symbolEpoch = 0
  /**
   * Also serves as the sign that the contract's channels are subscribed: `subscribeChannels` does
   * nothing unless it is empty.
   */
  private leaveChannels: (() => void)[] = []
  private leaveMarks: (() => void) | undefined
  private leaveSwitch: (() => void) | undefined
  private readonly tick: Timer
  /** When `pollNow` last ran. */
  private lookedAt = -Infinity

  constructor(options: FuturesStreamOptions) {
    this.options = options
    this.manager = options.manager
    this.fetchJson = options.fetchJson
    this.clock = options.clock ?? Date.now
    this.jitter = options.jitter ?? Math.random
    this.active = options.active !== false
    this.wsSymbol = normalizeFuturesWsSymbol(options.symbol)
    // Only these kinds are polled. `feeds` holds all four regardless, so asking for the age or
    // freshness of another kind still works.
    this.kinds = ['depth', 'ticker']
    if (options.includeTrades) this.kinds.push('trades')
    if (options.includeMarks) this.kinds.push('marks')
    this.feeds = openFeeds(options)
    const { setIntervalTimer, clearIntervalTimer } = { ...platformTimers, ...options }
    this.tick = new Timer(setIntervalTimer, clearIntervalTimer)
  }

  get marks(): Marks {
    return this.markBook.marks
  }
  get markPrice(): number | undefined {
    return this.markOf(this.wsSymbol)
  }
  /** The mark price of any contract, now or in `marks` that were read a moment ago. */
  markOf(symbol: string, marks = this.marks): number | undefined {
    return this.markBook.resolveFuturesMarkPrice(symbol, marks)
  }
  /** The age of the data that is shown; infinite while there is none. */
  ageOf(kind: Kind): number {
    return this.clock() - this.feeds[kind].trueAt
  }

  /**
   * The listener first hears of the next change; the present state has to be read with `getState`.
   * Adding the same function twice keeps it once.
   */
  onChange(listener: (state: FuturesStreamState) => void): () => void {
    this.listeners.add(listener)
    return () => void this.listeners.delete(listener)
  }

  isDepthGatewayFresh(now = this.clock()): boolean {
    return this.isFresh('depth', now)
  }
  isTickerGatewayFresh(now = this.clock()): boolean {
    return this.isFresh('ticker', now)
  }
  isTradesGatewayFresh(now = this.clock()): boolean {
    return this.isFresh('trades', now)
  }
  isMarkGatewayFresh(now = this.clock()): boolean {
    return this.isFresh('marks', now)
  }

  /**
   * One `now` serves all four flags, so they describe the same moment.
   */
  getState(now = this.clock()): FuturesStreamState {
    const { wsSymbol, depth, ticker, trades, markPrice, marks } = this
    return {
      wsSymbol,
      depth,
      ticker,
      trades,
      markPrice,
      marks,
      isDepthGatewayFresh: this.isFresh('depth', now),
      isTickerGatewayFresh: this.isFresh('ticker', now),
      isTradesGatewayFresh: this.isFresh('trades', now),
      isMarkGatewayFresh: this.isFresh('marks', now),
    }
  }

  start(): void {
    if (this.running) return
    // Has to come first: `pollNow` and the frame handlers do nothing while this is false.
    this.running = true
    if (this.options.includeMarks) this.subscribeMarksChannel()
    this.subscribeChannels()
    this.leaveSwitch = this.manager.onSwitchChange?.(() => {
      if (!this.running || !this.active) return
      const now = this.clock()
      // Kinds that the switch left without fresh data are asked for now, without waiting out their
      // spacing.
      this.pollAtOnce(this.kinds.filter((kind) => !this.isFresh(kind, now)))
    })
    void this.pollNow()
    this.tick.repeat(() => void this.pollNow(), this.options.pollIntervalMs ?? FUTURES_REST_POLL_INTERVAL_MS)
  }

  /**
   * Answers still on their way are dropped because `running` is false, late frames because of that
   * and the new epoch.
   */
  stop(): void {
    this.running = false
    this.symbolEpoch++
    this.unsubscribeChannels()
    this.unsubscribeMarksChannel()
    this.leaveSwitch?.()
    this.tick.clear()
  }

  /** While inactive, nothing is polled; what the gateway sends is still taken. */
  setActive(active: boolean): void {
    if (active === this.active) return
    this.active = active
    if (active && this.running && this.wsSymbol) this.pollAtOnce(this.kinds)
  }

  isActive(): boolean {
    return this.active
  }

  /**
   * Names are compared after normalizing, so another spelling of the same contract keeps data and
   * subscriptions.
   */
  setSymbol(symbol: string): void {
    const wsSymbol = normalizeFuturesWsSymbol(symbol)
    if (wsSymbol === this.wsSymbol) return
    this.symbolEpoch++
    this.unsubscribeChannels()
    this.wsSymbol = wsSymbol
    this.depth = null
    this.ticker = null
    this.trades = []
    // New feeds are due at once and not marked as polling, so a request still running for the
    // earlier contract doesn't hold up the new one. The marks cover all contracts and keep theirs.
    this.feeds = { ...openFeeds(this.options), marks: this.feeds.marks }
    // Listeners see the emptied state before anything of the new contract arrives.
    this.emit()
    if (!this.running || !wsSymbol) return
    this.subscribeChannels()
    void this.pollNow()
  }

  /** Milliseconds from the launch of one poll to the next. */
  nextSpacingMs(base: number, distress: number): number {
    const jitter = Math.min(Math.max(this.jitter(), 0), 1)
    // With a base of 5,000, distress 1 and jitter 0.5 this is 5,000 × 2 × 1.15 = 11,500. A higher
    // distress gives no more, as the exponent stops at `FALLBACK_BACKOFF_STEPS`.
    return base * 2 ** Math.min(distress, FALLBACK_BACKOFF_STEPS) * (1 + FALLBACK_SPREAD * jitter)
  }

  async pollNow(): Promise<void> {
    if (!this.running || !this.active || !this.wsSymbol) return
    const now = this.clock()
    // After the phone's clock was set back, the next polls would only be due when it has caught up.
    if (now < this.lookedAt) this.feeds = openFeeds(this.options)
    this.lookedAt = now
    // A kind never has two requests running on the same feed. While the gateway is fresh,
    // `nextPollAt` stays in the past, so polling resumes at the first tick after freshness ends.
    const due = this.kinds.filter((kind) => {
      const feed = this.feeds[kind]
      return !feed.isPolling && now >= feed.nextPollAt && !this.isFresh(kind, now)
    })
    await Promise.all(due.map((kind) => this.poll(kind, now)))
  }

  private pollAtOnce(kinds: Kind[]): void {
    // Lifts only the wait: `pollNow` still skips a kind that is fresh or has a request running.
    for (const kind of kinds) this.feeds[kind].nextPollAt = -Infinity
    void this.pollNow()
  }

  private async poll(kind: Kind, launchedAt: number): Promise<void> {
    const feed = this.feeds[kind]
    const markPricesTs = this.lastMarkPricesTs
    // A change of contract begins new feeds, but for the marks: they are those of all contracts.
    const isWanted = () => this.running && feed === this.feeds[kind]
    const schedule = (distress: number) => {
      feed.distress = distress
      feed.nextPollAt = launchedAt + this.nextSpacingMs(feed.spacingMs, distress)
    }
    feed.isPolling = true
    // Set before the request, so the spacing counts from launch and not from the answer. The
    // outcome then sets it again from the same launch time.
    schedule(feed.distress)
    try {
      const path = kind === 'marks' ? feed.path : feed.path + encodeURIComponent(this.wsSymbol)
      const answer = unwrapRestPayload(await this.fetchJson(path))
      if (!isWanted()) return
      // Any answer ends the back-off, even one whose content turns out to be unusable.
      schedule(0)
      // Any marks frame taken since the launch outdates the answer. For the other kinds the
      // frame's age counts: launched at 10,000, an answer loses to a frame that arrived at 10,400
      // with age 200, as that describes 10,200.
      const isOvertaken =
        kind === 'marks' ? markPricesTs !== this.lastMarkPricesTs : isOvertakenByGateway(feed, launchedAt)
      // `takeAnswer` stands last because it stores the data: it may only run once the other checks
      // have let the answer through.
      if (isOvertaken || this.isFresh(kind, this.clock()) || !this.takeAnswer(kind, answer)) return
      // The data is dated by the launch, the earliest moment it can describe, so its age is rather
      // over- than understated.
      feed.polledAt = feed.trueAt = launchedAt
      this.emit()
    } catch (error) {
      if (isWanted()) schedule(isDistress(error) ? 1 : 0)
    } finally {
      // Clears the feed this poll began with. Through `this.feeds[kind]`, a late request could
      // unlock the feed of the next contract while that is being polled.
      feed.isPolling = false
    }
  }

  /**
   * Returns false for an answer that can't be read; the data shown and its date then stay as they
   * were.
   */
  private takeAnswer(kind: Kind, answer: unknown): boolean {
    const symbol = this.wsSymbol
    switch (kind) {
      case 'depth': {
        // The symbol asked for overrides whatever the answer names.
        const depth = defaultParseDepth({ ...asRecord(answer), symbol })
        if (depth) this.depth = depth
        return !!depth
      }
      case 'ticker': {
        const ticker = defaultParseTicker({ ...asRecord(answer), symbol })
        if (ticker) this.ticker = ticker
        return !!ticker
      }
      case 'trades': {
        const payload = typeof answer === 'string' ? parseJson(answer) : answer
        const trades = defaultParseTrades({
          trades: Array.isArray(payload) ? payload : asRecord(payload).trades,
        })
        if (trades) this.trades = trades
        return !!trades
      }
      case 'marks':
        if (!isRecord(answer) || Array.isArray(answer)) return false
        this.markBook.applyMarkMap(answer, 'polling')
        return true
    }
  }

  subscribeMarksChannel(): void {
    this.leaveMarks ??= this.manager.subscribe(MARK_PRICES_CHANNEL, (frame, arrivedAt) => {
      const parsed = this.running && this.manager.connected ? parseMarkPricesFrame(frame) : null
      if (!parsed) return
      const { lastGatewayFrame } = this.feeds.marks
      const waited = lastGatewayFrame ? arrivedAt - lastGatewayFrame.arrivedAt : NaN
      // A `ts` that isn't higher is refused only while the last frame is less than
      // `MARK_ORDER_ALIVE_MS` old. After a longer silence, or when the clock went back, it is
      // accepted, so a count that starts anew can't block the marks for good.
      const isOld = this.lastMarkPricesTs !== undefined && parsed.ts <= this.lastMarkPricesTs
      if (isOld && waited >= 0 && waited < MARK_ORDER_ALIVE_MS) return
      if (isOvertakenByPolling(this.feeds.marks, frame, arrivedAt)) return
      this.lastMarkPricesTs = parsed.ts
      this.markBook.applyMarkMap(parsed.marks, 'gateway')
      this.taken('marks', frame, arrivedAt)
    })
  }

  unsubscribeMarksChannel(): void {
    this.leaveMarks?.()
    this.leaveMarks = undefined
  }

  subscribeChannels(): void {
    if (!this.wsSymbol || this.leaveChannels.length > 0) return
    const symbol = this.wsSymbol
    this.listen('depth', (frame) => {
      const depth = defaultParseDepth(frame)
      // Returning false leaves the feed untouched, so a frame about another contract doesn't make
      // this one look fresh.
      if (depth?.symbol !== symbol) return false
      this.depth = depth
      return true
    })
    this.listen('ticker', (frame) => {
      const ticker = defaultParseTicker(frame)
      if (ticker?.symbol !== symbol) return false
      this.ticker = ticker
      return true
    })
    if (!this.options.includeTrades) return
    this.listen('trades', (frame) => {
      const trades = defaultParseTrades(frame)
      if (trades) this.trades = trades
      return !!trades
    })
  }

  unsubscribeChannels(): void {
    for (const leave of this.leaveChannels) leave()
    this.leaveChannels = []
  }

  private listen(kind: Kind, take: (frame: object) => boolean): void {
    // Fixed at subscription: after a change of contract the numbers differ, and this handler
    // ignores whatever still reaches it.
    const epoch = this.symbolEpoch
    const handler: FrameHandler = (frame, arrivedAt) => {
      if (!this.running || epoch !== this.symbolEpoch || !this.manager.connected) return
      if (isOvertakenByPolling(this.feeds[kind], frame, arrivedAt)) return
      if (take(frame)) this.taken(kind, frame, arrivedAt)
    }
    try {
      this.leaveChannels.push(this.manager.subscribe(this.feeds[kind].channel + this.wsSymbol, handler))
    } catch {
      // A contract whose name the gateway has no channel for is polled.
    }
  }

  private taken(kind: Kind, frame: object, arrivedAt: number): void {
    const feed = this.feeds[kind]
    feed.lastGatewayFrame = { frame, arrivedAt }
    // A frame that arrived at 20,000 with age 300 describes 19,700. One without an age is dated by
    // its arrival.
    feed.trueAt = arrivedAt - (ageOf(frame) || 0)
    // When the gateway falls silent later, polling starts again at its normal spacing.
    feed.distress = 0
    this.emit()
  }

  emit(): void {
    const state = this.getState()
    for (const listener of this.listeners) quietly(() => listener(state))
  }

  /**
   * Needs a connection, a subscription on the present socket and a recent frame. With age 1,200, a
   * frame is fresh until 3,800 ms after arrival, 5,000 in all. A frame that gives no age never
   * counts as fresh, so polling goes on beside it.
   */
  private isFresh(kind: Kind, now: number): boolean {
    const { channel, lastGatewayFrame } = this.feeds[kind]
    if (!lastGatewayFrame || !this.manager.connected) return false
    const name = kind === 'marks' ? channel : channel + this.wsSymbol
    const { frame, arrivedAt } = lastGatewayFrame
    return this.manager.isChannelSubscribedOnSocket(name) && defaultIsGatewayFresh(frame, arrivedAt, now)
  }
}
