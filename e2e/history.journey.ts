/*
 * Three journeys check the wallet history: searching and exporting it, scrolling through a very
 * long older log, and finding a conversion of small balances in it. Where a test has to prepare
 * the exchange, it opens another page first and goes to the history afterwards, so that the list
 * is loaded with the prepared data.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import { checkAccess } from './access.ts'
import { press } from './controls.ts'
import { closeAfterwards, openPhone, type PhoneOptions } from './phone.ts'
import { until } from './waiting.ts'

closeAfterwards()

/**
 * The options are spread last and so win over the defaults. Passing `undefined` as the path gives
 * the history page.
 */
const openHistory = (path = '/wallet/history', options: PhoneOptions = {}) =>
  openPhone({ signedIn: true, path, ...options })

test('somebody looks for a transfer, by search and by wallet, and shares a statement', async () => {
  const { page } = await openHistory(undefined, { store: { 'norvanta.themeMode': 'light' } })
  await page.getByText('Funding → Spot').waitFor()
  await page.getByText('Credited').first().waitFor()
  await checkAccess(page)

  await press(page, 'Detailed search')
  // The search fields open in sight, and not further up, above the list.
  await page.waitForFunction(
    () => document.querySelector('[aria-label="Keyword"]')!.getBoundingClientRect().top > 300,
  )
  await press(page, 'From')
  await page.locator('input[type=date]').fill('2020-01-31')
  await page.getByRole('button', { name: 'From: 2020-01-31' }).waitFor()
  // The calendar opens on today, which can be chosen, too.
  await press(page, 'To')
  // Takes the day the calendar offers. As that changes with each run, only the beginning of the
  // year is checked.
  await page.keyboard.press('Enter')
  await page.getByRole('button', { name: /^To: 20/ }).waitFor()
  await page.getByRole('radio', { name: 'Transfer', exact: true }).tap()
  await page.getByRole('textbox', { name: 'Min amount' }).fill('300')
  // A maximum of 200 below the minimum of 300 must be refused. Emptying the field further down
  // lifts the upper limit and keeps the lower one.
  await page.getByRole('textbox', { name: 'Max amount' }).fill('200')
  await press(page, 'Search')
  await page.getByText('Min amount must not exceed max amount.').waitFor()
  await checkAccess(page)
  await page.getByRole('textbox', { name: 'Max amount' }).fill('')
  // Has to be exact, since "In" is part of many other words.
  await page.getByRole('tab', { name: 'In', exact: true }).tap()
  await press(page, 'Search')
  await page.getByText('1 results').waitFor()
  await page.getByText('Spot → Futures').waitFor()

  // Listens before the press, as the popup could otherwise open unnoticed. That it opens is all
  // that is checked of the export.
  const shared = page.waitForEvent('popup')
  await press(page, 'Export CSV')
  await shared
  await press(page, 'Clear search')
  await page.getByRole('button', { name: /^Wallet:/ }).tap()
  await page.getByRole('radio', { name: 'Earn' }).last().tap()
  await page.getByPlaceholder('Coin').fill('eth')
  await page.getByText('1 results').waitFor()
  await page.getByText('+1.5 ETH').or(page.getByText('1.5 ETH')).first().waitFor()
})

test('5,000 lines of the older log scroll on, with no more of them drawn than are seen', async () => {
  const { page, exchange } = await openHistory('/wallet')
  exchange.tell('past-movements', { rows: 5000 })
  // With the unified history failing this often, the page has to fall back on the older log, whose
  // requests are counted below.
  exchange.tell('fault', { path: '/uc/wallet-history/unified', code: 500, message: 'Busy', times: 100 })
  await page.goto(new URL('/wallet/history', page.url()).href)
  await page.getByText('Deposits & Withdrawals').waitFor()
  await page.getByText('Futures Profit').first().waitFor()
  // Counts every element in the document, as a measure of how much is drawn.
  const drawn = () => page.evaluate(() => document.querySelectorAll('*').length)
  const before = await drawn()
  let pages = 0
  // Counts from here on only, so the pages that filled the first screen are normally not among the
  // 30.
  page.on('response', (answer) => void (pages += answer.url().includes('/uc/wallet-log/page') ? 1 : 0))
  // The wheel acts on what lies under the pointer, so the pointer has to be over the list.
  await page.mouse.move(200, 700)
  await until(async () => {
    await page.mouse.wheel(0, 2000)
    return pages >= 30
  })
  // The count may vary with the rows in sight, hence the room up to double. Keeping the rows of 30
  // more pages would be expected to exceed it.
  assert.ok((await drawn()) < before * 2, 'rows out of sight stay drawn')
})

test('one coin is left out, the rest of the dust becomes USDT and stands in the history', async () => {
  const { page } = await openHistory('/wallet/dust')
  await page.getByRole('checkbox', { name: /DOGE/ }).tap()
  await checkAccess(page)
  await press(page, 'Convert')
  // The coin tapped above is no longer selected, so it counts neither as converted nor as skipped.
  await page.getByText('Converted 3, skipped 0').waitFor()
  await page.getByText(/^3.41 ADA/).waitFor()
  await checkAccess(page)
  await page.goto(new URL('/wallet/history', page.url()).href)
  await page.getByText('Dust Convert').waitFor()
})
