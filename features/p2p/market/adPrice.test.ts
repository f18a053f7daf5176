/*
 * Pins how numbers, texts, `Big` values and a missing price are written out.
 */
import Big from 'big.js'
import { fmtAdPrice } from './adPrice'

test('a price is shown so that its total can be checked', () => {
  const prices = [1, '1.00400000', new Big('0.916'), 83.456, 61_240.5512, undefined]
  expect(prices.map(fmtAdPrice)).toEqual(['1.00', '1.004', '0.9160', '83.456', '61,240.55', '--'])
})
