/*
 * Pins down which values the readers take for a number, a text or a list, and which they refuse.
 */
import { exactNumber, needList, readList, readNumber, readText } from './readAnswer'

test.each([
  ['12.5', 12.5],
  [' -1e3 ', -1000],
  ['0', 0],
  ['', undefined],
  [' ', undefined],
  ['0x1F', undefined],
  [' 0x10', undefined],
  ['12 USDT', undefined],
  [Infinity, undefined],
  [null, undefined],
])('%j reads as %s', (value, number) => expect(exactNumber(value)).toBe(number))

test('where money is at stake, an unreadable list is refused, not taken for an empty one', () => {
  const row = { id: 1 }
  for (const answer of [[null, 1, 'x', [[1]], row], { records: [row] }, { content: [row] }, { list: [row] }])
    expect([readList(answer), needList(answer)]).toEqual([[row], [row]])
  // The last of these has a null list, which alone would mean "no rows", but its `code` makes it a
  // refusal.
  for (const answer of ['abc', 12, {}, { records: 'x' }, { code: '500', data: null }]) {
    expect(readList(answer)).toEqual([])
    expect(() => needList(answer)).toThrow('Request failed')
  }
  for (const answer of [[], null, undefined, { records: null }, { data: null }])
    expect(needList(answer)).toEqual([])
})

// A number beyond the limit has no text either, while a text such as '-1e30' stays as written and
// only its number becomes 0.
test.each([
  [Infinity, 0, ''],
  [NaN, 0, ''],
  [1e30, 0, ''],
  ['-1e30', 0, '-1e30'],
  ['NaN', 0, ''],
  [{ a: 1 }, 0, ''],
  [[[1]], 0, ''],
  [undefined, 0, ''],
  ['1e999', 0, '1e999'],
  ['-5 USDT', -5, '-5 USDT'],
  [0, 0, '0'],
])('%j reads as the number %s and the text "%s"', (value, number, text) => {
  expect([readNumber(value), readText(value)]).toEqual([number, text])
})
