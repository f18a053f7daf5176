/*
 * Pins down the rules behind options that need no screen: reading orders and durations from the
 * exchange's loose records, checking a stake, judging a running order and picking which settled
 * order to announce. Records go through the readers first, and the ticket and result rules then
 * work on what these return. Times and prices are passed in as arguments, so no test depends on
 * the real clock.
 */
import Big from 'big.js'
import i18n from '#/core/texts/i18n'
import { durationRows, mapOrder, optionsOutcome, readDurations } from './optionRecords'
import { noteSettled, type Seen } from './results/resultRules'
import { checkTicket, fmtDuration, isWinning, offerOf, secondsLeft, stakeText } from './ticket/ticketRules'

// Columns are profitResult, status, profit and the expected outcome. The first column wins over
// the others, also as text: '11' is a tie despite status 2. In the row with '1', 0 names no result
// and a status in text is passed over, so the profit of -3 decides.
test.each([
  ['11', 2, 5, 'TIE'],
  [1, 2, -3, 'WIN'],
  [-1, 1, 5, 'LOSE'],
  // Without a word on the result the status counts, and only as a number.
  [0, 1, -3, 'WIN'],
  [0, '1', -3, 'LOSE'],
  [' ', 2, 5, 'LOSE'],
  [undefined, undefined, 5, 'WIN'],
  [undefined, undefined, 0, 'LOSE'],
])('a result of %p with status %p and a profit of %p: %s', (result, status, profit, outcome) => {
  expect(optionsOutcome(result, status, profit)).toBe(outcome)
})

test('the fields of an order have several names; the sign of a profit follows the result', () => {
  // This row uses the alternative field names throughout. A direction of '0' in text is still
  // SELL, noon at +08:00 becomes 04:00 UTC, and the profit of 5 turns into -5 because the result
  // is a loss.
  const settled = mapOrder(
    {
      orderId: 7,
      direction: '0',
      u: '25',
      strikePrice: '64000',
      settlePrice: 63900,
      period: 60,
      createDate: '2024-05-01T12:00:00+08:00',
      profitResult: -1,
      profit: 5,
    },
    'BTC',
    true,
  )
  const order = { id: '7', symbol: 'BTC', direction: 'SELL', amount: 25, openPrice: 64000, closePrice: 63900 }
  const times = { seconds: 60, createTime: Date.UTC(2024, 4, 1, 4) }
  expect(settled).toEqual({ ...order, ...times, result: 'LOSE', pnl: -5 })
  // A quantity of 0 falls through to `amount`, a missing direction counts as BUY, a time without a
  // zone is read as UTC, and a tie sets the profit of 3 to 0.
  const tie = {
    quantity: 0,
    amount: 10,
    profitResult: '11',
    factProfits: 3,
    createTime: '2024-05-01T12:00:00',
  }
  const tied = { direction: 'BUY', amount: 10, result: 'TIE', pnl: 0, createTime: Date.UTC(2024, 4, 1, 12) }
  expect(mapOrder(tie, 'BTC', true)).toMatchObject(tied)
  expect(mapOrder({ status: 1, factProfits: -3 }, 'BTC', true)).toMatchObject({ result: 'WIN', pnl: 3 })
  // While an order runs there is no result to correct the sign, so the profit is kept as it came.
  // A date that can't be read becomes 0.
  for (const pnl of [3, -3]) {
    const running = mapOrder({ factProfits: pnl, createdAt: 'soon' }, 'ETH', false)
    expect(running).toMatchObject({ symbol: 'ETH', pnl, createTime: 0 })
    expect(running.result).toBeUndefined()
  }
})

test('durations that the exchange names; without any, the usual ones, of which none is chosen by itself', () => {
  // Rows whose seconds are zero or unreadable drop out. The first row has neither `id` nor
  // `seconds`, so its id is 0, although its length is found under `period`.
  const rows = [{ period: 120, profitRatio: '88' }, { seconds: 0 }, { seconds: 'x' }, { id: 4, seconds: 30 }]
  const listed = readDurations(durationRows({ periods: rows }))
  expect(listed).toEqual([
    { id: 0, seconds: 120, profitRatio: 88 },
    { id: 4, seconds: 30, profitRatio: 0 },
  ])
  // A choice of 0 means that nothing is chosen yet; the first listed duration then applies.
  expect(offerOf(listed, [60], 0).chosen?.seconds).toBe(120)
  expect(offerOf(listed, [60], 30).chosen?.seconds).toBe(30)
  // The chosen duration is missing from the list, which came later.
  expect(offerOf(listed, [60], 60).chosen?.seconds).toBe(120)
  // Fallback durations are merely offered: with 0 chosen nothing is selected, and only an explicit
  // 60 picks one.
  expect(offerOf([], [30, 60], 0)).toMatchObject({ listed: false, chosen: undefined })
  expect(offerOf([], [30, 60], 60).chosen?.seconds).toBe(60)
  // Durations are cut down to whole units, never rounded up: 90 seconds show as 1m and 5400 as 1h.
  expect([59, 60, 90, 3599, 3600, 5400].map((seconds) => fmtDuration(seconds, i18n.t))).toEqual([
    '59s',
    '1m',
    '1m',
    '59m',
    '1h',
    '1h',
  ])
})

