import { ownKeys } from './ownKeys'

test('rows that the exchange sends under one key all show', () => {
  expect(ownKeys(['a', '', 'b', '', 'a', ''], (row) => row)).toEqual(['a', '', 'b', ' (2)', 'a (2)', ' (3)'])
})
