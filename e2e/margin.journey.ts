/*
 * Trades on margin as a guest, as somebody without a margin account and as the demo account:
 * orders, borrowing, closing, repaying and liquidation. openMargin starts each journey on the
 * margin screen, and buyOnLoan brings the account into debt where a journey needs it. The screen
 * is worked through the shared controls, with answer pressing the buttons that confirm. Where a
 * text alone would not prove enough, the journeys look into the exchange itself, at its orders,
 * debts and liquidations.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page } from 'playwright-core'
import { checkAccess } from './access.ts'
import { allClosed, answer, field, front, press, tab } from './controls.ts'
import { closeAfterwards, openPhone, type PhoneOptions } from './phone.ts'
import { until } from './waiting.ts'

closeAfterwards()

/**
 * The options are spread last, so a journey can replace the signed-in account or add stored
 * settings and still start on the margin screen.
 */
const openMargin = (options: PhoneOptions = {}) => openPhone({ signedIn: true, path: '/margin', ...options })

/** Buys for 1,900 USDT, most of which the account has to borrow. */
async function buyOnLoan(page: Page): Promise<void> {
  // 0.03 BTC for about 1,900 USDT means a price near 63,300. On return the order has been
  // submitted, and the form still stands on Market.
  await tab(page, 'Market').tap()
  await field(page, 'Amount').fill('0.03')
  await press(page, 'Buy BTC')
  await answer(page, 'Buy')
  await page.getByText('Market order submitted.').waitFor()
}

test('a guest sees the market, and is led to the log-in', async () => {
  const { page } = await openMargin({ signedIn: false })
  await page.getByText('Trade on Margin').waitFor()
  await page
    .getByRole('button', { name: /^\d\d,\d{3}\.\d\d ?\d/ })
    .first()
    .waitFor()
  await press(page, 'Toggle chart')
  await page.locator('iframe[title="BTC/USDT price chart"]').waitFor()
  await checkAccess(page)
  await press(page, 'Log In')
  await page.waitForURL('**/login')
})

test('without a margin account nothing is ordered; it is opened with one press', async () => {
  const email = 'secure@norvanta.example'
  const { page, exchange } = await openMargin({ signedIn: email })
  // The money is put into the margin wallet beforehand, so a lack of funds cannot be the reason
  // for the refusal below.
  exchange.tell('credit', { coin: 'USDT', amount: 500, wallet: 'margin', email })
  await field(page, 'Price').fill('50000')
  await field(page, 'Amount').fill('0.001')
  // Fills in nothing itself: the second call relies on the form still holding price and amount
  // after the refusal.
  const order = async () => {
    await press(page, 'Buy BTC')
    await page.getByText('Buy 0.001 BTC Limit @ 50,000.00 (3x cross)').waitFor()
    await answer(page, 'Buy')
  }
  await order()
  await page.getByText('Activate your margin account first.').waitFor()
  // The message alone does not prove that nothing was ordered, so the exchange's own list is
  // searched for this person.
  assert.equal(
    exchange.margin.orders.some(({ account }) => account.person.email === email),
    false,
  )
  await checkAccess(page)
  await press(page, 'Activate margin account')
  await page.getByText('Margin account activated.').waitFor()
  await page.getByText(/^Open a margin account to borrow/).waitFor({ state: 'detached' })
  await order()
  await page.getByText('Limit order placed.').waitFor()
  await tab(page, 'Open Orders 1').waitFor()
})

test('a limit order puts money aside, and gives it back when it is cancelled', async () => {
  const { page } = await openMargin({ store: { 'norvanta.themeMode': 'light' } })
  // The figure stands beside its label, so the locator climbs to the parent that holds both.
  const available = page.getByText('Avail USDT').locator('xpath=..')
  // Asking for a digit makes the reading wait for the balance. Otherwise the bare label could be
  // remembered, and the comparison at the end would fail.
  const before = await available.filter({ hasText: /\d/ }).textContent()
  await field(page, 'Price').fill('50000')
  await page.getByRole('button', { name: '50%' }).tap()
  const amount = await field(page, 'Amount').inputValue()
  await press(page, 'Buy BTC')
  await answer(page, 'Buy')
  await tab(page, 'Open Orders 3').waitFor()
  await until(async () => (await available.textContent()) !== before)
  // Nothing of the new order has been filled, so its row shows 0 of the amount that the 50% button
  // worked out.
  await page.getByText(`0 / ${amount}`).waitFor()
  // The newest order stands first.
  await page.getByRole('button', { name: 'Cancel BTCUSDT' }).first().tap()
  await page.getByText('Cancel this BTCUSDT BUY order?').waitFor()
  await answer(page, 'Cancel Order')
  await tab(page, 'Open Orders 2').waitFor()
  // The text must be the same to the last digit, so the whole sum put aside has come back.
  await until(async () => (await available.textContent()) === before)
  await checkAccess(page)
})

