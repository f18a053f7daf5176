/*
 * Drives the account screens through their visible texts and buttons against a simulated exchange,
 * then checks three places: the screen, the session store and what the exchange received or now
 * holds. `openScreen` mounts the named routes, `exchange.tell` hands out codes or plants faults,
 * and `sentTo` lists the requests to a path. Order matters within a test: a fault has to be
 * planted before the step that sends the request it should hit. Many cases lose a request or an
 * answer, to see that the app claims neither success nor failure without knowing.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native'
import * as Notifications from 'expo-notifications'
import { router } from 'expo-router'
import { AppState, DeviceEventEmitter, ScrollView } from 'react-native'
import { noteTold } from '#/core/actions/nextStart'
import { secureStore } from '#/core/platform/secureStore'
import { useSession } from '#/core/session/session'
import { exchange, fill, findToast, openScreen, press, pressHastily, sentTo } from '#/core/testing/openScreen'
import { authenticatorCode } from '#/exchange/authenticator'
import { allAnswered } from '#/exchange/testing'
import { AppLockScreen } from './app-lock/AppLockScreen'
import { CloseAccountScreen } from './close-account/CloseAccountScreen'
import { BindEmailScreen } from './contacts/BindEmailScreen'
import { PhoneScreen } from './contacts/PhoneScreen'
import { ChangePasswordScreen } from './passwords/ChangePasswordScreen'
import { PaymentPasswordScreen } from './passwords/PaymentPasswordScreen'
import { ProfileScreen } from './profile/ProfileScreen'
import { SecurityScreen } from './security/SecurityScreen'
import { TwoFaScreen } from './two-factor/TwoFaScreen'

// With this and the permission granted below, the app finds a real device that may get
// notifications; the log-in password tests rely on its being registered as `phone-1`.
jest.mock('expo-device', () => ({ isDevice: true }))
beforeEach(() => {
  jest.spyOn(Notifications, 'getPermissionsAsync').mockResolvedValue({ granted: true } as never)
  jest.spyOn(console, 'warn').mockImplementation(() => undefined)
})

/**
 * An account that has two-factor authentication on, unlike `exchange.demo`, which the tests use
 * when they name nobody.
 */
const careful = 'secure@norvanta.example'
/**
 * Emits the event behind React Native's `BackHandler`, inside `act` so that the state updates it
 * causes are done before the next check.
 */
const back = () => act(async () => DeviceEventEmitter.emit('hardwareBackPress'))
/**
 * Asked anew at each call, because an authenticator code holds only for a short time.
 */
const totp = () => String(exchange.tell('authenticator-code', { email: careful }))
/**
 * Takes a phone number as well: the phone test passes one to get the code that was sent there.
 */
const mailed = (email = exchange.demo.email) => String(exchange.tell('mailed-code', { email }))
/**
 * `more` replaces the default as a whole: with `{ lose: 'answer' }` the fault carries neither the
 * code 500 nor the message.
 */
const fault = (path: string, more: object = { code: 500, message: 'Busy' }) =>
  exchange.tell('fault', { path, ...more })
const phones = () => exchange.tell('push-phones')
/** The dialog's button comes last: the one that opened it may have the same name. */
const pressInDialog = (name: string) => fireEvent.press(screen.getAllByRole('button', { name }).at(-1)!)
const Tabs = () => null
const Login = () => null

