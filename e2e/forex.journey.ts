/*
 * Trades on the forex terminal under changing conditions: as a guest, with and without
 * confirmation, over a weekend, and while prices or candles fail. `openForex` records the body of
 * each market order the page sends, so a journey can compare what was tapped with what left the
 * phone. Prices and faults are set through the exchange, and the page is expected to follow them.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page } from 'playwright-core'
import { checkAccess } from './access.ts'
import { allClosed, answer, button, front, tab } from './controls.ts'
import { closeAfterwards, openPhone, type PhoneOptions } from './phone.ts'

closeAfterwards()

const saturday = '2026-12-26T15:00:00Z'

/**
 * Returns the phone together with `orders`, a live array that goes on filling while the journey
 * runs. Only addresses with `/order/market` count, so pending orders do not appear in it. The
 * listener belongs to the page and outlasts a reload.
 */
async function openForex(options: PhoneOptions = {}) {
  const phone = await openPhone({ signedIn: true, path: '/forex', ...options })
  const orders: string[] = []
  phone.page.on('request', (request) => {
    if (request.url().includes('/order/market')) orders.push(request.postData() ?? '')
  })
  return { ...phone, orders }
}
/**
 * The title is matched by its ending, so the locator holds for whichever symbol is chosen.
 */
const chart = (page: Page) => page.locator('iframe[title$="price chart"]')

async function chooseLots(page: Page, lots: string): Promise<void> {
  await button(page, /^Select Lot Size/).tap()
  await answer(page, lots)
  await answer(page, 'Done')
  // Waits for the sheet to go, or the next tap could land on it instead of on the terminal.
  await allClosed(page)
}

test('a guest watches the price move, and is asked to log in before an order', async () => {
  const { page, exchange } = await openForex({ signedIn: false })
  await chart(page).contentFrame().locator('canvas').first().waitFor()
  exchange.tell('forex-price', { symbol: 'GOLD', price: 2500 })
  // The cents are left open, because the buying price need not equal the 2500 that was set.
  await button(page, /^BUY 2500\.\d\d$/).waitFor()
  await checkAccess(page)
  await button(page, /^BUY/).tap()
  await page.getByText('Please log in to trade on the forex terminal.').waitFor()
  await answer(page, 'Log In')
  await page.waitForURL('**/login')
})

test('one tap is one order; with confirmation on, Cancel sends none', async () => {
  const { page, orders } = await openForex()
  await chooseLots(page, '0.10')
  await button(page, /^BUY/).dblclick()
  await page.getByText(/^BUY 0\.10 Lot GOLD placed @ \d{4}\.\d\d$/).waitFor()
  await page.getByText(/^0\.1L @\d{4}\.\d\d$/).waitFor()
  await chart(page)
    .contentFrame()
    .getByRole('button', { name: /^BUY [-+]?\$/ })
    .waitFor()
  // One body for two clicks. The lots are shown as 0.10 but sent as 0.1.
  assert.deepEqual(orders, ['symbol=GOLD&side=BUY&volume=0.1&leverage=100'])

  // Switches one-tap ordering off, so the next order asks first.
  await button(page, '1-Tap').tap()
  await button(page, /^SELL/).tap()
  await page.getByText(/^SELL 0\.10 Lot at market price \(~\d{4}\.\d\d\)\?$/).waitFor()
  await answer(page, 'Cancel')
  await allClosed(page)
  // Still the one order from before: the cancelled sale sent nothing.
  assert.equal(orders.length, 1)
  await checkAccess(page)
})

test('a tapped line sets where the position ends; what was typed for gold is gone for euros', async () => {
  const { page, exchange, orders } = await openForex()
  exchange.tell('forex-price', { symbol: 'GOLD', price: 2352 })
  // Loads the terminal afresh, so that it starts from 2352 and both levels below lie on their
  // proper sides: 2351 under the price, 2352.9 above it.
  await page.reload()
  await chooseLots(page, '0.10')
  await button(page, /^BUY/).tap()
  const badges = chart(page).contentFrame()
  await badges.getByRole('button', { name: /^BUY/ }).tap()
  await page.getByRole('textbox', { name: 'Stop Loss' }).pressSequentially('2351')
  // Typed with a thousands comma, and read as 2352.90.
  await page.getByRole('textbox', { name: 'Take Profit' }).pressSequentially('2,352.9')
  await page.getByText(/^SL: \$-\d/).waitFor()
  await page.getByText(/^TP: \+\$\d/).waitFor()
  await checkAccess(page)
  await answer(page, 'Save')
  await page.getByText('Position SL/TP updated').waitFor()
  await page.getByText('SL:2351.00 TP:2352.90').waitFor()
  await badges.getByRole('button', { name: /^SL/ }).waitFor()

  await page.getByText('+ Set SL / TP').tap()
  // This level belongs to the order being prepared, not to the open position, and it must not
  // survive the change of symbol.
  await page.getByRole('textbox', { name: 'Stop Loss Price' }).fill('2300')
  await button(page, /^Select Symbol/).tap()
  await front(page).getByText('BTCUSD').tap()
  await allClosed(page)
  await page.getByText('+ Set SL / TP').waitFor()
  await button(page, 'Leverage 25x').waitFor()
  await button(page, /^SELL/).tap()
  // Either answer will do, since both show that the order was sent; how much margin is free
  // depends on the earlier trade.
  await page.getByText(/^(SELL 0\.10 Lot BTCUSD placed|Insufficient free margin)/).waitFor()
  // Compares the whole body, so a stop of 2300 left over from gold would be noticed, as would the
  // old leverage of 100.
  assert.equal(orders.at(-1), 'symbol=BTCUSD&side=SELL&volume=0.1&leverage=25')
})

