import { after, test } from 'node:test'
import { closeBrowser, openPhone } from './phone.ts'

after(closeBrowser)

test('somebody cancels an order, gets the money back and finds the order in the history', async () => {
  const phone = await openPhone({ signedIn: true, path: '/trade' })
  const { page, exchange } = phone
  await page.getByText('12,230.55 USDT').waitFor()
  await page.getByRole('textbox', { name: 'Price' }).fill('41000')
  await page.getByRole('textbox', { name: 'Amount' }).fill('0.05')
  await page.getByRole('button', { name: 'Buy BTC' }).tap()
  await page.getByRole('tab', { name: 'Open Orders 1' }).waitFor()
  // 2,050 and a tenth of a per cent for the fee are put aside.
  await page.getByText('10,178.5 USDT').waitFor()

  exchange.tell('fault', { path: '/tx/spot/cancel', delay: 700 })
  await page.getByRole('button', { name: 'Cancel', exact: true }).tap()
  await page.getByText('Cancel this Buy order at 41,000.00?').waitFor()
  await page.getByRole('button', { name: 'Confirm' }).tap()
  await page.getByText('Cancelling...').waitFor()
  await page.getByText('No open orders').waitFor()
  await page.getByText('12,230.55 USDT').waitFor()

  await page.getByRole('tab', { name: 'History' }).tap()
  await page.getByText('41,000.00').waitFor()
  await page.getByRole('tab', { name: 'Recent Trades' }).tap()
  await page
    .getByText(/^\d\d:\d\d:\d\d$/)
    .first()
    .waitFor()
  await phone.close()
})
