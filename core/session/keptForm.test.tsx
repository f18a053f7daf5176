import { renderHook } from '@testing-library/react-native'
import { router } from 'expo-router'
import { AppState } from 'react-native'
import { unconfirmedOperations } from '#/core/actions/unconfirmed'
import { setToken } from '#/core/api/token'
import { secureStore } from '#/core/platform/secureStore'
import { keptFields, useKeptForm, useReopenedForm } from './keptForm'

jest.mock('expo-router', () => ({ router: { push: jest.fn() }, usePathname: () => '/' }))

const MINUTE = 60_000
const START = 1e12
const page = '/profile/kyc'
const fields = { name: 'Ana' }

/** The app is left with these forms open, the last on top, and ended. */
async function leaveWith(...forms: object[]): Promise<void> {
  AppState.currentState = 'background'
  const pages = []
  for (const form of forms) pages.push(await renderHook(() => useKeptForm({ page, fields, ...form })))
  for (const { unmount } of pages) await unmount()
  // Entries are written one after the other.
  await secureStore.remove('last')
}

beforeEach(() => {
  jest.useFakeTimers({ now: START, advanceTimers: true })
  setToken('mine')
})

test.each([
  [undefined, 15],
  [60, 60],
])('a form that may be needed for %s minutes is kept for %i, for its own session', async (minutes, kept) => {
  await leaveWith({ minutes })
  jest.setSystemTime(START + kept * MINUTE - 1)
  expect(keptFields(page)).toEqual(fields)
  expect(keptFields('/wallet')).toBeUndefined()
  setToken("another's")
  expect(keptFields(page)).toBeUndefined()
  setToken('mine')
  jest.setSystemTime(START + kept * MINUTE)
  expect(keptFields(page)).toBeUndefined()
})

test('while a payment is unconfirmed, only what pays nothing is kept, also below a form that may pay again', async () => {
  unconfirmedOperations.set('Pay 5', { since: START })
  await leaveWith({})
  expect(keptFields(page)).toBeUndefined()
  await leaveWith({ safeToRepeat: true }, {})
  expect(keptFields(page)).toEqual(fields)
})

test('a page that opens again still has its fields if the app is left before it has loaded', async () => {
  await leaveWith({ safeToRepeat: true })
  const listen = jest.spyOn(AppState, 'addEventListener')
  await renderHook(useReopenedForm)
  expect(router.push).toHaveBeenCalledWith(page)
  listen.mock.calls.forEach(([, hear]) => hear('background'))
  await secureStore.remove('last')
  expect(keptFields(page)).toEqual(fields)
})
