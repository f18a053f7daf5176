import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page } from 'playwright-core'
import type { Exchange } from '../exchange/exchange.ts'
import { balanceOf } from '../exchange/people.ts'
import { checkAccess } from './access.ts'
import { field, press } from './controls.ts'
import { closeAfterwards, openPhone, type PhoneOptions } from './phone.ts'
import { scanFile } from './qr.ts'

closeAfterwards()

const tron = 'TYs4qPx9Ld2Vn7Rk3Wm8Jb5Hf6Gc1Ze4Ut'
const stranger = 'TXa7nQw3Ke9Vb2Rm6Jd4sFhGc8uPzYt5LW'
const careful = 'secure@norvanta.example'

async function openWithdraw(options: PhoneOptions = {}) {
  const phone = await openPhone({ signedIn: true, path: '/wallet/withdraw?coin=USDT', ...options })
  const posts: string[] = []
  phone.page.on('request', (request) => {
    if (request.method() === 'POST') posts.push(new URL(request.url()).pathname)
  })
  return { ...phone, sent: () => posts.filter((path) => path === '/uc/withdraw/apply/code').length }
}
const inSpot = (exchange: Exchange) => balanceOf(exchange.demo, 'spot', 'USDT').available.toNumber()

async function chooseTron(page: Page): Promise<void> {
  await press(page, /^Network:/)
  await page.getByRole('radio', { name: /^Tron/ }).tap()
  await page.getByRole('button', { name: 'Network: Tron (TRC20)' }).waitFor()
}
async function confirm(page: Page): Promise<void> {
  await press(page, 'Withdraw USDT')
  await press(page, 'Confirm')
}
async function giveMailedCode(page: Page, exchange: Exchange, email = exchange.demo.email): Promise<void> {
  // The code has been mailed once the button says how long the next one has to wait.
  await page.getByRole('button', { name: /^Resend in/ }).waitFor()
  await field(page, 'Email verification code').fill(String(exchange.tell('mailed-code', { email })))
}

test('somebody scans an address, and the coins leave with both codes', async () => {
  const { page, exchange, address } = await openWithdraw({ signedIn: careful })
  exchange.tell('credit', { coin: 'USDT', amount: '100', email: careful })
  await page.getByText('Min Withdraw').waitFor()
  await checkAccess(page)
  await chooseTron(page)
  await press(page, 'Scan')
  await page.getByRole('button', { name: 'Open Settings' }).waitFor()
  await checkAccess(page)
  await scanFile(page, `tron:${stranger}?amount=5`)
  await page.getByText('New address').waitFor()
  assert.equal(await field(page, 'Address').inputValue(), stranger)

  await field(page, 'Amount').pressSequentially('25.5')
  await field(page, '2FA Code').pressSequentially('12')
  // The phone ends the app behind the authenticator. The code alone has to be typed anew.
  await page.goto(address)
  await page.getByRole('button', { name: 'Network: Tron (TRC20)' }).waitFor()
  assert.equal(await field(page, 'Address').inputValue(), stranger)
  assert.equal(await field(page, 'Amount').inputValue(), '25.5')
  await field(page, '2FA Code').pressSequentially('123456')
  await press(page, 'Withdraw USDT')
  await page.getByText('You receive: 24.50000000 USDT').waitFor()
  await checkAccess(page)
  await press(page, 'Confirm')

  await giveMailedCode(page, exchange, careful)
  await field(page, 'Amount').fill('26')
  assert.equal(await field(page, 'Email verification code').inputValue(), '')
  await press(page, 'Resend code')
  await giveMailedCode(page, exchange, careful)
  await checkAccess(page)
  await field(page, 'Then: authenticator app code').fill(String(exchange.tell('authenticator-code')))
  exchange.standStill()
  await confirm(page)
  await page.getByText('Withdrawal submitted successfully!').first().waitFor()
  await page.getByText('-26 USDT').waitFor()

  exchange.tick()
  await press(page, 'Refresh')
  await page.getByText('Processing', { exact: true }).first().waitFor()
  for (let block = 0; block < 30; block++) exchange.tick()
  await press(page, 'Refresh')
  await page.getByText('Completed').waitFor()
})

