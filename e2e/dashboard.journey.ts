/*
 * Covers what surrounds an account: its overview, saved and allowlisted addresses, and letting the
 * web site in by a scanned code. The tests put a picture before the camera with `holdBeforeCamera`
 * and then let the app scan it, so the picture must be set first. Codes that people would get by
 * mail or from an authenticator are asked of the exchange. At the end of a flow the result is
 * looked up elsewhere, in the withdrawal form or at the exchange, and not only where it was
 * entered.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import { checkAccess } from './access.ts'
import { button } from './controls.ts'
import { closeAfterwards, openPhone } from './phone.ts'
import { holdBeforeCamera } from './qr.ts'

closeAfterwards()

const small = { store: { 'norvanta.themeMode': 'light' }, size: { width: 360, height: 740 } }
const tron = 'TXa7nQw3Ke9Vb2Rm6Jd4sFhGc8uPzYt5LW'

test('the dashboard tells what the account holds and did, and keeps it from other eyes', async () => {
  const phone = await openPhone({ signedIn: true, path: '/profile', ...small })
  const { page } = phone
  await page.getByRole('link', { name: 'Dashboard' }).tap()
  await page.getByText("Today's P&L").waitFor()
  await page.getByText('Filled').first().waitFor()
  await page.getByText('Earn Interest').first().waitFor()
  // A locator is looked up again at each use, so the same `sums` can count the amounts before and
  // after hiding.
  const sums = page.getByText(/\$\d/).filter({ visible: true })
  // One total, one result and seven accounts carry a dollar sign. The five movements do not, which
  // is why 14 places are masked below and not 9.
  assert.equal(await sums.count(), 9)
  await checkAccess(page)
  await button(page, 'Hide balances').tap()
  await button(page, 'Show balances').waitFor()
  assert.equal(await sums.count(), 0)
  // One for the total, one for the result, seven accounts and five movements.
  assert.equal(await page.getByText('****', { exact: true }).count(), 14)
})

test('a scanned address is saved, its label corrected, and used to withdraw', async () => {
  const phone = await openPhone({ signedIn: true, path: '/profile/addresses', ...small })
  const { page } = phone
  await button(page, '+ Add Address').tap()
  await page.getByRole('radio', { name: 'TRC20' }).tap()
  await holdBeforeCamera(page, `tron:${tron}?amount=5`)
  await button(page, 'Scan').tap()
  // The scanned text has a prefix and an amount around the address; the field must hold the
  // address alone. What a field holds is a property and not text on the page, so it is read from
  // the inputs themselves.
  await page.waitForFunction(
    (address) => [...document.querySelectorAll('input')].some(({ value }) => value === address),
    tron,
  )
  await checkAccess(page)
  await button(page, 'Add Address').tap()
  await button(page, `Edit: ${tron}`).tap()
  await page.getByLabel('Label (optional)').pressSequentially('Anna')
  await button(page, 'Update').tap()
  await page.getByText('Anna').waitFor()
  await checkAccess(page)

  await page.goto(`${phone.address}/wallet/withdraw?coin=USDT`)
  await button(page, /^Network:/).tap()
  await page.getByRole('radio', { name: /^Tron/ }).tap()
  await page.getByText('Address Book', { exact: true }).tap()
  await page.getByText('Anna').tap()
  await page.getByText('Saved ✓').waitFor()
  // Choosing the saved label has to fill in the full address it stands for.
  assert.equal(await page.getByRole('textbox', { name: 'Address', exact: true }).inputValue(), tron)
})

test('an address is allowlisted with both codes, and taken off again', async () => {
  const email = 'secure@norvanta.example'
  const phone = await openPhone({ signedIn: email, path: '/profile/withdrawal-allowlist' })
  const { page, exchange } = phone
  await button(page, 'Add your first address').tap()
  await page.getByLabel('Wallet Address').pressSequentially(tron)
  await button(page, 'Send code').tap()
  // The button turns into a countdown once the code is on its way. Waiting for that keeps the next
  // line from asking for a mail that has not been sent.
  await button(page, /^\d+s$/).waitFor()
  await page.getByLabel('Email verification code').fill(String(exchange.tell('mailed-code', { email })))
  await page.getByLabel('2FA code').fill(String(exchange.tell('authenticator-code')))
  await checkAccess(page)
  await button(page, 'Add Address').tap()
  await page.getByText('Address added to allowlist').waitFor()
  await page.getByText('Active').waitFor()
  await checkAccess(page)
  await button(page, `Remove: ${tron}`).tap()
  // The first button carries the address in its name and only opens a question; this one, matched
  // by its exact name, confirms it.
  await button(page, 'Remove').tap()
  await page.getByText('No allowlisted addresses yet').waitFor()
})

test('the web site is let in by its code, and kept out by a tap; other codes are none', async () => {
  const phone = await openPhone({ signedIn: true })
  const { page, exchange } = phone
  const [mine, strange] = [exchange.tell('web-login'), exchange.tell('web-login')]
  const show = (sid: unknown) => holdBeforeCamera(page, `https://norvanta.example/login?sid=${String(sid)}`)
  await holdBeforeCamera(page, `tron:${tron}`)
  await page.getByRole('link', { name: 'Scan to log in' }).tap()
  await page.getByText('Not a login code').waitFor()
  // The picture is exchanged while the refusal is still on the screen, so that scanning again
  // finds the login code.
  await show(mine)
  await button(page, 'Scan again').tap()
  await page.getByText('Firefox 140 · Windows 11').waitFor()
  await checkAccess(page)
  await button(page, 'Approve login').tap()
  await button(page, 'Done').tap()
  await show(strange)
  await page.getByRole('link', { name: 'Scan to log in' }).tap()
  await button(page, 'Not me / Cancel').tap()
  await page.getByRole('link', { name: 'Scan to log in' }).waitFor()
  // Asks the exchange about each session, since the screen could claim a decision that never
  // arrived. The order matches `mine` and `strange`: approving one must not touch the other.
  assert.deepEqual(
    [mine, strange].map((sid) => exchange.tell('web-login', { sid })),
    ['approved', 'rejected'],
  )
})