test('whoever has a payment password is never offered to set one, also on a bad line', async () => {
  // Set before the screen opens, so the only thing that hides it from the app is the failed read
  // below.
  exchange.demo.payPassword = '111111'
  fault('/uc/has-set-pay-password')
  await openScreen({ pin: PaymentPasswordScreen })
  await screen.findByText('Could not load. Please try again.')
  // An unread answer must not pass for "no password": the form to set one would be the wrong form
  // here.
  expect(screen.queryByText('Set payment password')).toBeNull()
  await press('Retry')
  await fill('Current payment password', '111111')
  // The separators are typed on purpose; the request checked below must carry `222222`.
  await fill('New payment password', '22 22-22')
  await fill('Confirm new password', '222222')

  fault('/uc/send-action-code')
  await press('Send code')
  await screen.findByText('Busy')
  // The wait runs although the request failed, so the button cannot be used to get a code and the
  // test has to ask for one by another way.
  expect(screen.getByRole('button', { name: '60s' })).toBeDisabled()
  // A second phone asks for a code, so one is mailed after all.
  await exchange.fetch('http://x/uc/send-action-code', {
    method: 'POST',
    headers: {
      'X-App-Key': 'x',
      'X-App-Version': '1',
      Authorization: useSession.getState().token!,
      'Content-Type': 'application/x-www-form-urlencoded',
    },
  })
  await fill(/^Email verification code/, mailed())
  await press('Update Password')
  await screen.findByText('Payment password updated.')
  // `toEqual` on the whole list also proves that the form was sent exactly once.
  expect(sentTo('/uc/update-pay-password')).toEqual([
    { tradePassword: '222222', oldPassword: '111111', code: mailed() },
  ])
  // The session has to catch up as well, since `readProfile` takes its `tradePin` from this field.
  await waitFor(() => expect(useSession.getState().user).toMatchObject({ tradePassword: 'set' }))
})

test('with two-factor authentication, setting a payment password takes only the authenticator code', async () => {
  await openScreen({ pin: PaymentPasswordScreen }, { signedIn: careful })
  await fill('New payment password', '222222')
  await fill('Confirm new password', '222222')
  // Kept in a variable: a second call of `totp()` after the turn of a time step would give another
  // code than the one typed.
  const code = totp()
  await fill('Authenticator code', code)
  await press('Set Password')
  await screen.findByText('Change payment password')
  // A `code` field beside `totpCode` would fail here: with two-factor authentication on, this
  // action asks for no mailed code.
  expect(sentTo('/uc/update-pay-password')).toEqual([{ tradePassword: '222222', totpCode: code }])
})

describe('a new log-in password', () => {
  const open = async () => {
    await openScreen(
      { '(tabs)/index': Tabs, '(auth)/login': Login, password: ChangePasswordScreen },
      { at: '/password' },
    )
    // Waits until the phone is registered. Without this, an empty list at the end could also mean
    // that it never was.
    await waitFor(() => expect(phones()).toEqual({ 'phone-1': exchange.demo.email }))
    await allAnswered()
  }
  const type = async (current: string) => {
    await fill('Current Password', current)
    await fill('New Password', 'Changed99')
    await fill('Confirm', 'Changed99')
    await press('Update')
  }

  test('refused, everything stays: the session, the fields and the notifications', async () => {
    await open()
    await type('wrong')
    await screen.findByText('The current password is wrong')
    expect(screen.getByLabelText('New Password')).toHaveProp('value', 'Changed99')
    // The registration must be there after the refusal too, whether it was left alone or made
    // again.
    await waitFor(() => expect(phones()).toEqual({ 'phone-1': exchange.demo.email }))
  })

  test('ends the session, and this phone gets nothing more', async () => {
    await open()
    await type('Demo1234')
    await findToast('Password changed successfully. Redirecting to login...')
    await waitFor(() => expect(screen).toHavePathname('/login'))
    expect(useSession.getState().token).toBeNull()
    // The exchange has the new password and no longer knows any phone to notify.
    expect([exchange.demo.password, phones()]).toEqual(['Changed99', {}])
    expect(sentTo('/uc/update-password')).toEqual([{ oldPassword: 'Demo1234', newPassword: 'Changed99' }])
  })

  test('is not told as changed when the answer was lost, although the session has ended', async () => {
    await open()
    // The exchange carries out the change and only its reply goes missing, so the app learns of
    // the ended session but not of the new password.
    fault('/uc/update-password', { lose: 'answer' })
    await type('Demo1234')
    await findToast(/You were signed out\. The change may not have been made: sign in to check\.$/)
    expect(useSession.getState().token).toBeNull()
  })
})

