/*
 * Two browser journeys play gift cards through the app: one card is made, shared and claimed by a
 * second person, and a batch of sixty is made, of which one card is cashed out and one shared. The
 * tests act on the page as a user would, and turn to the `exchange` object for what the page
 * doesn't tell, such as mailed codes and exact balances. Each wait for a mail has to begin before
 * the tap that causes it and be awaited before the code is read. Shared texts are collected on the
 * page's own `window`, so they last only as long as that page isn't loaded anew.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page } from 'playwright-core'
import { balanceOf, type Person } from '../exchange/people.ts'
import { checkAccess } from './access.ts'
import { field, press, tab } from './controls.ts'
import { closeAfterwards, openPhone, type Phone } from './phone.ts'
import { scrollTo } from './waiting.ts'

closeAfterwards()

/**
 * A plain number, so that the tests can reckon with it, as in `before + 25`, and compare strictly.
 */
const usdt = (person: Person) => balanceOf(person, 'spot', 'USDT').available.toNumber()

/** Returns a function that tells which texts were handed to the system's share sheet. */
async function catchShares(page: Page): Promise<() => Promise<string[]>> {
  // The callback runs in the browser and can't reach variables of the test, so the list hangs on
  // `window`, where later calls find it again.
  await page.evaluate(() => {
    const shared: string[] = []
    Object.assign(window, { shared })
    // The promise is fulfilled at once, which the page must take for a finished share. A share
    // without text still counts, as an empty string.
    navigator.share = async (data) => void shared.push(data?.text ?? '')
  })
  // Every call reads the list afresh, so the result holds whatever was shared up to that moment.
  return () => page.evaluate(() => (window as unknown as { shared: string[] }).shared)
}
/**
 * Call this before the tap and await it after. Begun later, it could miss an answer that has
 * already come, and would wait until it times out.
 */
const mailed = ({ page }: Phone) =>
  page.waitForResponse((answer) => answer.url().endsWith('/uc/withdraw/send-otp'))
/**
 * Ask only once the answer awaited through `mailed` is there, or the code may not exist yet or be
 * an earlier one.
 */
const codeOf = ({ exchange }: Phone, email: string) => String(exchange.tell('mailed-code', { email }))

test('a card is made with two codes, shared, looked up and claimed by somebody else', async () => {
  const sender = await openPhone({ signedIn: 'secure@norvanta.example', path: '/gift-cards' })
  const { page, exchange } = sender
  const careful = exchange.people.byEmail('secure@norvanta.example')!
  exchange.tell('credit', { coin: 'USDT', amount: '100', email: careful.email })
  const shares = await catchShares(page)
  // A function and not a value, because authenticator codes run out with time and each step needs
  // a current one.
  const authenticator = () => String(exchange.tell('authenticator-code'))

  await field(page, 'Amount').pressSequentially('25')
  await page.getByText('100 USDT').last().waitFor()
  await field(page, 'Message (optional)').fill('For you')
  await checkAccess(page)
  await field(page, '2FA Code').pressSequentially(authenticator())
  await press(page, 'Create gift card')
  const asked = mailed(sender)
  await press(page, 'Create')
  await asked
  // The first round, with the authenticator code alone, only got the email sent. The second round
  // needs both codes, and the authenticator's is asked for anew.
  await field(page, 'Email verification code').pressSequentially(codeOf(sender, careful.email))
  await field(page, 'Then: authenticator app code').pressSequentially(authenticator())
  await press(page, 'Create gift card')
  await press(page, 'Create')
  await page.getByText('Gift card created!').waitFor()
  // The amount leaves the sender when the card is made, not when it is claimed: 100 - 25 = 75.
  assert.equal(usdt(careful), 75)
  await checkAccess(page)

  await press(page, 'Share')
  const dialog = page.getByRole('dialog', { name: 'Share' })
  // Empties the field first, because `pressSequentially` adds to what is already there, and the
  // email code is entered twice below.
  const write = async (name: string, code: string) => {
    await dialog.getByRole('textbox', { name }).fill('')
    await dialog.getByRole('textbox', { name }).pressSequentially(code)
  }
  const share = dialog.getByRole('button', { name: 'Share' })
  await write('2FA Code', authenticator())
  const askedAgain = mailed(sender)
  await share.tap()
  await askedAgain
  // A wrong code must leave the dialog open with its message. The second attempt then replaces the
  // email code alone and keeps the authenticator code as typed.
  await write('Email verification code', '000000')
  await write('Then: authenticator app code', authenticator())
  await share.tap()
  await dialog.getByText('This email code is wrong or has expired').waitFor()
  await write('Email verification code', codeOf(sender, careful.email))
  await share.tap()
  await page.getByText('it can now be claimed').first().waitFor()
  await press(page, 'Share again')
  const [text = '', sameText] = await shares()
  assert.equal(sameText, text)
  // `\1` demands that the link ends in the same twelve digits that the text names as the secret
  // key. Without a match all parts become empty strings, so the assertion below fails and shows
  // the text.
  const [, key = '', code = ''] = /secret key (\d{12})\. .*\/redeem\/([0-9A-F]{32})#k=\1$/.exec(text) ?? []
  assert.ok(code, `no key and link in "${text}"`)

  const friend = await openPhone({ signedIn: true, path: '/gift-cards', beside: sender })
  // The friend's balance is read through the sender's `exchange`, which works only because both
  // phones use the same one.
  const before = usdt(exchange.demo)
  await tab(friend.page, 'Claim').tap()
  // The link carries the code in capitals, so this also checks that small letters are accepted.
  await field(friend.page, 'Card code (optional)').fill(code.toLowerCase())
  await friend.page.getByText('“For you”').waitFor()
  await field(friend.page, 'Secret key').pressSequentially(key)
  await checkAccess(friend.page)
  await press(friend.page, 'Claim gift card')
  await friend.page.getByText('You received 25 USDT!').waitFor()
  assert.equal(usdt(exchange.demo), before + 25)
})

