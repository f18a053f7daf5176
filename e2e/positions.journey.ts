import Big from 'big.js'
import assert from 'node:assert/strict'
import { test } from 'node:test'
import { checkAccess } from './access.ts'
import { allClosed, answer, front, press, tab } from './controls.ts'
import { closeAfterwards, openPhone, type Phone, type PhoneOptions } from './phone.ts'

closeAfterwards()

const openFutures = (options: PhoneOptions = {}) =>
  openPhone({ signedIn: true, path: '/futures', ...options })

/** Opens one more position, isolated, as the order form does. */
function open(phone: Phone, symbol: string, volume: string): void {
  const { futures, demo } = phone.exchange
  const contract = futures.contracts.find((one) => one.symbol === symbol)!
  futures.place({
    person: demo,
    contract,
    direction: 0,
    type: 'market',
    isolated: true,
    leverage: 10,
    volume: new Big(volume),
  })
}

test('a quarter of a position is closed, then the rest, and the history has both', async () => {
  const { page } = await openFutures()
  await press(page, 'Close BTC/USDT')
  await front(page).getByText('0.25 BTC').waitFor()
  await checkAccess(page)
  await answer(page, '25%')
  await press(page, 'Close Position BTC/USDT')
  await page.getByText('Close Long 0.0625 BTC/USDT at market price?').waitFor()
  await answer(page, 'Close')
  await allClosed(page)

  await press(page, 'Close BTC/USDT')
  await front(page).getByText('0.1875 BTC').waitFor()
  await press(page, 'Close Position BTC/USDT')
  await answer(page, 'Close')
  await page.getByText('No open positions').waitFor()
  await tab(page, 'History').tap()
  await page.getByText('0.0625', { exact: true }).waitFor()
  await checkAccess(page)
})

test('margin added to a position moves its liquidation price away, and comes back', async () => {
  const phone = await openFutures()
  const { page } = phone
  open(phone, 'ETH/USDT', '0.4')
  const liquidation = async () => {
    const cell = page.getByRole('button', { name: 'Liq. price', exact: true }).locator('..')
    return Number((await cell.innerText()).replace(/[^\d.]/g, '').replace(/^\./, ''))
  }
  await page.getByRole('button', { name: 'Add ETH/USDT' }).waitFor()
  const before = await liquidation()
  await press(page, 'Add ETH/USDT')
  await front(page).getByRole('textbox', { name: 'Amount' }).fill('100')
  await checkAccess(page)
  await front(page).getByRole('button', { name: 'Add', exact: true }).tap()
  await page.getByText('Margin added successfully').waitFor()
  await press(page, 'OK')
  await front(page).getByText('Added margin').waitFor()
  assert.ok((await liquidation()) < before - 100)

  await page.getByRole('radio', { name: 'Reduce' }).tap()
  await press(page, 'MAX')
  await front(page).getByRole('button', { name: 'Reduce', exact: true }).tap()
  await page.getByText('Margin reduced successfully').waitFor()
  await press(page, 'OK')
  await front(page).getByText('Added margin').waitFor({ state: 'detached' })
  assert.equal(await liquidation(), before)
})

test('a long becomes a short of the same size, with one question', async () => {
  const { page } = await openFutures()
  await press(page, 'Reverse BTC/USDT')
  await page
    .getByText(
      'Market close current Long position and open opposite Short position with 0.25 at market price?',
    )
    .waitFor()
  await checkAccess(page)
  const sent: string[] = []
  page.on('request', (request) => request.url().endsWith('/tx/futures/reverse') && sent.push(request.url()))
  await page.getByRole('button', { name: 'Confirm Reverse' }).dblclick()
  await page.getByText('Position reversed').waitFor()
  await allClosed(page)
  assert.equal(sent.length, 1)
  await page.getByText('Short', { exact: true }).waitFor()
  await press(page, 'Close BTC/USDT')
  await front(page).getByText('0.25 BTC').waitFor()
})

test('everything is closed but the position that refuses', async () => {
  const phone = await openFutures()
  const { page, exchange } = phone
  open(phone, 'ETH/USDT', '0.4')
  open(phone, 'BTCUSD', '7')
  await tab(page, 'Positions (3)').waitFor()
  exchange.tell('fault', {
    path: '/tx/futures-close/close-position',
    code: 500,
    message: 'BTC/USDT is halted.',
  })
  await press(page, 'Close all')
  await answer(page, 'Close All')
  await page.getByText('BTC/USDT is halted.').waitFor()
  await page.getByText('Market close all 1 open position(s)?').waitFor()
  await answer(page, 'Cancel')
  await tab(page, 'Positions (1)').waitFor()
  await page.getByRole('button', { name: 'Close BTC/USDT' }).waitFor()
})

test('levels of a position stand on the chart, and open from there', async () => {
  const { page } = await openFutures()
  await press(page, 'TP/SL BTC/USDT')
  // Only one of the two orders behind the position has levels yet.
  await page.getByText('0.15 / 0.25 BTC').first().waitFor()
  await page.getByPlaceholder('Take Profit').fill('64900')
  await page.getByText(/Estimated Profit: \+162\.50 USDT/).waitFor()
  await page.getByPlaceholder('Stop Loss').fill('')
  await checkAccess(page)
  await press(page, 'Save')
  await allClosed(page)
  await page.getByRole('button', { name: 'Chart', exact: true }).tap()
  const chart = page.locator('iframe[title="BTC/USDT price chart"]').contentFrame()
  await chart.getByText('SL', { exact: true }).waitFor({ state: 'detached' })
  await chart.getByText('TP', { exact: true }).last().click()
  assert.equal(await page.getByPlaceholder('Take Profit').inputValue(), '64900')
})

test('a result is shared as the picture on the screen, without the name', async () => {
  const { page } = await openFutures()
  await press(page, 'Share PnL')
  await page.getByText('de***@norvanta.example').waitFor()
  await checkAccess(page)
  // A slip of the finger beside the sheet doesn't close it.
  await page.touchscreen.tap(200, 8)
  await page.getByRole('checkbox', { name: 'User Info' }).tap()
  await page.getByText('de***@norvanta.example').waitFor({ state: 'detached' })
  const opened = page.waitForEvent('popup')
  await press(page, 'Telegram')
  const picture = (await opened).locator('img')
  const width = await picture.evaluate((image: HTMLImageElement) => image.naturalWidth)
  assert.equal(width, 720)
})

test('the report counts by window and coin, and leads to what was liquidated', async () => {
  const { page } = await openFutures({ path: '/futures-report' })
  await page.getByText('12 closes').waitFor()
  await checkAccess(page)
  await tab(page, 'BTC').tap()
  await page.getByText('3 closes').waitFor()
  await tab(page, '7D').tap()
  await page.getByText('1 closes').waitFor()
  await tab(page, /^USDT$/).tap()
  await page.getByText('1 liquidated').waitFor()
  await tab(page, '30D').tap()
  await page.getByRole('link', { name: '2 liquidated' }).tap()
  await page.waitForURL(/\/orders\?tab=futures&scope=history&liquidated=1$/)
  await page.getByText('Liquidated', { exact: true }).first().waitFor()
  assert.equal(await page.getByText(/^View close history/).count(), 2)
})