test('two-factor authentication is on although the answer was lost: the backup key still shows', async () => {
  await openScreen({ twofa: TwoFaScreen })
  await press('Get Started')
  // Sixteen characters of the base32 alphabet, A to Z and 2 to 7. The test reads the key off the
  // screen, as a user would, and works out the code from it.
  const secret = (await screen.findByText(/^[A-Z2-7]{16}$/)).props.children as string
  await press('I have scanned the QR code')
  await fill('Authenticator code', authenticatorCode(secret, Date.now()))
  // `held` keeps the request waiting until `let-go` below, which leaves time to look at what is
  // stored meanwhile.
  fault('/uc/google/bind-code', { held: true, lose: 'answer' })
  await press('Verify & Enable')
  // Left now, the app stores what it waits for, but never the key.
  AppState.currentState = 'background'
  noteTold('another')
  AppState.currentState = 'active'
  // The stored note has to say what is being waited for, so that it can be followed up after a
  // restart.
  await waitFor(() => expect(secureStore.readNow('norvanta.unconfirmed')).toContain('two-factor-on'))
  expect(secureStore.readNow('norvanta.unconfirmed')).not.toContain(secret)
  exchange.tell('let-go')
  await screen.findByText('2FA Enabled Successfully')
  // The key must still be shown after the lost answer: it is the user's backup, and the store was
  // just seen not to have it.
  screen.getByText(secret)
})

test('a wrong code keeps two-factor authentication on, the right one takes it away', async () => {
  // `index` lies beneath the page, so a back press that went too far would really leave it.
  await openScreen({ index: Tabs, 'profile/twofa': TwoFaScreen }, { signedIn: careful })
  await act(async () => router.push('/profile/twofa'))
  const disable = async (code: string, answer: string) => {
    await fill('Authenticator code', code)
    await press('Disable')
    await screen.findByText('Security downgrade')
    await pressInDialog(answer)
  }
  await press('Disable 2FA')
  await disable('000000', 'Cancel')
  // No code is typed this time: the one from the cancelled attempt is still in its field.
  await press('Disable')
  await screen.findByText('Security downgrade')
  // The phone's back first closes the question, then the step, and not the page.
  await back()
  await waitFor(() => expect(screen.queryByText('Security downgrade')).toBeNull())
  // The first back press closed the question alone; the step with its code field is still open.
  screen.getByLabelText('Authenticator code')
  await back()
  // This button belongs to the page's first view, so finding it shows that the second back press
  // closed the step and not the page.
  await press('Disable 2FA')
  // One cancelled question and two back presses have sent nothing.
  expect(sentTo('/uc/google/unbind-code')).toEqual([])
  await disable('000000', 'Disable')
  await screen.findByText('Incorrect 2FA code')
  expect(screen.getByLabelText('Authenticator code')).toHaveProp('value', '000000')
  await disable(totp(), 'Disable')
  await screen.findByText('2FA disabled')
  await waitFor(() => expect(useSession.getState().user).toMatchObject({ googleState: 0 }))
})

