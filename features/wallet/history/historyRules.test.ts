/*
 * Checks the rules behind the wallet history without rendering anything: naming codes, reading and
 * merging rows, ordering the unified history, paging, checking a search, reading times and
 * spotting a refused export. The functions are called directly with small hand-made answers. The
 * paging and merging tests pass pages and rows in the order they would be loaded, since both
 * results depend on it.
 */
import { depositStatus, withdrawStatus } from '#/features/wallet/recordStatus'
import { checkSearch, isUnifiedAllowed, noSearch } from './historyFilters'
import { nextHistoryPage, routeLabel, type HistoryPage } from './historyQueries'
import { collapseTransfers, mapRow } from './historyRows'
import { historyTime } from './historyTime'
import { isRefusal } from './statement'
import { buildUnifiedRows, readUnifiedPage } from './unifiedHistory'
import { describeWalletLogType, isZeroWithdrawEcho, walletKeyForSegment, walletKeyForType } from './walletLog'

// Each line holds a code, its label and its wallet. Case and outer spaces don't matter, and a
// missing or blank code reads as a transfer. The bare code `swap` is a conversion in the spot
// wallet, whereas `SWAP_OPEN_FEE` belongs to futures.
test.each([
  [undefined, 'Transfer', ''],
  [' ', 'Transfer', ''],
  ['transfer', 'Wallet Transfer', ''],
  ['DEPOSIT ', 'Deposit', ''],
  ['SECOND PROFIT', 'Options Payout', 'options'],
  ['LOAN_REPAY_PARTIAL', 'Loan Repay Partial', ''],
  ['collateralLocked', 'Collateral Locked', ''],
  [' COPY_TRADE_PNL ', 'Copy Trade P&L', 'contract'],
  ['SWAP_OPEN_FEE', 'Futures Open Fee', 'contract'],
  ['swap', 'Convert', 'spot'],
  ['financial', 'Earn Purchase', 'earn'],
  ['P2P_AMOUNT_LOCK', 'P2P Escrow Locked', 'funding'],
  ['P2P_BUY', 'P2P Buy', 'funding'],
])('the code %j reads "%s" and belongs to "%s"', (code, label, wallet) =>
  expect([describeWalletLogType(code), walletKeyForType(code)]).toEqual([label, wallet]),
)

test('a withdrawal leaves lines without a change', () => {
  // Zero counts as a number and as text.
  expect(isZeroWithdrawEcho('withdraw', '0.00')).toBe(true)
  expect(isZeroWithdrawEcho(' WITHDRAW_DUPLICATE', 0)).toBe(true)
  // An empty change is unknown rather than zero, and a deposit of zero is no echo, so both lines
  // stay visible.
  expect([isZeroWithdrawEcho('WITHDRAW', ''), isZeroWithdrawEcho('DEPOSIT', 0)]).toEqual([false, false])
})

// For a name it doesn't know the function gives an empty key, which lets `mapRow` go on to the
// category and then to the type.
test("a wallet's name counts only as the exchange writes it", () =>
  expect(['Futures', 'futures'].map(walletKeyForSegment)).toEqual(['contract', '']))

test('reads a line of the log under any of its names', () => {
  // The category decides before the type: `catid` 3 makes this the futures wallet although the
  // code is a spot fee. Without an id, the row is named after its index 4.
  expect(
    mapRow({ business_type: 'SPOT_FEE', catid: '3', coin_name: 'BTC', change_val: '-0.5' }, 4),
  ).toMatchObject({
    id: 'row-4',
    walletKey: 'contract',
    coin: 'BTC',
    amount: -0.5,
  })
  // The named wallet wins over the type, and the numeric order number becomes the memo because a
  // loan line has no memo of its own.
  expect(mapRow({ businessType: 'LOAN_REPAY', wallet: 'Loan', orderNo: 88 }, 0)).toMatchObject({
    walletKey: 'loan',
    memo: 'Loan #88',
  })
})

