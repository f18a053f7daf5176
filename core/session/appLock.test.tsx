/*
 * Runs the real lock store, lock screen and keypad against mocked phone modules. `start` fills the
 * secure store and runs `bootstrap`, `tell` plays a change of the app's state to the recorded
 * listeners, and `enter` presses keys. The store lives on from test to test and adds its
 * `AppState` listener just once, so the order of the tests matters: the first one counts that
 * listener, and the later ones reach it through the same spy.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import * as LocalAuthentication from 'expo-local-authentication'
import * as Notifications from 'expo-notifications'
import { AppState, Share, type AppStateStatus, type HostInstance } from 'react-native'
import { get } from 'react-native-passkeys'
import { keyTrouble } from '#/__mocks__/expo-secure-store'
import { askNotificationPermission } from '#/core/platform/notifications'
import { signWithPasskey } from '#/core/platform/passkeys'
import { secureStore } from '#/core/platform/secureStore'
import { shareText } from '#/core/platform/shareText'
import { initI18n } from '#/core/texts/i18n'
import { LOCK_GRACE_MS, useAppLock } from './appLock'
import { LockScreen } from './LockScreen'
import './push'

/**
 * The keypad finds the key under a finger by measuring itself. The test with two thumbs needs this
 * mock to give `measure` an answer, since no layout happens here.
 */
const { default: MockNativeMethods } = jest.requireActual<{ default: Pick<HostInstance, 'measure'> }>(
  '@react-native/jest-preset/jest/MockNativeMethods',
)

// Nothing is enrolled by default, so the lock screen offers no biometrics until a test changes
// that.
jest.mock('expo-local-authentication', () => ({
  hasHardwareAsync: jest.fn(async () => true),
  isEnrolledAsync: jest.fn(async () => false),
  authenticateAsync: jest.fn(async () => ({ success: false })),
}))
jest.mock('react-native-passkeys', () => ({ get: jest.fn(async () => ({ id: 'key' })) }))
// The tests look for the English texts, so these have to be set up before the first render.
initI18n()

/**
 * Has to be in place before the first `bootstrap`, or the store's listener would be missing from
 * the recorded calls.
 */
const listen = jest.spyOn(AppState, 'addEventListener')
function tell(state: AppStateStatus) {
  // Comes before the listeners are called: `isShut` reads the state from `AppState` and not from
  // what a listener is given.
  AppState.currentState = state
  listen.mock.calls.forEach(([, hear]) => hear(state))
}
const isLocked = () => useAppLock.getState().locked
/** As at a cold start, with these values in the phone's store, and a key that is away for a moment. */
async function start(flag: string, pin: string): Promise<void> {
  await secureStore.write('norvanta.applock', flag)
  await secureStore.write('norvanta.applock.pin', pin)
  // Set after both writes, so that the trouble falls on the reads of `bootstrap`.
  keyTrouble.set('first', 'missing')
  await useAppLock.getState().bootstrap()
  keyTrouble.clear()
}
/** As on a busy phone, which draws nothing between the keys. */
const enter = (pin: string) =>
  act(async () => {
    // All handlers come from the same render, so the digits add up only because `PinEntry` keeps
    // them in a ref.
    for (const digit of pin) screen.getByRole('button', { name: digit }).props.onClick()
  })

test('the lock engages at every start and after more than the grace time away, whatever state came first', async () => {
  await start('1', '')
  expect(useAppLock.getState()).toMatchObject({ ready: true, enabled: false, locked: false })
  expect(await secureStore.read('norvanta.applock')).toBe('0')

  await start('1', '4682')
  expect(isLocked()).toBe(true)
  // `bootstrap` has run twice by now, but `following` lets only the first run add a listener.
  expect(listen).toHaveBeenCalledTimes(1)
  const change = listen.mock.calls[0]![1] as (state: AppStateStatus) => void

  jest.useFakeTimers()
  // The limit itself is still allowed: 15,000 ms away leaves the app open, 15,001 locks it. In the
  // third row "background" comes 1 ms after "inactive", so 15,000 ms more make 15,001 from the
  // first state, and it locks.
  for (const [states, away, locks] of [
    [['inactive'], LOCK_GRACE_MS, false],
    [['inactive'], LOCK_GRACE_MS + 1, true],
    [['inactive', 'background'], LOCK_GRACE_MS, true],
  ] as const) {
    useAppLock.getState().unlock()
    states.forEach((state, index) => {
      jest.advanceTimersByTime(index)
      change(state)
    })
    jest.advanceTimersByTime(away)
    change('active')
    expect([states, away, isLocked()]).toEqual([states, away, locks])
  }
  // Whoever sets the clock back gains no time, also while the phone sleeps.
  for (const awake of [LOCK_GRACE_MS + 1, 0]) {
    useAppLock.getState().unlock()
    change('background')
    jest.advanceTimersByTime(awake)
    jest.setSystemTime(Date.now() - LOCK_GRACE_MS)
    change('active')
    expect(isLocked()).toBe(true)
  }
  // The app is left while the PIN is being saved.
  await useAppLock.getState().disable()
  change('background')
  // `enable` leaves `backgroundedAt` alone, so the time away still counts from the change before
  // it.
  await useAppLock.getState().enable('4682')
  const shown: boolean[] = []
  // Records at each change of the store whether the app would be visible. Were `away` cleared
  // before `lock` ran, one entry would be true.
  const stop = useAppLock.subscribe(({ locked, away }) => shown.push(!locked && !away))
  jest.advanceTimersByTime(LOCK_GRACE_MS + 1)
  change('active')
  stop()
  expect(isLocked()).toBe(true)
  // Not for a moment either, before the lock engaged.
  expect(shown).not.toContain(true)
  jest.useRealTimers()
  // Clears the lock in memory alone, so that the next `bootstrap` can only have it from the
  // phone's store.
  useAppLock.setState({ enabled: false, locked: false })
  await useAppLock.getState().bootstrap()
  expect(isLocked()).toBe(true)

  await useAppLock.getState().disable()
  expect(await secureStore.read('norvanta.applock.pin')).toBeNull()
})

