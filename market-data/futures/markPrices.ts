import { exactNumber } from '#/core/format/lenient'

/** A price, or null for a contract that is known to have none now. */
export type Marks = Record<string, number | null>

/** "BTC/USDT" and " btcusdt " are both BTCUSDT, the way the futures paths and channels write it. */
export function normalizeFuturesWsSymbol(symbol: unknown): string {
  return typeof symbol === 'string' ? symbol.replaceAll('/', '').trim().toUpperCase() : ''
}

const slashed = (symbol: string) =>
  symbol.length > 4 && symbol.endsWith('USDT') ? `${symbol.slice(0, -4)}/USDT` : ''

/** Every way in which a screen may ask for the contract that the exchange names like this. */
export function symbolCandidateKeys(key: string): string[] {
  const given = key.trim().toUpperCase()
  const normal = given.replaceAll('/', '')
  return [...new Set([given, normal, slashed(normal)])].filter(Boolean)
}

export interface MarkPriceQuestion {
  symbol: string
  /** What the exchange says at this moment: the `marks` of a stream's state. */
  liveMarks?: Marks | null
  /** Shared by all screens, and kept up to date here. */
  knownMarks: Map<string, number>
}

/** The live mark price when there are any; the last known one only until then. */
export function resolveFuturesMarkPrice({ symbol, liveMarks, knownMarks }: MarkPriceQuestion): number | null {
  const given = typeof symbol === 'string' ? symbol.trim().toUpperCase() : ''
  const normal = normalizeFuturesWsSymbol(given)
  if (!normal) return null
  if (!liveMarks || typeof liveMarks !== 'object' || Object.keys(liveMarks).length === 0)
    return knownMarks.get(normal) ?? knownMarks.get(given) ?? null

  const keys = [given, normal, slashed(normal)].filter(Boolean)
  const answer = keys
    .filter((key) => Object.hasOwn(liveMarks, key))
    .map((key) => liveMarks[key] as unknown)
    .find((price) => price !== undefined && price !== '')
  const price = exactNumber(answer)
  if (price === undefined || price <= 0) {
    keys.forEach((key) => knownMarks.delete(key))
    return null
  }
  knownMarks.set(normal, price)
  knownMarks.set(given, price)
  return price
}

/** The mark prices of all contracts as one screen sees them. */
export class MarkBook {
  current: Marks = {}
  /** Shared by all screens: what was last known, for those that have nothing yet. */
  readonly known: Map<string, number>
  /** Contracts that are known to have no price. A polled map may simply leave them out. */
  private readonly missing = new Set<string>()

  constructor(known: Map<string, number>) {
    this.known = known
  }

  install(map: Record<string, unknown>, isFromGateway: boolean): void {
    const marks: Marks = {}
    if (isFromGateway) this.missing.clear()
    this.known.clear()
    for (const [name, value] of Object.entries(map)) {
      const read = exactNumber(value)
      const price = read !== undefined && read > 0 ? read : null
      for (const key of symbolCandidateKeys(name)) {
        marks[key] = price
        if (price === null) this.missing.add(key)
        else {
          this.missing.delete(key)
          this.known.set(key, price)
        }
      }
    }
    if (!isFromGateway) for (const key of this.missing) marks[key] ??= null
    this.current = marks
  }

  /** For a contract that has just been chosen. */
  lastKnown(symbol: string): number | null {
    return this.missing.has(symbol) ? null : (this.known.get(symbol) ?? null)
  }
}
