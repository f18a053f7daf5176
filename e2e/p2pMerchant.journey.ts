/*
 * Takes a user through the life of a P2P merchant: meeting the conditions, paying the bond,
 * posting and changing ads, and closing the account again. The funding balance is the thread
 * through both tests, as the bond and the coins of an ad are taken out of it and come back later.
 * What an administrator or the passing of time would do is told to the exchange, and the page then
 * has to load again or be returned to. The sums checked follow from one another, so changing an
 * amount means working out all the later ones.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page } from 'playwright-core'
import { balanceOf } from '../exchange/people.ts'
import { checkAccess } from './access.ts'
import { button, field, press, shows } from './controls.ts'
import { closeAfterwards, openPhone } from './phone.ts'

closeAfterwards()

async function open(path: string) {
  const phone = await openPhone({ signedIn: true, path })
  const held = () => balanceOf(phone.exchange.demo, 'funding', 'USDT').available.toNumber()
  // `phone` is handed out whole besides its parts, because a second phone on the same exchange
  // needs it as `beside`.
  return { ...phone, phone, held }
}
async function write(page: Page, name: string, text: string): Promise<void> {
  // Clears the field first, unlike plain typing, so it also serves for forms that are already
  // filled in.
  await field(page, name).fill('')
  await field(page, name).pressSequentially(text, { delay: 50 })
}

test('somebody gathers what a merchant needs, applies, posts an ad and changes it twice', async () => {
  const { page, phone, exchange, held } = await open('/p2p/merchant/dashboard')
  // Leaves 150 of the 2150 USDT in the wallet. The bond is 500, and so the page offers to transfer
  // the missing 350.
  exchange.tell('credit', { wallet: 'funding', coin: 'USDT', amount: '-2000' })
  exchange.tell('user', { realNameStatus: 1 })
  exchange.tell('add-method')
  await press(page, 'Apply now')
  await shows(page, 'Action needed')
  await shows(page, 'Complete KYC →')
  await checkAccess(page)
  await page.getByRole('link', { name: 'Transfer 350 USDT from Spot →' }).tap()
  // More than the 350 asked for: 150 + 1000 = 1150 pays the bond and leaves 650 for an ad.
  await write(page, 'Amount', '1000')
  await press(page, 'Transfer')
  await shows(page, /Transfer successful|transferred|successful/i)
  // Told before going back, so that the dashboard finds the identity check done when it shows
  // again.
  exchange.tell('user', { realNameStatus: 2 })
  await page.goBack()
  await shows(page, 'Ready')
  assert.equal(held(), 1150)

  await write(page, 'Merchant name', 'Dana Desk')
  await page.getByRole('checkbox').tap()
  // The answer gets lost: one bond is held, not two.
  exchange.tell('fault', { path: '/uc/p2p/save-merchant', lose: 'answer' })
  await press(page, 'Submit application')
  await shows(page, 'Application under review')
  // 1150 less one bond of 500. Had the lost answer led to a second application with its own bond,
  // only 150 would be left.
  assert.equal(held(), 650)
  exchange.tell('review-merchant')

  await page.goto(`${phone.address}/p2p/my-ads`)
  await press(page, 'Post your first ad')
  await write(page, 'Fixed Price', '0.99')
  // More than the 650 available, to bring up the warning. The 300 entered afterwards are set aside
  // when the ad is posted, which leaves 350.
  await write(page, 'Total Amount (USDT)', '900')
  await write(page, 'Min (USD)', '10')
  await write(page, 'Max (USD)', '200')
  await page.getByRole('checkbox', { name: /Bank Transfer/ }).tap()
  await shows(page, 'Insufficient Funding USDT (have 650)')
  await write(page, 'Total Amount (USDT)', '300')
  await checkAccess(page)
  await press(page, 'Post advertisement')
  await shows(page, '300 / 300')
  assert.equal(held(), 350)

  const other = await openPhone({ signedIn: 'mira@norvanta.example', path: '/p2p', beside: phone })
  // Others see an ad to sell as an offer to buy.
  await button(other.page, 'Buy USDT: Dana Desk').waitFor()

  await press(page, /^Edit: USDT/)
  await write(page, 'Fixed Price', '0.98')
  await write(page, 'Max (USD)', '250')
  await press(page, 'Update advertisement')
  await shows(page, 'Limits: 10 – 250 USD')
  await press(page, /^Edit: USDT/)
  const price = page.getByRole('textbox', { name: 'Fixed Price' })
  await price.waitFor()
  // The form must open with the price saved last, and not with the 0.99 of the first posting.
  assert.equal(await price.inputValue(), '0.98')
  await write(page, 'Terms / remark', 'Only from your own account')
  await press(page, 'Update advertisement')
  // The second change touched only the remark, so the price of the first one has to survive it.
  await shows(page, '0.9800 USD')
  await checkAccess(page)
})

test('a merchant takes an ad away, closes the account, thinks better of it, and claims the bond in the end', async () => {
  const { page, exchange, held } = await open('/p2p/post-ad')
  exchange.tell('add-method')
  exchange.tell('review-merchant')
  // The page was opened before the user became a merchant; only the reload lets it know and show
  // the form.
  await page.reload()
  await write(page, 'Fixed Price', '1.01')
  await write(page, 'Total Amount (USDT)', '300')
  await write(page, 'Min (USD)', '10')
  await write(page, 'Max (USD)', '200')
  await page.getByRole('checkbox', { name: /Bank Transfer/ }).tap()
  await press(page, 'Post advertisement')
  await shows(page, '300 / 300')
  await page.getByRole('tab', { name: 'Merchant' }).tap()
  await shows(page, 'Security bond')
  await checkAccess(page)

  await press(page, 'Close merchant account & refund bond')
  await press(page, 'Confirm')
  // With the ad still online the closing is refused. The ad is then taken offline and deleted
  // before the next try.
  await shows(page, 'Take your ads offline and finish your open orders first')
  await press(page, 'OK')
  await press(page, /^Take offline: USDT/)
  await press(page, 'Confirm')
  await button(page, /^Go online: USDT/).waitFor()
  await page.getByRole('button', { name: /^My ads/ }).tap()
  await press(page, /^Delete: USDT/)
  await shows(page, /Sell USDT\/USD · 1\.01/)
  await press(page, 'Delete')
  await shows(page, 'Post your first ad')
  // The 300 of the deleted ad are back, while the bond is still held: 2150 - 500 = 1650.
  assert.equal(held(), 1650)

  await page.getByRole('tab', { name: 'Merchant' }).tap()
  // Asks, confirms and puts away the message, then waits for the date of the claim. It fits a
  // closing that succeeds, which is why the refused one above is written out.
  const close = async () => {
    await press(page, 'Close merchant account & refund bond')
    await press(page, 'Confirm')
    await press(page, 'OK')
    await shows(page, /^Claimable on/)
  }
  await close()
  await checkAccess(page)
  // The button is there from the start of the waiting time but can't be used until that is over.
  assert.equal(await button(page, 'Claim bond refund').isDisabled(), true)
  await press(page, 'Cancel closure')
  await press(page, 'Confirm')
  await press(page, 'OK')
  await close()
  // Ends the waiting time on the exchange. The open page doesn't know of it, hence the reload.
  exchange.tell('bond-waited')
  await page.reload()
  await press(page, 'Claim bond refund')
  await shows(page, 'Merchant account closed. 500 USDT refunded to Funding wallet.')
  await press(page, 'OK')
  await shows(page, 'Become a merchant')
  // 1650 and the bond of 500 make 2150 again, the balance from before the whole story.
  assert.equal(held(), 2150)
})
