import assert from 'node:assert/strict'
import { test } from 'node:test'
import { balanceOf, type Person } from '../exchange/people.ts'
import { checkAccess } from './access.ts'
import { press } from './controls.ts'
import { closeAfterwards, openPhone } from './phone.ts'

closeAfterwards()

const usdt = (person: Person) => balanceOf(person, 'spot', 'USDT').available.toNumber()

test('rewards are claimed, one alone and the rest together, and an open task is begun', async () => {
  const { page, exchange } = await openPhone({ signedIn: true, path: '/rewards' })
  const before = usdt(exchange.demo)
  await page.getByText('Claim all (3)').waitFor()
  await checkAccess(page)
  await press(page, 'Claim reward: Daily login')
  await press(page, 'Claim reward')
  await page.getByText('Claim all (2)').waitFor()
  await page.getByText('1,260', { exact: true }).waitFor()

  exchange.tell('fault', { path: '/uc/rewards/claim', code: 500, message: 'Not today' })
  await press(page, 'Claim all (2)')
  await press(page, 'Claim all')
  await page.getByText('Trade $1,000: Not today').waitFor()
  await press(page, 'OK')
  await page.getByText('1,360', { exact: true }).waitFor()
  await press(page, 'Claim reward: Trade $1,000')
  await press(page, 'Claim reward')
  await page.getByText('4 of 7 done').waitFor()
  assert.equal(usdt(exchange.demo), before + 5)

  await page.getByRole('tab', { name: 'Badges' }).tap()
  await page.getByText('Volume 10K').waitFor()
  await checkAccess(page)
  await page.getByRole('tab', { name: 'Tasks' }).tap()
  await page.getByRole('link', { name: 'Go: First deposit' }).tap()
  await page.waitForURL('**/wallet/deposit')
})

test('points become coins in the spot wallet', async () => {
  const { page, exchange } = await openPhone({ signedIn: true, path: '/reward-shop' })
  const before = usdt(exchange.demo)
  await page.getByText('1,250', { exact: true }).waitFor()
  await checkAccess(page)
  await page.getByRole('button', { name: 'Increase' }).first().tap()
  await page.getByText('Total: 400 points').waitFor()
  await press(page, 'Redeem 5 USDT voucher')
  await page.getByText('Spend 400 points to receive 10 USDT?').waitFor()
  await press(page, 'Redeem')
  await page.getByText('Success! 10 USDT credited to your Spot wallet.').waitFor()
  await press(page, 'OK')
  await page.getByText('850', { exact: true }).waitFor()
  await page.getByText('−400 · COMPLETED').waitFor()
  assert.equal(usdt(exchange.demo), before + 10)
})
