/*
 * Checks which scanned texts yield a log-in id: a `sid` parameter made of letters and digits, or a
 * bare code of at least 16 of them.
 */
import { parseSid } from './webLoginRules'

test.each([
  ['https://norvanta.example/login?x=1&sid=k9Z2#top', 'k9Z2'],
  ['?sid=-abc&sid=Ab12', 'Ab12'],
  ['?SID=Ab12', undefined],
  ['?asid=Ab12', undefined],
  ['\n0123456789abcdEF ', '0123456789abcdEF'],
  ['0123456789abcdE', undefined],
  ['01234567-89abcdef', undefined],
  ['bitcoin:bc1q4c8m2x7k0w5t9s3r6d1h4j7n0p2v5y8z3f6g9a', undefined],
])('the log-in in the scanned text "%s"', (scanned, sid) => {
  expect(parseSid(scanned)).toBe(sid)
})