test('both lines of a transfer become one row', () => {
  // Builds one line of a transfer. The change is part of the id, so the two lines of one number
  // differ in id and share only `orderNo`.
  const leg = (orderNo: string, change: number) =>
    mapRow(
      { id: `${orderNo}${change}`, businessType: 'Transfer', orderNo, changeVal: change, enMemo: 'own' },
      0,
    )
  // The two lines of 1001 are not neighbours, yet they merge at the place of the first, with the
  // larger size, 25. `T-77` has no partner or readable route, so it keeps its memo but loses its
  // sign. Lines without a number can't be matched and stay apart.
  const rows = collapseTransfers(
    [
      leg('transfer:spot2swap:1001', -25),
      leg('T-77', 3),
      leg('', 1),
      leg('transfer:spot2swap:1001', 25),
      leg('', -1),
    ],
    routeLabel,
  )
  expect(rows.map(({ memo, amount, signless }) => [memo, amount, signless])).toEqual([
    ['Spot → Futures', 25, true],
    ['own', 3, true],
    ['own', 1, false],
    ['own', -1, false],
  ])
})

test('the unified history keeps the order of the exchange, whatever the rows come from', () => {
  // Mixes both spellings of the field names on purpose, as `mapRow` has to accept either.
  const line = (id: number, kind: string, number: string, coin: string, change: number) => ({
    id,
    business_type: kind,
    order_no: number,
    coin,
    changeVal: change,
  })
  // `items` gives the order, while the other lists hold the records it points to. A key such as
  // `w|7` names withdrawal 7, and a ledger item finds its lines by order number or by id, where
  // the text '5' matches the number 5. Records no item leads to are still expected, at the end.
  const page = readUnifiedPage({
    total: '40',
    items: [
      { key: 'w|7', ts: '2026-01-05 07:07:00' },
      { key: 'c', source: 'LEDGER', businessType: 'swap', orderNo: 'C1' },
      { key: 'p|3' },
      { key: 't', source: 'LEDGER', businessType: 'Transfer', orderNo: 'TRANSFER:FUND2SPOT:9' },
      { key: 'x', source: 'LEDGER', id: 999, businessType: 'SPOT_FEE', orderNo: 'F1' },
      { key: 'd|1' },
      { key: 's', source: 'LEDGER', id: '5' },
      { key: '' },
      // Listed twice: the first place counts.
      { key: 'w|7' },
    ],
    ledger: [
      line(1, 'swap', 'C1', 'USDT', -100),
      line(2, 'Transfer', 'TRANSFER:FUND2SPOT:9', 'USDT', -8),
      line(3, 'Transfer', 'TRANSFER:FUND2SPOT:9', 'USDT', 8),
      line(4, 'swap', 'C1', 'BTC', 0.0025),
      line(5, 'SPOT_BUY', 'S1', 'BTC', 1),
      line(6, 'SPOT_FEE', 'F1', 'BTC', -1),
    ],
    deposits: [
      { id: 1, amount: '5', status: 'CREDITED', to_address: '0x1234567890abcdefghij' },
      { id: 2, amount: 6 },
    ],
    withdrawals: [{ id: 7, totalAmount: '3', status: 5 }],
    p2p: [
      { id: 3, status: 8, isBuyer: false, settledAmount: 100, refundAmount: 5, orderNo: 'P3' },
      { id: 4, status: 7, amount: 1 },
    ],
  })!
  expect(page.total).toBe(40)
  const rows = buildUnifiedRows(page, { mapLedger: mapRow, routeLabel })
  // The two lines of `C1` become one conversion that shows the received 0.0025 BTC and keeps both
  // changes in its memo. P2P order 3 gives two rows, 100 settled and 5 refunded, while order 4
  // isn't listed and gives none. The item with an empty key adds no row.
  expect(rows.map(({ type, amount, memo }) => [type, amount, memo])).toEqual([
    ['Withdrawal', -3, ''],
    ['swap', 0.0025, '-100 USDT / +0.0025 BTC'],
    ['P2P Sell (Settled)', -100, 'P3'],
    ['P2P Refund', 5, 'P3'],
    ['Transfer', 8, 'Funding → Spot'],
    ['Deposit', 5, '0x12345678...efghij'],
    ['SPOT_BUY', 1, ''],
    // The fee's item names an id that isn't in the log, so the line has no place in the order.
    ['SPOT_FEE', -1, ''],
    ['Deposit', 6, ''],
  ])
  // The withdrawal record has no time, so the row takes the one of its item.
  expect(rows[0]).toMatchObject({ createTime: '2026-01-05 07:07:00', statusLabel: 'Under review' })
  // A bare list, a missing `items` and one that isn't a list are all unreadable;
  // `fetchUnifiedPage` turns that undefined into an error.
  expect([[], {}, { items: {} }].map(readUnifiedPage)).toEqual([undefined, undefined, undefined])
})

