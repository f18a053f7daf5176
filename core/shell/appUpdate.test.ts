/*
 * Checks which announced builds lead to an offer: from build 1, 21 is 20 ahead and counts, 22
 * doesn't.
 */
import { shouldPromptUpdate } from './appUpdate'

test.each([
  [1, 1, false],
  [1, 2, true],
  [1, 21, true],
  [1, 22, false],
  [7, 6, false],
  [0, 1, false],
  [1, ' 2 ', true],
  [1, '2.5', false],
  [1, 'newest', false],
  [1, null, false],
  [1.5, 2, false],
])('build %p with %p on offer: %p', (current, latest, prompts) => {
  expect(shouldPromptUpdate(current, latest)).toBe(prompts)
})