test('a code for the phone can be asked for again at once when it was not sent', async () => {
  await openScreen({ phone: PhoneScreen })
  // Typed with a space and a dash, and sent as `2079460958` in the end.
  await fill('Phone Number', '20 7946-0958')
  // Opens the choice of country codes, which stands at +1 at first; the entries in it have the
  // role `tab`.
  await press('+1')
  await press('+44', 'tab')
  fault('/uc/send-phone-code')
  await press('Send Verification Code')
  const said = await screen.findByText('Busy')
  // The page scrolls to the message: the keyboard may cover the rest.
  await fireEvent.layout(said.parent!.parent!, { y: 300 })
  // 300 less a margin of 16 gives 284, so the message does not stick to the upper edge.
  expect(ScrollView.prototype.scrollTo).toHaveBeenLastCalledWith({ y: 284 })
  // After a plain refusal no code is on its way, so there is no field for one yet.
  expect(screen.queryByLabelText('Verification Code')).toBeNull()
  // The text message may come although the answer to the request was lost.
  exchange.tell('fault', { path: '/uc/send-phone-code', lose: 'answer' })
  await press('Send Verification Code')
  await fill('Verification Code', '000000')
  // Here the request itself is lost. The app cannot tell that from a lost answer, so it has to
  // give the same warning.
  exchange.tell('fault', { path: '/uc/bind-phone', lose: 'request' })
  await press('Verify & Link Phone')
  await screen.findByText(/This may have gone through/)
  // Another code takes no such warning away.
  await waitFor(() => expect(screen.getByRole('button', { name: 'Verify & Link Phone' })).toBeEnabled())
  await press('Resend Code')
  await screen.findByRole('button', { name: /^Resend in/ })
  // The warning is about the earlier attempt to link, which a new code does not settle.
  expect(screen.getByText(/This may have gone through/)).toBeTruthy()
  // The exchange files the code under the full number, country code first and without separators.
  await fill('Verification Code', mailed('+442079460958'))
  await press('Verify & Link Phone')
  await screen.findByText('+442****60958')
  // Only the last request counts here, because the button was pressed once before.
  expect(sentTo('/uc/bind-phone').at(-1)).toMatchObject({ countryCode: '+44', phone: '2079460958' })
  expect(screen.getByLabelText('Phone Number')).toHaveProp('value', '')
})

test('a bound e-mail address takes the place of its form, and the page says that it is bound', async () => {
  // Without an address on the account the page shows the form to bind one.
  exchange.demo.email = ''
  await openScreen({ email: BindEmailScreen })
  await fill('Email Address', 'anna@example.org')
  await press('Send Code')
  await screen.findByText('Verification code sent to your email.')
  await fill('Verification Code', mailed('anna@example.org'))
  await press('Bind Email')
  await screen.findByRole('button', { name: 'Open Support Ticket' })
  // The message has to outlive the form that caused it.
  screen.getByText('Email bound successfully.')
})

test('closing an account asks first, and a refusal leaves it open', async () => {
  const { unmount } = await openScreen({ close: CloseAccountScreen })
  // Nobody leaves money behind unawares.
  await screen.findByText('$120.00')
  // Takes the address away from an account without two-factor authentication. Closing it still
  // asks for the mailed code and does not go ahead without one.
  exchange.demo.email = ''
  await act(() => useSession.getState().refreshUser())
  await press('Deactivate account')
  await screen.findByText('Enter the verification code')
  // The first screen has to go before the second one opens, or its texts could be found in place
  // of the new ones.
  await unmount()

  await openScreen({ close: CloseAccountScreen }, { signedIn: careful })
  await press('Deactivate account')
  await screen.findByText('Enter your 2FA code')
  const close = async (code: string, answer: string) => {
    await fill('2FA code', code)
    await press('Deactivate account')
    await screen.findByText(/^This will deactivate/)
    await pressInDialog(answer)
  }
  await close('000000', 'Cancel')
  // The question stands before the request: cancelling it leaves the exchange untouched.
  expect(sentTo('/uc/account/deactivate')).toEqual([])
  await close('000000', 'Deactivate account')
  await screen.findByText('Incorrect 2FA code')
  expect(useSession.getState().token).not.toBeNull()
  await close(totp(), 'Deactivate account')
  await findToast('Your account has been deactivated.')
  // Both sides are checked: the app has dropped its token, and the exchange finds nobody under
  // this address.
  expect([useSession.getState().token, exchange.people.byEmail(careful)]).toEqual([null, undefined])
})

