/*
 * Plays a phone user going through notifications, their settings and the inbox, while the test
 * steers a simulated exchange from behind. Each test opens a phone of its own through `open`, acts
 * on the page, and uses `exchange.tell` to send notices or to make a request fail. What the
 * exchange does has to reach the page, which is then read back through roles and visible texts.
 * The steps of a test build on one another: the unread number, for one, carries on from tap to
 * tap, so a step can't be moved alone.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page } from 'playwright-core'
import { checkAccess } from './access.ts'
import { button, click, link, press } from './controls.ts'
import { closeAfterwards, openPhone, type PhoneOptions } from './phone.ts'
import { scrollTo } from './waiting.ts'

closeAfterwards()

/**
 * The options are spread last, so a test can replace the login or even the path.
 */
const open = (path: string, options: PhoneOptions = {}) => openPhone({ signedIn: true, path, ...options })
const pathOf = (page: Page) => new URL(page.url()).pathname

test('a notice about a withdrawal leads to it, and the number on the bell falls', async () => {
  const { page, exchange, pass } = await open('/')
  // The unread number runs through the whole test: 3 at first, 2 after the withdrawal is read, 4
  // with the two notices told later, and 3 once "Higher limits" has been tapped. That is the 3 in
  // the question of "Read all".
  await page.getByRole('link', { name: 'Notifications' }).getByText('3').waitFor()
  await page.getByRole('link', { name: 'Notifications' }).tap()
  await page.getByText('BTC/USDT stop order expired').waitFor()
  await checkAccess(page)
  await press(page, /^Unread, Withdrawal completed/)
  await page.waitForURL('**/wallet/history')
  await page.goBack()
  // The anchored name matters: an unread notice has a name beginning with "Unread, ", so this
  // match proves that the notice now counts as read.
  await page.getByRole('button', { name: /^Withdrawal completed/ }).waitFor()
  await click(link(page, 'Go back'))
  await page.getByRole('link', { name: 'Notifications' }).getByText('2').waitFor()

  await page.getByRole('link', { name: 'Notifications' }).tap()
  await button(page, 'Read all').waitFor()
  // Four times 65 characters, less the last blank, make 259: too long for the unopened notice,
  // which is what `isWhole` needs.
  const text = 'Your limits were raised after our yearly review of all accounts. '.repeat(4).trim()
  exchange.tell('notify', { type: 'account', title: 'Higher limits', message: text })
  exchange.tell('notify', { type: 'security', title: 'A strange device' })
  // The list stays open and isn't reloaded, so the new notices have to come in by themselves as
  // time moves on.
  await pass(61)
  await page.getByText('A strange device').waitFor()
  // Text that is cut off is higher than the box it is in, so `scrollHeight` exceeds
  // `clientHeight`. Before the tap this must be false, and after it true.
  const isWhole = () => page.getByText(text).evaluate((one) => one.scrollHeight <= one.clientHeight)
  assert.ok(!(await isWhole()))
  // Leads to a tab, which closes the list.
  await page.getByText('Higher limits').tap()
  await page.waitForURL('**/wallet')
  await page.getByRole('tab', { name: 'Home' }).tap()
  await page.getByRole('link', { name: 'Notifications' }).tap()
  await page.getByText('Higher limits').waitFor()
  assert.ok(await isWhole())

  await press(page, 'Read all')
  await page.getByText('This will clear the unread status of 3 notifications.').waitFor()
  await press(page, 'Confirm')
  await page.getByRole('button', { name: 'Read all' }).waitFor({ state: 'detached' })
  assert.equal(await page.getByRole('button', { name: /^Unread/ }).count(), 0)
  // Still listed under "Trading" is the expired order, while the withdrawal has to go. Waiting for
  // its going first shows that the filter has worked.
  await page.getByRole('radio', { name: /^Trading/ }).tap()
  await page.getByText('Withdrawal completed').waitFor({ state: 'detached' })
  await page.getByText('BTC/USDT stop order expired').waitFor()
})

test('a switch that the exchange refuses turns back', async () => {
  const { page, exchange } = await open('/notification-settings', { dark: false })
  const email = page.getByRole('switch', { name: 'Trading: Email' })
  await email.waitFor()
  await checkAccess(page)
  // Must be told before the tap. The answer is held back until `let-go`, which gives time to see
  // the switch already off although nothing is saved yet.
  exchange.tell('fault', { path: '/uc/notifications/preferences', method: 'POST', held: true, code: 500 })
  await email.tap()
  await page.waitForFunction((one) => !(one as HTMLInputElement).checked, await email.elementHandle())
  exchange.tell('let-go')
  const refusal = page.getByText('Could not save your notification settings')
  await refusal.waitFor()
  // `isChecked` doesn't wait for a state, so the refusal has to be on the screen before the switch
  // is read.
  assert.ok(await email.isChecked())
  // A second tap right after the first would count as a double tap.
  await refusal.waitFor({ state: 'detached' })

  await email.tap()
  // Off alone isn't enough here, because the switch turns off before the exchange has answered.
  // Being enabled again as well marks the end of saving; a reload before that could overtake it.
  await page.waitForFunction(
    (one) => {
      const { checked, disabled } = one as HTMLInputElement
      return !checked && !disabled
    },
    await email.elementHandle(),
  )
  await page.reload()
  await email.waitFor()
  assert.ok(!(await email.isChecked()))
  assert.ok(await page.getByRole('switch', { name: 'Account: Email' }).isChecked())
})

test('an inbox of 120 messages is read to its end, searched, and one goes', async () => {
  const { page, exchange } = await open('/messages')
  await press(page, /A card for you/)
  await page.getByRole('dialog').getByRole('button', { name: 'View full screen' }).tap()
  await page.getByRole('dialog').getByLabel('Attachment').first().waitFor()
  // Two layers are open, the full-screen picture over the message. The first "Close" takes away
  // the picture, the second the message, and the check between them sees the message alone.
  await press(page, 'Close')
  await checkAccess(page)
  await press(page, 'Close')
  await page.getByRole('dialog').waitFor({ state: 'detached' })

  // Without `exact` the text would also match "Market letter 10" or "Market letter 100", and the
  // scrolling could stop long before the end.
  await scrollTo(page.getByText('Market letter 1', { exact: true }))

  const search = page.getByRole('textbox', { name: 'Search messages…' })
  await search.pressSequentially('deposits of trx')
  await page.getByRole('button', { name: /System message/ }).tap()
  // The first deletion is refused, and the message is back. The second one removes it for good.
  exchange.tell('fault', { path: '/uc/message/delete', code: 500, message: 'Try later' })
  // The first "Delete" asks and the second confirms. Waiting for the question in between keeps the
  // second press from coming before there is anything to confirm.
  const remove = async () => {
    await press(page, 'Delete')
    await page.getByText('Remove this message from your inbox?').waitFor()
    await press(page, 'Delete')
  }
  await remove()
  await page.getByText('Try later').waitFor()
  await press(page, 'OK')
  await page.getByRole('button', { name: /System message/ }).tap()
  await remove()
  await page.getByText('Your inbox is empty').waitFor()
  // The search was still on, so the empty list meant only that nothing matched any more. Clearing
  // it brings the other messages back, and with them "Mark all read".
  await search.fill('')
  await press(page, 'Mark all read')
  await page.getByRole('button', { name: 'Mark all read' }).waitFor({ state: 'detached' })
  assert.equal(pathOf(page), '/messages')
})
