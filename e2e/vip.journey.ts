import assert from 'node:assert/strict'
import { test } from 'node:test'
import { checkAccess } from './access.ts'
import { closeAfterwards, openPhone } from './phone.ts'

closeAfterwards()

test('a guest reads the fees, and somebody with an account how far the next tier is', async () => {
  const guest = await openPhone({ path: '/vip' })
  await guest.page.getByText('VIP 5').first().waitFor()
  await guest.page.getByText('0.0002 BTC').waitFor()
  assert.equal(await guest.page.getByText('Your level').count(), 0)
  const { page } = await openPhone({ signedIn: true, path: '/vip', beside: guest })
  await page.getByText('Progress to VIP 1').waitFor()
  await page.getByText('~12 days to VIP 1 at your current pace').waitFor()
  await checkAccess(page)
})
