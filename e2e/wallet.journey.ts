import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page } from 'playwright-core'
import { checkAccess } from './access.ts'
import { closeAfterwards, openPhone } from './phone.ts'
import { scrollTo } from './waiting.ts'

closeAfterwards()

const light = { 'norvanta.themeMode': 'light' }

const row = (page: Page, coin: string) => page.getByRole('link', { name: new RegExp(`^${coin}\\b`) })
const total = async (page: Page) => {
  const text = await page
    .getByText(/^(≈ )?\$[\d,.]+$/)
    .first()
    .innerText()
  return Number(text.replace(/[^\d.]/g, ''))
}

test('somebody looks through the wallets', async () => {
  const phone = await openPhone({ signedIn: true, path: '/wallet' })
  const { page } = phone
  await row(page, 'BTC').waitFor()
  await checkAccess(page)
  const spot = await total(page)

  await page.getByRole('checkbox', { name: 'Hide zero' }).tap()
  await page.getByPlaceholder('Search').fill('bt')
  await row(page, 'USDT').waitFor({ state: 'detached' })
  assert.equal(await total(page), spot)
  await page.getByRole('button', { name: 'Clear' }).tap()
  await row(page, 'USDT').waitFor()

  await page.getByRole('button', { name: 'Show or hide balances' }).tap()
  await page.getByText('●●●●●●', { exact: true }).waitFor()
  await page.getByRole('tab', { name: 'Futures', exact: true }).first().tap()
  await row(page, 'USDT').getByText('●●●● · ●●●●').waitFor()
  await page.getByRole('button', { name: 'Show or hide balances' }).tap()
  assert.notEqual(await total(page), spot)

  await page.getByRole('tab', { name: 'Forex' }).tap()
  await page.getByText('Margin level').waitFor()
  await checkAccess(page)
})

test('somebody moves all USDT from spot to futures, and the wallet shows it at once', async () => {
  const phone = await openPhone({ signedIn: true, path: '/wallet' })
  const { page } = phone
  await row(page, 'USDT')
    .getByText(/Available\s[1-9]/)
    .waitFor()
  const before = await total(page)
  await page.getByRole('button', { name: 'Transfer' }).tap()
  await page.getByRole('button', { name: 'To: Funding Wallet' }).tap()
  await page.getByRole('radio', { name: 'Futures Wallet' }).waitFor()
  await checkAccess(page)
  await page.getByRole('radio', { name: 'Futures Wallet' }).tap()
  await page.getByRole('button', { name: 'MAX' }).tap()
  await checkAccess(page)
  await page.getByRole('button', { name: 'Transfer', exact: true }).tap()
  await page.getByText('Successfully transferred').first().waitFor()

  await page.goBack()
  await row(page, 'USDT').getByText('Available 0 ').waitFor()
  assert.ok((await total(page)) < before - 10_000)
})

test('a large forex transfer fixes pair and coin, and waits for a review', async () => {
  const phone = await openPhone({ signedIn: true, path: '/wallet/transfer?from=spot&to=earn&coin=BTC' })
  const { page } = phone
  await page.getByRole('button', { name: 'Coin: BTC' }).waitFor()
  await page.getByRole('button', { name: 'To: Earn Wallet' }).tap()
  await page.getByRole('radio', { name: 'Forex Wallet' }).tap()
  await page.getByRole('button', { name: 'Coin: USDT' }).waitFor()
  await page.getByPlaceholder('0.00').fill('1500')
  await page.getByRole('button', { name: 'Transfer', exact: true }).tap()
  await page.getByText('Transfer submitted for admin review.').first().waitFor()
})

test('somebody gets a deposit address on the right network, and watches the money arrive', async () => {
  const phone = await openPhone({ signedIn: true, path: '/wallet', store: light })
  const { page, exchange } = phone
  await row(page, 'USDT').tap()
  await page.getByRole('img', { name: 'USDT Address' }).waitFor()
  await checkAccess(page)
  await page.getByRole('button', { name: /^Network:/ }).tap()
  assert.equal(await page.getByRole('radio', { name: /Polygon/ }).isDisabled(), true)
  await checkAccess(page)
  await page.getByRole('radio', { name: /BNB Smart Chain/ }).tap()
  await page.getByText('paused for a network upgrade').waitFor()
  assert.equal(await page.getByRole('img', { name: 'USDT Address' }).count(), 0)
  await page.getByRole('button', { name: /^Network:/ }).tap()
  await page.getByRole('radio', { name: /Tron/ }).tap()
  await page.getByRole('button', { name: 'Copy deposit address' }).tap()
  await page.getByText('Copied ✓').waitFor()
  assert.match(await page.evaluate(() => navigator.clipboard.readText()), /^T\w{33}$/)

  exchange.standStill()
  exchange.tell('deposit', { coin: 'USDT', amount: '321', required: 2 })
  // The deposit shows up without a touch.
  await phone.pass(31)
  await page.getByText('+321 USDT').waitFor()
  await page.getByText('View all').tap()
  await page.getByText('Showing 20 of 46').waitFor()
  await page.getByText('0/2', { exact: true }).last().waitFor()

  await page.goBack()
  await page.getByRole('button', { name: 'Coin: USDT' }).tap()
  await page.getByPlaceholder('Search coin...').fill('xrp')
  await page.getByRole('radio', { name: /^XRP/ }).tap()
  await page.getByRole('button', { name: 'Copy memo or tag' }).tap()
  await page.getByText('Copied ✓').waitFor()
  assert.match(await page.evaluate(() => navigator.clipboard.readText()), /^\d+$/)
})

test('somebody looks through 45 deposits, and reports one that never arrived', async () => {
  const phone = await openPhone({ signedIn: true, path: '/wallet/records', store: light })
  const { page } = phone
  await page.getByText('Showing 20 of 45').waitFor()
  await checkAccess(page)
  await scrollTo(page.getByText('No more records'))
  await page.getByText('Showing 45 of 45').waitFor({ state: 'attached' })
  await page.getByRole('radio', { name: 'SOL' }).tap()
  await page.getByText('Showing 9 of 9').waitFor()
  await page.getByRole('radio', { name: 'All coins' }).tap()
  await page.getByText('Showing 45 of 45').waitFor()
  await page.getByRole('tab', { name: 'Withdrawals' }).tap()
  await page.getByRole('radio', { name: 'Rejected' }).tap()
  await page.getByText('Showing 3 of 3').waitFor()
  await page.getByRole('radio', { name: 'All', exact: true }).tap()
  await page.getByPlaceholder(/^Search tx hash/).fill('W100204')
  await page.getByText('Showing 1 of 1').waitFor()

  await page.goto(`${phone.address}/wallet/recover-deposit?coin=USDT`)
  const hash = page.getByRole('textbox', { name: 'Transaction Hash (TX ID)' })
  const report = page.getByRole('button', { name: 'Recover Deposit' })
  await hash.fill('0xnothing')
  await report.tap()
  await page.getByText('Transaction not found on this network.').waitFor()
  await hash.fill('0x5d1f0c7b9e2a48d3b6f1c0e9a7d4825f3b6c1e0d9a8f7b2c4e5d6a1b0c9f8e7d')
  await report.tap()
  await page.getByText('Deposit recovered!').waitFor()
  await page.getByText('250 USDT', { exact: true }).waitFor()
  await page.getByText('+250 USDT').waitFor()
  await checkAccess(page)
})
