/*
 * Checks the rules for starting and stopping to copy: reading the budget and the limit per trade,
 * the text after stopping, and whether a follow row proves the stop. The cases are plain calls on
 * fixed input, without rendering or requests. Follow rows pass through mapFollow first, so those
 * cases cover the mapping and the rule together.
 */
import Big from 'big.js'
import { initI18n } from '#/core/texts/i18n'
import { mapFollow } from '#/features/copy-trading/copyRows'
import { followRowUnfollowed, unfollowResultText } from '#/features/copy-trading/unfollow/unfollowRules'
import { checkBudget, perTradeHint, readPerTrade } from './joinRules'

// The state stands for two flags, and 'invalid' means neither ready nor over. 2500.51 is over by
// 0.01 yet keeps its budget, whereas '0', '12abc' and an empty field leave none.
test.each([
  ['1,000', 'ready', '1000'],
  ['2500.5', 'ready', '2500.5'],
  ['2500.51', 'over', '2500.51'],
  ['0', 'invalid', undefined],
  ['12abc', 'invalid', undefined],
  ['', 'invalid', undefined],
])('a budget of "%s" from 2500.5 is %s', (typed, state, budget) => {
  const check = checkBudget(typed, new Big('2500.5'))
  expect(check.budget?.toFixed()).toBe(budget)
  expect([check.ready, check.over]).toEqual([state === 'ready', state === 'over'])
})

test('nothing goes out of a balance that nobody has read', () => {
  expect(checkBudget('10', undefined).ready).toBe(false)
})

// The second column is an amount or the name of a problem; toString makes both comparable. An
// empty field gives 333 / 5 = 66.6, and the whole budget is still allowed for one trade.
test.each([
  ['', '66.6'],
  ['333', '333'],
  ['333.01', 'perOrderExceedsCap'],
  ['0', 'perOrderPositive'],
  ['x', 'perOrderPositive'],
])('"%s" for one trade out of 333 is %s', (typed, read) => {
  expect(readPerTrade(typed, new Big(333)).toString()).toBe(read)
})

test('the hint for one trade is in whole coins', () => {
  expect([new Big(333), new Big('62.5'), undefined].map(perTradeHint)).toEqual(['67', '13', '100'])
})

// The answer's fields are read leniently: '1' counts as 1, 2.9 is cut to 2, and -1 is treated like
// nothing. The mode 'else' gets the text for positions that stay open, which leaves out the
// failedCount of 4.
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

// Status 0 alone is no proof: without openCopies the row counts as not stopped, though the number
// reads as 0.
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
