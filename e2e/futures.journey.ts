/*
 * Trades futures from the opening of a position to its liquidation, with prices moved by the
 * exchange. `openFutures` gives most journeys an empty account and a list of the opening orders
 * the page has sent, which is compared with what the screen says. The last journey takes the live
 * stream away and spoils an answer, and still expects one order and current prices. Expected
 * amounts are mostly patterns, since the starting price is not exact to the cent.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page } from 'playwright-core'
import { checkAccess } from './access.ts'
import { field, press, tab } from './controls.ts'
import { closeAfterwards, openPhone, type PhoneOptions } from './phone.ts'

closeAfterwards()

/** The tab of somebody who holds nothing yet. */
async function openFutures(options: PhoneOptions = {}) {
  const phone = await openPhone({ signedIn: true, path: '/wallet', ...options })
  // Clears the account while the wallet is still open, so the futures tab does not load positions
  // that are about to vanish.
  phone.exchange.tell('futures-clear')
  const { page } = phone
  const sent: URLSearchParams[] = []
  // Parses each opening order as a form. Previews and closing orders go elsewhere and are not
  // counted.
  page.on('request', (request) => {
    if (request.url().endsWith('/tx/futures-order/open')) sent.push(new URLSearchParams(request.postData()!))
  })
  await page.getByRole('tab', { name: 'Futures' }).last().tap()
  await page.getByText('3,600.25 USDT').waitFor()
  return { ...phone, sent }
}

async function setLeverage(page: Page, leverage: string): Promise<void> {
  await press(page, /^Adjust leverage/)
  await field(page, 'Leverage').fill(leverage)
  await press(page, 'Confirm')
  // The new value on the button shows that the change has been taken over; going on earlier could
  // send an order with the old leverage.
  await page.getByRole('button', { name: `Adjust leverage: ${leverage}X` }).waitFor()
}

async function chooseType(page: Page, name: RegExp): Promise<void> {
  await press(page, /^Order type/)
  await page.getByRole('radio', { name }).tap()
}

test('a long is opened, and its profit follows the market', async () => {
  const { page, exchange, sent } = await openFutures()
  await field(page, 'Amount').pressSequentially('0.05')
  // The money put up: 0.05 BTC at about 64,500 is 3,225, and a tenth of it is about 322.
  await page
    .getByText(/^32\d\.\d\d USDT$/)
    .first()
    .waitFor()
  await checkAccess(page)
  await press(page, 'Open Long')
  await tab(page, 'Positions (1)').waitFor()
  assert.equal(await field(page, 'Amount').inputValue(), '')
  assert.deepEqual(
    sent.map((order) => [order.get('direction'), order.get('leverage'), order.get('volume')]),
    [['0', '10', '0.05']],
  )
  exchange.tell('move-price', { coin: 'BTC', percent: 4 })
  // A rise of 4 % at ten times the money is about 40 % of what was put up, or some 129 USDT.
  await page.getByText(/^\+1\d\d\.\d\d \(\+[34]\d\.\d\d%\)$/).waitFor()
  // Counted from the raised price, 1.04 × 0.85 = 0.884, which is 11.6 % below the entry. That is
  // more than the tenth put up, so the position ends by itself.
  exchange.tell('move-price', { coin: 'BTC', percent: -15 })
  await page.getByText('No open positions').waitFor()
  await tab(page, 'History').tap()
  await page.getByText('Liquidated').waitFor()
})

test('on a narrow phone no button moves when the estimated entry price comes', async () => {
  const phone = await openPhone({ signedIn: true, path: '/help', size: { width: 360, height: 740 } })
  const { page, exchange, address } = phone
  // The estimate is held back before the page opens, so the layout can be measured without it.
  exchange.tell('fault', { path: '/tx/futures-order/preview', held: true })
  await page.goto(`${address}/futures`)
  const top = async (name: RegExp) => (await page.getByRole('button', { name }).boundingBox())!.y
  // Measures one button against the other, so scrolling or a shift of both together does not count
  // as movement.
  const distance = async () => (await top(/^Open Long/)) - (await top(/^Est. entry/))
  await page
    .getByText(/^0\.\d+ BTC$/)
    .first()
    .waitFor()
  const before = await distance()
  exchange.tell('let-go')
  await page.getByText(/^≈ /).waitFor()
  assert.equal(await distance(), before)
})

