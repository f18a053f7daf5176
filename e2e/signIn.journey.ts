/*
 * Goes through the ways into an account: registration, password with authenticator, reset
 * password, passkey and provider. Each test starts at /login and gets codes from the exchange with
 * exchange.tell, as no mailbox or authenticator is there to read. Success is judged by signedIn,
 * which takes the token stored in the page and asks the exchange whose session it is; the home
 * screen alone wouldn't tell one person from another. Except for the passkey test, each ends by
 * giving its secrets to phone.leaked, which has to return an empty list.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page } from 'playwright-core'
import { checkAccess } from './access.ts'
import { button, press } from './controls.ts'
import { holdFinger } from './finger.ts'
import { closeAfterwards, openPhone, type Phone } from './phone.ts'

closeAfterwards()

// Screens below the one shown keep their fields.
const type = (page: Page, label: string, text: string) =>
  page.getByLabel(label, { exact: true }).filter({ visible: true }).last().fill(text)
const atHome = async (page: Page) => {
  // The address is read once, without waiting, so the tab has to be there first.
  await page.getByRole('tab', { name: 'Home' }).waitFor()
  assert.equal(new URL(page.url()).pathname, '/')
}
const storedToken = (page: Page) => page.evaluate(() => localStorage.getItem('norvanta.jwt'))

/** Whose session this phone holds. */
async function signedIn(phone: Phone): Promise<string | undefined> {
  // Home comes first, because the token is looked up just once and might not be stored yet. A
  // session that belongs to nobody gives undefined, which fails against the expected e-mail.
  await atHome(phone.page)
  return phone.exchange.people.bySession((await storedToken(phone.page)) ?? '')?.email
}

test('a newcomer registers with the mailed code, is signed in, and still is after a restart', async () => {
  const phone = await openPhone({ path: '/login' })
  const { page, exchange } = phone
  const [email, password] = ['ada@norvanta.example', 'Lovelace1815']
  await page.getByRole('link', { name: 'Sign up' }).click()
  // The log-in has such a field, too.
  await button(page, 'Send Code').waitFor()
  await type(page, 'Email', email)
  await press(page, 'Send Code')
  await page.getByText(`Code sent to ${email}`).waitFor()
  // Asked for only after the app has said that the code was sent; before that there might be none.
  const code = exchange.tell('mailed-code', { email })
  await type(page, 'Verification Code', String(code))
  await type(page, 'Password', password)
  await type(page, 'Confirm Password', password)
  await page.getByRole('checkbox').click()
  await checkAccess(page)
  await press(page, 'Create Account')
  assert.equal(await signedIn(phone), email)
  // The reload drops all that the page held in memory, so the session has to come from storage.
  await page.reload()
  assert.equal(await signedIn(phone), email)
  assert.deepEqual(phone.leaked([email, password, code, await storedToken(page)]), [])
})

test('somebody logs in with password and authenticator; a locked account says so', async () => {
  const phone = await openPhone({ path: '/login' })
  const { page, exchange } = phone
  await type(page, 'Email', 'locked@norvanta.example')
  await type(page, 'Password', 'Locked1234')
  await press(page, 'Log In')
  await page.getByText('Account locked. Reset your password or contact support.').waitFor()
  await checkAccess(page)

  // The same form is used again after the refusal, and fill replaces what the first attempt left
  // in it.
  await type(page, 'Email', 'secure@norvanta.example')
  await type(page, 'Password', 'Secure1234')
  await press(page, 'Log In')
  const field = page.getByLabel('Enter the 6-digit code from your authenticator app')
  await field.fill('000000')
  await press(page, 'Verify')
  await page.getByText('Incorrect 2FA code').waitFor()
  // The wrong code must be gone, so that the user can type the next one at once.
  assert.equal(await field.inputValue(), '')
  await checkAccess(page)
  // Fetched just before it is typed, since authenticator codes are short-lived.
  const code = String(exchange.tell('authenticator-code'))
  await field.fill(code)
  // An impatient double tap must still end in one normal sign-in.
  await button(page, 'Verify').dblclick()
  assert.equal(await signedIn(phone), 'secure@norvanta.example')
  assert.deepEqual(phone.leaked(['secure@norvanta.example', 'Secure1234', code, await storedToken(page)]), [])
})