// An unlisted number gives `unknown` instead of failing, and a deposit without any status is still
// pending.
test('a withdrawal or deposit has a state for every answer', () =>
  expect([withdrawStatus(-2).key, withdrawStatus(7).key, depositStatus({}).key]).toEqual([
    'failed',
    'unknown',
    'pending',
  ]))

test('the history pages on as its first page began', () => {
  // The content of the rows doesn't matter here: paging looks at their number, the size, the total
  // and the mode.
  const page = (mode: HistoryPage['mode'], rows: number, total?: number): HistoryPage => ({
    rows: Array.from({ length: rows }, () => mapRow({}, 0)),
    total,
    capped: false,
    mode,
    size: mode === 'search' ? 50 : 20,
  })
  // The total decides even though only 3 rows came: 20 is less than 21.
  expect(nextHistoryPage([page('unified', 3, 21)])).toEqual({ page: 2, legacy: false })
  expect(nextHistoryPage([page('ledger', 20), page('ledger', 20)])).toEqual({ page: 3, legacy: true })
  // One row short of 20 without a total means the end.
  expect(nextHistoryPage([page('ledger', 19)])).toBeUndefined()
  // Two pages of 50 make 100 of 120, so a third is due.
  expect(nextHistoryPage([page('search', 50, 120), page('search', 50, 120)])).toEqual({
    page: 3,
    legacy: true,
  })
  expect(nextHistoryPage([page('search', 50, 50)])).toBeUndefined()
})

// The 30th of February has the right form but is no day. An amount of spaces isn't the same as an
// empty one and is refused. The last line passes because amounts compare as numbers, where 9 is
// below 10, and because a range may start and end on the same day.
test.each([
  [{ dateFrom: '2026-02-30' }, 'badDate'],
  [{ dateFrom: '2026-02-02', dateTo: '2026-02-01' }, 'badRange'],
  [{ amountMin: '1.2.3' }, 'badAmount'],
  [{ amountMax: '  ' }, 'badAmount'],
  [{ amountMin: '10', amountMax: '9' }, 'badAmountRange'],
  [{ dateFrom: '2026-02-02', dateTo: '2026-02-02', amountMin: '9', amountMax: '10' }, undefined],
])('the search %j has the problem %s', (fields, problem) =>
  expect(checkSearch({ ...noSearch, ...fields })).toMatchObject(problem ? { problem } : { search: fields }),
)

test('the unified history can be narrowed by a coin alone', () => {
  const none = { ...noSearch, typeGroup: '', wallet: '', coin: '' }
  expect([none, { ...none, coin: 'BTC' }, { ...none, wallet: 'spot' }].map(isUnifiedAllowed)).toEqual([
    true,
    true,
    false,
  ])
})

test('times of the log are of its own zone, others of theirs', () => {
  const shown = (time: string) => historyTime(time)
  // A time without a zone is read as eight hours ahead of UTC: 07:07 on the 5th is 23:07 UTC on
  // the 4th.
  expect(shown('2026-01-05 07:07:00')).toBe(shown('2026-01-04T23:07:00Z'))
  expect(shown('2026-01-05 07:07:00 ')).toBe(shown('2026-01-05T01:07:00+02:00'))
  // An empty time shows a dash, and text that is no valid time is shown unchanged.
  expect([shown(''), shown('soon'), shown('2026-04-31')]).toEqual(['—', 'soon', '2026-04-31'])
})

test('a refusal is no statement', () => {
  // The start of the body tells, after any blank space: JSON or a page is a refusal, but a tag
  // inside a CSV cell is not.
  const bodies = ['{"code":4000,"message":"x"}', '\n<!doctype html>', 'Time,Coin\r\n1,<b>']
  expect(bodies.map(isRefusal)).toEqual([true, true, false])
})
