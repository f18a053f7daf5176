/*
 * Walks through a user's account in a browser, a test for each story: the profile's menu,
 * two-factor authentication, the payment PIN and password, contacts up to closing the account, the
 * app lock, and theme with language. Each test opens its own phone, finds controls by the words a
 * person sees, and waits for the next text before it goes on, so a step without its effect fails
 * there. Codes come from the exchange behind the phone, or are worked out from the secret that the
 * app shows. Steps within a test build on each other and can't change places.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page } from 'playwright-core'
import { authenticatorCode } from '../exchange/authenticator.ts'
import { checkAccess } from './access.ts'
import { button } from './controls.ts'
import { closeAfterwards, openPhone } from './phone.ts'

closeAfterwards()

/**
 * Two of the tests start with this, so that `checkAccess` meets the light palette too, which has
 * known contrasts of its own.
 */
const light = { 'norvanta.themeMode': 'light' }
const small = { width: 360, height: 740 }
/**
 * Taps the digits one by one. A longer string answers several questions in a row, as `24682468`
 * does below.
 */
const enter = async (page: Page, pin: string) => {
  for (const digit of pin) await button(page, digit).tap()
}

test('from the profile every setting is a tap away, and logging out leaves nothing behind', async () => {
  // The second key is planted so that the check after logging out has something to find if it
  // stays behind.
  const phone = await openPhone({ signedIn: true, store: { 'norvanta.unconfirmed': '{}' } })
  const { page } = phone
  await page.getByRole('link', { name: 'Profile' }).tap()
  await button(page, /^UID: \d+/).tap()
  await page.getByText('Copied').waitFor()
  assert.equal(await page.evaluate(() => navigator.clipboard.readText()), String(phone.exchange.demo.id))
  await checkAccess(page)

  // A row's text can go on with a badge or a value on further lines, so only the first line counts
  // as its name.
  const rows = await page.getByRole('button').allInnerTexts()
  const names = rows.map((row) => row.split('\n')[0]!)
  // Starts with Identity Verification and stops before Log Out, which would end the session in the
  // middle of the loop. The fixed count also keeps the loop from passing over an empty list; a new
  // setting has to raise it.
  const menu = names.slice(names.indexOf('Identity Verification'), names.indexOf('Log Out'))
  assert.equal(menu.length, 23)
  const home = page.url()
  for (const name of menu) {
    // The last row that has the name in it: some names are part of one further up, and some are followed by a badge.
    await page.getByRole('button').filter({ hasText: name }).last().tap()
    // Going back before the address has changed would leave the profile itself.
    await page.waitForURL((url) => url.href !== home)
    await page.goBack()
    await page.waitForURL(home)
  }

  // One tap isn't enough: the same words have to be tapped a second time before the log-in screen
  // is due.
  await button(page, 'Log Out').tap()
  await button(page, 'Log Out').tap()
  await page.getByText('Log In', { exact: true }).first().waitFor()
  // Only these two keys have to be gone. Others may outlive the session.
  const left = await page.evaluate(() => Object.keys(localStorage))
  assert.deepEqual(
    left.filter((key) => ['norvanta.jwt', 'norvanta.unconfirmed'].includes(key)),
    [],
  )
  // There may be nothing to go back to, which is fine. What counts is that the masked address
  // doesn't show up again.
  await page.goBack().catch(() => null)
  assert.equal(await page.getByText('de***@norvanta.example').count(), 0)
})

