import { atIntervals } from '#/market-data/atIntervals'
import type { FuturesStreamController } from './controller'
import type { Kind } from './feed'
import type { FuturesDepth, FuturesTicker, Marks } from './frames'
import { normalizeFuturesWsSymbol } from './markPrices'

/** Frames come many times a second; a screen that is drawn for each of them has no time left for touches. */
export const DRAW_INTERVAL_MS = 250
/** Nobody may work out the cost of an order, or where a position is liquidated, from a price older than this. */
export const FORGET_AFTER_MS = 15_000
const LOOK_AT_AGES_MS = 1_000

interface Shown {
  wsSymbol: string
  ticker: FuturesTicker | undefined
  depth: FuturesDepth | undefined
  marks: Marks | undefined
  /** The controller that `marks` came from: it knows by which names they list the contracts. */
  marksOf: FuturesStreamController | undefined
}
const nothing: Shown = {
  wsSymbol: '',
  ticker: undefined,
  depth: undefined,
  marks: undefined,
  marksOf: undefined,
}

/**
 * What screens show of the futures market, outside React. It changes only in `draw`, so that everything renders
 * together and an unchanged text not at all.
 */
export class FuturesBoard {
  private controller: FuturesStreamController | undefined
  /** The controller of the last visit: whoever comes back after a moment still finds its prices. */
  private before: FuturesStreamController | undefined
  private shown = nothing
  private readonly listeners = new Set<() => void>()

  listen = (listener: () => void): (() => void) => {
    this.listeners.add(listener)
    return () => void this.listeners.delete(listener)
  }

  /** Shows this controller's data until the returned function is called. The last of it stays until it is too old. */
  follow(controller: FuturesStreamController): () => void {
    if (this.controller?.ticker) this.before = this.controller
    this.controller = controller
    const draw = atIntervals(DRAW_INTERVAL_MS, () => this.draw())
    const leave = controller.onChange(({ wsSymbol }) => {
      // Another contract's figures may not stay a moment longer.
      if (wsSymbol === this.shown.wsSymbol) draw.next(undefined)
      else this.draw()
    })
    const ages = setInterval(() => draw.next(undefined), LOOK_AT_AGES_MS)
    this.draw()
    return () => {
      leave()
      draw.cancel()
      clearInterval(ages)
      setTimeout(() => this.draw(), FORGET_AFTER_MS)
    }
  }

  ticker(symbol: string): FuturesTicker | undefined {
    return this.isShown(symbol) ? this.shown.ticker : undefined
  }
  depth(symbol: string): FuturesDepth | undefined {
    return this.isShown(symbol) ? this.shown.depth : undefined
  }
  /** The mark price; 0 while it is not known. */
  mark(symbol: string): number {
    const { marks, marksOf } = this.shown
    return marksOf?.markOf(symbol, marks) ?? 0
  }

  /** For event handlers: up to date at this moment. */
  latestTicker(symbol: string): FuturesTicker | undefined {
    this.draw()
    return this.ticker(symbol)
  }
  latestMark(symbol: string): number {
    this.draw()
    return this.mark(symbol)
  }

  /** Brings what is shown up to date, and calls the listeners when that changed something. */
  draw(): void {
    const next = this.read()
    const { wsSymbol, ticker, depth, marks } = this.shown
    const isSame =
      next.wsSymbol === wsSymbol && next.ticker === ticker && next.depth === depth && next.marks === marks
    if (isSame) return
    this.shown = next
    this.listeners.forEach((listener) => listener())
  }

  private read(): Shown {
    const { controller, before } = this
    if (!controller) return nothing
    const { wsSymbol } = controller
    const sources = before?.wsSymbol === wsSymbol ? [controller, before] : [controller]
    // An age below zero means that the phone's clock was set back: nobody knows the real one.
    const isCurrent = (age: number) => age >= 0 && age < FORGET_AFTER_MS
    const sourceOf = (kind: Kind) => sources.find((source) => isCurrent(source.ageOf(kind)))
    const marksOf = sourceOf('marks')
    return {
      wsSymbol,
      ticker: sourceOf('ticker')?.ticker ?? undefined,
      depth: sourceOf('depth')?.depth ?? undefined,
      marks: marksOf?.marks,
      marksOf,
    }
  }

  private isShown(symbol: string): boolean {
    return normalizeFuturesWsSymbol(symbol) === this.shown.wsSymbol
  }
}
