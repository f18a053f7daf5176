/*
 * Plays single P2P orders with two phones on one exchange, the buyer's and the seller's, and
 * checks that what one does shows on the other. `openTrade` supplies the order and both pages; the
 * tests then pay, release, chat, cancel, appeal or freeze. Neither page is reloaded to see what
 * the other side did, so waiting for a text there also proves that the news arrived by itself.
 * Where coins move, the balance on the exchange is compared with one noted beforehand.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import { drawPicture } from '../exchange/files.ts'
import { balanceOf } from '../exchange/people.ts'
import { checkAccess } from './access.ts'
import { button, chooseFile, press, shows } from './controls.ts'
import { openTrade } from './p2pTrade.ts'
import { closeAfterwards } from './phone.ts'

closeAfterwards()

test('the buyer pays and proves it, and the seller releases with a code of the authenticator', async () => {
  const { exchange, order, buyer, seller } = await openTrade({
    buyer: 'harbour.desk@norvanta.example',
    seller: 'secure@norvanta.example',
  })
  // Noted while the order is open, so the difference at the end is what the release brought.
  const held = balanceOf(order.buyer, 'funding', 'USDT').available
  await shows(buyer.page, 'Complete payment within')
  await press(buyer.page, 'Copy: Account number')
  await shows(buyer.page, 'Copied to clipboard')
  // The message alone would not prove the copy, so the clipboard itself is read.
  assert.equal(await buyer.page.evaluate(() => navigator.clipboard.readText()), 'gb290001')
  await checkAccess(buyer.page)

  // The phone may have ended the app while the buyer paid in the bank's.
  await buyer.page.goto(buyer.address)
  await chooseFile(buyer.page, 'Upload payment proof', 'IMG_20.png', drawPicture())
  // The new name of the button is the sign that the proof has been taken; only then does the buyer
  // go on.
  await button(buyer.page, 'Re-upload proof').waitFor()
  await press(buyer.page, "I'm paying now")
  await button(buyer.page, "I'm paying now").waitFor({ state: 'detached' })
  // The first press brings up a warning and the second confirms it. The same pair of presses
  // returns in the tests below.
  await press(buyer.page, 'I have paid')
  await shows(buyer.page, /^Only confirm after you have transferred/)
  await press(buyer.page, 'I have paid')
  await shows(buyer.page, 'Payment marked. Waiting for the seller to verify and release.')

  // The proof has to reach the seller's page, which has been open all along.
  await button(seller.page, 'View full screen').waitFor()
  await checkAccess(seller.page)
  await press(seller.page, 'Release crypto')
  await shows(seller.page, /^You are about to release 100 USDT to the buyer/)
  await press(seller.page, 'Release')
  const code = seller.page.getByRole('textbox', { name: 'Authenticator (2FA) code' })
  // A blank and a letter are mixed into the digits. The answer must still be that the code is
  // wrong, and the field must allow another try.
  await code.pressSequentially('12 34x56', { delay: 30 })
  await press(seller.page, 'Confirm release')
  await shows(seller.page, 'The code is wrong or has expired')
  await checkAccess(seller.page)
  // Fetched right before it is used, as these codes expire. `fill` replaces the wrong one.
  await code.fill(String(exchange.tell('authenticator-code')))
  await press(seller.page, 'Confirm release')

  for (const { page } of [buyer, seller]) {
    await shows(page, 'Trade Completed')
    await shows(page, 'This order is closed — chat is read-only.')
    await press(page, 'Positive')
    await shows(page, 'Thank you for your feedback!')
  }
  assert.equal(balanceOf(order.buyer, 'funding', 'USDT').available.minus(held).toNumber(), 100)
  // The coins went to the buyer; none of them came back to the seller's available balance.
  assert.equal(balanceOf(order.seller, 'funding', 'USDT').available.toNumber(), 0)
})

test('a mailed code: a wrong one, another after the countdown; and without any way to get one, the settings', async () => {
  const { exchange, order, seller } = await openTrade()
  const { page } = seller
  // Sets the state on the exchange directly, which spares the buyer's steps up to the payment. The
  // seller's page learns of it through the reload.
  order.status = 1
  // Without a verified address no code can be mailed. Releasing then leads to the security
  // settings instead of a field for the code.
  exchange.tell('user', { email: order.seller.email, emailVerified: false })
  await page.reload()
  await press(page, 'Release crypto')
  await press(page, 'Release')
  await press(page, 'Go to Security')
  await page.waitForURL(/\/profile\/security$/)
  exchange.tell('user', { email: order.seller.email, emailVerified: true })
  await page.goBack()

  await press(page, 'Release crypto')
  await press(page, 'Release')
  const code = page.getByRole('textbox', { name: 'Email verification code' })
  // Asks the exchange anew at each call. In spite of its name it also fetches the second code,
  // after the resending.
  const first = () => String(exchange.tell('mailed-code', { email: order.seller.email }))
  // The countdown shows that a code has been sent, so there is one to read.
  await button(page, /^Resend in/).waitFor()
  const mailed = first()
  // Makes sure that the code is wrong: should the mailed one happen to be 000000, then 111111 is
  // typed.
  await code.pressSequentially(mailed === '000000' ? '111111' : '000000', { delay: 30 })
  await press(page, 'Confirm release')
  await shows(page, 'The code is wrong or has expired')
  await seller.pass(61)
  await press(page, 'Resend code')
  // A new countdown means that the second mail is out. Read sooner, the exchange might still give
  // the old code.
  await button(page, /^Resend in/).waitFor()
  await code.fill(first())
  await press(page, 'Confirm release')
  await shows(page, 'Trade Completed')
})

test('both write and send a picture, and read back to the first words', async () => {
  const { p2p, order, buyer, seller } = await openTrade()
  for (let line = 1; line <= 120; line++)
    p2p.say(order, `Line ${line}`, line % 2 ? order.buyer : order.seller)
  const message = (page: typeof buyer.page) => page.getByRole('textbox', { name: 'Message…' })
  await shows(buyer.page, 'Line 120')
  await message(buyer.page).pressSequentially('Sent it just now', { delay: 30 })
  await message(buyer.page).press('Enter')
  await shows(seller.page, 'Sent it just now')
  await chooseFile(seller.page, 'Send image', 'IMG_20.png', drawPicture())
  // Choosing a picture only attaches it. It goes out with the caption on "Send", and the buyer
  // must get both.
  await shows(seller.page, 'Image attached — add a caption or tap Send.')
  await message(seller.page).pressSequentially('This one?', { delay: 30 })
  await press(seller.page, 'Send')
  await shows(buyer.page, 'This one?')
  await button(buyer.page, 'View full screen').waitFor()

  for (const last of ['Line 30', 'Line 1']) {
    await press(buyer.page, 'Load older messages')
    await buyer.page.getByText(last, { exact: true }).waitFor({ state: 'attached' })
  }
  // Messages that new ones have pushed off the newest page are still there.
  for (const line of ['Line 2', 'Line 60', 'Line 90'])
    assert.equal(await buyer.page.getByText(line, { exact: true }).count(), 1, line)
})

test('a cancellation is taken back, refused and accepted, and the coins go back', async () => {
  const { order, buyer, seller } = await openTrade()
  const held = balanceOf(order.seller, 'funding', 'USDT').available
  // Sends a request from the buyer and waits until it is pending. It is called three times, for
  // the request withdrawn, the one refused and the one accepted. In the pattern `[^]*` also spans
  // line breaks, and the dot in `don.t` takes either kind of apostrophe.
  const ask = async () => {
    await press(buyer.page, 'Cancel order')
    await shows(buyer.page, /^Send cancellation request[^]*If you have paid, don.t cancel/)
    await press(buyer.page, 'Confirm')
    await shows(buyer.page, 'Waiting for the counterparty to respond.')
  }
  await ask()
  // While a request is pending the buyer must not pay, so both the button and the payment details
  // go. Withdrawing or refusing the request brings the button back.
  await button(buyer.page, 'I have paid').waitFor({ state: 'detached' })
  assert.equal(await buyer.page.getByText(/^Pay the exact amount/).count(), 0)
  await press(buyer.page, 'Withdraw request')
  await button(buyer.page, 'I have paid').waitFor()
  await ask()
  await press(seller.page, 'Reject')
  await press(seller.page, 'Confirm')
  await button(buyer.page, 'I have paid').waitFor()
  await ask()
  await press(seller.page, 'Accept')
  await press(seller.page, 'Confirm')
  await shows(seller.page, 'Order cancelled: By agreement')
  await shows(buyer.page, 'Order cancelled: By agreement')
  // The balance was noted with the 100 USDT already bound in the order, so the agreed end has to
  // add exactly these.
  assert.equal(balanceOf(order.seller, 'funding', 'USDT').available.minus(held).toNumber(), 100)
})

test('the buyer is warned of another account within seconds; a frozen order leaves only the chat', async () => {
  const { exchange, order, buyer, seller } = await openTrade()
  const { page } = buyer
  // Waits for the notice about unchanged details first, so that the warning afterwards can only
  // come from the change.
  await shows(page, /^These payment details were fixed/)
  exchange.tell('p2p-account', { order: order.number, accountNumber: '9999', live: true })
  await shows(page, /^The seller changed these payment details/)
  await shows(page, '9999')

  await press(page, 'Cancel order')
  await press(page, 'Confirm')
  // The request gives the seller something to accept, and the button must be there before the
  // order is frozen.
  await button(seller.page, 'Accept').waitFor()
  exchange.tell('p2p-freeze', { order: order.number, reason: 'Checking a report' })
  await shows(seller.page, 'Order frozen by admin: Checking a report')
  // The seller can still press "Accept" on the frozen order, but the exchange refuses and the page
  // says why.
  await press(seller.page, 'Accept')
  await press(seller.page, 'Confirm')
  await shows(seller.page, /^This order is frozen by an administrator/)
  await seller.page.getByRole('textbox', { name: 'Message…' }).waitFor()
  // The sign of the freezing must have reached the buyer before the missing button is counted,
  // since counting doesn't wait.
  await shows(page, 'Frozen')
  assert.equal(await button(page, 'Upload payment proof').count(), 0)
})

test('an appeal with pictures, its answer and the decision show on both phones by themselves', async () => {
  const { exchange, order, buyer, seller } = await openTrade()
  const { page } = buyer
  await press(page, 'I have paid')
  await press(page, 'I have paid')
  await press(page, "Seller hasn't released")
  await page.getByRole('textbox', { name: 'What happened?' }).fill('Paid an hour ago, nothing came')
  // The number in the button's name goes up with each picture taken. Looking for the next name
  // therefore waits for the one before, and 2/5 shows that both are in before the appeal is sent.
  await chooseFile(buyer.page, 'Add evidence (0/5)', 'IMG_20.png', drawPicture())
  await chooseFile(buyer.page, 'Add evidence (1/5)', 'IMG_21.png', drawPicture(240, 320, [90, 40, 40]))
  await button(page, 'Add evidence (2/5)').waitFor()
  await checkAccess(page)
  await press(page, 'Submit appeal')
  await shows(page, 'Order Under Appeal')
  await shows(page, 'Waiting for admin review…')
  // With the appeal filed, the page must no longer offer to ask for a refund.
  assert.equal(await button(page, 'Request refund').count(), 0)

  await shows(seller.page, 'Filed against you')
  const answer = seller.page.getByRole('textbox', { name: 'Your response' })
  await answer.fill('The bank shows nothing yet')
  await press(seller.page, 'Submit response')
  await shows(seller.page, "You've submitted your response.")
  await checkAccess(seller.page)
  await shows(page, 'The bank shows nothing yet')

  // The decision also ends the order: `then` is a release, so both phones show the note and a
  // completed trade.
  exchange.tell('p2p-decide', { order: order.number, note: 'The payment arrived', then: 'release' })
  for (const phone of [buyer, seller]) {
    await shows(phone.page, 'Appeal resolved by admin')
    await shows(phone.page, 'The payment arrived')
    await shows(phone.page, 'Trade Completed')
  }
})

test('my orders: what waits, what was written, and the new state on coming back', async () => {
  const { exchange, order, p2p, buyer } = await openTrade()
  const { page } = buyer
  // So many that the list of all orders isn't read again by itself.
  const past = p2p.orders.find(({ status, buyer: person }) => status === 7 && person === exchange.demo)!
  // Each copy gets its own `id` and `number` and keeps the rest of the finished order.
  for (let id = 1; id <= 200; id++) p2p.orders.push({ ...past, id, number: `P2P-${id}` })
  // Three messages the buyer hasn't seen; they make the 3 on the card.
  for (let line = 0; line < 3; line++) p2p.say(order, 'Are you there?', order.seller)
  await page.goto(`${buyer.address}/p2p/my-orders`)
  // The card shows the number of unread messages.
  const card = page.getByRole('link', { name: /92\.4/ })
  await card.getByText('3', { exact: true }).waitFor()
  await checkAccess(page)
  // Before its own answer comes, the tab shows what "All" knows.
  exchange.tell('fault', { path: '/uc/p2p/order-list', held: true, times: 9 })
  await page.getByRole('tab', { name: 'Pending' }).tap()
  // The answer for this tab is still held back, so the finished trade can only vanish because the
  // page sorts the orders it already has.
  await page.getByText('Kite & Sons').waitFor({ state: 'detached' })
  await card.waitFor()
  exchange.tell('let-go')
  await card.tap()
  await shows(page, 'Are you there?')
  await press(page, 'I have paid')
  await press(page, 'I have paid')
  await shows(page, /^Payment marked/)
  // Opening the order has read the messages. Back in the list, the card must show the new state
  // and have lost its number.
  await page.goBack()
  await card.getByText('Paid · awaiting release').waitFor()
  await card.getByText('3', { exact: true }).waitFor({ state: 'detached' })
  exchange.tell('p2p-trade')
  await buyer.pass(60)
  // The first order is already paid, so "Pay now" can only stand on the card of the new trade,
  // which came into the open list as time passed.
  await card.getByText('Pay now').waitFor()
})
