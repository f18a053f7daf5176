/*
 * Follows people through the P2P market: looking for offers, buying, selling, and blocking a
 * trader. The tests work the page as a user would, and compare the outcome with the funding
 * balances that `held` reads from the exchange itself. Faults and price changes are told to the
 * exchange just before the tap they are meant for. A balance has to be noted before the order is
 * sent, because the difference is what proves that it was made once and for the right amount.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page } from 'playwright-core'
import { drawPicture } from '../exchange/files.ts'
import { balanceOf } from '../exchange/people.ts'
import { checkAccess } from './access.ts'
import { button, chooseFile, field, press, shows } from './controls.ts'
import { closeAfterwards, openPhone, type PhoneOptions } from './phone.ts'

closeAfterwards()

async function open(options: PhoneOptions = {}) {
  const phone = await openPhone({ signedIn: true, path: '/p2p', ...options })
  // Reads the exchange's own books at every call, for the demo person unless another address is
  // given. The `!` takes it for granted that this person exists. Plain numbers carry rounding
  // errors, so sums with fractions are compared with a tolerance.
  const held = (email = phone.exchange.demo.email) =>
    balanceOf(phone.exchange.people.byEmail(email)!, 'funding', 'USDT').available.toNumber()
  return { ...phone, held }
}
/**
 * Adds to what the field already holds and doesn't clear it. A test that wants to start over has
 * to call `fill` first.
 */
const type = (page: Page, name: string, text: string) =>
  field(page, name).pressSequentially(text, { delay: 60 })

test('a guest looks around, narrows the offers, and finds coin and currency again on the next visit', async () => {
  const { page, address } = await open({ signedIn: false })
  await press(page, 'Select currency: USD')
  await page.getByRole('radio', { name: /Euro/ }).tap()
  await page.getByRole('tab', { name: 'Sell' }).tap()
  await page.getByRole('radio', { name: 'BTC' }).tap()
  await button(page, 'Sell BTC: Blue Heron OTC').waitFor()
  await checkAccess(page)

  // The address names neither coin nor currency, so BTC and EUR can only come from the earlier
  // visit. The side isn't kept: the page is back at buying.
  await page.goto(`${address}/p2p`)
  await button(page, 'Buy BTC: Harbour Desk').waitFor()
  await press(page, 'Select currency: EUR')
  await page.getByRole('radio', { name: /US Dollar/ }).tap()
  await page.getByRole('radio', { name: 'USDT', exact: true }).tap()

  await press(page, 'Payment method: All payments')
  await page.getByRole('radio', { name: 'PayPal' }).tap()
  await type(page, 'Amount (USD)', '2,000')
  // The payment method and the amount make the 2 on the button; ordering by price adds the third.
  await press(page, 'Filters · 2')
  await press(page, 'Price: High → Low')
  await checkAccess(page)
  await press(page, 'Apply')
  await press(page, 'Filters · 3')
  await press(page, 'Reset')
  await page.keyboard.press('Escape')
  // The focus is back on the button that opened the filters.
  await page.locator(':focus', { hasText: 'Filters' }).waitFor()
  // "Reset" was pressed but left with Escape instead of "Apply", so the order from high to low
  // must still hold and the dearest offer comes first.
  const dearest = page.getByRole('button', { name: /^Buy USDT: / }).first()
  assert.equal(await dearest.getAttribute('aria-label'), 'Buy USDT: Sunday Trader')

  await button(page, 'Clear').tap()
  // Blanks at both ends and a small letter: neither may keep the search from finding "Kite &
  // Sons".
  await type(page, 'Search trader...', ' kite ')
  await button(page, 'Buy USDT: Kite & Sons').waitFor()
  await field(page, 'Search trader...').fill('nobody')
  await shows(page, 'No trader matches "nobody"')
})

test('somebody buys for 100 dollars, after the price has moved under their hands', async () => {
  const { page, exchange, held } = await open()
  const before = held('harbour.desk@norvanta.example')
  // The best of this trader's offers.
  await page
    .getByRole('button', { name: /^View Details: Harbour Desk/ })
    .first()
    .tap()
  await shows(page, 'Only from an account in your own name, please.')
  await press(page, 'Buy USDT')
  // Names match in part, so other buttons can fit "Buy USDT" too; the last is the one that sends
  // the order. The locator searches again at each use and so outlives the change of price.
  const submit = page.getByRole('button', { name: 'Buy USDT' }).last()
  await type(page, 'Amount', '5')
  await shows(page, 'Below merchant minimum (20 USD).')
  // The three zeros join the 5 already there and make 5000, which is above the maximum of 1,500.
  await type(page, 'Amount', '000')
  await shows(page, 'Above merchant maximum (1,500 USD).')
  await field(page, 'Amount').fill('')
  await type(page, 'Amount', '100')
  // 100 dollars at a price of 1.004 are 99.601593625… USDT. The page cuts after eight decimals and
  // doesn't round up.
  await shows(page, '99.60159362 USDT')
  await page.getByRole('radio', { name: /Bank Transfer/ }).tap()
  // An amount and a payment method aren't enough; the box must be ticked as well.
  assert.equal(await submit.isDisabled(), true)
  await page.getByRole('checkbox').tap()
  await checkAccess(page)

  // The price rises after the form is filled in. The first tap must only warn and show the new
  // amount, and the second one buys.
  exchange.tell('p2p-ad', { trader: 'Harbour Desk', percent: 1 })
  await submit.tap()
  await shows(page, /^The price updated since you opened this order/)
  await shows(page, /^98\.6\d+ USDT/)
  await submit.tap()
  await page.waitForURL(/\/p2p\/order\/P2P-\d+$/)
  // One percent on 1.004 gives 1.01404, so 100 dollars buy about 98.615 USDT. The old price would
  // have taken 99.6 and missed the tolerance by far.
  assert.ok(Math.abs(before - held('harbour.desk@norvanta.example') - 98.6) < 0.1)
})

