/*
 * Turns the server's reserve answers into typed values, and checks one account's leaf against the
 * published Merkle root. `mapSnapshot` reads the public table and takes each coin's coverage from
 * `coverageOf`. `checkLeaf` hashes the balances itself and reports a mismatch through `leafOk` and
 * `rootOk` instead of throwing. Hashes are compared as hex text in small letters.
 */
import { asRecord, exactNumber, firstPresent, readText, type ServerRecord } from '#/core/answers/readAnswer'

export interface ReserveCoin {
  coin: string
  reserves: string
  liabilities: string
  /**
   * Undefined when it can't be known, Infinity when nothing is owed.
   */
  coverage: number | undefined
  /** False: a source was out of reach, and the reserves may be higher. */
  isComplete: boolean
}

export interface ReserveSnapshot {
  takenAt: string
  merkleRoot: string
  coins: ReserveCoin[]
}

/** The reserves for each unit that the exchange owes. */
export function coverageOf(row: ServerRecord): number | undefined {
  // A readable ratio from the server goes before our own division.
  const ratio = exactNumber(row.ratio)
  if (ratio !== undefined) return ratio
  const [reserves, liabilities] = [exactNumber(row.reserves), exactNumber(row.liabilities)]
  if (reserves === undefined || liabilities === undefined || liabilities < 0) return undefined
  // Zero is handled apart, because 0 / 0 would be NaN.
  return liabilities === 0 ? Infinity : reserves / liabilities
}

export function coverageText(coverage: number | undefined): string {
  if (coverage === undefined) return '—'
  return coverage === Infinity ? '∞' : `${(coverage * 100).toFixed(1)}%`
}

/**
 * Unknown coverage counts as 0 and so is 'down'. The tone follows the exact number, not the
 * rounded text: 0.9996 is written as 100.0% but is 'gold'.
 */
export const coverageTone = (coverage = 0): 'up' | 'gold' | 'down' =>
  coverage >= 1 ? 'up' : coverage >= 0.98 ? 'gold' : 'down'

/** Null while no snapshot is published. */
export function mapSnapshot(answer: unknown): ReserveSnapshot | null {
  const { available, takenAt, merkleRoot, perCoin } = asRecord(answer)
  // Only an explicit false hides the snapshot; an answer without `available` counts as published.
  if (!answer || available === false) return null
  return {
    takenAt: readText(takenAt),
    merkleRoot: readText(merkleRoot),
    coins: (Array.isArray(perCoin) ? perCoin : []).map(asRecord).map((row) => ({
      coin: readText(row.coin),
      reserves: readText(row.reserves),
      liabilities: readText(row.liabilities),
      coverage: coverageOf(row),
      isComplete: row.reserveComplete !== false,
    })),
  }
}

export interface LeafCheck {
  /** In the order in which they stand in the leaf. */
  balances: [coin: string, amount: string][]
  recomputedLeaf: string
  serverLeaf: string
  leafOk: boolean
  computedRoot: string
  publishedRoot: string
  rootOk: boolean
}

/**
 * Must give hex digits in small letters, since its result is compared with lowered texts and
 * hashed again.
 */
type Hash = (text: string) => Promise<string>

const hex = (value: unknown) => readText(value).toLowerCase()

export const accountIdOf = (leaf: ServerRecord): string => readText(firstPresent(leaf, 'memberId', 'uid'))

/** Builds somebody's leaf from their balances, and walks from it up to the root that everybody can see. */
export async function checkLeaf(
  leaf: ServerRecord,
  accountId: string,
  merkleRoot: unknown,
  sha256: Hash,
): Promise<LeafCheck> {
  const held = asRecord(leaf.balances)
  // The order is part of what is hashed. The plain sort goes by character codes, and sorting by
  // the phone's language could give another leaf.
  const balances = Object.keys(held)
    .sort()
    .map((coin): [string, string] => [coin, readText(held[coin])])
  const list = balances.map((entry) => entry.join(':')).join(',')
  // Account '7' with nonce 'n1' and two coins gives '7|n1|BTC:0.1,ETH:1.5'. Any other spelling of
  // an amount changes the hash.
  const recomputedLeaf = await sha256(`${accountId}|${readText(leaf.nonce)}|${list}`)

  // Starts from our own leaf and not the server's, so that `rootOk` speaks for the balances
  // listed.
  let computedRoot = recomputedLeaf
  for (const step of Array.isArray(leaf.auditPath) ? leaf.auditPath : []) {
    const { hash, right } = asRecord(step)
    const sibling = hex(hash)
    // `right` tells on which side the sibling stands, and swapping the halves gives another hash.
    // They are joined as hex text, not as bytes, which is why the sibling is lowered first.
    computedRoot = await sha256(right === true ? computedRoot + sibling : sibling + computedRoot)
  }
  // A missing hash becomes an empty text, which equals no digest, so its check fails.
  const [serverLeaf, publishedRoot] = [hex(leaf.leafHash), hex(merkleRoot)]
  return {
    balances,
    recomputedLeaf,
    serverLeaf,
    leafOk: serverLeaf === recomputedLeaf,
    computedRoot,
    publishedRoot,
    rootOk: publishedRoot === computedRoot,
  }
}
