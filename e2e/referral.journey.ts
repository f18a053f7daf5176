import assert from 'node:assert/strict'
import { test } from 'node:test'
import { checkAccess } from './access.ts'
import { press, tab } from './controls.ts'
import { closeAfterwards, openPhone } from './phone.ts'

closeAfterwards()

test('a friend is invited, commissions are looked through, and an application is sent', async () => {
  const { page, address, exchange } = await openPhone({ signedIn: true, path: '/referral' })
  const link = `${address}/register?ref=NRV7K2QX`
  await page.evaluate(() => {
    navigator.share = async (data) => void (document.title = data?.text ?? '')
  })
  // The QR code has the link it holds as its name.
  await page.getByRole('img', { name: link }).waitFor()
  await checkAccess(page)
  await press(page, 'Copy Link')
  await page.getByText('Copied to clipboard.').waitFor()
  assert.equal(await page.evaluate(() => navigator.clipboard.readText()), link)
  await press(page, 'Share')
  await page.waitForFunction((wanted) => document.title.endsWith(wanted), link)

  await tab(page, 'Commission (8)').tap()
  await page.getByText('21.9133').last().waitFor()
  await page.getByRole('textbox', { name: 'Active friends' }).fill('10')
  await page.getByText('$25.00').waitFor()
  await press(page, 'Filters')
  await tab(page, 'Bonus').tap()
  await tab(page, 'Highest').tap()
  await page.getByText('Showing 3 of 8').waitFor()
  await checkAccess(page)
  await tab(page, 'Leaderboard').tap()
  await page.getByText('8,200 USDT').waitFor()
  await tab(page, '7D').tap()
  await page.getByText('246 USDT').waitFor()

  await page.getByText('Become a partner').tap()
  await press(page, 'Submit application')
  await page.getByText('Business name and email are required').waitFor()
  await page.getByRole('textbox', { name: 'Business / name' }).fill('Night Owls')
  exchange.tell('fault', { path: '/uc/partner/apply', lose: 'answer' })
  await press(page, 'Submit application')
  await page.getByText('Application submitted.').waitFor()
  await press(page, 'Done')
  await page.getByText('Application under review').waitFor()

  const promise = page.getByText(/USDT when they sign up/)
  assert.equal(await promise.count(), 1)
  exchange.tell('fault', { path: '/uc/referral/public-rates', code: 0, data: { signupBonusEnabled: 0 } })
  await page.reload()
  await page.getByText('10 USDT', { exact: true }).waitFor()
  await promise.waitFor({ state: 'detached' })
})