const listed = offerOf([{ id: 1, seconds: 30, profitRatio: 85 }], [], 0)
const usual = offerOf([], [30], 30)
// The rows also fix which problem is named first. A stake of 5 with a balance of 0 reports the
// missing duration or the unlisted one, not the balance. Staking exactly the balance is allowed,
// and an unknown balance raises no problem.
test.each([
  ['', listed, '10', false, 'amount'],
  ['1,5', listed, '10', false, 'amount'],
  ['5', offerOf([], [30], 0), '0', false, 'duration'],
  ['5', usual, '10', false, undefined],
  ['5', usual, '0', true, 'unlisted'],
  ['10', listed, '10', true, undefined],
  ['10.01', listed, '10', false, 'balance'],
  ['10.01', listed, undefined, false, undefined],
])('a stake of "%s" (%#)', (typed, offer, balance, onlyListed, problem) => {
  // The unknown balance has to stay undefined, as Big throws on it.
  const known = balance === undefined ? undefined : new Big(balance)
  expect(checkTicket({ typed, offer, balance: known, onlyListed })).toBe(problem)
})

test('what is confirmed has all digits that are sent', () => {
  expect(['25', '25.5', '25.555'].map((sum) => stakeText(new Big(sum)))).toEqual(['25.00', '25.50', '25.555'])
})

test('an order wins above or below its opening price, and neither wins nor loses without a price', () => {
  const up = { direction: 'BUY', openPrice: 100 } as const
  // A price equal to the opening one is no win. NaN and 0 both count as no price.
  const wins = [101, 100, 99, NaN, 0].map((price) => isWinning(up, price))
  expect(wins).toEqual([true, false, false, undefined, undefined])
  expect(isWinning({ direction: 'SELL', openPrice: 100 }, 99)).toBe(true)
})

test('the time left never passes the whole time, also when the phone’s clock is slow', () => {
  // The order ends at 130,000. A clock standing at 40,000 would give 90 seconds and is capped at
  // 30; 10.5 seconds left show as 10; after the end it stays at 0.
  const order = { seconds: 30, createTime: 100_000 }
  const left = [40_000, 100_000, 119_500, 130_000, 500_000].map((now) => secondsLeft(order, now))
  expect(left).toEqual([30, 30, 10, 0, 0])
})

describe('news of settled orders', () => {
  const order = (id: string, createTime = 0) => mapOrder({ id, createTime }, 'BTC', true)
  // Undefined `ids` mean that no list has been taken in yet, which differs from having seen an
  // empty one.
  const chosen: Seen = { since: 1000, ids: undefined }

  test('a list from before the coin was chosen is ignored, and the first one after it brings no news', () => {
    const kept = noteSettled(chosen, [order('1')], 900)
    expect(kept).toEqual({ seen: chosen })
    const first = noteSettled(kept.seen, [order('1'), order('2')], 1100)
    expect(first.result).toBeUndefined()
    expect(noteSettled(first.seen, [order('1'), order('2')], 1200)).toEqual({ seen: first.seen })
  })

  test('of two orders that settle together, only the one placed later is told, and only once', () => {
    // An empty first list counts as seen, so whatever settles afterwards is news.
    const { seen } = noteSettled(chosen, [], 1100)
    // The order without an id was placed last but can't be told apart from others, so it is passed
    // over and '9' is announced. '8' isn't told later either.
    const both = [order('8', 5), order('9', 7), order('', 9)]
    const news = noteSettled(seen, both, 1200)
    expect(news.result?.id).toBe('9')
    expect(noteSettled(news.seen, both, 1300).result).toBeUndefined()
  })
})
