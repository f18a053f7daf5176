/*
 * Checks that `paramRows` drops names that may hold a secret and writes null as dashes.
 */
import { paramRows } from './templateRules'

test('a template never shows a secret', () => {
  // `monkey` goes too, because it contains `key`.
  const shown = paramRows('{"lowerPrice":1,"apiKey":"x","webhookSecret":"y","monkey":1,"mode":null}')
  expect(shown).toEqual([
    { name: 'lowerPrice', value: '1' },
    { name: 'mode', value: '--' },
  ])
  expect([paramRows(''), paramRows('[1]'), paramRows('no')]).toEqual([[], [], []])
})
