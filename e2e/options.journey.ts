/*
 * Trades binary options on a phone against a simulated exchange, from the stake to the payout, and
 * checks what is shown without durations or without a login. `openOptions` opens the page and
 * collects what is sent to submit an order, so a test can tell a stake that was refused on the
 * phone from one that went out. `stake` places an order, `exchange.tell` moves the price, and
 * `pass` moves the time on until the order settles. The price has to move before the time is up,
 * as the outcome hangs on it.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page } from 'playwright-core'
import { checkAccess } from './access.ts'
import { button, field, press, tab } from './controls.ts'
import { closeAfterwards, openPhone, type PhoneOptions } from './phone.ts'
import { until } from './waiting.ts'

closeAfterwards()

async function openOptions(options: PhoneOptions = {}) {
  const phone = await openPhone({ signedIn: true, path: '/options', ...options })
  const orders: string[] = []
  // Listens from the end of `openPhone` on, so the list holds what the test itself submits. A
  // request without a body is kept as an empty string and still counts.
  phone.page.on('request', (request) => {
    if (request.url().includes('/submit')) orders.push(request.postData() ?? '')
  })
  return { ...phone, orders }
}

/** Buys an option for five minutes: a shorter one could end by itself, as real time runs on beside what `pass` adds. */
async function stake(page: Page, amount: string, direction: 'Up' | 'Down'): Promise<void> {
  await page.getByRole('radio', { name: '5m' }).tap()
  await field(page, 'Trade amount').pressSequentially(amount)
  await press(page, direction)
  // The whole amount gets ".00" added here, so `amount` must be given without decimals: "25" is
  // looked for as "25.00 USDT".
  await page.getByText(`${direction} BTC/USDT · ${amount}.00 USDT · 5m`).waitFor()
  await press(page, 'Confirm')
  await page.getByText(`${direction} order placed`).first().waitFor()
}
/**
 * Matches three digits only, that is 100 to 999 seconds. An order of five minutes can be read
 * until 100 seconds are left; below that the locator finds nothing and the call fails.
 */
const secondsLeft = async (page: Page) => parseInt(await page.getByText(/^\d{3}s$/).innerText())
/**
 * `exact` is needed because "20 USDT" would also be found within "120 USDT".
 */
const balance = (page: Page, sum: string) => page.getByText(`${sum} USDT`, { exact: true }).waitFor()

test('25 USDT on BTC going up: counted down, settled, told, and paid out', async () => {
  const { page, exchange, orders, pass } = await openOptions()
  await balance(page, '120')
  await tab(page, 'Orders (8)').waitFor()
  await stake(page, '25', 'Up')
  await balance(page, '95')
  exchange.tell('move-price', { coin: 'BTC', percent: 2 })
  await page.getByText('Winning').waitFor()
  await checkAccess(page)
  const before = await secondsLeft(page)
  await pass(100)
  // Real time runs on too, so at least 100 seconds must be gone, not exactly 100. The page may
  // also need a moment to redraw, hence the repeated look.
  await until(async () => (await secondsLeft(page)) <= before - 100)
  await pass(200)
  await page.getByText('You Won').waitFor()
  await page.getByText('+22.50 USDT').last().waitFor()
  await checkAccess(page)
  await press(page, 'Done')
  // From 120 the stake of 25 leaves 95. Winning returns the stake and 22.50 more: 95 + 25 + 22.5 =
  // 142.5.
  await balance(page, '142.5')

  // One cent more than the balance. The number of orders stays at 1, so the phone refuses it
  // without sending anything.
  await field(page, 'Trade amount').pressSequentially('142.51')
  await press(page, 'Down')
  await page.getByText('Insufficient Options wallet balance').waitFor()
  assert.equal(orders.length, 1)
})

test('two that settle together are told of once; another coin begins with an empty field and no old news', async () => {
  const { page, exchange, pass } = await openOptions({ store: { 'norvanta.themeMode': 'light' } })
  await tab(page, 'Orders (8)').waitFor()
  await stake(page, '10', 'Up')
  await tab(page, 'Orders (9)').waitFor()
  await stake(page, '20', 'Down')
  exchange.tell('move-price', { coin: 'BTC', percent: 2 })
  // Ten seconds more than the five minutes, so both orders are over when the page hears of them.
  // With the price up by 2%, the 10 on "Up" win 9 and the 20 on "Down" are lost.
  await pass(310)
  await page.getByText('You Lost').waitFor()
  await page.getByText('-20.00 USDT').waitFor()
  await press(page, 'Done')
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  await tab(page, 'Orders (10)').tap()
  await page.getByText('History (10)').tap()
  // One dialog was enough for the two, but the history must still hold both results.
  for (const profit of ['+9.00', '-20.00']) await page.getByText(profit, { exact: true }).waitFor()
  await checkAccess(page)

  await tab(page, 'Trade').tap()
  await stake(page, '30', 'Up')
  // Typed and left unsent, so that there is something to clear when the coin changes.
  await field(page, 'Trade amount').pressSequentially('5')
  await page.getByRole('radio', { name: /^ETH/ }).tap()
  assert.equal(await field(page, 'Trade amount').inputValue(), '')
  await tab(page, 'Orders (1)').waitFor()
  // The 30 USDT on BTC settle while ETH is on the screen.
  await pass(310)
  // Compared with the cached orders of BTC, the one that has settled since would look new.
  await page.getByRole('radio', { name: /^BTC/ }).tap()
  await tab(page, 'Orders (11)').waitFor()
  // Gives a late dialog time to come up; counting at once would find none in any case.
  await pass(12)
  assert.equal(await page.getByRole('dialog').count(), 0)
})

test('without durations from the exchange the usual ones are there, and none is chosen', async () => {
  const { page, exchange, address, orders } = await openOptions({ path: '/help' })
  // Has to be set before the options page is opened, which is why the phone starts on another one.
  // A hundred times, so that asking again doesn't bring the real durations back.
  exchange.tell('fault', { path: '/tx/v2/options/durations', code: 0, data: [], times: 100 })
  await page.goto(`${address}/options`)
  await field(page, 'Trade amount').pressSequentially('10')
  await press(page, 'Up')
  await page.getByText('Select a duration').waitFor()
  await page.getByRole('radio', { name: '1m' }).tap()
  await press(page, 'Up')
  await page.getByText('Payout +85% if correct.').waitFor()
  await press(page, 'Confirm')
  await page.getByText('Up order placed').first().waitFor()
  // The minute chosen from the usual durations must go out as 60 seconds. The closing "&" keeps an
  // amount such as 100 from matching.
  assert.match(orders.join(), /seconds=60&amount=10&/)
})

test('a guest sees the market and is asked to log in', async () => {
  const { page } = await openOptions({ signedIn: false })
  await page.getByText('Log in to trade binary options').waitFor()
  await checkAccess(page)
  await button(page, 'Log In').tap()
  await page.waitForURL('**/login')
})
