/*
 * Plays whole sign-in, registration and password-reset flows through the rendered screens, against
 * a simulated exchange. The tests find fields and buttons by their labels, as a user would, and
 * judge the result by the text on screen, the pathname and the session store. Troubles are ordered
 * through `exchange.tell` before the press whose request is to meet them. An unmount followed by a
 * second `open` stands for Android ending the app, with the platform's storage as the only link
 * between the two lives.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native'
import { router } from 'expo-router'
import { AppState, DeviceEventEmitter } from 'react-native'
import { secureStore } from '#/core/platform/secureStore'
import { useSession } from '#/core/session/session'
import { keepProof } from '#/core/session/signInProof'
import { exchange, fill, openScreen, press } from '#/core/testing/openScreen'
import { Text } from '#/core/ui/text'
import { passTime } from '#/exchange/testing'
import { LoginScreen } from '#/features/sign-in/login/LoginScreen'
import { RegisterScreen } from '#/features/sign-in/register/RegisterScreen'
import { ForgotPasswordScreen } from '#/features/sign-in/reset/ForgotPasswordScreen'
import { createPkcePair } from '#/features/sign-in/social/pkce'

// Passkeys are reported as supported, since one test below looks for the passkey button.
jest.mock('react-native-passkeys', () => ({ isSupported: () => true }))

/**
 * The tabs and the help page are one word each, so finding "Home" or "Help" shows where the router
 * has arrived.
 */
const open = (at: string) =>
  openScreen(
    {
      '(auth)/login': LoginScreen,
      '(auth)/register': RegisterScreen,
      '(auth)/forgot-password': ForgotPasswordScreen,
      '(tabs)/index': () => <Text>Home</Text>,
      help: () => <Text>Help</Text>,
    },
    { at, signedIn: false },
  )
const signedInAs = () => useSession.getState().user?.email

test('log in: the password, then the authenticator, with every refusal on the way', async () => {
  await open('/login')
  expect(screen.getByRole('button', { name: 'Log In' })).toBeDisabled()
  // The blanks around the address are deliberate: the session at the end must hold the address
  // without them.
  await fill('Email', ' secure@norvanta.example ')
  await fill('Password', 'wrong')
  await press('Log In')
  await screen.findByText('Incorrect email or password')
  // Without `times`, the fault is used up by one request, so the next press reaches the exchange
  // again.
  exchange.tell('fault', { path: '/uc/v2/login', lose: 'request' })
  await press('Log In')
  await screen.findByText('Network request failed')

  await fill('Password', 'Secure1234')
  await press('Log In')
  const code = await screen.findByLabelText('Enter the 6-digit code from your authenticator app')
  expect(screen.queryByText('Network request failed')).toBeNull()
  // Whoever has lost the authenticator finds support, and the step again after that.
  await press('Need help? Help Center', 'link')
  await screen.findByText('Help')
  await act(() => router.back())
  // Seven digits with a blank and a dash, where the label asks for six digits: the step must still
  // accept the press and end in the refusal of a wrong code. `code` was found before the help page
  // opened, so the form must have stayed mounted beneath it.
  await fireEvent.changeText(code, '00 00-001')
  await press('Verify')
  await screen.findByText('Incorrect 2FA code')
  expect(code.props.value).toBe('')

  await fireEvent.changeText(code, String(exchange.tell('authenticator-code')))
  await press('Verify')
  await screen.findByText('Home')
  expect(signedInAs()).toBe('secure@norvanta.example')
})

/** The exchange holds its answer back until `let-go`. */
async function logInSlowly() {
  await open('/login')
  await fill('Email', 'demo@norvanta.example')
  await fill('Password', 'Demo1234')
  // The fault must be set before the press that sends the request. Callers then have the time
  // until `let-go` to move about in the app.
  exchange.tell('fault', { path: '/uc/v2/login', held: true })
  await press('Log In')
}

