import assert from 'node:assert/strict'
import { test } from 'node:test'
import { balanceOf } from '../exchange/people.ts'
import { checkAccess } from './access.ts'
import { button } from './controls.ts'
import { closeAfterwards, openPhone, type PhoneOptions } from './phone.ts'

closeAfterwards()

async function openWithSub(options: PhoneOptions = {}) {
  const phone = await openPhone({ signedIn: true, ...options })
  const { page, exchange } = phone
  await page.getByRole('link', { name: 'Profile' }).tap()
  await button(page, 'Sub-accounts').tap()
  await page.getByText('0/20 sub-accounts').waitFor()
  await button(page, 'Create sub-account').tap()
  await page.getByLabel('Label (optional)').pressSequentially('Grid bot')
  await checkAccess(page)
  await button(page, 'Create sub-account').tap()
  await page.getByText('1/20 sub-accounts').waitFor()
  return { ...phone, sub: exchange.people.all.at(-1)! }
}

test('a sub-account is made, funded once although the answer was lost, restricted, emptied and frozen', async () => {
  const light = { store: { 'norvanta.themeMode': 'light' }, size: { width: 360, height: 740 } }
  const { page, exchange, sub } = await openWithSub(light)
  const has = (person = sub) => balanceOf(person, 'spot', 'USDT').available.toNumber()
  const before = has(exchange.demo)
  await button(page, 'Transfer: Grid bot').tap()
  await page.getByRole('textbox', { name: 'Amount' }).pressSequentially('1,000')
  await checkAccess(page)
  exchange.tell('fault', { path: '/uc/sub/transfer', lose: 'answer' })
  await button(page, 'Transfer').tap()
  await page.getByText('This may have gone through.').waitFor()
  await button(page, 'Transfer').tap()
  await page.getByText('Transfer complete').waitFor()
  assert.deepEqual([has(), has(exchange.demo)], [1000, before - 1000])

  await page.getByRole('switch', { name: 'Trade: Grid bot' }).tap()
  await button(page, 'Restrict').tap()
  await page.getByText('Trade ✕').waitFor()
  await checkAccess(page)
  await button(page, 'Sweep to master: Grid bot').tap()
  await button(page, 'Sweep now').tap()
  await page.getByText('Balances swept to master').waitFor()
  assert.deepEqual([has(), has(exchange.demo)], [0, before])
  await button(page, 'Freeze: Grid bot').tap()
  await page.getByText('Withdraw ✕').waitFor()
  await button(page, 'Unfreeze: Grid bot').tap()
  await page.getByText('Withdraw ✓').waitFor()

  // The warning after a press moves no other key's button under the finger.
  const data = ['Old', 'New'].map((name, id) => ({ id, label: name }))
  exchange.tell('fault', { path: '/uc/sub/api-keys', code: 0, data, times: 9 })
  await button(page, 'API keys: Grid bot').tap()
  const revoke = button(page, 'Revoke: Old')
  const place = await revoke.boundingBox()
  exchange.tell('fault', { path: '/uc/sub/api-key-revoke', lose: 'request' })
  await revoke.tap()
  await page.getByText('This may have gone through.').waitFor()
  assert.deepEqual(await revoke.boundingBox(), place)
  await button(page, 'Close').tap()
  await button(page, 'Remove: Grid bot').tap()
  await button(page, 'Remove').tap()
  await page.getByText('No sub-accounts yet').waitFor()
})

test('switched into a sub-account, the whole app is about it from the first picture on, and back again', async () => {
  const { page, exchange, sub } = await openWithSub()
  await page.goBack()
  // The master's API keys, cached by now, must not show for the sub-account.
  const keys = page.getByText('Portfolio tracker')
  await button(page, 'API Keys').tap()
  await keys.waitFor()
  await page.goBack()
  await button(page, 'Sub-accounts').tap()
  exchange.tell('fault', { path: '/uc/user-info', delay: 500 })
  await button(page, 'Switch: Grid bot').tap()
  await button(page, 'Switch back to master').waitFor()
  await checkAccess(page)
  await page.goBack()
  assert.equal(await page.getByText('de***@norvanta.example').filter({ visible: true }).count(), 0)
  await button(page, `UID: ${sub.id}`).waitFor()
  exchange.tell('fault', { path: '/uc/api-keys/list', held: true })
  await button(page, 'API Keys').tap()
  await page.getByRole('progressbar').first().waitFor()
  assert.equal(await keys.count(), 0)
  exchange.tell('let-go')
  await page.getByText('No API keys').first().waitFor()

  await page.goBack()
  await page.goBack()
  const acting = page.getByRole('link', { name: `Acting as a sub-account #${sub.id} →` })
  await acting.waitFor()
  await checkAccess(page)
  await page.getByRole('tab', { name: 'Wallet' }).tap()
  await page.getByText('$0.00', { exact: true }).first().waitFor()
  await acting.last().tap()
  await button(page, 'Switch back to master').tap()
  await button(page, 'Switch: Grid bot').waitFor()
  await page.goBack()
  await page.getByText(/^\$5\d,/).waitFor()
  assert.equal(await page.getByText(/^Acting as/).count(), 0)
  await page.getByRole('tab', { name: 'Home' }).tap()
  await page.getByRole('link', { name: 'Profile' }).tap()
  await button(page, `UID: ${exchange.demo.id}`).waitFor()
  // The phone remembers whose session it is.
  await page.reload()
  await button(page, `UID: ${exchange.demo.id}`).waitFor()
})
