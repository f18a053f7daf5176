/*
 * Gives `ownKeys` repeated and empty keys; the first of each stays without a number.
 */
import { ownKeys } from './ownKeys'

test('rows that the exchange sends under one key, or without any, each get their own', () => {
  expect(ownKeys(['a', '', 'b', '', 'a', ''], (row) => row)).toEqual([
    'a',
    '(none)',
    'b',
    '(none) (2)',
    'a (2)',
    '(none) (3)',
  ])
})
