/*
 * Checks `timeAgo` at the limits between its units, with a fixed `now`.
 */
import { initI18n } from './i18n'
import { timeAgo } from './timeAgo'

const { t } = initI18n()

test('ages go from minutes to days, and from some day on to the date', () => {
  const now = Date.UTC(2026, 4, 20, 12)
  const age = (minutes: number, dateAfter?: number) =>
    timeAgo(new Date(now - minutes * 60_000).toISOString(), now, t, dateAfter)
  // An age of -5 lies in the future and is held at 0 minutes.
  expect([-5, 59, 60, 25 * 60, 400 * 24 * 60].map((minutes) => age(minutes))).toEqual([
    'Just now',
    '59 min ago',
    '1h ago',
    '1d ago',
    '400d ago',
  ])
  // Month 4 is May, so eight days before the 20th is 5/12.
  expect([age(6 * 24 * 60, 7), age(8 * 24 * 60, 7)]).toEqual(['6d ago', '5/12/2026'])
  expect(timeAgo('soon', now, t)).toBe('')
})
