/*
 * Converts coins back and forth and compares the screen with the exchange's ledger. The second
 * conversion loses its answer on the way, which leaves the app not knowing whether it happened;
 * the last steps choose the same coin on both sides and expect a hint.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import { checkAccess } from './access.ts'
import { press } from './controls.ts'
import { closeAfterwards, openPhone } from './phone.ts'

closeAfterwards()

test('0.1 BTC becomes USDT, and a lost answer never converts twice', async () => {
  const phone = await openPhone({ signedIn: true, path: '/convert' })
  const { page, exchange } = phone
  const amount = page.getByRole('textbox', { name: 'Amount' })
  await page.getByText(/^1 BTC = /).waitFor()
  await checkAccess(page)
  await amount.pressSequentially('0.1')
  await press(page, 'Convert BTC to USDT')
  await press(page, 'Confirm')
  await page.getByText(/^Successfully converted 0.1 BTC to ≈6/).waitFor()
  await page.getByText('Available: 0.18415062 BTC').waitFor()
  await page.getByText(/^0.1 BTC →/).waitFor()
  await checkAccess(page)

  await press(page, 'USDT → BTC')
  await press(page, 'MAX')
  exchange.tell('fault', { path: '/uc/v2/asset/flash-exchange-v3', lose: 'answer' })
  await press(page, 'Convert USDT to BTC')
  await press(page, 'Confirm')
  await page.getByText(/may have gone through/).waitFor()
  // `MAX` had spent the whole balance, so the amount still in the field now exceeds what is left.
  // The app has therefore read the balance again, although the answer was lost.
  await page.getByText('Exceeds your USDT balance of 0.').waitFor()
  // Four entries in all after both conversions. Sending the lost one a second time would add to
  // them.
  assert.equal(exchange.demo.ledger.filter(({ kind }) => kind === 'flash_exchange').length, 4)

  await press(page, 'From: USDT')
  await page.getByPlaceholder('Search coin…').fill('so')
  await page.getByRole('radio', { name: /^SOL\b/ }).tap()
  await page.getByText('Available: 40 SOL').waitFor()
  await press(page, 'To: BTC')
  await page.getByPlaceholder('Search coin…').fill('sol')
  await page.getByRole('radio', { name: /^SOL\b/ }).tap()
  await page.getByText('Pick a different coin to convert SOL into.').waitFor()
})