test('a forgotten password is replaced with a mailed code, and the new one logs in', async () => {
  const phone = await openPhone({ path: '/login' })
  const { page, exchange } = phone
  const [email, password] = ['demo@norvanta.example', 'Brand-new7']
  await page.getByRole('link', { name: 'Forgot password?' }).click()
  // Without this wait, the e-mail could be typed into the log-in's field, which is visible until
  // the next screen opens.
  await button(page, 'Send Verification Code').waitFor()
  await type(page, 'Email', email)
  await press(page, 'Send Verification Code')
  // The app shows the address masked: of "demo" only "de" is left.
  await page.getByText('de***@norvanta.example').waitFor()
  const code = exchange.tell('mailed-code', { email })
  await type(page, 'Verification Code', String(code))
  await press(page, 'Verify Code')
  await type(page, 'New Password', password)
  await type(page, 'Confirm Password', password)
  await checkAccess(page)
  await press(page, 'Reset Password')
  await press(page, 'Go to Login')

  await type(page, 'Email', email)
  // The former password has to be refused now; otherwise the log-in below wouldn't prove that it
  // was replaced.
  await type(page, 'Password', 'Demo1234')
  await press(page, 'Log In')
  await page.getByText('Incorrect email or password').waitFor()
  await type(page, 'Password', password)
  await press(page, 'Log In')
  assert.equal(await signedIn(phone), email)
  assert.deepEqual(phone.leaked([email, password, code]), [])
})

test('a passkey signs in, also without an e-mail; without one, the app says so or stays silent', async () => {
  const phone = await openPhone({ path: '/login' })
  const { page, exchange } = phone
  // Set up before the passkey is made, because navigator.credentials.create waits for the user's
  // consent.
  const recognise = await holdFinger(page)
  // Playwright sends the function to the page as text, so makePasskey can use nothing outside its
  // own body and gets the token as an argument.
  await page.evaluate(makePasskey, String(exchange.tell('sign-in')))

  // No e-mail has been typed yet; the later attempts have one in the form.
  await press(page, 'Sign in with a passkey')
  assert.equal(await signedIn(phone), 'demo@norvanta.example')

  // The finger is not recognised: the browser reports it as not allowed, and there is nothing to explain.
  await page.goto(`${phone.address}/login`)
  await recognise(false)
  await type(page, 'Email', 'demo@norvanta.example')
  await press(page, 'Sign in with a passkey')
  // The button can be pressed again once the attempt is over. Only then does counting the alerts,
  // which doesn't wait, mean anything.
  await page.getByRole('button', { name: 'Sign in with a passkey', disabled: false }).waitFor()
  assert.equal(await page.getByRole('alert').count(), 0)

  await recognise(true)
  // This time the finger is recognised but the exchange refuses the result, and its message has to
  // reach the user.
  exchange.tell('fault', { path: '/uc/webauthn/authenticate-finish', code: 500, message: 'Not known here' })
  await press(page, 'Sign in with a passkey')
  await page.getByText('Not known here').waitFor()
})

/** Runs in the page: what the settings do when somebody adds a passkey to the account. */
async function makePasskey(token: string): Promise<void> {
  const post = async (path: string, form: Record<string, string>) => {
    const headers = { Authorization: token, 'X-App-Key': 'test', 'X-App-Version': '1' }
    const answer = await fetch(path, { method: 'POST', headers, body: new URLSearchParams(form) })
    const { code, message, data } = await answer.json()
    // The outcome is in the answer's own code, where 0 means done. Anything else throws, which
    // rejects page.evaluate and fails the test.
    if (code !== 0) throw new Error(message)
    return data
  }
  const options = await post('/uc/webauthn/register-begin', {})
  // The exchange sends binary values as text, while create() needs buffers; toJSON below turns the
  // result back into text for the form.
  const publicKey = PublicKeyCredential.parseCreationOptionsFromJSON(options)
  const credential = (await navigator.credentials.create({ publicKey })) as PublicKeyCredential
  const { id, response } = credential.toJSON() as RegistrationResponseJSON
  const { attestationObject, clientDataJSON } = response
  await post('/uc/webauthn/register-finish', { credentialId: id, attestationObject, clientDataJSON })
}

test('a provider signs in through the web page; closing that page shows no error', async () => {
  const phone = await openPhone({ path: '/login' })
  const { page } = phone
  const openProvider = async () => {
    // The popup may open before the press has returned, so both are awaited together.
    const [popup] = await Promise.all([page.waitForEvent('popup'), press(page, 'Continue with google')])
    await popup.getByRole('button', { name: 'Continue' }).waitFor()
    return popup
  }
  // The first window is closed unused, and the same button must then work for a second try.
  const abandoned = await openProvider()
  await abandoned.close()
  await page.getByRole('button', { name: 'Continue with google', disabled: false }).waitFor()
  assert.equal(await page.getByRole('alert').count(), 0)

  const popup = await openProvider()
  // The window closes by itself after the click, so listening for that has to begin no later than
  // the click.
  await Promise.all([popup.waitForEvent('close'), popup.getByRole('button', { name: 'Continue' }).click()])
  assert.equal(await signedIn(phone), 'demo@norvanta.example')
  // The test never sees the provider's code, so it looks for the "code=" that would stand before
  // it.
  assert.deepEqual(phone.leaked([await storedToken(page), 'code=']), [])
})
