/*
 * Covers buying and selling for ordinary money, by bank and by card. The journeys read codes from
 * the exchange as a user would read them from a mail or an authenticator, and type them into the
 * page. Where an account or the payment partner must be prepared, the phone opens on the home page
 * first, and the fiat page is loaded only after the change. Double clicks on the deciding buttons
 * are followed by a check that one order came of them.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import { balanceOf } from '../exchange/people.ts'
import { checkAccess } from './access.ts'
import { button, field, press } from './controls.ts'
import { closeAfterwards, openPhone, type PhoneOptions } from './phone.ts'

closeAfterwards()

/**
 * The account whose sale asks for an authenticator code; the other journeys use the default user.
 */
const careful = 'secure@norvanta.example'

const open = (options: PhoneOptions) => openPhone({ signedIn: true, ...options })

test('somebody without a bank account adds one on the way to selling, and reads when it can be paid', async () => {
  const { page, exchange } = await open({ path: '/wallet/fiat-withdraw' })
  await page.getByText('via Banxa', { exact: true }).waitFor()
  await page.getByRole('tab', { name: 'Other Methods' }).tap()
  await page.getByRole('link', { name: /^Add a bank account/ }).tap()
  await press(page, 'Add Bank Account')
  await field(page, 'Bank Name *').pressSequentially('Harbour Savings Bank')
  await field(page, 'Account Number *').pressSequentially('004417820395')
  await field(page, 'SWIFT / BIC Code').pressSequentially('harbgb2l')
  await checkAccess(page)
  await press(page, 'Save Account')
  // The resend button appears once a code has been requested. Asking the exchange for the code
  // before that could find none.
  await button(page, /^Resend in/).waitFor()
  await field(page, 'Email code').fill(String(exchange.tell('mailed-code', { email: exchange.demo.email })))
  await checkAccess(page)
  await press(page, 'Verify and save')
  await page.getByText('Bank account saved successfully').waitFor()
  await page.getByText(/can receive payouts from .*M\.$/).waitFor()
  // Typed in small letters above, shown in capitals.
  await page.getByText('HARBGB2L').waitFor()
  await checkAccess(page)

  await page.goBack()
  await button(page, /^Select Bank Account: Harbour/).waitFor()
  await page.getByText(/after a recent change/).waitFor()
  // An amount is filled in so that an empty field cannot be the reason why the button stays
  // disabled.
  await field(page, 'I want to sell').fill('20')
  assert.equal(await button(page, 'Sell USDT').isDisabled(), true)
})

test('somebody sells to their bank with an authenticator code', async () => {
  const { page, exchange } = await open({ path: '/', signedIn: careful })
  exchange.tell('credit', { coin: 'USDT', amount: '500', email: careful })
  await page.goto(`${new URL(page.url()).origin}/wallet/fiat-withdraw`)
  await page.getByRole('tab', { name: 'Other Methods' }).tap()
  await field(page, 'I want to sell').pressSequentially('120.5')
  await field(page, '2FA Verification Code').pressSequentially(String(exchange.tell('authenticator-code')))
  await checkAccess(page)
  await press(page, 'Sell USDT')
  await page.getByText('I want to sell: 120.5 USDT').waitFor()
  // Two clicks, one sale: 500 less 120.5 leaves 379.5, whereas selling twice would leave 259.
  await button(page, 'Confirm').dblclick()
  await page.getByText(/^Sell order created: F\d+\. Payout/).waitFor()
  await page.getByText('Spot Balance: 379.500000 USDT').waitFor()
  await page.getByText('120.50 USDT').waitFor()
  // Reads the balance from the exchange itself, so a page that merely subtracts on its own would
  // not pass.
  assert.equal(balanceOf(exchange.people.byEmail(careful)!, 'spot', 'USDT').available.toNumber(), 379.5)
})

