/*
 * Follows one signed-in person from the list of competitions through joining to the ranking, where
 * their own place must show. Opening the ranking comes after joining, since there is no rank to
 * find before.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import { checkAccess } from './access.ts'
import { press } from './controls.ts'
import { closeAfterwards, openPhone } from './phone.ts'

closeAfterwards()

test('somebody joins a competition and finds their place in it', async () => {
  const { page } = await openPhone({ signedIn: true, path: '/competitions' })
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
  await sheet.getByText('+8.8K').waitFor()
  // Takes whichever of the known names stands first. The wait for `+8.8K` comes before it, so that
  // the order read is the one by profit and not the one shown when the sheet opened.
  const first = await sheet
    .getByText(/^(cr\*\*\*er|Satoshi fan|night_owl|anna)$/)
    .first()
    .innerText()
  assert.equal(first, 'night_owl')
  await sheet.getByRole('button', { name: 'My rank' }).tap()
  await sheet.getByText('me (you)').waitFor()
})
