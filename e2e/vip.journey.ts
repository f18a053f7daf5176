import assert from 'node:assert/strict'
import { after, test } from 'node:test'
import { checkAccess } from './access.ts'
import { closeBrowser, openPhone } from './phone.ts'

after(closeBrowser)

test('a guest reads the fees, and somebody with an account how far the next tier is', async (t) => {
  const guest = await openPhone({ path: '/vip' })
  t.after(() => guest.close())
  await guest.page.getByText('VIP 5').first().waitFor()
  await guest.page.getByText('0.0002 BTC').waitFor()
  assert.equal(await guest.page.getByText('Your level').count(), 0)
  const { page, close } = await openPhone({ signedIn: true, path: '/vip', beside: guest })
  t.after(close)
  await page.getByText('Progress to VIP 1').waitFor()
  await page.getByText('~12 days to VIP 1 at your current pace').waitFor()
  await checkAccess(page)
})
