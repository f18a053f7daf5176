/*
 * Checks which texts pass as e-mail addresses, and what a code field holds after a change to its
 * text.
 */
import { isEmail, readCode } from './codes'

test('e-mail addresses', () => {
  expect([' me@norvanta.example ', 'a@b.c'].filter(isEmail)).toHaveLength(2)
  expect(['me@norvanta', 'm e@norvanta.example', '@norvanta.example', 'me@@b.c'].filter(isEmail)).toEqual([])
})

// Each row is the text before, the text after and the code expected. After "12", "12654321" leaves
// six digits, which replace the old ones; after "1", "123456" leaves five, so the whole text is
// read.
test.each([
  ['', '12 34-56', '123456'],
  ['', '1234567', '123456'],
  ['', 'a1', '1'],
  ['', 'Your 2FA code: 123 456', '123456'],
  // Pasted beside a code that was refused, wherever the caret stood.
  ['123456', '123456654321', '654321'],
  ['123456', '123999123456', '123999'],
  ['123456', '12365 43 21456', '654321'],
  ['123456', '123456Your 2FA code: 654 321', '654321'],
  ['12', '12654321', '654321'],
  // Pasted over it.
  ['123451', 'Your 2FA code: 654 321', '654321'],
  ['1', 'Your 2FA code: 654 321', '654321'],
  ['1', '123456', '123456'],
  // Typed into a full field.
  ['123456', '1237456', '123456'],
  ['123456', '1234567', '123456'],
  ['123456', '12356', '12356'],
])('a field with the code "%s" that then holds "%s" shows %s', (before, typed, code) => {
  expect(readCode(typed, before)).toBe(code)
})
