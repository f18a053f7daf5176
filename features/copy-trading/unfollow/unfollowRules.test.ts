/*
 * Checks the wording an unfollow answer leads to and the state a follow row is read as. Both
 * tables feed raw server-like objects through the rules, so odd counts are covered too: the text
 * '1' counts as 1, 2.9 is cut to 2 and -1 becomes 0.
 */
import { initI18n } from '#/core/texts/i18n'
import { mapFollow } from '#/features/copy-trading/copyRows'
import { followRowUnfollowed, unfollowResultText } from './unfollowRules'

test.each([
  [
    { mode: 'close_all', closedCount: 3, cancelledCount: '1', failedCount: 2.9 },
    'Copying stopped. 3 positions closed, 1 pending orders cancelled.\n\n' +
      '2 could not be closed right now. Try again from My Following, or close them yourself.',
  ],
  [
    { mode: 'else', openCopies: 2, failedCount: 4 },
    'Copying stopped. 2 copied positions stay open and close when the trader closes them.',
  ],
  [{ openCopies: -1 }, 'Copying stopped.'],
  [null, 'Copying stopped.'],
])('what the user reads when %j answers the wish to keep positions', (answer, text) => {
  expect(unfollowResultText(initI18n().t, answer, 'keep_positions')).toBe(text)
})

// A row without a status does not count as unfollowed, and its missing count becomes 0.
test.each([
  [
    { status: 0, openCopies: 4 },
    { unfollowed: true, openCopies: 4 },
  ],
  [
    { status: 1, openCopies: 4 },
    { unfollowed: false, openCopies: 4 },
  ],
  [{ status: 0 }, { unfollowed: false, openCopies: 0 }],
])('whether %j proves that copying has stopped', (row, state) => {
  expect(followRowUnfollowed(mapFollow(row))).toEqual(state)
})
