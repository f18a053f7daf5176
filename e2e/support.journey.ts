import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page } from 'playwright-core'
import { drawPicture, writePdf } from '../exchange/files.ts'
import { checkAccess } from './access.ts'
import { chooseFile, press } from './controls.ts'
import { closeAfterwards, openPhone, type PhoneOptions } from './phone.ts'

closeAfterwards()

const open = (path: string, options: PhoneOptions = {}) => openPhone({ signedIn: true, path, ...options })
const write = (page: Page, field: string, text: string) =>
  page.getByRole('textbox', { name: field }).last().pressSequentially(text)

/** Presses a button that opens the phone's file picker, and chooses this file there. */
test('a first ticket with a PDF is answered, replied to with a photo, and closed', async () => {
  const { page, exchange } = await open('/support', { signedIn: 'mira@norvanta.example' })
  // A user without tickets gets the form first, not an empty list.
  await press(page, 'Submit ticket')
  await page.getByText('Subject is required').waitFor()
  await write(page, 'Subject', 'My deposit')
  await page.getByRole('radio', { name: 'Deposit' }).tap()
  await write(page, 'Description', 'It is not there yet.')
  await press(page, 'Attach file')
  await chooseFile(page, 'PDF document', 'Receipt.pdf', writePdf('Receipt'))
  await page.getByText('Receipt.pdf').waitFor()
  await checkAccess(page)
  await page.getByRole('button', { name: 'Submit ticket' }).dblclick()

  await page.getByRole('tab', { name: 'My tickets (1)', selected: true }).waitFor()
  await page.getByRole('link', { name: /My deposit/ }).tap()
  await page.getByText('It is not there yet.').waitFor()
  await page.getByRole('button', { name: /This file cannot be shown here/ }).waitFor()

  await write(page, 'Write a reply', 'I can also send')
  exchange.tell('answer-ticket', { content: 'Which network was it?' })
  await page.getByText('Which network was it?').waitFor()
  await write(page, 'Write a reply', ' a photo.')
  await press(page, 'Attach file')
  await chooseFile(page, 'Photo', 'IMG 1.png', drawPicture(60, 80))
  await checkAccess(page)
  exchange.tell('fault', { path: '/uc/upload/private/upload', held: true })
  await press(page, 'Send')
  // Written while the photo travels: it is for the next reply.
  await page.getByRole('textbox', { name: 'Write a reply' }).press('End')
  await write(page, 'Write a reply', ' Thank you!')
  exchange.tell('let-go')
  await page.getByRole('button', { name: 'View full screen' }).first().waitFor()
  await page.getByText('I can also send a photo.', { exact: true }).waitFor()
  assert.equal(await page.getByRole('textbox', { name: 'Write a reply' }).inputValue(), 'Thank you!')

  exchange.tell('answer-ticket', { content: 'It has arrived.', status: 'Closed' })
  await page.getByText('This ticket is closed.').waitFor()
  await page.getByText('Thank you!', { exact: true }).waitFor()
  assert.equal(await page.getByRole('button', { name: 'Send' }).count(), 0)
})

test('what somebody writes to support stays, though the list of tickets comes later', async () => {
  const { page, exchange, address } = await open('/profile')
  exchange.tell('fault', { path: '/uc/support/tickets/my', code: 500, message: 'Busy', times: 1000 })
  await page.goto(`${address}/support`)
  await write(page, 'Subject', 'A long story')
  exchange.faults.clear()
  // The user leaves the app to look for a file, and comes back: everything on screen is read again.
  await page.evaluate(() => {
    const now = Date.now.bind(Date)
    Date.now = () => now() + 60_000
    document.dispatchEvent(new Event('visibilitychange'))
  })
  await page.getByRole('tab', { name: 'My tickets (1)' }).waitFor()
  assert.equal(await page.getByRole('textbox', { name: 'Subject' }).inputValue(), 'A long story')
})

test('a chat has its answer once, and is empty when it is opened again', async () => {
  const { page, exchange } = await open('/support', { size: { width: 360, height: 720 } })
  await press(page, /^Live chat/)
  const log = page.getByRole('log')
  await page.getByText('Say hi to start the conversation').waitFor()
  await checkAccess(page)
  await write(page, 'Type a message', 'Is the market open?')
  await page.keyboard.press('Enter')
  await log.getByText('Give me a moment').waitFor()
  exchange.tell('chat', { content: 'It never closes.' })
  await log.getByText('It never closes.').waitFor()
  await page.getByText('Chatting with Maya Lindqvist').waitFor()
  assert.equal(await log.getByText('Is the market open?').count(), 1)

  // The answer takes so long that the user closes the chat before it comes, and begins another one.
  exchange.tell('fault', { path: '/uc/chat/send', held: true, code: 500, message: 'Too slow' })
  await write(page, 'Type a message', 'And tomorrow?')
  await press(page, 'Send')
  await log.getByText('And tomorrow?').waitFor()
  await press(page, 'Close')
  await press(page, /^Live chat/)
  await page.getByText('Say hi to start the conversation').waitFor()
  exchange.tell('let-go')
  await write(page, 'Type a message', 'Hello')
  await press(page, 'Send')
  await log.getByText('Give me a moment').waitFor()
  assert.equal(await page.getByText(/And tomorrow|Too slow/).count(), 0)

  exchange.tell('chat', { closed: true })
  await page.getByText('This chat has been closed.').waitFor()
  await press(page, 'Close')
  exchange.tell('chat', { eligible: false, minLevel: 3 })
  await press(page, /^Live chat/)
  await page.getByText('Live chat requires VIP level 3.').waitFor()
})

test('feedback goes with stars and a screenshot, and is answered', async () => {
  const { page, exchange } = await open('/feedback', { dark: false })
  await write(page, 'Your feedback', 'The charts are good.')
  await press(page, '2 star')
  await press(page, '5 star')
  await page.getByText('Excellent').waitFor()
  exchange.tell('fault', { path: '/uc/upload/private/upload', held: true })
  await chooseFile(page, 'Choose screenshot', 'a.png', drawPicture(60, 80))
  // Sent now, the feedback would go without the picture.
  await page.getByRole('button', { name: 'Submit feedback', disabled: true }).waitFor()
  exchange.tell('let-go')
  await page.getByTestId('attachment-chip').waitFor()
  await checkAccess(page)
  await press(page, 'Submit feedback')
  await page.getByText('Thanks! Your feedback has been submitted.').waitFor()
  assert.equal(await page.getByTestId('attachment-chip').count(), 0)

  exchange.tell('answer-feedback', { reply: 'We are glad.' })
  await page.getByRole('tab', { name: 'My feedback (2)' }).tap()
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await page.getByRole('button', { name: /We are glad/ }).tap()
  await page.getByRole('dialog').getByRole('button', { name: 'View full screen' }).waitFor()
  await page.getByRole('dialog').getByText('Support team').waitFor()
  await checkAccess(page)
})