test('somebody pays by card at the partner, who learns nothing of the session, and comes back to the order', async () => {
  const { page, exchange } = await open({ path: '/fiat-deposit' })
  const context = page.context()
  const headers: Record<string, string>[] = []
  // Listens on the context because the checkout opens in a page of its own, whose requests a
  // listener on `page` would miss.
  context.on('request', (request) => {
    if (request.url().includes('/checkout/')) headers.push(request.headers())
  })
  await page.getByText('via Banxa', { exact: true }).waitFor()
  await checkAccess(page)
  const quoted: string[] = []
  page.on('request', (request) => {
    const url = new URL(request.url())
    if (url.pathname === '/uc/fiat/banxa/prices') quoted.push(url.searchParams.get('fiatAmount')!)
  })
  // Three keys, 60 ms apart, may lead to one price request for 250 and none for 2 or 25.
  await field(page, 'Amount').pressSequentially('250', { delay: 60 })
  await page.getByText('249.00398406 USDT').waitFor()
  assert.deepEqual(quoted, ['250'])

  // On a slow line the list shows the order before anybody knows where it is paid.
  await page.route('**/uc/fiat/banxa/create-order', async (route) => {
    // The order is created at the exchange first, while its answer is kept from the page. Refresh
    // then lists the order before the page has learned the payment address, and only after that is
    // the answer handed over.
    const response = await route.fetch()
    await press(page, 'Refresh')
    await page.getByText('Awaiting Payment').waitFor()
    await route.fulfill({ response })
  })
  // Starts waiting before the button is pressed; a page that opened earlier than the listener
  // would be missed.
  const opened = context.waitForEvent('page')
  await press(page, 'Buy USDT via Banxa')
  const checkout = await opened
  await button(page, 'Continue').waitFor()
  assert.equal(new URL(checkout.url()).hostname, '127.0.0.1')
  // The exchange stops before the payment is made, so that `Processing` stays on view until the
  // three ticks below move the order on.
  exchange.standStill()
  await checkout.getByRole('button', { name: 'Pay now' }).tap()
  await checkout.getByText('Thank you').waitFor()
  assert.equal(await checkout.evaluate(() => window.opener), null)
  await checkout.close()
  // `every` is true for an empty list, so the check below would prove nothing if no checkout
  // request had been recorded.
  assert.ok(headers.length > 0)
  assert.ok(headers.every((sent) => !sent.authorization && !sent.referer?.includes('fiat-deposit')))

  // Dispatches by hand the event a browser fires when a tab is hidden or shown again. The order
  // has to change to `Processing` from this alone, without Refresh.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await page.getByText('Processing', { exact: true }).waitFor()
  for (let step = 0; step < 3; step++) exchange.tick()
  await press(page, 'Refresh')
  await page.getByText('Completed').waitFor()
  await press(page, /^250 USD/)
  await page.getByText(/^Payment confirmed/).waitFor()
  await checkAccess(page)
})

test('somebody buys by bank transfer, copies the details and says that it is paid', async () => {
  const { page, exchange } = await open({ path: '/', store: { 'norvanta.themeMode': 'light' } })
  exchange.tell('payment-partner', { enabled: false })
  await page.goto(`${new URL(page.url()).origin}/fiat-deposit`)
  // One cent below the minimum of 10.
  await field(page, 'Amount').fill('9.99')
  await page.getByText('Minimum amount is 10 USD.').waitFor()
  assert.equal(await button(page, 'Buy USDT').isDisabled(), true)
  await page.getByRole('radio', { name: '1,000' }).tap()
  await button(page, 'Buy USDT').dblclick()
  await page.getByText('Bank Transfer Details').waitFor()
  const reference = button(page, /^Copy Reference/)
  await reference.tap()
  const copied = await page.evaluate(() => navigator.clipboard.readText())
  assert.match(copied, /^F\d+$/)
  await checkAccess(page)
  await press(page, 'Mark as Paid')
  // The question has to name the same reference that went to the clipboard, not just any
  // reference.
  await page.getByText(`reference ${copied}`).waitFor()
  await press(page, 'Confirm')
  await page.getByText('Payment recorded').waitFor()
  await press(page, 'OK')
  await page.getByText('Confirming').waitFor()
  // One row for 1,000 USD although the buy button was clicked twice.
  assert.equal(await button(page, /^1,000 USD/).count(), 1)

  await press(page, /^1,000 USD/)
  await page.getByText('Payment is being confirmed').waitFor()
  await checkAccess(page)
  await press(page, 'Cancel Order')
  // The button on the page and the one in the dialog have the same label, so the question must be
  // there before the second tap.
  await page.getByText('Are you sure you want to cancel this order?').waitFor()
  await button(page, 'Cancel Order').tap()
  await page.getByText('Cancelled').waitFor()
})
