/*
 * Three separate journeys go through inviting friends, the fee tiers and a competition. Each opens
 * its own phones and has them closed when it ends, and the browser closes after the last test.
 * Many expected texts are fixed figures and names, such as the rank or the number of commissions,
 * so the data behind the pages and these tests have to change together.
 */
import assert from 'node:assert/strict'
import { after, test } from 'node:test'
import type { Page } from 'playwright-core'
import { checkAccess } from './access.ts'
import { press } from './controls.ts'
import { closeBrowser, openPhone } from './phone.ts'

after(closeBrowser)

/**
 * A name given as a string matches any part of a tab's name, whatever the case, so it has to be
 * distinct among the tabs on show.
 */
const open = (page: Page, tab: string | RegExp) => page.getByRole('tab', { name: tab }).tap()

test('a friend is invited, commissions are looked through, and an application is sent', async (t) => {
  const { page, address, close } = await openPhone({ signedIn: true, path: '/referral' })
  // Registered straight after opening, so that the phone is closed even if a later step fails.
  t.after(close)
  const link = `${address}/register?ref=NRV7K2QX`
  await page.evaluate(() => {
    // The title of the document serves as the place where the shared text can be seen from
    // outside.
    navigator.share = async (data) => void (document.title = data?.text ?? '')
  })
  // What a camera would read.
  await page.getByRole('img', { name: link }).waitFor()
  await checkAccess(page)
  await press(page, 'Copy Link')
  await page.getByText('Copied to clipboard.').waitFor()
  assert.equal(await page.evaluate(() => navigator.clipboard.readText()), link)
  await press(page, 'Share')
  // The link is handed over as an argument because the function runs in the browser. Only the end
  // is compared, so words may stand before the link.
  await page.waitForFunction((wanted) => document.title.endsWith(wanted), link)

  await open(page, 'Commission (8)')
  await page.getByText('21.9133').last().waitFor()
  await page.getByRole('textbox', { name: 'Active friends' }).fill('10')
  await page.getByText('$25.00').waitFor()
  await press(page, 'Filters')
  await open(page, 'Bonus')
  await open(page, 'Highest')
  // The same 8 that the tab counted are the whole here, and 3 of them remain under the filter.
  await page.getByText('Showing 3 of 8').waitFor()
  await checkAccess(page)
  await open(page, 'Leaderboard')
  await page.getByText('8,200 USDT').waitFor()
  await open(page, '7D')
  // The leading figure has to change from 8,200 to 246 USDT, which shows that the shorter period
  // took effect.
  await page.getByText('246 USDT').waitFor()

  await page.getByText('Become a partner').tap()
  await press(page, 'Submit application')
  await page.getByText('Business name and email are required').waitFor()
  // Only the name is entered, although the message asks for an email too, so the form must already
  // have one for the next attempt to pass.
  await page.getByRole('textbox', { name: 'Business / name' }).fill('Night Owls')
  await press(page, 'Submit application')
  await page.getByText('Application submitted.').waitFor()
  await press(page, 'Done')
  await page.getByText('Application under review').waitFor()
})

test('a guest reads the fees, and somebody with an account how far the next tier is', async (t) => {
  const guest = await openPhone({ path: '/vip' })
  t.after(() => guest.close())
  await guest.page.getByText('VIP 5').first().waitFor()
  await guest.page.getByText('0.0002 BTC').waitFor()
  // `count()` doesn't wait. On a page that is still empty it would be 0 as well, so the two waits
  // above have to come first.
  assert.equal(await guest.page.getByText('Your level').count(), 0)
  const { page, close } = await openPhone({ signedIn: true, path: '/vip', beside: guest })
  t.after(close)
  await page.getByText('Progress to VIP 1').waitFor()
  await page.getByText('~12 days to VIP 1 at your current pace').waitFor()
  await checkAccess(page)
})

test('somebody joins a competition and finds their place in it', async (t) => {
  const { page, close } = await openPhone({ signedIn: true, path: '/competitions' })
  t.after(close)
  await page.getByText('Up to 8,000 USDT').waitFor()
  await checkAccess(page)
  await press(page, 'Join: Winter Volume Cup')
  await page.getByText('Join "Winter Volume Cup"? Prize pool: 10,000 USDT.').waitFor()
  await press(page, 'Join')
  await page.getByText('You are in!').waitFor()
  await press(page, 'OK')
  await page.getByText('Joined ✓').waitFor()

  await page.getByText('Winter Volume Cup').tap()
  const sheet = page.getByRole('dialog')
  await sheet.getByText('Your rank: #5').waitFor()
  await checkAccess(page)
  await sheet.getByRole('button', { name: 'P&L' }).tap()
  // Waiting for a figure of the new order keeps the next step from reading the first name of the
  // old one.
  await sheet.getByText('+8.8K').waitFor()
  // Matches whole names only and takes the first in the page's order, which is the top of the
  // ranking by P&L.
  const first = await sheet
    .getByText(/^(cr\*\*\*er|Satoshi fan|night_owl|anna)$/)
    .first()
    .innerText()
  assert.equal(first, 'night_owl')
  await sheet.getByRole('button', { name: 'My rank' }).tap()
  await sheet.getByText('me (you)').waitFor()
})
