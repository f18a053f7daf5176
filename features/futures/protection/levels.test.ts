/*
 * Checks how the levels of several orders become the two texts of the sheet, and how typed texts
 * become what is sent for each order. An untouched level must survive a save.
 */
import { normalizePosition } from '#/features/futures/rules/positions'
import { coveredVolume, levelsOf, levelToSend, standingLevels } from './levels'

test('a level is sent as a plain number, an empty one clears', () =>
  expect(['1,250.5', ' ', '0', '-5', '12 USDT', '0,5'].map(levelToSend)).toEqual([
    '1250.5',
    '0',
    undefined,
    undefined,
    undefined,
    undefined,
  ]))

/**
 * 0.1 + 0.7 is 0.7999999999999999 in floats, while the legs add up to 0.8. The stop must still
 * count as covering everything.
 */
const position = normalizePosition({
  volume: 0.1 + 0.7,
  orderIds: [1, 2, 3],
  tpSlLegs: [
    { orderId: 1, volume: 0.1, tp: 67_406, sl: 61_000 },
    { orderId: 2, volume: '0.3', tp: '71900', sl: 61_000 },
    { orderId: 3, volume: 0.4, tp: '0', sl: 61_000 },
  ],
})

test('a typed level goes to all orders of a position, one that was left changes none', () => {
  expect(standingLevels(position)).toEqual({ tp: '67406', sl: '61000' })
  // The values come out as take-profit, then stop-loss, the order in which `levelsOf` builds them.
  const sent = (typed: object) => [1, 2, 3].map((order) => Object.values(levelsOf(order, position, typed)))
  expect(sent({ sl: '60000' })).toEqual([
    ['67406', '60000'],
    ['71900', '60000'],
    ['0', '60000'],
  ])
  expect(sent({ tp: '0' })).toEqual(Array(3).fill(['0', '61000']))
})

test.each([
  ['a leg for each level', [7, 8], { orderId: 7 }, ['70000', '60000']],
  ['no ids of its orders', [], { orderId: 7 }, ['70000', '60000']],
  ['legs with other ids', [7, 8], { orderId: 501 }, ['70000', '60000']],
  ['no leg for an order without levels', [7, 8], { orderId: 8 }, ['0', '60000']],
])('moving a stop keeps the take-profit of a position with %s', (_what, orderIds, leg, sent) => {
  // Each level has its own leg. If no leg names an order of the position, both legs stand for all
  // orders.
  const tpSlLegs = [
    { ...leg, sl: 61_000 },
    { ...leg, tp: 70_000 },
  ]
  const position = normalizePosition({ id: 7, orderIds, tpSlLegs })
  expect(Object.values(levelsOf(7, position, { sl: '60000' }))).toEqual(sent)
})

test('says how much of a position a level is for, while its orders differ in it', () => {
  // The sheet shows 67406, which only the first order has, with its 0.1.
  expect(coveredVolume(position, 'tp')).toBe(0.1)
  expect(coveredVolume(position, 'sl')).toBeUndefined()
})
