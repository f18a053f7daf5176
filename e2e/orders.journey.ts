/*
 * Checks the pages of orders: a long list of open spot orders that is scrolled and cancelled from,
 * and the history of the other markets. `placeOrders` puts the orders straight into the exchange,
 * past the page, which has to notice them by itself. Their prices serve as names, since 30,001.00
 * is the first order and 30,087.00 the last of 87.
 */
import Big from 'big.js'
import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page } from 'playwright-core'
import type { Exchange } from '../exchange/exchange.ts'
import { checkAccess } from './access.ts'
import { tab } from './controls.ts'
import { closeAfterwards, openPhone, type PhoneOptions } from './phone.ts'
import { scrollTo } from './waiting.ts'

closeAfterwards()

const openOrders = (path: string, options: PhoneOptions = {}) =>
  openPhone({ signedIn: true, path, ...options })

/** Orders to buy far below the price: nobody fills them. The last one is the dearest. */
function placeOrders(exchange: Exchange, count: number): void {
  // Counting from 1 gives each order a price of its own, from 30,001 up to 30,000 plus `count`.
  // The tests find an order by that price, so it must stay unique.
  for (let index = 1; index <= count; index++)
    exchange.spot.place({
      person: exchange.demo,
      pair: 'BTC/USDT',
      side: 'buy',
      type: 'limit',
      timeInForce: 'GTC',
      amount: new Big('0.001'),
      price: new Big(30_000 + index),
    })
}
/**
 * The same text can also stand in hidden parts of the page. Keeping the visible matches and taking
 * the first avoids an error over several matches.
 */
const shown = (page: Page, text: string | RegExp) => page.getByText(text).locator('visible=true').first()

test('somebody with 87 open orders finds and cancels the first of them', async () => {
  const { page, exchange } = await openOrders('/orders')
  // The empty list must be on the screen before the orders are placed. What appears afterwards has
  // then come without a reload.
  await page.getByText('No open spot orders').waitFor()
  await checkAccess(page)
  placeOrders(exchange, 87)
  await page.getByText('30,087.00').waitFor()
  await scrollTo(page.getByText('30,001.00'), 700)
  await checkAccess(page)
  // The first order placed is at the very end of the list, so its button is the last. The price in
  // the question confirms that the right one was hit.
  await page.getByRole('button', { name: 'Cancel BTC/USDT' }).last().tap()
  await page.getByText('Cancel this BTC/USDT BUY order? Price: 30,001.00').waitFor()
  await page.getByRole('button', { name: 'Cancel order' }).tap()
  await page.getByText('30,001.00', { exact: true }).waitFor({ state: 'detached' })
  assert.equal(exchange.spot.orders.filter(({ status }) => status === 'open').length, 86)

  await page.goto(new URL('/trade', page.url()).href)
  await page.getByRole('tab', { name: 'Open Orders 86' }).waitFor()
  // Prices from 30,002 to 30,087 are left and the pattern fits them all, but the trade page lists
  // just 10 of the 86. `count` doesn't wait, hence the wait for the tab before it.
  assert.equal(await page.getByText(/^30,0\d\d\.00$/).count(), 10)
  await page.getByRole('link', { name: 'View all orders' }).tap()
  await page.waitForURL(/\/orders\?tab=spot&scope=open$/)
})

test('every market has its orders, and they lead on', async () => {
  const { page } = await openOrders('/orders?tab=futures&scope=history', {
    store: { 'norvanta.themeMode': 'light' },
  })
  await shown(page, 'View close history ▾').tap()
  await page.getByText('Close history', { exact: true }).waitFor()
  await shown(page, 'Full').waitFor()
  await checkAccess(page)
  await tab(page, 'Margin').tap()
  await shown(page, 'Cross').waitFor()
  await tab(page, 'Forex').tap()
  await shown(page, 'USDJPY').waitFor()
  await tab(page, 'Options').tap()
  await shown(page, 'PUT').waitFor()
  await tab(page, 'Stocks').tap()
  await shown(page, 'AAPL').waitFor()
  await tab(page, 'Convert').tap()
  // The address asked for the history of futures, and the scope outlasts the change of tabs: even
  // the market without entries speaks of its history.
  await page.getByText('No convert history').waitFor()
  await tab(page, 'P2P').tap()
  await page.getByText('Kite & Sons').waitFor()
  await checkAccess(page)
  await page.getByRole('link', { name: /^BTC/ }).tap()
  await page.waitForURL(/\/p2p\/order\/P2P-20301$/)
})