test('what is missing for a purchase is lent; closing the position pays it back', async () => {
  const { page, exchange } = await openMargin()
  await buyOnLoan(page)
  await page.getByText(/^Borrowed: 1,5/).waitFor()
  await tab(page, /^Positions/).tap()
  // Reads label and figure as one text and cuts the label off by its length: 'Last Price63,120.50'
  // becomes 63120.5. Commas have to go, or Number would give NaN.
  const figure = async (name: string) => {
    const cell = await page.getByText(name, { exact: true }).locator('xpath=..').textContent()
    return Number(cell!.slice(name.length).replaceAll(',', ''))
  }
  const [price, liquidation] = [await figure('Last Price'), await figure('Liq.')]
  exchange.tell('move-price', { coin: 'BTC', percent: -2 })
  // The price falls by 2%, and a fall of 1% is enough here, which leaves room for small movements
  // in between.
  await until(async () => (await figure('Last Price')) < price * 0.99)
  // The price comes nearer to the liquidation, which stays where it is.
  assert.ok(Math.abs((await figure('Liq.')) - liquidation) < price * 0.005)
  await checkAccess(page)

  // The share is both the name of the button and part of the question that follows. Waiting until
  // all is closed keeps the next step from meeting a sheet that is still there.
  const close = async (share: string) => {
    await press(page, 'Close / TP · SL BTC')
    await answer(page, share)
    await page.getByText(`Close ${share} of your BTC/USDT position at market?`).waitFor()
    await answer(page, 'Close')
    await allClosed(page)
  }
  const debt = () => exchange.margin.sums(exchange.margin.accountOf(exchange.demo)).debt.toNumber()
  const owed = debt()
  await close('25%')
  // Three quarters are left, so the position was about 0.03997 BTC before, more than the 0.03
  // bought here.
  await page.getByText('0.029978', { exact: true }).first().waitFor()
  // The quarter sold is about 0.01 BTC, worth some 600 USDT, and it must go towards the debt.
  assert.ok(debt() < owed - 500)
  await close('100%')
  await page.getByText('No open margin positions').waitFor()
  assert.equal(debt(), 0)
})

test('take-profit and stop-loss stand in their fields when the card is opened again', async () => {
  const { page } = await openMargin()
  await tab(page, /^Positions/).tap()
  await press(page, 'Close / TP · SL BTC')
  await field(page, 'Take-profit price').pressSequentially('90000')
  await field(page, 'Stop-loss price').pressSequentially('45000.5')
  await checkAccess(page)
  await answer(page, 'Set TP / SL')
  await page.getByText('Take-profit / stop-loss updated.').waitFor()
  await page.getByText('45,000.50').waitFor()
  await press(page, 'Close / TP · SL BTC')
  // The fields give the prices back as they were typed, while the card shows the same stop as
  // 45,000.50.
  assert.equal(await field(page, 'Take-profit price').inputValue(), '90000')
  assert.equal(await field(page, 'Stop-loss price').inputValue(), '45000.5')
})

test('everything that can be borrowed is borrowed, and paid back to the last digit', async () => {
  const { page } = await openMargin()
  await tab(page, 'Borrow / Repay').tap()
  // MAX is pressed only once an amount in USDT is on the screen.
  await page
    .getByText(/^[\d,.]+ USDT$/)
    .first()
    .waitFor()
  await press(page, 'MAX')
  await press(page, 'Borrow')
  await answer(page, 'Borrow')
  await page.getByText(/USDT borrowed to your margin account\.$/).waitFor()
  await answer(page, 'OK')
  await allClosed(page)
  await tab(page, 'Repay').tap()
  await press(page, 'MAX')
  await press(page, 'Repay')
  await page.getByText(/USDT towards loan #41003\?$/).waitFor()
  await answer(page, 'Repay')
  await page.getByText(/USDT repaid\.$/).waitFor()
  await answer(page, 'OK')
  await allClosed(page)
  // This text stands for an empty list, so not even a tiny remainder of the loan may be left.
  await page.getByText('No active loans').waitFor()
  await tab(page, 'Loans').tap()
  await tab(page, 'History').tap()
  await press(page, 'Loan #41003')
  await front(page).getByText('REPAID', { exact: true }).waitFor()
  // One repayment must have been enough to clear the loan.
  await front(page).getByText('Repayments (1)').waitFor()
  await checkAccess(page)
})

test('a falling price is followed from healthy to liquidation', async () => {
  const { page, pass, exchange } = await openMargin()
  await page.getByText('Healthy').waitFor()
  await field(page, 'Amount').waitFor()
  await buyOnLoan(page)
  // Only the horizontal place of the marker is read. It moves to the left as the danger grows, so
  // each new place must be smaller than the last.
  const marker = async () => (await page.getByTestId('risk-marker').boundingBox())!.x
  await page.getByText('Caution').waitFor()
  let place = await marker()
  for (const [percent, level] of [
    [-28, 'Margin Call'],
    [-20, 'Liquidation'],
  ] as const) {
    exchange.tell('move-price', { coin: 'BTC', percent })
    await pass(16)
    // The exact match matters for the second level, as 'Liquidation' would otherwise also find the
    // tab 'Liquidations'.
    await page.getByText(level, { exact: true }).waitFor()
    const next = await marker()
    assert.ok(next < place)
    place = next
  }
  await until(() => exchange.margin.liquidations.length >= 2)
  await tab(page, 'Liquidations').tap()
  await page.getByText(/→ Liquidated$/).waitFor()
})
