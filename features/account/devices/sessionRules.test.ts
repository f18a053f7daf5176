/*
 * Checks how sessions are classed and sorted, with a fixed `now` so that the results don't depend
 * on the clock.
 */
import { ACTIVE_NOW_MS, sessionActivity, splitSessions } from './sessionRules'

const now = Date.UTC(2026, 0, 5)

test('a session is active now, recent or inactive', () => {
  const at = (lastSeen: number | undefined, more = {}) =>
    sessionActivity({ ...(lastSeen !== undefined && { lastSeen }), ...more }, now)
  // The limit itself is already too old, one millisecond less is not. A time slightly ahead of
  // `now` still counts as active.
  expect([at(now - ACTIVE_NOW_MS + 1), at(now - ACTIVE_NOW_MS), at(now + 9), at(0), at(undefined)]).toEqual([
    'now',
    'recent',
    'now',
    'recent',
    'recent',
  ])
  // Being this phone outranks the exchange's `inactive`.
  expect([at(now, { inactive: true }), at(0, { inactive: true, current: true })]).toEqual(['inactive', 'now'])
})

test('this phone comes first, then those seen last, and those never seen', () => {
  const sessions = [
    { jti: 'never' },
    { jti: 'old', lastSeen: 1 },
    { jti: 'gone', lastSeen: 9, inactive: true },
    { jti: 'new', lastSeen: 5 },
    { jti: 'same', lastSeen: 5 },
    { jti: 'here', current: true, inactive: true },
  ]
  const { active, inactive } = splitSessions(sessions, now)
  // `new` and `same` were seen at the same time and keep their given order; `never` counts as seen
  // at 0 and goes last.
  expect(active.map(({ jti }) => jti)).toEqual(['here', 'new', 'same', 'old', 'never'])
  expect(inactive.map(({ jti }) => jti)).toEqual(['gone'])
})
