/*
 * Checks three sets of rules for futures rows: how netted positions and tickets become one list,
 * when a row counts as coin-margined, and how a contract is looked up. The fixtures give the same
 * ids and directions now as text, now as numbers, so the merge matches them only because rows are
 * normalized before they are compared.
 */
import { mapContractSpec, contractOf, isCoinMargined } from './contracts'
import { mergePositions } from './positionsMerge'

const contracts = {
  31: { symbol: 'BTC/USDT', marginAdjustEnabled: true },
  32: { symbol: 'BTCUSD', marginAdjustEnabled: false },
}

test('netted positions know of margin added to their tickets, and isolated tickets stand by themselves', () => {
  // Without a `marginModel` the ticket counts as cross: only a model of 1 is isolated.
  const cross = {
    contractId: '31',
    direction: 0,
    added_margin: '12',
    liquidationPrice: 410,
    settleCoin: 'USDT',
  }
  const isolated = { id: 9, contractId: 31, direction: 0, marginModel: '1', type: 1, settleCoin: 'usdt' }
  const netted = [{ id: 5, netted: true, contractId: 31, direction: '0', liquidationPrice: 400 }]
  // Each of these differs from the netted position in one part of the key, side or contract, so
  // their margin stays out: the sum is 12, not 36.
  const others = [
    { ...cross, direction: 1 },
    { ...cross, contractId: 32 },
  ]
  // Four tickets go in, but the three cross ones add no rows of their own; the netted position and
  // the isolated ticket remain.
  const merged = mergePositions(netted, [cross, ...others, isolated], contracts)
  expect(merged).toHaveLength(2)
  expect(merged[0]).toMatchObject({ id: '5', addedMargin: 12, liquidationPrice: 410 })
  // `type: 1` says that a limit order opened the ticket, not that its contract is coin-margined.
  expect(merged[1]).toMatchObject({
    id: '9',
    netted: false,
    contractType: 0,
    pairSymbol: 'BTC/USDT',
    marginAdjustEnabled: true,
  })
  // With two tickets, neither's liquidation price is that of the whole position.
  expect(mergePositions(netted, [cross, cross], contracts)[0]).toMatchObject({
    addedMargin: 24,
    liquidationPrice: 400,
  })
  const stranger = { ...isolated, contractId: 99, settleCoin: 'BTC' }
  expect(mergePositions([], [stranger], contracts)[0]).toMatchObject({
    contractType: 1,
    marginAdjustEnabled: false,
  })
})

test('a row is coin-margined by its settle coin or its contract', () =>
  expect([
    isCoinMargined(' btc ', 0),
    isCoinMargined('', '1'),
    isCoinMargined('usdt', 0),
    isCoinMargined(null, null),
  ]).toEqual([true, true, false, false]))

test('a contract is found by its number, then by its names', () => {
  const list = { 'BTC/USDT': mapContractSpec({ id: 31 }), BTCUSD: mapContractSpec({ id: 32 }) }
  const find = (position: Parameters<typeof contractOf>[0]) => contractOf(position, list)?.id
  // The number wins even where both names point to or resemble another contract.
  expect(find({ contractId: 32, pairSymbol: 'BTC/USDT', symbol: 'BTC' })).toBe('32')
  expect(find({ pairSymbol: 'BTCUSD', symbol: 'BTC/USDT' })).toBe('32')
  // No contract has number 7, so the lookup goes on to the names.
  expect(find({ contractId: 7, symbol: 'BTC/USDT' })).toBe('31')
  expect(find({ symbol: 'ETH' })).toBeUndefined()
})
