/*
 * Looks for things by typing: features and pairs in the general search, and a pair for a price
 * alert. Both journeys spell their words differently from what the page shows and expect the match
 * all the same. The alert is then created, counted and deleted, which leaves the list empty.
 */
import { test } from 'node:test'
import { checkAccess } from './access.ts'
import { closeAfterwards, openPhone } from './phone.ts'

closeAfterwards()

test('somebody searches for features and for pairs', async () => {
  const phone = await openPhone({ signedIn: true })
  const { page } = phone
  await page.getByRole('link', { name: 'Search markets & features' }).tap()
  const search = page.getByPlaceholder('Search markets & features')
  // A leading space and capitals must not matter. None of the three names expected below contains
  // "lev", so more than the visible name is searched.
  await search.fill(' LEV')
  // The wanted links could also be on view before filtering, so a link that does not match has to
  // vanish first.
  await page.getByRole('link', { name: 'Deposit' }).waitFor({ state: 'detached' })
  for (const feature of ['Margin', 'Futures', 'VIP'])
    await page.getByRole('link', { name: feature, exact: true }).waitFor()
  await search.fill('eth')
  await page.getByRole('link', { name: /^ETH\/USDT/ }).waitFor()
  await checkAccess(page)
  await search.fill('no such thing')
  await page.getByText('No data').waitFor()
  await search.fill('eth')
  await page.getByRole('link', { name: /^ETH\/USDT/ }).tap()
  await page.waitForURL(/\/market\/ETH/)
})

test('somebody wants to know when bitcoin has risen by 5 %, and then no more', async () => {
  const light = { 'norvanta.themeMode': 'light' }
  const phone = await openPhone({ signedIn: true, path: '/price-alerts', store: light })
  const { page } = phone
  // Pressed with no symbol chosen, to see the form explain what is lacking.
  await page.getByRole('button', { name: 'Create alert' }).tap()
  await page.getByText('Enter a symbol, e.g. BTCUSDT.').waitFor()
  await page.getByRole('button', { name: /^Symbol/ }).tap()
  await page.getByPlaceholder('Search pairs').fill('btc-usdt')
  await page.getByRole('button', { name: /^BTC\/USDT/ }).waitFor()
  await checkAccess(page)
  await page.getByRole('button', { name: /^BTC\/USDT/ }).tap()
  await page.getByRole('tab', { name: 'Percent' }).tap()
  await page.getByPlaceholder('5', { exact: true }).fill('5')
  await checkAccess(page)
  await page.getByRole('button', { name: 'Create alert' }).tap()
  await page.getByText('Alert set.').waitFor()
  await page.getByRole('tab', { name: 'Your alerts (1)' }).tap()
  await page.getByText('Armed (1)').waitFor()
  // The starting price varies and is left open; the kind, market and percentage are fixed.
  await page.getByText(/^Above .* · spot · \+5% from /).waitFor()
  await checkAccess(page)
  await page.getByRole('button', { name: 'Delete: BTCUSDT' }).tap()
  await page.getByText('No alerts yet').waitFor()
})
