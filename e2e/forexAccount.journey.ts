/*
 * Checks the forex account away from the chart: money moved in, leverage, closing a position, and
 * the history of trades. Sums and page numbers are read after each step, because the next step
 * starts from them.
 */
import { test } from 'node:test'
import { checkAccess } from './access.ts'
import { answer, button } from './controls.ts'
import { closeAfterwards, openPhone } from './phone.ts'

closeAfterwards()

test('money moves into the forex account, a large sum after a review, and the leverage changes', async () => {
  const { page } = await openPhone({ signedIn: true, path: '/forex/account' })
  await page.getByText('$1,500.00').waitFor()
  await checkAccess(page)
  // Opens the form and sends it, but leaves the result to the caller, since a small and a large
  // sum are answered differently.
  const transfer = async (amount: string) => {
    await button(page, 'Transfer').tap()
    await page.getByRole('textbox', { name: 'Amount' }).pressSequentially(amount)
    await answer(page, 'Confirm Transfer')
  }
  await transfer('100')
  await page.getByText('Transfer completed').waitFor()
  await page.getByText('$1,600.00').waitFor()
  // The comma is accepted as a thousands separator. This sum is put up for review, where 100 went
  // straight through from 1,500 to 1,600.
  await transfer('1,200')
  await page.getByText('Transfer submitted for admin review.').waitFor()
  await page.getByRole('dialog').waitFor({ state: 'detached' })

  await button(page, '50x').tap()
  await button(page, 'Update to 50x').tap()
  await page.getByText('Leverage updated to 50x').waitFor()
  await button(page, 'Update to 50x').waitFor({ state: 'detached' })
})

test('somebody pages through closed trades, filters them, and closes a position', async () => {
  const { page, exchange } = await openPhone({ signedIn: true, path: '/forex/positions' })
  exchange.tell('forex-past', {})
  await button(page, 'Close GBPUSD').tap()
  await page.getByText('Close SELL 0.05 GBPUSD at market price?').waitFor()
  // Keeps the closing request waiting, so the busy state of the button can be seen. Its accessible
  // name stays the same while its text becomes an ellipsis.
  exchange.tell('fault', { path: '/uc/forex/position/close', held: true })
  await answer(page, 'Close')
  await button(page, 'Close GBPUSD').filter({ hasText: '…' }).waitFor()
  exchange.tell('let-go')
  await page.getByText('Open (1)').waitFor()
  await checkAccess(page)

  await page.getByRole('tab', { name: 'History' }).tap()
  await page.getByText('Page 1 / 3').waitFor()
  await button(page, 'Next').tap()
  await page.getByText('Page 2 / 3').waitFor()
  await checkAccess(page)
  await page.getByRole('radio', { name: 'SL hit' }).tap()
  // Choosing a filter on page 2 leads back to page 1.
  await page.getByText('Page 1 / 3').waitFor()
  // The filter itself has the words, too.
  await page.getByText('TP hit').nth(1).waitFor({ state: 'detached' })
  // `nth(1)` is the second match: the first is the filter's own label, so at least one row is
  // there.
  await page.getByText('SL hit').nth(1).waitFor()
})