test('whoever leaves while the log-in is under way stays where they are', async () => {
  await logInSlowly()
  // `replace` takes the log-in screen away, so the answer comes when its form is gone. The session
  // must begin all the same, but without moving the user.
  await act(() => router.replace('/help'))
  exchange.tell('let-go')
  await waitFor(() => expect(signedInAs()).toBe('demo@norvanta.example'))
  // Read only once the session exists; any earlier, the check would pass before the answer could
  // have moved anybody.
  expect(screen).toHavePathname('/help')
})

test('whoever reads another page above the form stays there, and finds the tabs on the way back', async () => {
  await logInSlowly()
  // Unlike `replace`, `push` leaves the form mounted below. Going back to it with a session must
  // show the tabs and not the form.
  await act(() => router.push('/help'))
  exchange.tell('let-go')
  await waitFor(() => expect(signedInAs()).toBe('demo@norvanta.example'))
  expect(screen).toHavePathname('/help')
  await act(() => router.back())
  await screen.findByText('Home')
})

// In the first case nobody is signed in when the old answer comes, in the second the new person
// is. Either way the session must stay as it was.
test.each(['types', 'has signed in'])('a late log-in is void once the next person %s', async (progress) => {
  await logInSlowly()
  await act(() => router.replace('/help'))
  await act(() => router.push('/login'))
  await fill('Email', 'new@norvanta.example')
  exchange.people.add('new@norvanta.example', 'Demo1234')
  if (progress === 'has signed in') {
    await fill('Password', 'Demo1234')
    await press('Log In')
    await screen.findByText('Home')
  }
  const before = signedInAs()
  exchange.tell('let-go')
  // Nothing should happen, so there is no text to wait for. The 50 ms give the released answer
  // time to do its damage, if it could.
  await act(() => new Promise((wake) => setTimeout(wake, 50)))
  expect(signedInAs()).toBe(before)
})

test('ways to sign in that a dead line has hidden appear once the line is back', async () => {
  jest.useFakeTimers()
  // Each of the two addresses loses three requests. The app has to ask again by itself within the
  // minute that passes below, as no button is pressed.
  for (const path of ['/uc/social/config', '/uc/webauthn/enabled'])
    exchange.tell('fault', { path, lose: 'request', times: 3 })
  await open('/login')
  await passTime(60_000)
  // `getByRole` throws when nothing matches, so these two lines are checks even without `expect`.
  screen.getByRole('button', { name: 'Continue with google' })
  screen.getByRole('button', { name: 'Sign in with a passkey' })
})

