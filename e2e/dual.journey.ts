/*
 * Walks through dual investment as a signed-in user taps through it. Each journey acts on the page
 * and, through the `exchange` that comes with it, changes prices or spoils an answer behind the
 * page's back. The steps depend on each other: the second look at the subscribe form expects the
 * balance that the first subscription left.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import { checkAccess } from './access.ts'
import { press } from './controls.ts'
import { closeAfterwards, openPhone, type PhoneOptions } from './phone.ts'

closeAfterwards()

const openDual = (path = '/dual', options: PhoneOptions = {}) =>
  openPhone({ signedIn: true, path, ...options })

test('somebody finds a dual investment, watches its price, and subscribes', async () => {
  const { page, exchange } = await openDual('/earn')
  await page.getByRole('link', { name: /^Dual Investment/ }).tap()
  await page.getByText('BTC Sell High 7D').first().waitFor()
  await checkAccess(page)
  await press(page, 'SOL')
  await press(page, 'Min APY 100%+')
  // Waits until the BTC product is gone, which shows that the filters have taken effect before
  // anything else is read.
  await page.getByText('BTC Sell High 7D').waitFor({ state: 'detached' })
  await page.getByText(/^2[34]m \d\ds$/).waitFor()
  exchange.prices.set('SOL', 152.5)
  await page.getByText(/^152\.\d+ USDT$/).waitFor()

  await press(page, 'Subscribe: SOL Sell High 1D')
  await page.getByText('Available: 40 SOL').waitFor()
  await page.getByRole('textbox', { name: 'Amount' }).pressSequentially('10')
  // 10 SOL at 152 gives 1,520; at the market price of 152.5 it would be 1,525.
  await page.getByText('1,520 USDT').waitFor()
  await checkAccess(page)
  await page.getByRole('checkbox').tap()
  await press(page, 'Confirm subscription')
  await page.getByText('Subscribed successfully').waitFor()
  await page.getByRole('tab', { name: 'My Orders' }).tap()
  await page.getByText('10 SOL', { exact: true }).waitFor()
  await checkAccess(page)
  await page.getByRole('tab', { name: 'Products' }).tap()
  await press(page, 'Subscribe: SOL Sell High 1D')
  await page.getByText('Available: 30 SOL').waitFor()
})

test('a subscription whose answer got lost is found again, and there is one order', async () => {
  const { page, exchange } = await openDual('/dual', {
    store: { 'norvanta.themeMode': 'light' },
    size: { width: 360, height: 740 },
  })
  await press(page, 'Subscribe: BTC Buy Low 7D')
  await page.getByRole('textbox', { name: 'Amount' }).fill('250')
  // A tap lands in the middle by default; the position moves it to the top left corner of the
  // text.
  await page
    .getByText('I have read and agree to the', { exact: false })
    .first()
    .tap({ position: { x: 5, y: 5 } })
  // The order reaches the exchange but its answer does not come back, so the page has to find out
  // by itself that it succeeded.
  exchange.tell('fault', { path: '/uc/dual/subscribe', lose: 'answer' })
  await press(page, 'Confirm subscription')
  await page.getByText('Subscribed successfully').waitFor()
  await checkAccess(page)
  await page.getByRole('tab', { name: 'My Orders' }).tap()
  await page.getByText('250 USDT', { exact: true }).waitFor()
  // A blind second attempt would show up here as two rows.
  assert.equal(await page.getByText('250 USDT', { exact: true }).count(), 1)
})