test('a lost answer never makes two orders of one', async () => {
  const { page, exchange, held } = await open()
  await press(page, 'Buy USDT: Harbour Desk')
  await type(page, 'Amount', '50')
  await page.getByRole('radio', { name: /PayPal/ }).tap()
  await page.getByRole('checkbox').tap()
  const before = held('harbour.desk@norvanta.example')
  exchange.tell('fault', { path: '/uc/p2p/submit-buy-order', lose: 'answer' })
  await page.getByRole('button', { name: 'Buy USDT' }).last().tap()
  await page.waitForURL(/\/p2p\/order\/P2P-\d+$/)
  // At 1.004 the 50 dollars are about 49.8 USDT. A second order would have taken as much again
  // from the trader.
  assert.ok(Math.abs(before - held('harbour.desk@norvanta.example') - 49.8) < 0.1)
})

test('somebody sells, and adds the account for the money on the way', async () => {
  const { page, held } = await open({ path: '/p2p?side=sell' })
  await press(page, 'Sell USDT: Kite & Sons')
  await shows(page, 'No matching payment methods found')
  await page.getByText('Bank Transfer').last().waitFor()
  await press(page, 'Add Payment Method')
  await press(page, 'Add')
  await checkAccess(page)
  await type(page, 'Account Name', 'Dana Moreau')
  await type(page, 'Account Number', '5502 1180')
  await button(page, 'Add Payment Method').tap()
  // The refusal must leave the form as it is: the name and number typed before aren't entered
  // again.
  await shows(page, 'Bank Name is required')
  await type(page, 'Bank Name', 'Northgate Bank')
  await chooseFile(page, 'Upload QR', 'qr.png', drawPicture(60, 60))
  // Waits until the picture has been taken in before the form is sent.
  await button(page, 'Remove').waitFor()
  await button(page, 'Add Payment Method').tap()
  await shows(page, '****1180')
  await shows(page, 'An admin is reviewing this method.')
  await checkAccess(page)

  // Back in the offer, the new account can be chosen although it is still being reviewed. The tab
  // makes the 150 count as coins and not as money.
  await page.goBack()
  await page.getByRole('tab', { name: 'USDT', exact: true }).tap()
  await type(page, 'Amount', '150')
  const before = held()
  await page.getByRole('radio', { name: /Northgate Bank/ }).tap()
  await page.getByRole('checkbox').tap()
  await page.getByRole('button', { name: 'Sell USDT' }).last().tap()
  await page.waitForURL(/\/p2p\/order\/P2P-\d+$/)
  // The coins leave the seller's available balance as soon as the order exists, before any
  // payment.
  assert.equal(before - held(), 150)
})

test('somebody reads what is said of a trader, blocks them, and takes that back', async () => {
  const { page } = await open()
  await press(page, /^View Details: Harbour Desk/)
  await press(page, 'Profile')
  await page.getByRole('tab', { name: 'Reviews (45)' }).tap()
  await press(page, 'Load More Reviews')
  await press(page, 'Load More Reviews')
  // The button goes once all 45 reviews are there. Counting the negative ones earlier would miss
  // those not loaded yet.
  await button(page, 'Load More Reviews').waitFor({ state: 'detached' })
  assert.equal(await page.getByRole('img', { name: 'Negative' }).count(), 3)
  await checkAccess(page)
  await press(page, 'Block')
  await shows(page, /^You will no longer see ads from Harbour Desk/)
  await button(page, 'Block').tap()
  await button(page, 'Unblock').waitFor()

  await page.getByRole('tab', { name: 'Market' }).tap()
  // Another trader's offer must be there first. In a list that hasn't loaded, finding nothing of
  // Harbour Desk would prove nothing.
  await button(page, 'Buy USDT: Blue Heron OTC').waitFor()
  assert.equal(await button(page, 'Buy USDT: Harbour Desk').count(), 0)
  await page.getByRole('link', { name: 'Blocked ›' }).tap()
  await checkAccess(page)
  await press(page, 'Unblock: Harbour Desk')
  await press(page, 'Unblock')
  await shows(page, 'No blocked users')
  await page.getByRole('tab', { name: 'Market' }).tap()
  await button(page, 'Buy USDT: Harbour Desk').waitFor()
})
