/*
 * Four journeys cover the ways into an account: API keys, logged-in devices, the activity log and
 * passkeys. They work the page as a user would and compare with the clipboard, the browser's
 * storage or the exchange's own list of sessions where the screen alone proves too little.
 * Locators look for their element anew at each use, so one constant can serve for several sheets
 * in turn. Counts are taken only after a wait has shown that the page is ready, because counting
 * doesn't wait.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page } from 'playwright-core'
import { checkAccess } from './access.ts'
import { button } from './controls.ts'
import { holdFinger } from './finger.ts'
import { closeAfterwards, openPhone } from './phone.ts'
import { scrollTo } from './waiting.ts'

closeAfterwards()

const copied = (page: Page) => page.evaluate(() => navigator.clipboard.readText())

test('the secret of an API key shows once; giving the key more asks for a code, taking away asks for none', async () => {
  const email = 'secure@norvanta.example'
  const phone = await openPhone({
    signedIn: email,
    path: '/profile/api-keys',
    size: { width: 360, height: 740 },
  })
  const { page, exchange } = phone
  // Fetches a new code at each call, for the very person who is signed in here, as an earlier code
  // may have run out.
  const enterCode = () =>
    page.getByLabel('2FA Code').pressSequentially(String(exchange.tell('authenticator-code', { email })))
  await page.getByText('No API keys yet').waitFor()
  await checkAccess(page)
  await button(page, 'Create API Key').tap()
  await page.getByLabel('Label', { exact: true }).pressSequentially('Trading bot')
  await enterCode()
  await checkAccess(page)
  // Two quick clicks must create one key only, which the count of delete buttons confirms further
  // down.
  await page.getByRole('dialog').getByRole('button', { name: 'Create API Key' }).dblclick()

  const sheet = page.getByRole('dialog')
  await button(page, 'Copy: API Secret').tap()
  // The clipboard is filled asynchronously, so reading it before this message could give its old
  // content.
  await page.getByText('Copied').waitFor()
  const secret = await copied(page)
  assert.match(secret, /^\w{64}$/)
  await checkAccess(page)
  // A slip of the finger beside the sheet must not cost the secret.
  await page.touchscreen.tap(180, 20)
  await sheet.getByText(secret).waitFor()
  await button(page, 'Hide').tap()
  await sheet.getByText(secret).waitFor({ state: 'detached' })
  await button(page, 'I have saved my secret').tap()
  // The list shows a shortened key: `nv_` with five more characters, an ellipsis and the last
  // four.
  await page.getByText(/^nv_\w{5}….{4}$/).waitFor()
  assert.equal(await page.getByRole('button', { name: 'Delete: Trading bot' }).count(), 1)
  // Searches the whole markup, so a secret that was merely hidden from view would be found, too.
  assert.ok(!(await page.content()).includes(secret))

  await button(page, 'Edit: Trading bot').tap()
  // The first tap adds the right to trade and needs a code. The same tap in the second round takes
  // it away, and saving works without one.
  await button(page, 'Trade').tap()
  await enterCode()
  await button(page, 'Save Changes').tap()
  await sheet.waitFor({ state: 'detached' })
  // Leaves out hidden elements with the same word. As the locator is looked up anew, it also
  // serves below to see the right disappear.
  const trade = page.getByText('Trade', { exact: true }).filter({ visible: true })
  await trade.waitFor()
  await button(page, 'Edit: Trading bot').tap()
  await button(page, 'Trade').tap()
  assert.equal(await page.getByLabel('2FA Code').count(), 0)
  await button(page, 'Save Changes').tap()
  await sheet.waitFor({ state: 'detached' })
  await trade.waitFor({ state: 'detached' })

  await button(page, 'Disable: Trading bot').tap()
  // The button changes its name with the state of the key, so its new name shows that the key is
  // disabled.
  await button(page, 'Enable: Trading bot').waitFor()
  await button(page, 'Delete: Trading bot').tap()
  await page.getByText(/^Are you sure .* "Trading bot"/).waitFor()
  await button(page, 'Delete').tap()
  await page.getByText('No API keys yet').waitFor()
})

test('one device is logged out, then all others, then this one', async () => {
  const phone = await openPhone({ signedIn: true, path: '/profile/security' })
  const { page, exchange } = phone
  const logOut = async (name: string | RegExp) => {
    await button(page, name).tap()
    // Confirms within the dialog and by the exact name, because the buttons in the list begin with
    // the same words.
    await page.getByRole('dialog').getByRole('button', { name: 'Log out', exact: true }).tap()
  }
  // Asks the exchange and not the page, to prove that the sessions have really ended there: 3 at
  // first, then 2, 1 and 0.
  const sessions = () => exchange.people.sessionsOf(exchange.demo).length
  // The `s` flag lets the dot match line breaks, so the title and the number may stand on separate
  // lines.
  await button(page, /^Devices & Sessions.*3$/s).tap()
  await page.getByText('This device').waitFor()
  await checkAccess(page)
  await logOut('Log out: Desktop · Firefox')
  await page.getByText('Device logged out').waitFor()
  assert.equal(sessions(), 2)
  await logOut('Log out all other devices')
  await page.getByText('No other active sessions').waitFor()
  assert.equal(sessions(), 1)
  // What this device is called depends on the browser the test runs in, so both forms are allowed.
  // Only one session is left by now, so the pattern can't hit another.
  await logOut(/^Log out: .* Android|Log out: Desktop/)
  await page.waitForURL(phone.address + '/')
  assert.equal(sessions(), 0)
  // The token has to leave the browser as well, not just the session on the exchange.
  assert.equal(await page.evaluate(() => localStorage.getItem('norvanta.jwt')), null)
})

test('the activity log goes on while somebody scrolls, and a filter finds what lies far back', async () => {
  const phone = await openPhone({ signedIn: true, path: '/profile/activity' })
  const { page, exchange } = phone
  await page.getByText('Windows 10 · Firefox').first().waitFor()
  await checkAccess(page)
  // Only two entries come from other devices, both on the last of three pages.
  await page.getByRole('tab', { name: 'Other' }).tap()
  await page.getByText('Web', { exact: true }).first().waitFor()
  // The end of the list must be reached before counting, or entries from pages still to come would
  // be missing.
  await page.getByText('No more records').waitFor()
  assert.equal(await page.getByText('Web', { exact: true }).count(), 2)

  // The test relies on this fault being used up by the failed load, so that "Retry" succeeds.
  exchange.tell('fault', { path: '/uc/activity/log', code: 500, message: 'Busy' })
  await page.reload()
  await page.getByText('Busy').waitFor()
  await button(page, 'Retry').tap()
  await page.getByText('Windows 10 · Firefox').first().waitFor()
  await scrollTo(page.getByText('No more records'))
})

test('a passkey is added and removed', async () => {
  const phone = await openPhone({ signedIn: true, path: '/profile/passkeys' })
  const { page } = phone
  // Has to be in place before a passkey is added. The function it returns decides whether the
  // finger is recognised from then on.
  const recognise = await holdFinger(page)
  await page.getByText('No passkeys yet').waitFor()
  await page.getByLabel('Name (optional)').pressSequentially(' My phone ')
  await button(page, 'Add passkey').tap()
  await page.getByText('My phone', { exact: true }).waitFor()
  await page.getByText(/^Added \w{3} \d\d, \d{4}$/).waitFor()
  await checkAccess(page)

  // A finger that isn't recognised counts as a change of mind: the button is free again.
  await recognise(false)
  await button(page, 'Add passkey').tap()
  // The button must no longer be busy, or the user couldn't try again after breaking off.
  await button(page, 'Add passkey').and(page.locator('[aria-busy=false]')).waitFor()

  await button(page, 'Remove: My phone').tap()
  // Kept to the dialog because "Remove" is also part of the name of the button in the list.
  await page.getByRole('dialog').getByRole('button', { name: 'Remove' }).tap()
  await page.getByText('No passkeys yet').waitFor()
})
