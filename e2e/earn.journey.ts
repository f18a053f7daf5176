/*
 * Follows staking, mining contracts and redemption from the product list to the records they
 * leave. Each journey opens its own signed-in phone and checks the sums and counters that the page
 * shows after each change. The counters build on what the account already holds, so the order of
 * the steps within a journey matters.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import { checkAccess } from './access.ts'
import { answer, press, tab } from './controls.ts'
import { closeAfterwards, openPhone, type PhoneOptions } from './phone.ts'
import { scrollTo } from './waiting.ts'

closeAfterwards()

const openEarn = (path: string, options: PhoneOptions = {}) => openPhone({ signedIn: true, path, ...options })

test('somebody finds a product, stakes, and sees it in My Earn and in the wallet log', async () => {
  const { page } = await openEarn('/earn')
  await page.getByText('Best rate').waitFor()
  await checkAccess(page)
  await page.getByRole('radio', { name: 'USDT', exact: true }).tap()
  await page.getByRole('radio', { name: 'Min', exact: true }).tap()
  await page.getByRole('tab', { name: 'Flexible' }).tap()
  await press(page, 'Stake: USDT Flexible')
  const amount = page.getByRole('textbox', { name: 'Amount (USDT)' })
  await amount.pressSequentially('5')
  await press(page, 'Confirm')
  await page.getByText('Minimum is 10 USDT').waitFor()
  await checkAccess(page)
  // `fill` replaces the 5 that was refused; typing on would have made it 51234.
  await amount.fill('1234')
  await press(page, 'Confirm')
  await page.getByText('Stake 1234 USDT at 5.2% APY for Flexible?').waitFor()
  // The last dialog is the question, opened after the form. The double click must stake once:
  // 3,766 is 5,000 less 1,234, and a second stake would leave 2,532.
  await page.getByRole('dialog').last().getByRole('button', { name: 'Stake', exact: true }).dblclick()
  await page.getByText(/^1234 USDT at 5\.2% APY for Flexible\./).waitFor()
  await answer(page, 'OK')
  await page.getByText('3,766 USDT').waitFor()

  await tab(page, 'My Earn').tap()
  // 2,100 staked earlier and the new 1,234.
  await page.getByText('3,334 USDT').waitFor()
  await page.getByText('5 active').waitFor()
  await checkAccess(page)
  await page.goto(new URL('/wallet/history', page.url()).href)
  await page.getByText('Staking Deposit').waitFor()
})

test('a rented miner shows what it pays, and no buttons', async () => {
  const { page } = await openEarn('/earn/mining', { store: { 'norvanta.themeMode': 'light' } })
  await press(page, 'Buy Contract: BTC Miner 40 TH/s')
  await answer(page, 'Pay 149 USDT')
  await page.getByText(/^Paid 149 USDT\./).waitFor()
  await answer(page, 'OK')
  await checkAccess(page)
  await tab(page, 'My Earn').tap()
  await page.getByRole('tab', { name: 'Mining', exact: true }).first().tap()
  await page.getByText('Ends in 180d').waitFor()
  await page.getByText('3 active').waitFor()
  // `count` does not wait, so the line above has to see the three active entries first. Two are
  // credited daily and carry no button, and the one `Redeem` belongs to the third.
  assert.equal(await page.getByText('Auto-credited daily').count(), 2)
  assert.equal(await page.getByRole('button', { name: 'Redeem' }).count(), 1)
  await checkAccess(page)
})

test('stakes are redeemed, a reward is claimed, and the history has them', async () => {
  const { page } = await openEarn('/earn/investments')
  await press(page, /^Claim /)
  await page.getByText(/^Claim [\d.]+ NRV\?$/).waitFor()
  await answer(page, 'Claim')
  await page.getByText(/^Claimed [\d.]+ NRV\.$/).waitFor()
  await answer(page, 'OK')

  // `place` counts from zero among the redeem buttons on view at that moment. Each call waits for
  // its own success message and closes it, so the next call starts from a page without a dialog.
  const redeem = async (place: number, question: RegExp) => {
    await page
      .getByRole('button', { name: /^Redeem / })
      .nth(place)
      .tap()
    await page.getByText(question).waitFor()
    await answer(page, 'Redeem')
    await page.getByText('Your stake has been redeemed.').waitFor()
    await answer(page, 'OK')
  }
  // The fourth button goes first: removing a later row leaves the position of the second one as it
  // was. The counter falls from 4 to 3 and then to 2.
  await redeem(3, /^Redeem 1,500 USDT\?$/)
  await page.getByText('3 active').waitFor()
  await redeem(1, /^Redeeming a locked stake early/)
  await page.getByText('2 active').waitFor()

  await tab(page, 'History').tap()
  await page.getByText('60D', { exact: true }).waitFor()
  await checkAccess(page)
  // The oldest record, on the last page.
  await scrollTo(page.getByText('1,500', { exact: true }))

  await page.mouse.wheel(0, -100_000)
  // A new tab stands in for the phone's sheet of apps.
  const [shared] = await Promise.all([page.waitForEvent('popup'), press(page, 'Export')])
  // The `s` flag lets `.*` run across lines, from the title at the very start to the cancelled ETH
  // row further down.
  assert.match((await shared.textContent('body'))!, /^Norvanta Earn history \(.*ETH 0\.8  Cancelled  60d/s)
})