test('of sixty cards the last is shared and another cashed out', async () => {
  const phone = await openPhone({ signedIn: true, path: '/gift-cards' })
  const { page, exchange } = phone
  const shares = await catchShares(page)
  const before = usdt(exchange.demo)
  await field(page, 'Amount').fill('10')
  // Goes from 1 card to 60 with 59 presses. The dialog confirms it with 60 × 10 = 600 USDT.
  for (let count = 1; count < 60; count++) await press(page, 'Increase')
  await press(page, 'Create gift card')
  await page.getByRole('dialog').getByText('600 USDT').waitFor()
  const asked = mailed(phone)
  await press(page, 'Create')
  await asked
  await field(page, 'Email verification code').pressSequentially(codeOf(phone, exchange.demo.email))
  await press(page, 'Create gift card')
  await press(page, 'Create')
  await page.getByText('Gift card created!').waitFor()
  assert.equal(usdt(exchange.demo), before - 600)
  await page.getByText('60 cards × 10 USDT each').waitFor()

  await page.getByText('View in My Cards').tap()
  await page.getByRole('radio', { name: 'Draft' }).tap()
  await press(page, 'Cash out 10 USDT')
  await press(page, 'Cash out')
  await page.getByText('10 USDT refunded to your Spot wallet.').first().waitFor()
  // One card's 10 USDT came back: 600 - 10 = 590 are still gone.
  assert.equal(usdt(exchange.demo), before - 590)

  await page.getByRole('radio', { name: 'All' }).tap()
  // The oldest card of all stands below the sixty.
  await scrollTo(page.getByText('→ mira@norvanta.example'))
  // Goes back up a little from the oldest card, so that the end of the sixty is in view and
  // `last()` finds a card of this batch.
  await page.mouse.wheel(0, -900)
  // Here the tap on the card's own button already sends the email, before anything is pressed in
  // the dialog.
  const askedAgain = mailed(phone)
  await page.getByRole('button', { name: 'Share 10 USDT' }).last().tap()
  await askedAgain
  const dialog = page.getByRole('dialog', { name: 'Share' })
  await dialog
    .getByRole('textbox', { name: 'Email verification code' })
    .pressSequentially(codeOf(phone, exchange.demo.email))
  await dialog.getByRole('button', { name: 'Share' }).tap()
  // The share follows some time after the tap. Without this wait the list could still be empty
  // when it is read.
  await page.waitForFunction(() => (window as unknown as { shared: string[] }).shared.length === 1)
  assert.match((await shares())[0]!, /10 USDT gift card/)
})
