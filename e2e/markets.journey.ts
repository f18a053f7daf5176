/*
 * Looks at the home screen, the list of markets and the page of a single market, partly as a guest
 * and partly signed in. What a user sets there, such as a dismissed checklist or a star, is
 * checked again after a reload, which shows that it was kept. Prices move by themselves, so the
 * journeys look for patterns and order, not for fixed figures. Only values they set themselves,
 * such as a take-profit, are expected exactly.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import { checkAccess } from './access.ts'
import { closeAfterwards, openPhone } from './phone.ts'
import { until } from './waiting.ts'

closeAfterwards()

const light = { 'norvanta.themeMode': 'light' }

test('home: the checklist is gone for good, and a coin opens its market', async () => {
  const phone = await openPhone({ signedIn: true })
  const { page, exchange } = phone
  await page.getByRole('link', { name: 'Notifications' }).getByText('3').waitFor()
  const checklist = page.getByRole('button', { name: /^Set up your account/ })
  await checklist.tap()
  await page.getByRole('link', { name: /Secure with 2FA/ }).waitFor()
  await checkAccess(page)
  await page.getByRole('button', { name: 'Dismiss' }).tap()
  await checklist.waitFor({ state: 'detached' })

  exchange.tell('unread', { count: 120 })
  await page.reload()
  // 120 unread messages are cut to 99+, while the 3 at the start were shown as they are.
  await page.getByRole('link', { name: 'Notifications' }).getByText('99+').waitFor()
  // Counting does not wait. The badge above shows that the page is back, so zero means that the
  // checklist stayed away.
  assert.equal(await checklist.count(), 0)

  await page.getByRole('radio', { name: 'Losers' }).tap()
  await page.getByRole('link', { name: /^BTC/ }).first().tap()
  await page.getByRole('heading', { name: 'BTC/USDT' }).waitFor()
})

test('home: a guest is welcomed, with live prices and the best traders', async () => {
  const phone = await openPhone({ store: light })
  const { page } = phone
  await page.getByRole('heading', { name: /The trusted home/ }).waitFor()
  await page.getByRole('link', { name: /^SOL\/USDT Vol/ }).waitFor()
  await page.getByRole('link', { name: /Marta Lindqvist ✓/ }).waitFor()
  await checkAccess(page)
  await page.getByRole('button', { name: 'Create free account' }).tap()
  await page.waitForURL('**/register')
})

test('markets: searched, sorted by change, and a star that is still there after a restart', async () => {
  const phone = await openPhone({ path: '/markets', store: light })
  const { page } = phone
  const pairs = page.getByRole('button', { name: /^[A-Z0-9]+\/USD[TC]/ })
  await pairs.first().waitFor()
  await checkAccess(page)

  await page.getByRole('radio', { name: 'Gainers' }).tap()
  const isSorted = () =>
    page.waitForFunction(() => {
      const shown = [...document.querySelectorAll('[role=button]')].flatMap((row) => {
        // Takes +3.25 from a row whose text ends in +3.25%. The percent sign is required but not
        // taken along, so that Number can read the rest.
        const change = /[+-]\d+\.\d\d(?=%$)/.exec(row.textContent ?? '')
        const { top } = row.getBoundingClientRect()
        // Rows out of sight are only put in place when they come into view.
        return change && top < innerHeight ? [{ change: Number(change[0]), top }] : []
      })
      // The rows are put in the order in which they are seen, from top to bottom, as their order
      // in the document may differ.
      const changes = shown.sort((one, other) => one.top - other.top).map(({ change }) => change)
      // More than five rows are required, or an empty or half-filled list would count as sorted.
      // Equal neighbours are fine: 4.10, 2.35, 2.35 passes.
      return changes.length > 5 && changes.every((change, at) => at === 0 || change <= changes[at - 1]!)
    })
  await isSorted()

  const search = page.getByPlaceholder('Search coins')
  // Spaces around the word and small letters must not keep the coin from being found.
  await search.fill(' btc ')
  await page.getByRole('button', { name: /^BTC\/USDC/ }).waitFor()
  await page.getByRole('button', { name: /^ETH\/USDT/ }).waitFor({ state: 'detached' })
  await page.getByRole('button', { name: 'Toggle favorite: BTC/USDC' }).tap()
  await search.fill('no such coin')
  await page.getByText('No matching pairs').waitFor()

  await page.reload()
  await page.getByRole('radio', { name: '★ Favorites' }).tap()
  // One star was set, so one pair may remain. The list can take a moment to shrink, hence the
  // repeated count.
  await until(async () => (await pairs.count()) === 1)
  await page.getByRole('button', { name: /^BTC\/USDC/ }).waitFor()
  await page.getByRole('button', { name: 'Toggle favorite: BTC/USDC' }).tap()
  await page.getByText('No favorites yet').waitFor()
})

test('one market: a new take-profit from the chart, then on to its order form', async () => {
  const phone = await openPhone({ path: '/market/BTCUSDT', signedIn: true })
  const { page } = phone
  await page.getByText('24h Turnover (USDT)').waitFor()
  // The chart is a document of its own inside a frame, so its buttons are found through the frame
  // and the form for the price through the page.
  const chart = page.locator('iframe[title="BTC/USDT price chart"]').contentFrame()
  await chart.getByRole('button', { name: /^PNL/ }).tap()
  const takeProfit = page.getByRole('textbox', { name: 'Take Profit' })
  // Zero must be refused and the form must stay open, as the next price goes into the same field.
  await takeProfit.fill('0')
  await checkAccess(page)
  await page.getByRole('button', { name: 'Save' }).tap()
  await page.getByText('Enter a valid price').waitFor()
  // The comma is taken as a separator of thousands: 64,999.5 comes back on the chart as 64999.5.
  await takeProfit.fill('64,999.5')
  await page.getByRole('button', { name: 'Save' }).tap()
  await takeProfit.waitFor({ state: 'detached' })
  await chart
    .getByRole('button', { name: /^TP.*64999\.5/ })
    .first()
    .waitFor()
  await checkAccess(page)

  // A pair with another coin and another currency shows that Trade hands on the market that is
  // open, not BTC/USDT.
  await page.goto(`${phone.address}/market/ETHUSDC`)
  await page.getByRole('button', { name: 'Trade' }).tap()
  await page.getByRole('button', { name: 'Buy ETH' }).waitFor()
  await page.getByRole('button', { name: /^ETH\/USDC/ }).waitFor()
})