test('register: an address that is taken, the mailed code, and two passwords that differ', async () => {
  jest.useFakeTimers()
  // The clock is a fake one and stands still by itself; the 250 ms let the work that a press
  // starts go on.
  const send = async (button: string) => {
    await press(button)
    await passTime(250)
  }
  await open('/register')
  await send('Send Code')
  await screen.findByText('Please enter your email first.')
  await fill('Email', 'demo@norvanta.example')
  await send('Send Code')
  await screen.findByText('This email is already registered.')
  expect(screen.getByText('Log in instead')).toBeTruthy()
  expect(screen.getByLabelText('Verification Code')).toHaveProp('editable', false)

  await fill('Email', ' new@norvanta.example ')
  // With `answer` the exchange does its work and only the reply is lost; with `request` nothing
  // reaches it.
  exchange.tell('fault', { path: '/uc/reg/email/code', lose: 'answer' })
  await send('Send Code')
  await screen.findByText('Network request failed')
  // The code was mailed, although the answer was lost.
  expect(screen.getByLabelText('Verification Code')).toHaveProp('editable', true)
  await send('Send Code')
  await screen.findByText(/Code sent to/)
  expect(screen.queryByText('Log in instead')).toBeNull()
  await act(() => jest.advanceTimersByTime(1000))
  expect(screen.getByRole('button', { name: 'Resend in 59s' })).toBeDisabled()
  // Each second has its own `act`, so that React renders between ticks and timers set after a
  // render get their turn. With the second above, this makes 60.
  for (let second = 0; second < 59; second++) await act(() => jest.advanceTimersByTime(1000))
  expect(screen.getByRole('button', { name: 'Resend Code' })).toBeEnabled()

  await fill('Verification Code', String(exchange.tell('mailed-code', { email: 'new@norvanta.example' })))
  await fill('Password', 'Abcdefg1')
  await fill('Confirm Password', 'Abcdefg2')
  expect(screen.getByText("Passwords don't match")).toBeTruthy()
  await fill('Confirm Password', 'Abcdefg1')
  // All fields are right by now; only the unticked checkbox still holds the button back.
  expect(screen.getByRole('button', { name: 'Create Account' })).toBeDisabled()
  await fireEvent.press(screen.getByRole('checkbox'))
  // The success code alone must not count as a new account: the screen has to report a failure.
  exchange.tell('fault', { path: '/uc/do-reg', code: 0, message: 'SUCCESS' })
  await send('Create Account')
  await screen.findByText('Registration failed.')
  exchange.tell('fault', { path: '/uc/do-reg', lose: 'request' })
  await send('Create Account')
  // The app can't know whether the account exists now.
  await screen.findByText('Log in instead')
  // Neither earlier try created the account, so the mailed code still serves for this third one.
  await press('Create Account')
  await passTime(1000)
  await screen.findByText('Home')
  expect(signedInAs()).toBe('new@norvanta.example')
})

test('Android may end the app while people fetch the code for a new account: the form is open for that code', async () => {
  const { unmount } = await open('/register')
  await fill('Email', 'new@norvanta.example')
  await press('Send Code')
  await screen.findByText(/Code sent to/)
  const typePassword = async () => {
    await fill('Password', 'Abcdefg1')
    await fill('Confirm Password', 'Abcdefg1')
  }
  // The box is ticked only here. The form opened later can be sent without another tick, so the
  // tick must have been kept.
  await fireEvent.press(screen.getByRole('checkbox'))
  AppState.currentState = 'background'
  await typePassword()
  await unmount()
  AppState.currentState = 'active'
  const kept = () => secureStore.readNow('norvanta.keptForm.guest')
  // The lookahead at the start refuses any text with the password in it; the rest demands the
  // address. One match thus checks what is kept and what must not be.
  expect(kept()).toMatch(/^(?!.*Abcdefg1).*new@norvanta\.example/)

  await open('/register')
  await fill('Verification Code', String(exchange.tell('mailed-code', { email: 'new@norvanta.example' })))
  // No code is requested in this second life, yet the field must be open for the one already
  // mailed.
  expect(screen.getByLabelText('Verification Code')).toHaveProp('editable', true)
  await typePassword()
  await press('Create Account')
  await screen.findByText('Home')
  expect(kept()).toBeNull()
})

test('after Android has ended the app behind the authenticator, log-in asks for password and code together', async () => {
  const { unmount } = await open('/login')
  await fill('Email', 'secure@norvanta.example')
  await fill('Password', 'Secure1234')
  AppState.currentState = 'background'
  await press('Log In')
  await screen.findByRole('button', { name: 'Verify' })
  await unmount()
  AppState.currentState = 'active'

  await open('/login')
  expect(screen.getByLabelText('Email')).toHaveProp('value', 'secure@norvanta.example')
  await fill(/^Enter the 6-digit code/, String(exchange.tell('authenticator-code')))
  // The address came back but the password didn't, so the code alone can't be sent. Once the
  // password is typed, one press sends both, with no "Verify" step between.
  expect(screen.getByRole('button', { name: 'Log In' })).toBeDisabled()
  await fill('Password', 'Secure1234')
  await press('Log In')
  await screen.findByText('Home')
})

