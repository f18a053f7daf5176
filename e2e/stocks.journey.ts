import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page } from 'playwright-core'
import { checkAccess } from './access.ts'
import { allClosed, button, field, press, tab } from './controls.ts'
import { closeAfterwards, openPhone, type PhoneOptions } from './phone.ts'

closeAfterwards()

async function openStocks(options: PhoneOptions = {}) {
  const phone = await openPhone({ signedIn: true, path: '/stocks', ...options })
  const orders: string[] = []
  phone.page.on('request', (request) => {
    if (/submit|stock-futures/.test(request.url())) orders.push(request.postData() ?? '')
  })
  return { ...phone, orders }
}

async function choose(page: Page, code: string): Promise<void> {
  await button(page, /^Select stock/).tap()
  await field(page, 'Search stocks').pressSequentially(code.slice(1).toLowerCase())
  await page.getByRole('dialog').getByText(code, { exact: true }).tap()
  await button(page, `Select stock: ${code}`).waitFor()
}

test('a stock is found, followed and bet on; the order goes from Active to History', async () => {
  const { page, pass, exchange, orders } = await openStocks()
  exchange.tell('stock-price', { code: 'ORCL', price: 140 })
  await choose(page, 'ORCL')
  await page.locator('iframe[title="NYSE:ORCL price chart"]').waitFor()
  await page
    .getByText(/^1(39|40)\.\d\d$/)
    .first()
    .waitFor()
  await checkAccess(page)

  await field(page, 'Amount').pressSequentially('10')
  await press(page, 'Down')
  await page.getByText('Down ORCL · 10.00 USDT · 30s').waitFor()
  await press(page, 'Confirm')
  await page.getByText('Down order placed').waitFor()
  await page.getByText('Active (1)').waitFor()
  exchange.tell('stock-price', { code: 'ORCL', price: 130 })
  await pass(40)
  await page.getByText('History (1)').tap()
  await page.getByText('+8.50', { exact: true }).waitFor()
  await page.getByText('128.5 USDT').waitFor()
  assert.deepEqual(orders, ['category=1&currencyName=ORCL&type=0&seconds=30&amount=10&code=ORCL&lang=en'])
})

test('without durations from the exchange no stock option is sent; a question goes when its payout changes', async () => {
  const { page, pass, exchange, address, orders } = await openStocks({ path: '/help' })
  exchange.tell('fault', { path: '/tx/v2/options/durations', status: 503, times: 100 })
  await page.goto(`${address}/stocks`)
  await field(page, 'Amount').pressSequentially('10')
  await pass(10)
  await page.getByRole('radio', { name: '3m' }).tap()
  await press(page, 'Up')
  await page.getByText('Trade durations are unavailable right now.').waitFor()
  exchange.faults.clear()
  await pass(20)
  await page.getByRole('radio', { name: '5m' }).waitFor()
  await press(page, 'Up')
  await page.getByText('Up AAPL · 10.00 USDT · 30s').waitFor()
  const data = [{ seconds: 30, profitRatio: 60 }]
  exchange.tell('fault', { path: '/tx/v2/options/durations', code: 0, data })
  await pass(20)
  await allClosed(page)
  assert.deepEqual(orders, [])
})

test('a quarter of the balance, long at market; without a price nothing is sent', async () => {
  const { page, pass, exchange, orders } = await openStocks()
  await tab(page, 'Futures').tap()
  const available = page.getByText(/^Available: [\d,.]+ USDT$/)
  const before = await available.textContent()
  await page.getByRole('radio', { name: '25%' }).tap()
  const notional = await field(page, 'Notional (USDT)').inputValue()
  await checkAccess(page)
  await press(page, 'Open Long AAPL')
  await page.getByText(`Long AAPL · ${notional} USDT @ 10x`).waitFor()
  await page.getByText(/≈ \d+\.\d{4} shares/).waitFor()
  exchange.tell('fault', { path: '/tx/stock-futures/open', held: true })
  await press(page, 'Confirm')
  await field(page, 'Stop loss').fill('100')
  exchange.tell('let-go')
  await page.getByText('Position opened').waitFor()
  // The stop typed after the press stays in its field. The amount is gone, so that nobody opens the same again.
  assert.equal(await field(page, 'Stop loss').inputValue(), '100')
  assert.equal(await field(page, 'Notional (USDT)').inputValue(), '')
  await page.getByText(before!, { exact: true }).waitFor({ state: 'detached' })
  const sent = Object.fromEntries(new URLSearchParams(orders[0]))
  const value = Number(sent.volume) * Number(sent.entrustPrice)
  assert.ok(Math.abs(value - Number(notional)) < 0.01, `${value} of ${notional}`)

  await field(page, 'Notional (USDT)').pressSequentially('1000')
  await press(page, 'Open Long AAPL')
  await page.getByText('Long AAPL · 1000.00 USDT @ 10x').waitFor()
  exchange.tell('stock-price', { code: 'AAPL', price: 0 })
  await pass(6)
  await page.getByText('--').locator('visible=true').first().waitFor()
  await press(page, 'Confirm')
  await page.getByText('Price loading — try again shortly').waitFor()
  assert.equal(orders.length, 1)
})

test('a guest sees quotes and is asked to log in', async () => {
  const { page } = await openStocks({ signedIn: false, store: { 'norvanta.themeMode': 'light' } })
  await page.getByText('Log in to trade stocks').waitFor()
  await checkAccess(page)
})
