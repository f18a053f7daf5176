/*
 * Feeds hand-built tokens to `decodeMasterId`: a numeric `master_id` comes back as a number, text
 * as NaN, and a null, missing or unreadable one as undefined.
 */
import { decodeMasterId } from './token'

/**
 * `base64url` drops the `=` padding, which the decoder puts back.
 */
const token = (payload: string) => `e30.${Buffer.from(payload).toString('base64url')}.x`

test.each([
  [token('{"master_id":100001,"name":"Zoë?>~"}'), 100001],
  [token('{"master_id":"abc"}'), NaN],
  [token('{"master_id":0}'), 0],
  [token('{"master_id":null}'), undefined],
  [token('{"sub":5}'), undefined],
  [token('no json'), undefined],
  ['a.%%%.b', undefined],
  ['5f0c', undefined],
  [null, undefined],
])('the master of the session %s', (given, master) => {
  expect(decodeMasterId(given)).toBe(master)
})
