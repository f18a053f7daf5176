/*
 * Follows loans from the form through added collateral and a falling market to repayment and
 * history. Two loans take part: #CL70333 is made here, while #CL70332 is already in the account
 * and is the one topped up and repaid. Texts on the screen confirm the steps, and logged reads the
 * collateral moved from the demo account's ledger. Later amounts and warnings build on earlier
 * steps, so their order matters.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import { checkAccess } from './access.ts'
import { button } from './controls.ts'
import { closeAfterwards, openPhone } from './phone.ts'

closeAfterwards()

test('a loan is made, gets more collateral, is paid back and stands in the history', async () => {
  const phone = await openPhone({ signedIn: true, path: '/loans' })
  const { page, exchange } = phone
  const confirm = (name: string) => page.getByRole('dialog').getByRole('button', { name, exact: true }).tap()
  /** What the wallet log says of this kind of movement. */
  const logged = (kind: string) =>
    exchange.demo.ledger.filter((line) => line.kind === kind).map(({ change }) => change.toNumber())

  await button(page, 'Borrow against ETH').tap()
  await page.getByLabel('Collateral (ETH)').pressSequentially('1')
  // A quote for the coin opened first says nothing about this one.
  await button(page, 'Borrow against BTC').tap()
  await button(page, 'Max').tap()
  await page.getByText('Max borrowable').waitFor()
  await page.getByLabel('Collateral (BTC)').fill('0.1')
  // Matches a figure such as $4123.45. Waiting for it keeps Max from being pressed before the
  // quote for 0.1 BTC is there.
  await page.getByText(/^\$4\d{3}\.\d\d$/).waitFor()
  await button(page, 'Max').tap()
  await checkAccess(page)
  await button(page, 'Borrow').tap()
  await confirm('Borrow')
  await page.getByText('Loan created').waitFor()
  await button(page, 'View loans').tap()
  await page.getByText('Loan #CL70333').waitFor()
  // Locked collateral leaves the wallet, hence the minus. The list has one entry, so it was booked
  // once.
  assert.deepEqual(logged('COLLATERAL_LOCKED'), [-0.1])
  await checkAccess(page)

  await page.getByText(/Warning 8/).waitFor()
  await button(page, 'Add collateral #CL70332').tap()
  await page.getByLabel('Amount').pressSequentially('0.05')
  await button(page, 'Add collateral').tap()
  await confirm('Confirm')
  await page.getByText('0.05 BTC added to loan #CL70332.').waitFor()
  await button(page, 'OK').tap()
  await page.getByText(/Healthy 40/).waitFor()
  // Counting does not wait; the healthy figure above shows that the screen is up to date.
  assert.equal(await page.getByText(/Warning/).count(), 0)
  // The phone lies there, and the market falls.
  exchange.tell('move-price', { coin: 'ETH', percent: -42 })
  await phone.pass(31)
  await page.getByText(/Warning 7/).waitFor()

  await button(page, 'Repay #CL70332').tap()
  await page.getByLabel('Amount').pressSequentially('1000')
  await button(page, 'Repay').tap()
  await confirm('Confirm')
  await page.getByText('1000 USDT repaid on loan #CL70332.').waitFor()
  await button(page, 'OK').tap()
  await page.getByText('1,604.86', { exact: false }).first().waitFor()
  await button(page, 'Repay #CL70332').tap()
  await button(page, 'Max').tap()
  // The debt grows by a cent while the user looks at it.
  await phone.pass(3600)
  await page.getByText('Outstanding debt: 1,604.89 USDT').waitFor()
  // Max was pressed while 1,604.86 was owed, and 1,604.89 is owed now. The loan must still vanish
  // from the list below, with nothing left over.
  await button(page, 'Repay').tap()
  await confirm('Confirm')
  await page.getByText('Repayment sent').waitFor()
  await button(page, 'OK').tap()
  await page.getByText('Loan #CL70332').waitFor({ state: 'detached' })
  // The 0.1 BTC given back includes the 0.05 added above.
  assert.deepEqual(logged('COLLATERAL_RELEASED'), [0.1])

  await page.getByRole('tab', { name: 'History' }).tap()
  // The history names the loan without the CL that it carries among the open ones.
  await button(page, /^BTC Loan #70332/).tap()
  await page.getByText('Fully repaid').waitFor()
  assert.equal(await page.getByText('Interest paid').count(), 2)
  await checkAccess(page)
})
