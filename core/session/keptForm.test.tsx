/*
 * Plays the life of a kept form: written while the app is away, read at the next start, and
 * dropped once it is too old, sent or left behind. `leaveWith` stands for an app that ends in the
 * background, `opensPage` for one start after it. What passes between them is the stored entry,
 * since unmounting empties the map of open forms. The path and the parameters of the mocked router
 * are set by the tests and have to be put back.
 */
import { renderHook } from '@testing-library/react-native'
import { router } from 'expo-router'
import { useState } from 'react'
import { AppState } from 'react-native'
import { ownEntry } from '#/core/api/ownEntry'
import { setToken } from '#/core/api/token'
import { secureStore } from '#/core/platform/secureStore'
import { keptFields, useKeptForm, useReopenedForm } from './keptForm'

/**
 * Jest moves `jest.mock` above these lines and lets its factory use outside variables only if
 * their names begin with `mock`. They are read at each call, so a new value counts from the next
 * render.
 */
let mockPath = '/'
let mockParams = {}
jest.mock('expo-router', () => ({
  router: { push: jest.fn() },
  usePathname: () => mockPath,
  useGlobalSearchParams: () => mockParams,
}))

const MINUTE = 60_000
const START = 1e12
const page = '/profile/kyc'
const fields = { name: 'Ana' }

/** Entries are written one after the other. */
const untilWritten = () => secureStore.remove('last')

/** The app is left with these forms open, the last on top, and ended. */
async function leaveWith(...forms: object[]): Promise<void> {
  // Has to come before the forms are rendered: in front, `keep` would forget them instead of
  // writing them.
  AppState.currentState = 'background'
  const pages = []
  for (const form of forms) pages.push(await renderHook(() => useKeptForm({ page, fields, ...form })))
  // Unmounting takes a form off the map without calling `keep`, so what was written stays, as when
  // the phone ends the app.
  for (const { unmount } of pages) await unmount()
  await untilWritten()
}
/** Tells whether the app opens the page of a form when it starts. */
async function opensPage(): Promise<boolean> {
  AppState.currentState = 'active'
  jest.mocked(router.push).mockClear()
  const start = await renderHook(useReopenedForm)
  const isOpened = jest.mocked(router.push).mock.calls.length > 0
  await start.unmount()
  await untilWritten()
  return isOpened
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
  // The end is exclusive: 15 minutes are 900,000 ms, so the form is there at 899,999 and gone at
  // 900,000.
  jest.setSystemTime(START + kept * MINUTE - 1)
  expect(keptFields(page)).toEqual(fields)
  expect(keptFields('/wallet')).toBeUndefined()
  setToken("another's")
  expect(keptFields(page)).toBeUndefined()
  setToken('mine')
  jest.setSystemTime(START + kept * MINUTE)
  expect(keptFields(page)).toBeUndefined()
})

test.each([
  ['on its way', { busy: true, mayHaveGoneThrough: false }],
  ['perhaps done', { busy: false, mayHaveGoneThrough: true }],
])('what is %s is not kept, but a form below it is', async (_, action) => {
  await leaveWith({ action })
  expect(keptFields(page)).toBeUndefined()
  // The upper form holds an undefined place in the map, which `keep` passes over to reach the one
  // below.
  await leaveWith({}, { action })
  expect(keptFields(page)).toEqual(fields)
})

test('a page that opens again still has its fields if the app is left before it has loaded', async () => {
  await leaveWith({})
  const listen = jest.spyOn(AppState, 'addEventListener')
  await renderHook(useReopenedForm)
  expect(router.push).toHaveBeenCalledWith(page)
  // No form is mounted yet, so `keep` returns early. Were it to go on, it would find no form and
  // forget the entry.
  listen.mock.calls.forEach(([, hear]) => hear('background'))
  await untilWritten()
  expect(keptFields(page)).toEqual(fields)
})

test('a page that fails before its form stands there is not opened at every start', async () => {
  await leaveWith({})
  // The count goes to 1, then 2. The third start would make it 3, above `MOST_OPENINGS`, so the
  // entry is forgotten.
  expect([await opensPage(), await opensPage(), await opensPage()]).toEqual([true, true, false])
})

test('a page that was closed before it had loaded is not opened again', async () => {
  await leaveWith({})
  AppState.currentState = 'active'
  const start = await renderHook(useReopenedForm)
  // The loop assigns `mockPath` itself. Going from `/` to the page forgets nothing; leaving the
  // page does.
  for (mockPath of [page, '/']) await start.rerender(undefined)
  expect(keptFields(page)).toBeUndefined()
  await start.unmount()
  expect(await opensPage()).toBe(false)
})

test.each([
  ['a link to the page', { linkedAt: '1' }, fields],
  ['a link that fills the page in otherwise', { linkedAt: '1', name: 'Bob' }, undefined],
])('started by %s', async (_, params, found) => {
  await leaveWith({})
  AppState.currentState = 'active'
  mockPath = page
  mockParams = params
  const start = await renderHook(() => {
    // Has to run before `keptFields`: it drops the entry during the render if a parameter, like
    // Bob, isn't part of the kept page's address.
    useReopenedForm()
    return useState(() => keptFields(page))[0]
  })
  expect(start.result.current).toEqual(found)
  mockPath = '/'
  mockParams = {}
  await start.unmount()
})

test('what a session has left is gone for the next, also if it ended before anything was read', async () => {
  await secureStore.write('left', JSON.stringify({ owner: 'mine' }))
  setToken(null)
  expect(ownEntry('left').read()).toEqual({})
  await untilWritten()
  expect(secureStore.readNow('left')).toBeNull()
})

test("a guest's form is for guests alone, and over with any sign-in, even while it is still there", async () => {
  await leaveWith({})
  setToken(null)
  expect(keptFields(page)).toBeUndefined()
  AppState.currentState = 'background'
  const form = await renderHook(() => useKeptForm({ page, fields }))
  await untilWritten()
  // Shows that the form was written, so the undefined that follows comes from the form still being
  // open.
  expect(secureStore.readNow('norvanta.keptForm.guest')).toContain('Ana')
  // A link may open the page anew, before the app is in front again.
  expect(keptFields(page)).toBeUndefined()
  setToken('mine')
  // The form keeps the session it was mounted with, so `keep` no longer finds one for the present
  // token and writes nothing for the account.
  await form.rerender(undefined)
  await form.unmount()
  expect(keptFields(page)).toBeUndefined()
  setToken(null)
  expect(keptFields(page)).toBeUndefined()
})
