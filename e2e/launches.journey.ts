/*
 * Puts money into new tokens in two ways: by subscribing to sales on the launchpad, and by staking
 * in the launchpool. The journeys work the screens as a user does and then read the demo account's
 * ledger, where the kinds and coins of the entries show what was really booked, and in which
 * order. A sale that opens days later is reached by moving the time on with phone.pass.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import { checkAccess } from './access.ts'
import { button, tab } from './controls.ts'
import { closeAfterwards, openPhone } from './phone.ts'

closeAfterwards()

test('projects are found, starred and paid for in two coins', async () => {
  const phone = await openPhone({ signedIn: true, path: '/launchpad' })
  const { page, exchange } = phone
  const star = (name: string) => button(page, `Favorite: ${name}`)
  // The first tap opens a dialog whose button has the same name, so the second is looked up inside
  // it. Coin and amount must be set before the call.
  const subscribe = async () => {
    await button(page, 'Subscribe').tap()
    await page.getByRole('dialog').getByRole('button', { name: 'Subscribe' }).tap()
    await page.getByText(/will be distributed after the sale settles/).waitFor()
    await button(page, 'OK').tap()
  }

  await star('Tessera').tap()
  await star('Lumen Grid').tap()
  await page.getByRole('radio', { name: 'Gaming' }).tap()
  await star('Lumen Grid').waitFor({ state: 'detached' })
  // A search is added to the chosen category, so that one press has two kinds of filter to clear.
  await page.getByPlaceholder('Search by name or symbol').pressSequentially('lmg')
  await button(page, 'Clear filters').tap()
  await page.reload()
  for (const name of ['Tessera', 'Lumen Grid', 'Quill']) await star(name).waitFor()
  // Counting does not wait, so the loop above first makes sure that the rows are back after the
  // reload. Two projects were starred, and both stars must have been kept.
  const starred = await page.getByRole('button', { name: /^Favorite/, pressed: true }).count()
  assert.equal(starred, 2)
  await checkAccess(page)

  await button(page, 'Subscribe: Lumen Grid').tap()
  await page.getByLabel('Amount (USDT)').pressSequentially('100')
  await subscribe()
  await button(page, 'Subscribe: Harbor Protocol').tap()
  await page.getByRole('radio', { name: 'BNB' }).tap()
  // 19 lies one below the minimum of 20 USDT, which holds for payment in BNB too. The later fill
  // replaces the 19, where typing on would add to it.
  await page.getByLabel('Amount (USDT)').pressSequentially('19')
  await button(page, 'Subscribe').tap()
  await page.getByText('Minimum is 20 USDT').waitFor()
  await checkAccess(page)
  await page.getByLabel('Amount (USDT)').fill('200')
  await subscribe()
  const paid = exchange.demo.ledger.filter(({ kind }) => kind === 'IEO_SUBSCRIBE')
  assert.deepEqual(
    paid.map(({ coin }) => coin),
    ['USDT', 'BNB'],
  )

  await button(page, 'View my subscriptions').tap()
  await page.getByText('Showing all 3').waitFor()
  await checkAccess(page)

  // The next sale begins while somebody has filled in its form, which stays where it is.
  await page.goBack()
  await tab(page, 'Upcoming').tap()
  await button(page, 'Upcoming: Tessera').tap()
  await page.getByLabel('Amount (USDT)').pressSequentially('100')
  assert.ok(await button(page, 'Subscribe').isDisabled())
  // Two days and three hours are 51 hours, or 183,600 seconds. The amount typed before must still
  // be there, since subscribe fills in nothing.
  await phone.pass((2 * 24 + 3) * 3600)
  await subscribe()
})

test('a stake farms a new token, and comes back when its pool has ended', async () => {
  const phone = await openPhone({ signedIn: true, path: '/launchpool' })
  const { page, exchange } = phone
  await button(page, 'Stake Now: Lumen Grid').tap()
  await button(page, '25%').tap()
  await checkAccess(page)
  await button(page, 'Confirm stake').tap()
  // A quarter of the 12,230.55 USDT in the wallet is 3,057.6375, shown without rounding.
  await page.getByText('Your stake: 3,057.6375 USDT').waitFor()
  await checkAccess(page)

  await page.getByRole('tab', { name: 'My Pools' }).tap()
  await button(page, 'Claim: Lumen Grid').tap()
  await page.getByText('Rewards claimed').waitFor()
  // This pool is still running, so its stake stays locked although its reward could be claimed.
  assert.ok(await button(page, 'Unstake: Lumen Grid').isDisabled())
  await button(page, 'Unstake: Quill').tap()
  await page.getByText('Total Staked: 0.4 ETH').waitFor()
  await checkAccess(page)
  const moved = exchange.demo.ledger.filter(({ kind }) => kind.startsWith('LAUNCHPOOL'))
  assert.deepEqual(
    moved.map(({ kind }) => kind),
    ['LAUNCHPOOL_STAKE', 'LAUNCHPOOL_REWARD', 'LAUNCHPOOL_UNSTAKE'],
  )
})
