/*
 * Adds up what each person holds per coin, hashes each list of sums into a leaf and stacks levels
 * of hashes above the leaves up to one root. Both routes read the same snapshot, taken by
 * whichever request comes first and kept from then on, so the root, the totals owed and the audit
 * paths agree with each other. Balances that move later do not change it. The control at the end
 * alters only what a person is told, while the tree stays as it was.
 */
import Big from 'big.js'
import { createHash } from 'node:crypto'
import { refuse, type Exchange } from '../../exchange.ts'
import type { Person } from '../../people.ts'

interface Leaf {
  person: Person
  balances: Record<string, string>
  nonce: string
  hash: string
}
interface Snapshot {
  takenAt: string
  leaves: Leaf[]
  /** The leaves first, then each level above them, up to the root alone. */
  levels: string[][]
}

const sha256 = (text: string) => createHash('sha256').update(text).digest('hex')
const zero = new Big(0)

/** Reserves for each unit owed. For all other coins there is a little more than one. */
const coverage: Record<string, { ratio: number; complete?: false }> = {
  BTC: { ratio: 1.024 },
  SOL: { ratio: 0.985 },
  XRP: { ratio: 0.962, complete: false },
}

/** The proof of reserves: a Merkle tree over what everybody has. */
export default function reserves(exchange: Exchange): void {
  let snapshot: Snapshot | undefined
  const tampered = new Set<Person>()

  function take(): Snapshot {
    const leaves = exchange.people.all.map((person): Leaf => {
      const sums = new Map<string, Big>()
      // Wallets and frozen amounts are merged per coin: 2 available and 1 frozen in one wallet
      // plus 3 available in another count as 6.
      for (const wallet of Object.values(person.balances))
        for (const [coin, { available, frozen }] of wallet)
          sums.set(coin, (sums.get(coin) ?? zero).plus(available).plus(frozen))
      const held = [...sums]
        .filter(([, sum]) => sum.gt(0))
        .map(([coin, sum]) => [coin, sum.toFixed()] as const)
      const nonce = sha256(`${person.id} ${exchange.random()}`).slice(0, 16)
      // Sorted by coin, so that the hashed text does not depend on the order of the wallets: 5
      // USDT and 1 BTC give "BTC:1,USDT:5". Whoever checks a leaf has to build the same text.
      const list = held
        .toSorted(([one], [other]) => (one < other ? -1 : 1))
        .map((entry) => entry.join(':'))
        .join(',')
      return {
        person,
        balances: Object.fromEntries(held),
        nonce,
        hash: sha256(`${person.id}|${nonce}|${list}`),
      }
    })
    const levels = [leaves.map(({ hash }) => hash)]
    // Even places are hashed with their right neighbour, as joined hex text and not as bytes. A
    // last one without a neighbour is paired with itself, so 5 leaves give levels of 5, 3, 2 and
    // 1.
    for (let level = levels[0]!; level.length > 1; levels.push(level))
      level = level.flatMap((left, place) => (place % 2 ? [] : sha256(left + (level[place + 1] ?? left))))
    return { takenAt: new Date(exchange.now()).toISOString().slice(0, 19), leaves, levels }
  }
  const latest = () => (snapshot ??= take())

  exchange.get('/uc/public/proof-of-reserves/latest', { session: 'none' }, () => {
    const { takenAt, leaves, levels } = latest()
    const owed = new Map<string, Big>()
    for (const { balances } of leaves)
      for (const [coin, sum] of Object.entries(balances)) owed.set(coin, (owed.get(coin) ?? zero).plus(sum))
    return {
      available: true,
      takenAt,
      merkleRoot: levels.at(-1)![0]!.toUpperCase(),
      perCoin: [...owed].map(([coin, liabilities]) => {
        // A coin without an entry counts as just over covered: 100 owed give 100.1 in reserves.
        // SOL goes out without its ratio, though its reserves are still worked out from it: 200
        // owed give 197.
        const { ratio, complete } = coverage[coin] ?? { ratio: 1.001 }
        return {
          coin,
          reserves: liabilities.times(ratio).round(8).toFixed(),
          liabilities: liabilities.toFixed(),
          ...(coin !== 'SOL' && { ratio: String(ratio) }),
          ...(complete === false && { reserveComplete: false }),
        }
      }),
    }
  })

  exchange.get('/uc/por/my-leaf', { session: 'needed' }, ({ person }) => {
    const { leaves, levels } = latest()
    // Somebody added after the snapshot gets -1 here, which finds no leaf and ends in the 404.
    const place = leaves.findIndex((leaf) => leaf.person === person)
    const leaf = leaves[place]
    if (!leaf) throw refuse(404, 'You were not there yet')
    const auditPath = levels.slice(0, -1).map((level, height) => {
      // Shifting by the height gives the ancestor's place in that level, and flipping the last bit
      // gives its sibling. For place 4 of 5 leaves, the first two levels have no sibling and use
      // the own hash; in the third, 4 >> 2 is 1, so the sibling is 0, on the left.
      const own = place >> height
      return { hash: level[own ^ 1] ?? level[own]!, right: own % 2 === 0 }
    })
    const { balances, nonce, hash } = leaf
    return {
      balances: tampered.has(person) ? { ...balances, USDT: '1' } : balances,
      nonce,
      leafHash: hash,
      auditPath,
      memberId: person.id,
    }
  })

  /** Tells somebody other balances than those in the tree. */
  exchange.control('tamper-leaf', ({ email }) => {
    // An unknown email marks the demo account instead. Nothing takes a person out of the set
    // again.
    tampered.add(exchange.people.byEmail(String(email)) ?? exchange.demo)
  })
}
