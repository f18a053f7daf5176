import { asRecord, type ServerRecord } from '#/core/answers/readAnswer'
import { mergeSpotPairUpdate, normalize, resolveSpotPricePairKey, type SpotPair } from './spotPairs'

/** Live rows are collected this long and then shown together. */
export const SPOT_PRICE_BATCH_MS = 250
/** A live row that is this much older than a fetched list says less than the list. */
const LIVE_ROW_OUTLIVES_LIST_MS = 20_000

/** A price that nobody has confirmed for so long is none. */
const PRICE_OUTLIVES_MS = 60_000

/** Server rows in their order, and when they were fetched. */
export interface FetchedList {
  pairs: SpotPair[]
  fetchedAt: number
}
export interface PriceList {
  pairs: SpotPair[]
  bySymbol: ReadonlyMap<string, SpotPair>
}
type Listener = () => void

/**
 * All spot prices, outside React: fetched lists with the live rows laid over them. Everything is merged once, however
 * many screens look on, and only those who follow a pair that changed are told.
 *
 * Maps are walked with `forEach`: `for` and spreading take the phone's engine several times as long.
 */
export class PriceBoard {
  private lists: readonly FetchedList[] = []
  private listed = new Map<string, SpotPair>()
  private fetchedAt = new Map<string, number>()
  private readonly live = new Map<string, SpotPair>()
  private shown = new Map<string, SpotPair>()
  private snapshot: PriceList | undefined

  private readonly batch = new Map<string, ServerRecord>()
  private batchBegan = 0
  private timer: ReturnType<typeof setTimeout> | undefined

  private afterFlush: (() => void)[] = []
  private readonly listeners = new Set<Listener>()
  private readonly followers = new Map<string, Set<Listener>>()

  /** The whole list: the same object until a price changes. */
  read(): PriceList {
    if (this.snapshot) return this.snapshot
    const pairs: SpotPair[] = []
    const bySymbol = new Map<string, SpotPair>()
    this.shown.forEach((pair, symbol) => {
      pairs.push(pair)
      bySymbol.set(symbol, pair)
    })
    return (this.snapshot = { pairs, bySymbol })
  }

  pair(symbol: string): SpotPair | undefined {
    return this.shown.get(symbol)
  }

  /** For what a press does: 0 while there is no price to go by. */
  latestPrice(symbol: string): number {
    const price = this.isOld(symbol, Date.now()) ? 0 : (this.shown.get(symbol)?.close ?? 0)
    return price > 0 ? price : 0
  }

  /** Takes away the prices that have got too old. Call it from time to time: nothing comes in when the line is dead. */
  forgetOld(): void {
    const now = Date.now()
    const gone = new Set<string>()
    this.shown.forEach((pair, symbol) => {
      if (!(pair.close > 0) || !this.isOld(symbol, now)) return
      this.shown.set(symbol, withoutPrice(pair))
      gone.add(symbol)
    })
    if (gone.size > 0) this.tell((symbol) => gone.has(symbol))
  }

  /** Called after every change of any price. */
  listen(listener: Listener): () => void {
    this.listeners.add(listener)
    return () => void this.listeners.delete(listener)
  }

  /** Called after a change of this pair. */
  follow(symbol: string, listener: Listener): () => void {
    let set = this.followers.get(symbol)
    if (!set) this.followers.set(symbol, (set = new Set()))
    set.add(listener)
    return () => {
      set.delete(listener)
      if (set.size === 0 && this.followers.get(symbol) === set) this.followers.delete(symbol)
    }
  }

  /** Runs this together with the next live prices when some are on their way, else now: one redraw instead of two. */
  withNext(run: () => void): void {
    if (this.timer === undefined) run()
    else this.afterFlush.push(run)
  }