test('fifty times the money is asked about, with the price that ends it', async () => {
  const { page, sent } = await openFutures()
  await setLeverage(page, '50')
  await page
    .getByText(/^High leverage — a small move/)
    .first()
    .waitFor()
  await press(page, '25%')
  await press(page, 'Open Short')
  const question = await page.getByText(/^Short 0\.\d+ BTC at 50x/).textContent()
  const [, price] = /liquidation price: ([\d,.]+)$/.exec(question!)!
  const entry = Number((await page.getByText(/^≈ 6\d,\d{3}\.\d\d$/).textContent())!.replace(/[^\d.]/g, ''))
  // How far the liquidation price lies above the entry, as a fraction. With an entry of 64,500 and
  // a price of 65,500 it is about 0.0155. At fifty times, a move of 0.02 uses up the whole stake,
  // so the end has to come before that.
  const distance = Number(price!.replaceAll(',', '')) / entry - 1
  assert.ok(distance > 0.01 && distance < 0.02, `liquidated ${distance} above the entry`)
  await press(page, 'Cancel')
  await page.getByText('High-Leverage Order').waitFor({ state: 'hidden' })
  // Asking and cancelling has sent nothing; the same order goes out only after `Confirm`.
  assert.deepEqual(sent, [])
  await press(page, 'Open Short')
  await press(page, 'Confirm')
  await tab(page, 'Positions (1)').waitFor()
  assert.equal(sent.length, 1)
  await tab(page, 'Close').tap()
  await field(page, 'Amount').fill('0.001')
  await press(page, 'Close Short')
  await page.getByText('Close Short 0.001 BTC/USDT at market price?').waitFor()
})

test('levels on the wrong side are refused in words, hidden ones are not sent, and an order is cancelled', async () => {
  const { page, sent } = await openFutures()
  await chooseType(page, /^Limit/)
  await field(page, 'Price').fill('60000')
  await field(page, 'Amount').fill('0.02')
  await page.getByRole('checkbox', { name: 'TP/SL' }).tap()
  await field(page, 'Take Profit').fill('70000')
  // For a long at 60,000 a stop at 61,000 is on the wrong side.
  await field(page, 'Stop Loss').fill('61000')
  await press(page, 'Open Long')
  await page.getByText(/^Stop-loss must be below the entry price/).waitFor()
  // Unticking hides both levels but does not ask for them to be emptied, so the order must leave
  // them out by itself.
  await page.getByRole('checkbox', { name: 'TP/SL' }).tap()
  await press(page, 'Open Long')
  await tab(page, 'Open Orders (1)').waitFor()
  await page.getByText('Order placed').first().waitFor()
  // Null only if neither level was sent; even an empty value would fail.
  assert.equal(sent[0]!.get('stopLossPrice') ?? sent[0]!.get('targetProfitPrice'), null)

  // The amount is typed again because a placed order empties it; the price is not, and the limit
  // order still goes through.
  await field(page, 'Amount').fill('0.02')
  await page.getByRole('checkbox', { name: 'TP/SL' }).tap()
  await field(page, 'Take Profit').fill('70000')
  await field(page, 'Stop Loss').fill('59000')
  await press(page, 'Open Long')
  await tab(page, 'Open Orders (2)').waitFor()
  assert.deepEqual([sent[1]!.get('targetProfitPrice'), sent[1]!.get('stopLossPrice')], ['70000', '59000'])
  // Two orders for three presses: the refused one did not leave the phone.
  assert.equal(sent.length, 2)
  await tab(page, 'Open Orders (2)').tap()
  await press(page, 'Cancel BTC/USDT')
  await press(page, 'Cancel Order')
  await tab(page, 'Open Orders (1)').waitFor()
})

