/*
 * Maps raw rows to contracts and pending orders, and checks the rules that build on them. Two
 * contracts, one USDT-margined and one coin-margined, are mapped once at load and shared. Tests
 * that need a variant spread them into a new object, so no test changes what the next one sees.
 * The mapped flags then decide which margin modes and order types come out.
 */
import { allowedOrderTypes, mapContractSpec, marginCoinOf } from './contracts'
import { normalizeEntrust } from './entrusts'
import { effectiveMarginMode, marginModeRefusal } from './marginModes'

const linear = mapContractSpec({ id: 7, type: '0', isolatedEnabled: true, leverage: '5,1' })
/**
 * The row has no settle coin in either spelling, so `marginCoin` fills that field too, in
 * capitals.
 */
const inverse = mapContractSpec({
  id: 'c1',
  type: 1,
  contract_face: '10',
  marginCoin: 'btc',
  coinScale: '',
  limit_stop_enabled: 'false',
})

test('reads contracts from untidy rows', () => {
  expect(linear).toMatchObject({
    id: '7',
    type: 0,
    isolatedEnabled: true,
    leverageList: [1, 5],
    coinScale: 2,
  })
  // Any text that isn't empty sets a flag, even the word "false". Only `isolatedEnabled` has to be `true` itself.
  expect(inverse).toMatchObject({ type: 1, contractFace: 10, settleCoin: 'BTC', limitStopEnabled: true })
  expect(mapContractSpec({ isolatedEnabled: 'true' }).isolatedEnabled).toBe(false)
  expect([marginCoinOf(linear), marginCoinOf(inverse), marginCoinOf(undefined)]).toEqual([
    'USDT',
    'BTC',
    'USDT',
  ])
})

test('a contract takes the margin modes and order types that it has', () => {
  expect(effectiveMarginMode('isolated', linear, 'SINGLE_ASSET')).toBe('isolated')
  // Isolated needs both the contract's flag and SINGLE_ASSET; missing either one, the mode falls
  // back to cross.
  expect(effectiveMarginMode('isolated', linear, 'MULTI_ASSET')).toBe('cross')
  expect(effectiveMarginMode('isolated', undefined, 'SINGLE_ASSET')).toBe('cross')
  expect(effectiveMarginMode('cross', inverse, 'SINGLE_ASSET')).toBe('isolated')
  expect(effectiveMarginMode('cross', { ...inverse, crossInverseEnabled: true }, undefined)).toBe('cross')
  expect(marginModeRefusal('isolated', linear, 'MULTI_ASSET')).toMatch('isolatedNeedsSingle')
  // The contract's flag is what picks the text: where it is set, the asset mode must be the
  // obstacle.
  expect(marginModeRefusal('isolated', { ...linear, isolatedEnabled: false }, 'SINGLE_ASSET')).toMatch(
    'usdtMCrossOnly',
  )
  expect(marginModeRefusal('cross', linear, undefined)).toBeUndefined()
  expect(allowedOrderTypes({ ...inverse, limitStopEnabled: false })).toEqual(['market'])
  expect(allowedOrderTypes(undefined)).toHaveLength(3)
})

// Either sign is enough: BTC as settle coin outweighs a contract type of 0. A bare `type` of 1
// describes the order, so that row stays USDT-margined.
test.each([
  [{ settleCoin: 'BTC', contractType: 0 }, 1],
  [{ settle_coin: 'usdt' }, 0],
  [{ type: 1 }, 0],
  [{ contract_type: '1' }, 1],
])('a pending order %j belongs to contract type %s', (row, contractType) => {
  expect(normalizeEntrust(row).contractType).toBe(contractType)
})
test('a pending order of type 0 is a market order, one without a type a limit order', () => {
  expect([normalizeEntrust({ type: '0' }).type, normalizeEntrust({}).type]).toEqual([0, 1])
})