test('two-factor authentication lifts the score at once, and goes only with a right code', async () => {
  const phone = await openPhone({ signedIn: true, path: '/profile/security', store: light, size: small })
  const { page } = phone
  await page.getByText('2/6 Complete').waitFor()
  await checkAccess(page)
  await button(page, /^Two-Factor Authentication/).tap()
  await button(page, 'Get Started').tap()
  await button(page, /^Copy/).tap()
  await page.getByText('Copied').waitFor()
  // From here the test plays the authenticator app. It takes the time from the exchange, so that
  // both work out a code for the same moment.
  const secret = await page.evaluate(() => navigator.clipboard.readText())
  await checkAccess(page)
  await button(page, 'I have scanned the QR code').tap()
  // A locator looks for its element anew at each use, so this one also serves the field for
  // disabling further down.
  const code = page.getByPlaceholder('000000')
  await code.pressSequentially(authenticatorCode(secret, phone.exchange.now()))
  await button(page, 'Verify & Enable').tap()
  await page.getByText('2FA Enabled Successfully').waitFor()
  await button(page, 'Done').tap()
  await page.getByText('3/6 Complete').waitFor()

  await button(page, /^Two-Factor Authentication/).tap()
  await button(page, 'Disable 2FA').tap()
  // The wrong code comes first and has to leave 2FA on, or the right one would have nothing left
  // to disable.
  for (const typed of ['000000', authenticatorCode(secret, phone.exchange.now())]) {
    await code.fill(typed)
    await button(page, 'Disable').tap()
    // The dialog's button has the same name as the one that opened it, so the search is narrowed
    // to the dialog.
    await page.getByRole('dialog').getByRole('button', { name: 'Disable' }).tap()
    await page.getByText(typed === '000000' ? 'Incorrect 2FA code' : '2FA disabled').waitFor()
  }
  await button(page, 'OK').tap()
  await page.getByText('2/6 Complete').waitFor()
  assert.ok(!phone.lines.some((line) => line.includes(secret)))
})

test('a payment PIN is set by mail and changed with the old one; a new password asks to log in with it', async () => {
  const phone = await openPhone({ signedIn: true, path: '/profile/payment-password', size: small })
  const { page, exchange } = phone
  const pin = async (label: string, digits: string) =>
    page.getByLabel(label, { exact: true }).pressSequentially(digits)
  // The button turns into a countdown, such as `59s`. Only then is the exchange asked for the
  // code, which it can't tell before it has sent one.
  const confirm = async () => {
    await button(page, 'Send code').tap()
    await page.getByText(/^Code sent to de/).waitFor()
    await button(page, /^\d+s$/).waitFor()
    const code = exchange.tell('mailed-code', { email: exchange.demo.email })
    await page.getByPlaceholder('000000').fill(String(code))
  }
  await confirm()
  await pin('New payment password', '135790')
  await pin('Confirm new password', '135790')
  await checkAccess(page)
  await button(page, 'Set Password').tap()
  await page.getByText('Payment password set.').waitFor()
  await page.getByText('Change payment password').waitFor()

  // Loaded anew, the screen still has to know that a PIN is set, and ask for the current one.
  await page.reload()
  await confirm()
  await pin('Current payment password', '135790')
  await pin('New payment password', '246801')
  await pin('Confirm new password', '246801')
  await button(page, 'Update Password').tap()
  await page.getByText('Payment password updated.').waitFor()
  // The message alone could be wrong, so the PIN is also compared with what the exchange holds.
  assert.equal(exchange.demo.payPassword, '246801')

  await page.goto(`${phone.address}/profile/password`)
  // Without `exact`, a label also matches as part of a longer one: `Password` would find all that
  // contain it.
  await page.getByLabel('Current Password', { exact: true }).fill('Demo1234')
  await page.getByLabel('New Password', { exact: true }).fill('Moonlight7')
  await page.getByLabel('Confirm', { exact: true }).fill('Moonlight7')
  await button(page, 'Update').tap()
  await page.getByText('Password changed successfully.').waitFor()
  // Nobody has tapped Log Out: changing the password leads to the log-in form by itself, and the
  // new password has to open the account.
  await page.getByLabel('Email', { exact: true }).fill(exchange.demo.email)
  await page.getByLabel('Password', { exact: true }).fill('Moonlight7')
  await button(page, 'Log In').tap()
  await page.getByRole('link', { name: 'Profile' }).tap()
  await page.getByText('de***@norvanta.example').first().waitFor()
})