  /** Takes the fetched lists; of a pair that stands in several, the later copy counts. */
  setLists(lists: readonly FetchedList[]): void {
    if (lists.length === this.lists.length && lists.every((list, at) => sameList(list, this.lists[at])))
      return
    this.lists = lists
    this.listed = new Map()
    this.fetchedAt = new Map()
    for (const { pairs, fetchedAt } of lists)
      for (const pair of pairs) {
        // Deleted first, so that it stands where the later list has it.
        this.listed.delete(pair.symbol)
        this.listed.set(pair.symbol, pair)
        this.fetchedAt.set(pair.symbol, fetchedAt)
      }
    const newest = Math.max(...lists.map((list) => list.fetchedAt))
    for (const [symbol, { arrivedAt = 0 }] of this.live)
      if ((this.fetchedAt.get(symbol) ?? newest) - arrivedAt > LIVE_ROW_OUTLIVES_LIST_MS)
        this.live.delete(symbol)
    this.mergeAll()
  }

  /** Takes the payload of a live message: one row, or a list of them. */
  receive(data: unknown): void {
    if (data === undefined || data === null) return
    // The oldest row's time counts for all: a phone may fall asleep before the window ends.
    if (this.batch.size === 0) this.batchBegan = Date.now()
    for (const item of Array.isArray(data) ? data : [data]) {
      const row = asRecord(item)
      // A name that was a key before is one again: no need to tidy it up a thousand times a second.
      const named = row.pair as string
      const key = this.live.has(named) ? named : resolveSpotPricePairKey(row)
      // Read in full only when shown: most rows of a busy market are overtaken within the window.
      if (key && Number(row.close ?? row.price ?? row.usdRate) > 0) this.batch.set(key, row)
    }
    if (this.batch.size > 0) this.timer ??= setTimeout(() => this.flush(), SPOT_PRICE_BATCH_MS)
  }

  /** Back to the fetched prices. */
  forgetLive(): void {
    clearTimeout(this.timer)
    this.timer = undefined
    this.batch.clear()
    this.runWaiting()
    if (this.live.size === 0) return
    this.live.clear()
    this.mergeAll()
  }

  private flush(): void {
    this.timer = undefined
    this.batch.forEach((row, key) => {
      const pair: SpotPair | undefined = normalize(row, key)
      const base = this.listed.get(key)
      if (!(pair && pair.close > 0)) return
      pair.arrivedAt = this.batchBegan
      this.live.set(key, pair)
      if (base) this.shown.set(key, mergeSpotPairUpdate(base, pair))
    })
    this.tell((symbol) => this.batch.has(symbol))
    this.batch.clear()
    this.runWaiting()
  }

  private runWaiting(): void {
    const waiting = this.afterFlush
    this.afterFlush = []
    waiting.forEach((run) => run())
  }

  private mergeAll(): void {
    const now = Date.now()
    this.shown = new Map()
    this.listed.forEach((pair, symbol) => {
      const live = this.live.get(symbol)
      const merged = live ? mergeSpotPairUpdate(pair, live) : pair
      this.shown.set(symbol, this.isOld(symbol, now) ? withoutPrice(merged) : merged)
    })
    this.tell(() => true)
  }

  /** When a pair's price last came in, live or with a list. */
  confirmedAt(symbol: string): number {
    return Math.max(this.fetchedAt.get(symbol) ?? 0, this.live.get(symbol)?.arrivedAt ?? 0)
  }

  private isOld(symbol: string, now: number): boolean {
    return now - this.confirmedAt(symbol) > PRICE_OUTLIVES_MS
  }

  private tell(concerned: (symbol: string) => boolean): void {
    this.snapshot = undefined
    this.followers.forEach((set, symbol) => {
      if (concerned(symbol)) set.forEach((listener) => listener())
    })
    this.listeners.forEach((listener) => listener())
  }
}

const withoutPrice = (pair: SpotPair): SpotPair => ({ ...pair, close: NaN, chg: NaN })

const sameList = (list: FetchedList, other: FetchedList | undefined) =>
  list.pairs === other?.pairs && list.fetchedAt === other.fetchedAt
