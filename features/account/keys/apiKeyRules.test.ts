/*
 * Checks the pure functions that read API keys, compare them before and after an edit, and shorten
 * them for display. Each table row holds the old text, the new one and whether that widens the
 * key.
 */
import { editablePerms, parsePerms, shownKey, widensPrivilege, widensReach } from './apiKeyRules'

test('permissions are read as they are kept, and what can no longer be granted drops out of an edit', () => {
  expect([' Read, ,Trade ', undefined, 7].map(parsePerms)).toEqual([['Read', 'Trade'], [], []])
  expect(['Read,Withdraw', 'read'].map(editablePerms)).toEqual([['Read'], []])
})

// "Withdraw" includes the lower steps, so "Read,Trade" adds nothing to it. Unknown names count as
// one, so "Custom" may turn into "Other".
test.each([
  ['Read', 'Read,Trade', true],
  ['', 'Read', true],
  ['Read', 'Read,Custom', true],
  ['Trade', 'Read', false],
  ['Withdraw', 'Read,Trade', false],
  ['READ', 'Read', false],
  ['Read', '', false],
  ['Read,Custom', 'Read,Other', false],
])('a key that may "%s" and then "%s" can do more: %s', (before, after, wider) =>
  expect(widensPrivilege(before, after)).toBe(wider),
)

// An address inside an old range still counts as new, as texts are compared. The range ending in
// "/10" guards against taking it for "/0".
test.each([
  ['203.0.113.5', '', true],
  ['203.0.113.5', '203.0.113.5,198.51.100.7', true],
  ['10.0.0.0/8', '10.0.0.0/0', true],
  ['10.0.0.0/8', '10.1.2.3', true],
  ['10.0.0.0/10', '10.1.2.3', true],
  ['', '203.0.113.5', false],
  ['203.0.113.5,*', '', false],
  ['::/0', '198.51.100.7', false],
  ['203.0.113.5,198.51.100.7', ' 198.51.100.7 ', false],
])('a key used from "%s" and then "%s" can be used from elsewhere: %s', (before, after, wider) =>
  expect(widensReach(before, after)).toBe(wider),
)

// Twelve characters are the 8 and 4 that would be kept anyway; 13 is the first length to be cut.
test('only the two ends of a key are shown, unless it is short', () =>
  expect(['123456789012', '1234567890123'].map(shownKey)).toEqual(['123456789012', '12345678…0123']))
