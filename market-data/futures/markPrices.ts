import { readPositive, type Marks } from './frames'

/** "BTC/USDT" and " btcusdt " are both BTCUSDT, the way the futures paths and channels write it. */
export function normalizeFuturesWsSymbol(symbol: unknown): string {
  return typeof symbol === 'string' ? symbol.replaceAll('/', '').trim().toUpperCase() : ''
}

/**
 * The mark prices of all contracts. They come together, hundreds of them several times a second, and a screen shows a
 * few: so a price is read only when somebody asks for it, and the names are gone through only when the source or their
 * number changes.
 */
export class MarkBook {
  marks: Marks = {}
  private readonly names = new Map<string, string>()
  private counted = 0
  private source: string | undefined

  applyMarkMap(marks: Marks, source: 'gateway' | 'polling'): void {
    this.marks = marks
    if (source === this.source) return
    this.source = source
    this.learnNames()
  }

  private learnNames(): void {
    const names = Object.keys(this.marks)
    this.counted = names.length
    this.names.clear()
    for (const name of names) this.names.set(normalizeFuturesWsSymbol(name), name)
  }

  /** Undefined for a contract without a mark price. */
  resolveFuturesMarkPrice(symbol: string, marks = this.marks): number | undefined {
    const normal = normalizeFuturesWsSymbol(symbol)
    const isUnknown = marks[normal] === undefined && !this.names.has(normal)
    // Another number of names: this contract may have been listed since.
    if (isUnknown && Object.keys(this.marks).length !== this.counted) this.learnNames()
    return readPositive(marks[normal] ?? marks[this.names.get(normal) ?? ''])
  }
}