test('what could not be read of the security centre is not told as missing', async () => {
  for (const path of ['/uc/has-set-pay-password', '/uc/telegram/link-status', '/uc/activity/log']) fault(path)
  await openScreen({ security: SecurityScreen })
  const failures = () => screen.getAllByText('Could not load. Please try again.')
  // Three failed reads give two messages: payment password and Telegram share one, and the
  // activity list has its own.
  await waitFor(() => expect(failures()).toHaveLength(2))
  // These are the rows for the payment password and Telegram. The chip in the score card does not
  // count, because its text holds the label beside the dots.
  expect(screen.getAllByText('…')).toHaveLength(2)
  expect(screen.queryByText('No recent activity')).toBeNull()
  // Each message has its own button and repeats only its own reads, so both are pressed.
  for (const retry of screen.getAllByRole('button', { name: 'Retry' })) await fireEvent.press(retry)
  await screen.findByText('Not linked')
  await screen.findAllByText('Password change')
  expect(screen.queryByText('…')).toBeNull()
})

test('without the user record nobody is told that nothing is set', async () => {
  // Two requests fail, so the record is still missing when the page shows Retry, and the one after
  // that gets through.
  fault('/uc/user-info', { code: 500, times: 2 })
  await openScreen({ twofa: TwoFaScreen }, { signedIn: careful })
  await press('Retry')
  await screen.findByText('2FA is enabled')
})

test('logging out needs no user record', async () => {
  // Enough failures to keep the record unread for the whole test.
  fault('/uc/user-info', { code: 500, times: 9 })
  await openScreen({ profile: ProfileScreen, '(tabs)/index': Tabs })
  await screen.findByText('Could not load. Please try again.')
  await press('Log Out')
  await pressInDialog('Log Out')
  await waitFor(() => expect(useSession.getState().token).toBeNull())
})

test('two-factor authentication that was turned on elsewhere is asked for after the refusal', async () => {
  await openScreen({ password: ChangePasswordScreen }, { signedIn: careful })
  // Only the app's copy is changed; at the exchange two-factor authentication stays on. The app
  // therefore asks for no code until the refusal corrects it.
  await act(async () => useSession.setState(({ user }) => ({ user: { ...user, googleState: 0 } })))
  expect(screen.queryByLabelText('2FA Code')).toBeNull()
  await fill('Current Password', 'Demo1234')
  await fill('New Password', 'Changed99')
  await fill('Confirm', 'Changed99')
  await press('Update')
  await screen.findByLabelText('2FA Code')
})

test('another PIN the second time starts the app lock over', async () => {
  // The lock belongs to the phone and not to an account, so it is set up here without a session.
  await openScreen({ lock: AppLockScreen }, { signedIn: false })
  const type = async (pin: string) => {
    for (const digit of pin) await press(digit)
  }
  await press('Set Up App Lock')
  // Eight digits are two entries of four: 1234, then 1235, which differs in the last digit.
  await type('12341235')
  await screen.findByText("PINs don't match — start again")

  // While the PIN is being saved, nothing can be cancelled any more.
  let save = () => {}
  // Taken before the spy replaces it, so that the held call can still write for real.
  const { write } = secureStore
  // Holds the first write until `save()` is called; later writes go straight through.
  jest.spyOn(secureStore, 'write').mockImplementationOnce(async (key, pin) => {
    await new Promise<void>((go) => (save = go))
    await write(key, pin)
  })
  // All eight digits again: after the mismatch the first entry no longer counts.
  await type('12341234')
  await pressHastily('Cancel')
  await back()
  // Neither Cancel nor the back press may leave this step while the write is pending, or a lock
  // could come on that the user believes was cancelled.
  expect(screen.getByText('Enter the same PIN again')).toBeVisible()
  await act(async () => save())
  await screen.findByText(/^App Lock is on/)
  await press('Turn Off App Lock')
  await type('9999')
  await screen.findByText('Incorrect PIN — try again')
  await type('1234')
  await screen.findByText('App Lock is off.')
})