test('an e-mail address, a phone and an anti-phishing code later the account is closed', async () => {
  const phone = await openPhone({ signedIn: true, path: '/profile', store: light })
  const { page, exchange } = phone
  await button(page, /^Email ·/).waitFor()
  // The address is taken away on the exchange once the profile has shown it. The `goto` after it
  // loads the app anew, which then finds an account without one.
  exchange.demo.email = ''
  await page.goto(`${phone.address}/profile/bind-email`)
  await page.getByLabel('Email Address', { exact: true }).fill('anna@example.org')
  await button(page, 'Send Code').tap()
  // Matches a countdown from 110 to 129 seconds, such as `119s`.
  await button(page, /^1[12]\ds$/).waitFor()
  await checkAccess(page)
  const mailed = (email: string) => String(exchange.tell('mailed-code', { email }))
  await page.getByPlaceholder('000000').fill(mailed('anna@example.org'))
  await button(page, 'Bind Email').tap()
  await button(page, 'Open Support Ticket').waitFor()
  await checkAccess(page)

  await button(page, 'Bind Phone').tap()
  await page.getByLabel('Phone Number', { exact: true }).pressSequentially('415 555-0123')
  await button(page, 'Send Verification Code').tap()
  await button(page, /^Resend in \d+s$/).waitFor()
  // The exchange files the code under the full number: `415 555-0123` loses its space and dash and
  // gains `+1`. The mask below keeps four characters at each end of it, `+141` and `0123`.
  await page.getByPlaceholder('000000').fill(mailed('+14155550123'))
  await button(page, 'Verify & Link Phone').tap()
  await page.getByText('+141****0123').last().waitFor()
  await checkAccess(page)

  await page.goto(`${phone.address}/profile/anti-phishing`)
  await page.getByPlaceholder('Enter 4-20 characters').pressSequentially(' blue moon')
  await button(page, 'Set Code').tap()
  await page.getByText('blue moon', { exact: true }).waitFor()
  await checkAccess(page)

  await page.goto(`${phone.address}/profile/close-account`)
  await button(page, 'Send code').tap()
  await page.getByText('Verification code sent to your email').waitFor()
  // The code has to reach the address that was bound above, not the one the account began with.
  await page.getByLabel('Email verification code').fill(mailed('anna@example.org'))
  await checkAccess(page)
  await button(page, 'Deactivate account').tap()
  await page.getByText('Confirm account closure').last().waitFor()
  await button(page, 'Deactivate account').tap()
  await page.getByText('Your account has been deactivated.').waitFor()
  await page.getByText('Log In', { exact: true }).first().waitFor()
})

test('the app lock holds after a restart, and goes off with its PIN', async () => {
  const phone = await openPhone({ path: '/profile/app-lock' })
  const { page } = phone
  await button(page, 'Set Up App Lock').tap()
  await checkAccess(page)
  // The PIN 2468 twice: once to choose it and once to repeat it.
  await enter(page, '24682468')
  await page.getByText(/^App Lock is on/).waitFor()
  await page.reload()
  await page.getByText('Unlocked by you only').waitFor()
  await enter(page, '2468')
  await button(page, 'Turn Off App Lock').tap()
  // Four wrong digits have to leave the lock on and the keypad empty, or the right PIN after them
  // would not fit.
  await enter(page, '1111')
  await page.getByText('Incorrect PIN').waitFor()
  await enter(page, '2468')
  await page.getByText('App Lock is off.').waitFor()
})

test('theme and language are kept, also when the app starts anew', async () => {
  const phone = await openPhone({ signedIn: true, path: '/profile/appearance' })
  const { page } = phone
  // Only a change of the background is asked for, so the test needs no colour of its own when the
  // palette changes.
  const ground = () => page.evaluate(() => getComputedStyle(document.body).backgroundColor)
  const dark = await ground()
  await checkAccess(page)
  await page.getByRole('radio', { name: 'Light' }).tap()
  // The function runs in the page and can't see the test's variables, so the old colour is handed
  // over.
  await page.waitForFunction((before) => getComputedStyle(document.body).backgroundColor !== before, dark)
  await page.getByRole('radio', { name: 'Light', checked: true }).waitFor()

  await page.goto(`${phone.address}/profile/language`)
  await page.getByRole('radio', { name: 'العربية' }).tap()
  await page.waitForFunction(() => document.documentElement.dir === 'rtl')
  await page.getByRole('radio', { name: 'العربية', checked: true }).waitFor()
  await checkAccess(page)
  await page.goto(`${phone.address}/profile`)
  // The words for logging out in Arabic: the language has outlasted another load of the app.
  await button(page, /تسجيل الخروج/).waitFor()
})
