import { untilFunding } from './fundingRules'

test.each([
  ['07:59:30', 8, '00:00:30'],
  ['08:00:00', 8, '08:00:00'],
  ['21:30:00', 5, '03:30:00'],
  ['00:00:00.5', 8, '07:59:59'],
])('at %s the next of the payments every %s hours is %s away', (time, hours, left) =>
  expect(untilFunding(Date.parse(`2026-03-01T${time}Z`), hours)).toBe(left),
)
