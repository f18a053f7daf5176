import { isEmail, readCode } from './codes'

test('e-mail addresses and codes', () => {
  expect([' me@norvanta.example ', 'a@b.c'].filter(isEmail)).toHaveLength(2)
  expect(['me@norvanta', 'm e@norvanta.example', '@norvanta.example', 'me@@b.c'].filter(isEmail)).toEqual([])
  expect(['12 34-56', '1234567', 'a1', 'Your 2FA code: 123 456'].map(readCode)).toEqual([
    '123456',
    '123456',
    '1',
    '123456',
  ])
})
