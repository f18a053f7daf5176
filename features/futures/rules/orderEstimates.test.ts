/*
 * Checks the cost of an order, computed or read from a preview.
 */
import { contractCost, estimateOrderCost, readOrderPreview } from './orderEstimates'

test('what an order costs', () => {
  // The order is worth 10000: a tenth is margin, 0.0005 of it the fee.
  expect(estimateOrderCost(50_000, 0.2, 10, 0.0005)).toEqual({ margin: 1000, fee: 5 })
  expect(estimateOrderCost(NaN, 0.2, 10, 0.0005)).toEqual({ margin: 0, fee: 0 })
})

test('what one contract costs is known only from a preview that says so', () => {
  const preview = readOrderPreview({ requiredMargin: '0.0002', openFee: 0.0001, estEntryPrice: 'soon' })
  expect(contractCost(preview)).toBeCloseTo(0.0003, 8)
  expect(preview.estEntryPrice).toBeUndefined()
  // An empty preview sums to 0, which counts as unknown, not free.
  expect([contractCost(readOrderPreview({})), contractCost(undefined)]).toEqual([undefined, undefined])
})
