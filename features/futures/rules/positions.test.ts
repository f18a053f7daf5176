/*
 * Follows a position from its raw row to the requests made about it: how it is read, where it
 * would be liquidated, whether its margin can change and how it is reversed. One netted position
 * is built at load and shared by the reading and reversal tests, which copy it for variants.
 */
import {
  estimateLiquidationPrice,
  maintenanceMarginRate,
  resolveMobileLiquidation,
  shouldOverrideMobileSingleTicketLiq,
} from './liquidation'
import { canAdjustTicketMargin, normalizePosition } from './positions'
import { reverseOutcome, reverseParams } from './reverse'

// The kind is trimmed and put in capitals before it is compared. UNAVAILABLE drops even a valid
// price, while an unusable price leaves the kind at STORED.
test.each([
  [{ liquidationPriceKind: ' cross_estimate ', liquidationPrice: '410.5' }, 410.5, 'CROSS_ESTIMATE'],
  [{ liquidationPriceKind: 'unavailable', liquidationPrice: 30000 }, undefined, 'UNAVAILABLE'],
  [{ liquidationPrice: '0' }, undefined, 'STORED'],
  [{ liquidationPrice: 'abc' }, undefined, 'STORED'],
  [{ liquidationPrice: '' }, undefined, 'STORED'],
  [null, undefined, 'STORED'],
])('%j is liquidated at %s (%s)', (row, liquidationPrice, liquidationPriceKind) => {
  expect(resolveMobileLiquidation(row)).toEqual({ liquidationPrice, liquidationPriceKind })
})

// Each refusal changes one argument of the accepted call, so every condition is shown to matter by
// itself.
test('only a single ticket with margin added lends its price to the netted position', () => {
  expect(shouldOverrideMobileSingleTicketLiq('STORED', 1, 12, 410)).toBe(true)
  expect(shouldOverrideMobileSingleTicketLiq('STORED', 2, 12, 410)).toBe(false)
  expect(shouldOverrideMobileSingleTicketLiq('STORED', 1, 0, 410)).toBe(false)
  expect(shouldOverrideMobileSingleTicketLiq('STORED', 1, 12, undefined)).toBe(false)
  expect(shouldOverrideMobileSingleTicketLiq('CROSS_ESTIMATE', 1, 12, 410)).toBe(false)
})

test('estimates where an order would be liquidated', () => {
  // The order is worth 5000, in the tier of 0.004. The distance is 1/10 − 0.004 = 0.096, so a long
  // ends at 50000 × 0.904 and a short at 50000 × 1.096.
  expect(estimateLiquidationPrice('long', 50_000, 0.1, 10)).toBeCloseTo(45_200)
  expect(estimateLiquidationPrice('short', 50_000, 0.1, 10)).toBeCloseTo(54_800)
  expect(estimateLiquidationPrice('long', 50_000, 0, 10)).toBeUndefined()
  // A tier includes its upper bound; above the last one the rate is 0.1.
  expect([50_000, 50_000.01, 20_000_001].map(maintenanceMarginRate)).toEqual([0.004, 0.005, 0.1])
})

/**
 * 0.1 + 0.7 is 0.7999999999999999 in floats, which the mapping has to round to 0.8. The empty
 * `createTime` makes it fall back to `time`.
 */
const netted = normalizePosition({
  id: 5,
  netted: true,
  contractId: '31',
  direction: '1',
  tradedVolume: 0.1 + 0.7,
  averagePrice: 64000,
  pairSymbol: 'btc/usdt',
  createTime: '',
  time: 1700000000000,
  tpSlLegs: [{ orderId: '9', volume: '0.5', tp: '70000' }],
})

test('reads positions from untidy rows', () => {
  expect(netted).toMatchObject({
    symbol: '--',
    volume: 0.8,
    openPrice: 64000,
    leverage: 1,
    pairSymbol: 'BTC/USDT',
    createTime: 1700000000000,
    orderIds: [],
    tpSlLegs: [{ orderId: 9, volume: 0.5, tp: 70000, sl: undefined }],
  })
  const ticket = normalizePosition({ margin_model: '1', margin_adjust_enabled: 1 })
  expect(canAdjustTicketMargin(ticket)).toBe(true)
  for (const change of [{ netted: true }, { marginModel: 0 }, { marginAdjustEnabled: false }])
    expect(canAdjustTicketMargin({ ...ticket, ...change })).toBe(false)
})

// Contract and side go out together, as text; without a contract id the position's own id is sent
// as the order.
test('a reversal names the netted position or the ticket', () => {
  expect(reverseParams(netted)).toEqual({ contractId: '31', direction: '1' })
  expect(reverseParams({ ...netted, contractId: undefined })).toEqual({ orderId: '5' })
})

// Code 200 and code 0 with a success message, in either case, both count as done. Only `opened:
// false` turns that into a mere close, with its reason as the message; null data still means
// reversed.
test.each([
  [
    { code: 200, data: { opened: true, newOrderId: 991 } },
    { kind: 'reversed', newOrderId: '991' },
  ],
  [
    { code: 0, message: 'SUCCESS', data: null },
    { kind: 'reversed', newOrderId: undefined },
  ],
  [
    { code: 0, message: 'SUCCESS', data: { opened: false, reason: 'No margin' } },
    { kind: 'closedOnly', message: 'No margin' },
  ],
  [
    { code: 0, message: 'success', data: { opened: false, reason: 'No margin' } },
    { kind: 'closedOnly', message: 'No margin' },
  ],
  [
    { code: 500, message: 'Too late' },
    { kind: 'refused', message: 'Too late' },
  ],
  [undefined, { kind: 'refused', message: '' }],
])('the answer %j means %j', (envelope, outcome) => expect(reverseOutcome(envelope)).toEqual(outcome))
