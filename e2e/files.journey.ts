/*
 * Takes attachments through their whole life: refused, removed, sent, enlarged, opened elsewhere,
 * and gone after logging out. The address of the opened picture is kept from the middle of the
 * journey, because the end tries to read it again.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import { drawPicture, writePdf } from '../exchange/files.ts'
import { checkAccess } from './access.ts'
import { chooseFile } from './controls.ts'
import { closeAfterwards, openPhone } from './phone.ts'
import { until } from './waiting.ts'

closeAfterwards()

test('a photo is attached, sent, looked at closely and handed on; signing out leaves nothing of it', async () => {
  const phone = await openPhone({ signedIn: true, path: '/dev/files' })
  const { page } = phone
  // Refused on the phone, in words that say what is allowed.
  await chooseFile(page, 'Attach photo', 'a.gif', drawPicture(4, 4))
  await page.getByText('Supported files: JPG, PNG, WEBP, PDF').waitFor()
  // One byte over 10 MB, the smallest size that has to be refused.
  await chooseFile(page, 'Attach PDF', 'long.pdf', Buffer.alloc(10 * 1024 * 1024 + 1))
  await page.getByText('File size must be 10MB or less').waitFor()

  await chooseFile(page, 'Attach PDF', 'Bill.pdf', writePdf('Bill'))
  await page.getByText('Bill.pdf').waitFor()
  await page.getByRole('button', { name: 'Remove' }).click()

  await chooseFile(page, 'Attach photo', 'IMG 1.png', drawPicture())
  // The chip shows a neutral name in place of the file's own `IMG 1.png`.
  await page.getByText('support-ticket.png').waitFor()
  await checkAccess(page)
  // Holds the upload open until `let-go`; otherwise the disabled Send button could be gone before
  // it was seen.
  phone.exchange.tell('fault', { path: '/uc/upload/private/upload', held: true })
  await page.getByRole('button', { name: 'Send' }).click()
  await page.getByRole('button', { name: 'Send', disabled: true }).waitFor()
  phone.exchange.tell('let-go')
  const tile = page.getByRole('button', { name: 'View full screen' }).first()
  await page.getByTestId('attachment-chip').waitFor({ state: 'hidden' })
  await tile.click()

  const picture = page.getByRole('dialog').getByLabel('Attachment').first()
  const width = async () => (await picture.boundingBox())!.width
  await picture.waitFor()
  await checkAccess(page)
  const before = await width()
  await picture.dblclick({ position: { x: 100, y: 300 } })
  // The zoom may take a moment, so the width is polled. A picture 300 wide has to reach 720.
  await until(async () => (await width()) >= before * 2.4)

  const [other] = await Promise.all([
    page.waitForEvent('popup'),
    page.getByRole('dialog').getByRole('button', { name: 'Open' }).click(),
  ])
  const address = other.url()
  assert.match(address, /^blob:/)
  await page.getByRole('button', { name: 'Close' }).click()
  await page.getByRole('dialog').waitFor({ state: 'hidden' })

  await page.getByRole('button', { name: 'Log out' }).click()
  await tile.waitFor({ state: 'detached' })
  // Runs inside the page, since a blob address can be read only from its own origin. The promise
  // gives true when the fetch fails, that is, when the picture has been released.
  const gone = await page.evaluate(
    (uri) =>
      fetch(uri).then(
        () => false,
        () => true,
      ),
    address,
  )
  assert.ok(gone, 'the picture can still be read')
})
