/*
 * Checks how coverage is read, written and coloured, and when `checkLeaf` accepts a leaf. The
 * expected hashes are made with Node's SHA-256, which is also passed in as the hasher.
 */
import { createHash } from 'node:crypto'
import { checkLeaf, coverageOf, coverageText, coverageTone } from './reserveRules'

// An unreadable ratio gives way to 3 / 2, and negative liabilities leave the coverage unknown.
test.each([
  [{ ratio: 1.02 }, '102.0%', 'up'],
  [{ ratio: '0.985' }, '98.5%', 'gold'],
  [{ ratio: 0.97 }, '97.0%', 'down'],
  [{ ratio: 'n/a', reserves: '3', liabilities: 2 }, '150.0%', 'up'],
  [{ reserves: 0, liabilities: '0' }, '∞', 'up'],
  [{ reserves: 1, liabilities: -1 }, '—', 'down'],
])('%j covers %s', (row, text, tone) => {
  const coverage = coverageOf(row)
  expect([coverageText(coverage), coverageTone(coverage)]).toEqual([text, tone])
})

test('a leaf is built from the balances, and leads to the root or not', async () => {
  const hash = (text: string) => createHash('sha256').update(text).digest('hex')
  const sha256 = (text: string) => Promise.resolve(hash(text))
  // Coins are sorted with capitals first, so 'usdt' follows 'ETH' although it is given first.
  const own = hash('7|n1|BTC:0.1,ETH:1.5,usdt:1e-12')
  const [left, right] = [hash('left'), hash('right')]
  // The own leaf is the right half of the first pair, and that pair is the left half of the root.
  const root = hash(hash(left + own) + right)
  const leaf = {
    balances: { usdt: 1e-12, ETH: '1.5', BTC: '0.1' },
    nonce: 'n1',
    leafHash: own.toUpperCase(),
    auditPath: [
      { hash: left.toUpperCase(), right: false },
      { hash: right, right: true },
    ],
  }
  expect(await checkLeaf(leaf, '7', root.toUpperCase(), sha256)).toMatchObject({
    balances: [
      ['BTC', '0.1'],
      ['ETH', '1.5'],
      ['usdt', '1e-12'],
    ],
    leafOk: true,
    rootOk: true,
  })
  // A wrong server leaf doesn't disturb the root, as the walk starts from the recomputed one.
  expect(await checkLeaf({ ...leaf, leafHash: left }, '7', root, sha256)).toMatchObject({
    leafOk: false,
    rootOk: true,
  })
  expect(await checkLeaf({}, '7', '', sha256)).toMatchObject({
    recomputedLeaf: hash('7||'),
    leafOk: false,
    rootOk: false,
  })
})