test('coin-margined contracts are bought whole, and paid in their coin', async () => {
  const { page, sent } = await openFutures()
  await field(page, 'Amount').fill('100')
  await tab(page, 'Coin-M').tap()
  await page.getByRole('heading', { name: /BTCUSD/ }).waitFor()
  await page.getByText('1 cont = 100 USD').waitFor()
  // The 100 typed as an amount of coins must not turn into 100 contracts.
  assert.equal(await field(page, 'Contracts').inputValue(), '')
  await field(page, 'Contracts').fill('7')
  await page.getByText('7 × $100 = $700').waitFor()
  // 700 USD at about 64,500 is 0.01085 BTC, and a tenth of that is put up: 0.001085.
  await page
    .getByText(/^0\.0010\d* BTC$/)
    .first()
    .waitFor()
  await checkAccess(page)
  await press(page, 'Open Short')
  await tab(page, 'Positions (1)').waitFor()
  assert.deepEqual([sent[0]!.get('volume'), sent[0]!.get('currency_name')], ['7', 'BTC'])
  await page.getByText('7 Cont', { exact: true }).waitFor()
  await page
    .getByText(/^0\.0489\d* BTC$/)
    .first()
    .waitFor()
})

test('another contract begins with its own price, and with nothing else', async () => {
  const { page } = await openFutures({ size: { width: 360, height: 740 } })
  await chooseType(page, /^Stop/)
  await field(page, 'Trigger price').fill('70000')
  await field(page, 'Amount').fill('0.3')
  await press(page, /^BTC\/USDT/)
  const picker = page.getByRole('dialog', { name: 'Select Market' })
  await picker.getByRole('radio', { name: 'Gainers' }).tap()
  await picker.getByRole('textbox').fill('eth')
  await picker.getByRole('button', { name: /^ETH\/USDT/ }).tap()
  await page.getByRole('heading', { name: /^ETH\/USDT/ }).waitFor()
  assert.deepEqual(
    [await field(page, 'Trigger price').inputValue(), await field(page, 'Amount').inputValue()],
    ['', ''],
  )
  await chooseType(page, /^Limit/)
  // The price begins with 3 and has four digits, so it is that of ETH and not one kept from BTC.
  assert.match(await field(page, 'Price').inputValue(), /^3\d{3}(\.\d+)?$/)
})

test('the stream dies, and polling carries on: no price runs back, and one order stays one', async () => {
  const { page, exchange, sent } = await openFutures()
  await field(page, 'Amount').fill('0.01')
  // The switch goes off before the connection is cut, so the page cannot simply connect again.
  exchange.tell('stream-switch', { enabled: false })
  exchange.tell('stream-cut')
  exchange.tell('fault', { path: '/tx/futures-order/open', lose: 'answer' })
  await press(page, 'Open Long')
  await page
    .getByText(/may have gone through/)
    .first()
    .waitFor()
  // With the stream off and the answer lost, the position can only come from asking the exchange
  // again.
  await tab(page, 'Positions (1)').waitFor()
  exchange.tell('move-price', { coin: 'BTC', price: 80_000 })
  // Only the position still tells of the old price.
  const oldPrices = page.getByText(/^64,\d{3}\.\d\d$/).filter({ visible: true })
  // `nth(1)` is the second match, so this waits until at most one old price is left.
  await oldPrices.nth(1).waitFor({ state: 'detached' })
  exchange.tell('stream-old-frames')
  exchange.tell('stream-switch', { enabled: true, groups: { futures: true, marks: true } })
  // 0.01 BTC times the rise from about 64,500 to 80,000 is 155 USDT.
  await page.getByText(/^\+15\d\.\d\d \(/).waitFor()
  // The old frames were sent before the stream returned; had they been believed, the old price
  // would be on view in more than one place.
  assert.equal(await oldPrices.count(), 1)
  assert.equal(sent.length, 1)
})