test('of two waiting orders one is cancelled and one filled; of all positions one refuses to close', async () => {
  const { page, exchange } = await openForex()
  await tab(page, /^Trade/).tap()
  await button(page, /^Pending Orders/).tap()
  for (const price of ['2000', '1900']) {
    await button(page, 'Create Pending Order').tap()
    await page.getByRole('textbox', { name: /^BUY LIMIT Price/ }).fill(price)
    await checkAccess(page)
    await answer(page, 'Place BUY LIMIT')
    await page.getByText(`${price}.00`).waitFor()
    await allClosed(page)
  }
  // 1990 is below the limit of 2000 and fills that order, but above 1900, so the other one goes on
  // waiting. The two positions held before become three.
  exchange.tell('forex-price', { symbol: 'GOLD', price: 1990 })
  await button(page, 'Positions (3)').waitFor()
  await page.getByText('2000.00').waitFor({ state: 'detached' })
  await button(page, 'Cancel GOLD').tap()
  await page.getByText('Cancel pending BUY LIMIT for GOLD?').waitFor()
  // In this question `Cancel` carries the cancellation out; in the question before a market order
  // it backs out.
  await answer(page, 'Cancel')
  await page.getByText('No pending orders').waitFor()

  await button(page, 'Positions (3)').tap()
  await checkAccess(page)
  // Spoils one of the three closing requests. The other two must still go through, and the result
  // has to count both kinds.
  exchange.tell('fault', { path: '/uc/forex/position/close', code: 500, message: 'Busy' })
  await button(page, 'Close All').tap()
  await page.getByText('Market close all 3 open Forex position(s)?').waitFor()
  await answer(page, 'Close All')
  await page.getByText('Closed 2 positions. 1 failed.').waitFor()
  await answer(page, 'OK')
  await button(page, 'Positions (1)').waitFor()
  await tab(page, /^History/).tap()
  await page.getByText('Total Realized P&L').waitFor()
  await checkAccess(page)
})

test('over the weekend only orders that wait are taken', async () => {
  const { page, orders } = await openForex({ at: saturday, store: { 'norvanta.themeMode': 'light' } })
  await button(page, /^BUY \d/).tap()
  await page.getByText('Market orders are unavailable while the forex market is closed.').waitFor()
  // The refusal comes from the phone itself: no market order was sent.
  assert.deepEqual(orders, [])
  await checkAccess(page)
  await button(page, /Pending/).tap()
  await page.getByRole('textbox', { name: /^BUY LIMIT Price/ }).fill('2000')
  await answer(page, 'Place BUY LIMIT')
  await page.getByText('Pending order placed').waitFor()
})

test('without candles another chart stands in until they are back; without prices nothing is ordered', async () => {
  const { page, pass, exchange, address, orders } = await openForex({ path: '/forex/account' })
  // Set while another page is open, so the terminal meets the fault on its first load. After three
  // failures the candles are served again.
  exchange.tell('fault', { path: '/market/forex', status: 503, times: 3 })
  await page.goto(`${address}/forex?symbol=eurusd`)
  await page.getByText(/^External chart from TradingView \(FX:EURUSD\)/).waitFor()
  await pass(60)
  await page.locator('iframe[title="EURUSD price chart"]').waitFor()
  await page.getByText(/^External chart/).waitFor({ state: 'detached' })

  exchange.tell('fault', { path: '/uc/forex/markets', status: 503, times: 1000 })
  // A price has to be on view first; `pass(45)` then lets it grow too old, and the button changes
  // to `--`.
  await button(page, /^BUY 1\.\d/).waitFor()
  await pass(45)
  await button(page, 'BUY --').tap()
  await page.getByText('Market price unavailable — try again shortly').waitFor()
  assert.deepEqual(orders, [])
})