test('no money leaves without its code, whichever way somebody tries', async () => {
  const { page, exchange, sent, address } = await openWithdraw({
    path: `/wallet/withdraw?coin=USDT&address=${tron}&amount=50&confirm=1&emailCode=000000`,
  })
  const before = inSpot(exchange)
  await page.getByText('Min Withdraw').waitFor()
  assert.equal(await field(page, 'Address').inputValue(), '')
  assert.equal(sent(), 0)

  await chooseTron(page)
  await field(page, 'Address').fill(tron)
  await field(page, 'Amount').fill('50')
  await confirm(page)
  await page.getByRole('button', { name: /^Resend in/ }).waitFor()
  await field(page, 'Email verification code').fill('00000')
  assert.equal(await page.getByRole('button', { name: 'Withdraw USDT' }).isDisabled(), true)
  await field(page, 'Email verification code').fill('000000')
  await confirm(page)
  await page.getByText('This email code is wrong or has expired').waitFor()

  // A code that was mailed for 50 lets nobody take 5,000: the form drops it, and so does the exchange.
  const code = String(exchange.tell('mailed-code', { email: exchange.demo.email }))
  await field(page, 'Amount').fill('5000')
  await field(page, 'Email verification code').fill(code)
  await confirm(page)
  await page.getByText('This email code is wrong or has expired').waitFor()

  // Whoever was reading the mail when the phone ended the app finds the form as it was, and it still wants the code.
  await page.goto(address)
  await page.waitForURL(/\/wallet\/withdraw\?coin=USDT$/)
  await page.getByText('Min Withdraw').waitFor()
  assert.equal(await field(page, 'Address').inputValue(), tron)
  assert.equal(await field(page, 'Amount').inputValue(), '5000')
  assert.equal(await field(page, 'Email verification code').inputValue(), '')
  assert.equal(await page.getByRole('button', { name: 'Withdraw USDT' }).isDisabled(), true)
  assert.equal(sent(), 3)
  assert.equal(inSpot(exchange), before)
})

test('a withdrawal whose answer got lost is shown as perhaps done, and sent once', async () => {
  const { page, exchange, sent } = await openWithdraw({ store: { 'norvanta.themeMode': 'light' } })
  const before = inSpot(exchange)
  await chooseTron(page)
  await page.getByRole('button', { name: 'Address Book' }).tap()
  await page.getByRole('radio', { name: /Savings/ }).waitFor()
  await checkAccess(page)
  await page.getByRole('radio', { name: /Savings/ }).tap()
  await page.getByText('Saved ✓ TRC20').waitFor()
  await field(page, 'Amount').fill('333')
  await confirm(page)
  await giveMailedCode(page, exchange)
  exchange.tell('fault', { path: '/uc/withdraw/apply/code', lose: 'answer' })
  await press(page, 'Withdraw USDT')
  await page.getByRole('button', { name: 'Confirm', exact: true }).dblclick()
  await page.getByText('This may have gone through. Check your recent records').waitFor()
  await page.getByText('-333 USDT').waitFor()
  await page.getByText(`Spot Balance: ${(before - 333).toFixed(6)} USDT`).waitFor()
  await checkAccess(page)
  assert.equal(sent(), 2)
  assert.equal(inSpot(exchange), before - 333)

  // The same withdrawal is asked about also after the phone has ended the app.
  await page.reload()
  await chooseTron(page)
  assert.equal(await field(page, 'Address').inputValue(), '')
  await page.getByRole('button', { name: 'Address Book' }).tap()
  await page.getByRole('radio', { name: /Savings/ }).tap()
  await field(page, 'Amount').fill('333')
  await confirm(page)
  await page.getByRole('button', { name: 'Continue' }).waitFor()
  await press(page, 'Cancel')
  assert.equal(sent(), 2)
})

test('what is wrong stands beside its field, and the button stays closed', async () => {
  const { page, exchange, sent } = await openWithdraw()
  const closed = async () => {
    assert.equal(await page.getByRole('button', { name: /^Withdraw / }).isDisabled(), true)
  }
  await chooseTron(page)
  await field(page, 'Amount').fill('25')
  await field(page, 'Address').fill('0x3C7a1E9b5D2f8046Ac1B7d9E3f5A8c2D4e6F0b19')
  await page.getByText('Invalid address format for this network').waitFor()
  await closed()
  await field(page, 'Address').fill(tron)
  await field(page, 'Amount').fill('5')
  await page.getByText('Minimum withdrawal is 10 USDT.').waitFor()
  await closed()
  await press(page, 'MAX')
  await page.getByText('Minimum withdrawal').waitFor({ state: 'detached' })
  assert.equal(await page.getByRole('button', { name: 'Withdraw USDT' }).isEnabled(), true)
  await press(page, /^Network:/)
  assert.equal(await page.getByRole('radio', { name: /^Polygon/ }).isDisabled(), true)
  await press(page, 'Close')

  await press(page, 'Coin: USDT')
  await page.getByRole('radio', { name: /^XRP/ }).tap()
  await page.getByText('destination tag/memo are temporarily unavailable').waitFor()
  await field(page, 'Address').fill('rN7Hk2mVd9sQx4Lw8Zt3Fb6Yc1Pu5Gj3Ea')
  await field(page, 'Amount').fill('50')
  await closed()
  assert.equal(sent(), 0)

  exchange.demo.email = ''
  await press(page, 'Coin: XRP')
  await page.getByRole('radio', { name: /^USDT/ }).tap()
  await chooseTron(page)
  await field(page, 'Address').fill(tron)
  await field(page, 'Amount').fill('25')
  await confirm(page)
  await press(page, 'Add & verify email')
  await page.waitForURL(/\/profile\/bind-email$/)
})