test('a forgotten password: a wrong code, a weak password, a new log-in', async () => {
  await open('/forgot-password')
  await fill('Email', 'locked@norvanta.example')
  exchange.tell('fault', { path: '/uc/v2/password/send-code', lose: 'answer' })
  await press('Send Verification Code')
  await screen.findByText('lo***@norvanta.example')
  // React Native's `BackHandler` listens for this event on Android; here it leads from the code
  // back to the address.
  await act(() => DeviceEventEmitter.emit('hardwareBackPress'))
  // The exchange refuses a second code so soon, and the first is still valid.
  exchange.tell('fault', { path: '/uc/v2/password/send-code', code: 429, message: 'Please wait' })
  await press('Send Verification Code')
  await screen.findByText('lo***@norvanta.example')
  await fill('Verification Code', '000 000 1')
  await press('Verify Code')
  await screen.findByText('Invalid or expired code')
  await fill('Verification Code', String(exchange.tell('mailed-code', { email: 'locked@norvanta.example' })))
  await press('Verify Code')

  await fireEvent.changeText(await screen.findByLabelText('New Password'), 'abcde')
  expect(screen.getByText('Password must be at least 6 characters')).toBeTruthy()
  // Six small letters meet none of the four strength tests, and `passwordStrength` lifts that 0 to
  // 1, shown as "Weak". Weak is allowed here; only fewer than six characters are not.
  await fill('New Password', 'abcdef')
  expect(screen.getByText('Strength: Weak')).toBeTruthy()
  await fill('Confirm Password', 'abcdef')
  // Two faults on one path are used in the order given: the first press loses its request, the
  // second is refused, the third gets through.
  exchange.tell('fault', { path: '/uc/v2/password/reset', lose: 'request' })
  exchange.tell('fault', { path: '/uc/v2/password/reset', code: 500, message: 'Invalid or expired code' })
  await press('Reset Password')
  await screen.findByText(/^Network request failed\. Your password may have been changed/)
  // The refusal now says the code is invalid, which could also mean that the earlier request had
  // used it. The hint about a changed password must therefore remain.
  await press('Reset Password')
  await screen.findByText(/^Invalid or expired code\. Your password may have been changed/)
  await press('Reset Password')
  await screen.findByText('Password Reset Successful')

  await press('Go to Login')
  await fill('Email', 'locked@norvanta.example')
  await fill('Password', 'abcdef')
  await press('Log In')
  await screen.findByText('Home')
})

test('with nothing to go back to, closing and the system back lead to the tabs', async () => {
  for (const address of ['/login', '/register']) {
    const { unmount } = await open(address)
    await press('Close')
    await screen.findByText('Home')
    // Each address needs a fresh tree, in which it is the first page and has nothing behind it.
    await unmount()
  }
  await open('/login')
  await act(() => DeviceEventEmitter.emit('hardwareBackPress'))
  await screen.findByText('Home')
})

test('the link of a provider’s page that comes late signs in, also when it comes twice', async () => {
  await open('/help')
  const proof = await createPkcePair()
  // Keeps the proof as `webBridgeLogin` would before opening the browser; without it the link's
  // code couldn't be traded.
  keepProof(proof)
  const approved = await exchange.http.inject({
    method: 'POST',
    url: '/login',
    headers: { 'content-type': 'application/x-www-form-urlencoded' },
    payload: `provider=google&return=norvanta%3A%2F%2Fauth&challenge=${proof.challenge}`,
  })
  // The link has a query of its own, so it must be encoded to travel as one parameter.
  const page = `/login?returned=${encodeURIComponent(String(approved.headers.location))}` as const
  await act(() => router.push(page))
  // The second screen either finds the proof and shares the running request for the same code, or
  // finds a session and goes to the tabs.
  await act(() => router.push(page))
  await screen.findByText('Home')
  expect(signedInAs()).toBe('demo@norvanta.example')
})