test('share sheets and system prompts wait until the app is in front and unlocked', async () => {
  const share = jest
    .spyOn(Share, 'share')
    .mockResolvedValue({ action: 'sharedAction', activityType: undefined })
  tell('background')
  const permit = jest.spyOn(Notifications, 'requestPermissionsAsync')
  const opened = [shareText('An invitation'), signWithPasskey({}), askNotificationPermission('Norvanta')]
  // Lets waiting promises run first. Otherwise the next check would pass merely because nothing
  // had had its turn yet.
  await new Promise(setImmediate)
  for (const shown of [share, get, permit]) expect(shown).not.toHaveBeenCalled()
  tell('active')
  await Promise.all(opened)
  for (const shown of [share, get, permit]) expect(shown).toHaveBeenCalledTimes(1)

  await start('1', '4682')
  useAppLock.getState().unlock()
  tell('background')
  const shared = shareText('The key of a gift card')
  // Only the return sees the later time. The store's listener was recorded before that of the
  // waiting share sheet, so the lock is engaged by the time the sheet looks.
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + LOCK_GRACE_MS + 1)
  tell('active')
  clock.mockRestore()
  await new Promise(setImmediate)
  expect([isLocked(), share.mock.calls.length]).toEqual([true, 1])
  // No change of the app's state follows: the waiting sheet hears of this through its subscription
  // to the store.
  useAppLock.getState().unlock()
  await shared
  expect(share).toHaveBeenCalledTimes(2)
})

test('notifications that lie there go when people are back in the app, not behind its lock', async () => {
  const clear = jest.spyOn(Notifications, 'dismissAllNotificationsAsync')
  await start('1', '4682')
  expect(clear).not.toHaveBeenCalled()
  useAppLock.getState().unlock()
  expect(clear).toHaveBeenCalledTimes(1)
  // This return is within the grace time, so no unlocking comes between, and the return alone has
  // to clear them.
  tell('background')
  tell('active')
  expect(clear).toHaveBeenCalledTimes(2)
})

test('only the whole PIN opens the lock', async () => {
  await start('1', '4682')
  await render(<LockScreen />)
  expect(screen.getByText('Enter your PIN to continue')).toBeTruthy()
  expect(screen.queryByRole('button', { name: 'Use biometrics' })).toBeNull()
  await enter('4681')
  // Keys are ignored while a whole PIN is being checked, so the next digits have to wait for this
  // answer.
  await screen.findByText('Incorrect PIN — try again')
  await enter('469')
  expect(screen.queryByText('Incorrect PIN — try again')).toBeNull()
  // Turns 469 into 46. The 8 makes it 468, which is still too short to be checked.
  await fireEvent.press(screen.getByRole('button', { name: 'backspace' }))
  await enter('8')
  expect(isLocked()).toBe(true)
  await enter('2')
  await waitFor(() => expect(isLocked()).toBe(false))
})

test('no digit of two thumbs is lost, and one that slides off its key types nothing', async () => {
  await start('1', '4682')
  // The keypad begins at the corner of the screen. React Native tells its place at once.
  jest.mocked(MockNativeMethods.measure).mockImplementation((tell) => tell(0, 0, 240, 324, 0, 0))
  await render(<LockScreen />)
  const touch = (phase: 'Start' | 'End', identifier: number, pageX: number, pageY: number) =>
    // Android gives every finger to the key of the first.
    fireEvent(screen.getByText('4'), `responder${phase}`, { nativeEvent: { identifier, pageX, pageY } })
  // With a width of 240 and keys 84 apart, x = 30 gives column round(−90 / 84) + 1 = 0 and y = 120
  // gives row 1: the 4. The other finger, at x = 210, is on the 6 of that row.
  await touch('Start', 0, 30, 120)
  await touch('Start', 1, 210, 120)
  await touch('End', 0, 32, 121)
  await touch('Start', 0, 120, 200)
  await touch('End', 1, 209, 122)
  await touch('Start', 1, 30, 200)
  // This finger began on the 7 and ends on the 1, so neither is typed. With the 8 of the other
  // finger the PIN stands at 468.
  await touch('End', 1, 30, 20)
  await touch('End', 0, 121, 199)
  expect(isLocked()).toBe(true)
  await touch('Start', 0, 120, 30)
  await touch('End', 0, 119, 31)
  await waitFor(() => expect(isLocked()).toBe(false))
})

test('a finger is asked for once the app is in front; one that is not recognised leaves the keypad', async () => {
  jest.mocked(LocalAuthentication.isEnrolledAsync).mockResolvedValue(true)
  const ask = jest.mocked(LocalAuthentication.authenticateAsync)
  await start('1', '4682')
  // The app is opened, and left for another at once.
  tell('background')
  await render(<LockScreen />)
  await screen.findByText('Use biometrics or enter your PIN')
  // The lock is engaged all the while, so this prompt can wait only for the app to be in front,
  // and not for `unlocked` as share sheets do.
  expect(ask).not.toHaveBeenCalled()
  await act(async () => tell('active'))
  // Without this option the phone's own passcode could stand in for the finger.
  expect(ask).toHaveBeenCalledWith(expect.objectContaining({ disableDeviceFallback: true }))
  expect(isLocked()).toBe(true)
  ask.mockResolvedValue({ success: true })
  await act(async () => fireEvent.press(screen.getByRole('button', { name: 'Use biometrics' })))
  await waitFor(() => expect(isLocked()).toBe(false))
})
