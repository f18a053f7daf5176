/*
 * Checks the trading screen against the prices of the exchange behind it, first by ordering from a
 * grouped book, then by sending the app out of sight and back. For the second journey, turn
 * imitates the system's signal and noteSockets records what the app sends. The recording must
 * begin before the trading screen opens, because sockets opened earlier are not seen.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page, WebSocket } from 'playwright-core'
import { closeAfterwards, openPhone } from './phone.ts'
import { until } from './waiting.ts'

closeAfterwards()

void test('somebody groups the order book and orders at one of its prices', async () => {
  const phone = await openPhone({ signedIn: true, path: '/trade' })
  const { page, exchange } = phone
  const grouping = page.getByRole('button', { name: 'Price grouping' })
  await page
    .getByRole('button', { name: /^\d\d,\d{3}\.\d\d/ })
    .nth(16)
    .waitFor()
  // Each tap moves one step on, and 10 is followed by 0.01. Seven taps go once round and end at
  // 10, which the next step needs.
  for (const step of ['0.1', '1', '10', '0.01', '0.1', '1', '10']) {
    await grouping.tap()
    await grouping.getByText(`${step} ▾`, { exact: true }).waitFor()
  }
  // With groups of 10 a level reads like 64,120 followed by its amount. A price with decimals is
  // passed over, because a point and not a digit follows its zero.
  await page
    .getByRole('button', { name: /^\d\d,\d\d0 ?\d/ })
    .first()
    .tap()
  const price = Number(await page.getByRole('textbox', { name: 'Price' }).inputValue())
  assert.equal(price % 10, 0)
  assert.ok(Math.abs(price / exchange.prices.of('BTC') - 1) < 0.01)
})

/** What the system tells an app that goes out of sight or comes back. */
const turn = (page: Page, visibility: 'hidden' | 'visible') =>
  page.evaluate((state) => {
    // An own property covers the browser's read-only one. It must be configurable, or the second
    // call, which sets another value, would throw.
    Object.defineProperty(document, 'visibilityState', { configurable: true, value: state })
    document.dispatchEvent(new Event('visibilitychange'))
  }, visibility)

/** The general sockets that the app opens from now on, and what it says on each. */
function noteSockets(page: Page) {
  const sockets: { socket: WebSocket; said: Record<string, unknown>[] }[] = []
  page.on('websocket', (socket) => {
    if (new URL(socket.url()).pathname !== '/') return
    const said: Record<string, unknown>[] = []
    socket.on('framesent', ({ payload }) => said.push(JSON.parse(String(payload)) as never))
    sockets.push({ socket, said })
  })
  return sockets
}

void test('after a minute away everything is live again, and no old price is left', async () => {
  // /help opens no socket, so the first one noted below is the trading screen's.
  const phone = await openPhone({ signedIn: true, path: '/help' })
  const { page, exchange } = phone
  const sockets = noteSockets(page)
  await page.goto(`${phone.address}/trade`)
  /** The last price and eight levels of either side. */
  const prices = page.getByRole('button', { name: /^\d\d,\d{3}\.\d\d/ })
  await prices.nth(16).waitFor()

  // The wait is set up before the page is hidden, since a close that came earlier would be missed.
  const closed = sockets[0]!.socket.waitForEvent('close')
  await turn(page, 'hidden')
  await closed
  const price = exchange.prices.of('BTC')
  // The price moves by at least 2%, so a figure from before cannot pass as new: 60,000 against
  // 61,200 is 1.96% off, and isOld allows 0.5%.
  while (Math.abs(exchange.prices.of('BTC') / price - 1) < 0.02) exchange.prices.drift()
  await phone.pass(60)

  await turn(page, 'visible')
  const isOld = (text: string) => {
    const shown = Number(/^[\d,]+\.\d\d/.exec(text)![0].replace(',', ''))
    return Math.abs(shown / exchange.prices.of('BTC') - 1) > 0.005
  }
  await until(async () => !(await prices.allTextContents()).some(isOld))

  const [before, now] = sockets.map(({ said }) => ({
    first: said[0],
    channels: said.findLast(({ type }) => type === 'subscribe')?.channels,
  }))
  assert.equal(now!.first!.type, 'auth')
  // The new connection must open with the same message as the first and end up with the same
  // channels, in the same order.
  assert.deepEqual(now, before)
})
