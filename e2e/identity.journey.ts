/*
 * Four journeys cover proving one's identity, by photos, by further documents and by an outside
 * provider, and linking a Telegram account. The exchange is told to play the parts that lie
 * outside the app: the staff who give a verdict, a slow upload, and the bot that receives a code.
 * A user's state is set before the page in question is opened, and a verdict shows after a reload.
 * Popups are awaited together with the tap that opens them.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import { drawPicture, writePdf } from '../exchange/files.ts'
import { checkAccess } from './access.ts'
import { button, chooseFile } from './controls.ts'
import { closeAfterwards, openPhone } from './phone.ts'

closeAfterwards()

const light = { 'norvanta.themeMode': 'light' }
const small = { width: 360, height: 740 }

test('identity: photos go to staff, come back with a reason, and are sent again with the old entries', async () => {
  // Opens on the start page, because the user has to be made unverified before the identity page
  // loads.
  const phone = await openPhone({ signedIn: true, store: light, size: small })
  const { page, exchange } = phone
  exchange.tell('user', { realNameStatus: 0, achievedLevel: 0 })
  await page.goto(`${phone.address}/profile/kyc`)
  await page.getByLabel('Full legal name').waitFor()
  // Nothing is entered yet that the next start could bring back.
  await page.goto(phone.address)
  // The start page must have been drawn before its path is checked, or a move to the form could
  // still be on its way.
  await page.getByRole('link', { name: 'Profile' }).waitFor()
  assert.equal(new URL(page.url()).pathname, '/')
  await page.goto(`${phone.address}/profile/kyc`)
  await page.getByLabel('Full legal name').pressSequentially('Ana Silva')
  await page.getByLabel('ID / passport number').pressSequentially('P1234567')
  await button(page, /^Country of residence/).tap()
  await page.getByPlaceholder('Search country').pressSequentially('portu')
  await checkAccess(page)
  await page.getByRole('radio', { name: /Portugal/ }).tap()

  // The upload stays unanswered until `let-go`, so that "Uploading…" and the locked button can be
  // observed without a race.
  exchange.tell('fault', { path: '/uc/upload/private/upload', held: true })
  await chooseFile(page, /^ID front/, 'IMG_2041.png', drawPicture())
  await page.getByText('Uploading…').waitFor()
  // Both conditions have to hold for the same element: this button, in its disabled state.
  await button(page, 'Submit for review').and(page.locator('[aria-disabled=true]')).waitFor()
  exchange.tell('let-go')
  await page.getByText('Uploaded').waitFor()
  await checkAccess(page)
  // The phone may have ended the app while the user took another photo.
  await page.goto(phone.address)
  await page.getByText('Uploaded').waitFor()
  // Nothing is typed or chosen again after the new start, so the submission passes only if the
  // entries and the photo were kept.
  await button(page, 'Submit for review').tap()
  await page.getByText('Your documents are under review. This usually takes about 10 minutes.').waitFor()
  await button(page, 'OK').tap()
  await page.getByText('Pending review', { exact: true }).waitFor()
  // Once sent, the form must be gone. The wait above makes sure that the new state is on show, as
  // `count()` itself doesn't wait.
  assert.equal(await page.getByLabel('Full legal name').count(), 0)

  // Gives the verdict in place of the staff. The reload then fetches it.
  exchange.tell('review-identity', { verdict: 'rejected', reason: 'The photo is blurred' })
  await page.reload()
  await page.getByText('The photo is blurred').waitFor()
  assert.equal(await page.getByLabel('Full legal name').inputValue(), 'Ana Silva')
  await button(page, /^Country of residence: .*Portugal/).waitFor()
  await checkAccess(page)
  // Only the photo is replaced. Name, number and country are sent as they came back.
  await chooseFile(page, /^ID front/, 'IMG_2042.png', drawPicture())
  await page.getByText('Uploaded').waitFor()
  await button(page, 'Submit for review').tap()
  await button(page, 'OK').tap()
  exchange.tell('review-identity', { verdict: 'verified' })
  await page.reload()
  await page.getByText('Name: Ana Silva').waitFor()
})

test('the third level takes a photo and a PDF, and no file over 10 MB', async () => {
  const phone = await openPhone({ signedIn: true, path: '/profile/kyc' })
  const { page } = phone
  // `document` picks the row and `kind` the entry that is offered for it. The remaining two
  // arguments are the file's name and content.
  const upload = async (document: string, kind: string, ...file: [string, Buffer]) => {
    await button(page, `${document}: Upload Document`).tap()
    await chooseFile(page, kind, ...file)
  }
  // One byte above the limit: 10 × 1024 × 1024 = 10,485,760.
  await upload('Proof of Address', 'PDF document', 'Bill.pdf', Buffer.alloc(10_485_761))
  await page.getByText('File size must be under 10MB.').waitFor()
  await upload('Proof of Address', 'PDF document', 'Bill May.pdf', writePdf('Bill'))
  await page.getByText('Bill May.pdf').waitFor()
  await upload('Source of Funds', 'Photo', 'payslip.png', drawPicture())
  // A photo is recognised by its preview, whereas the PDF above shows by its file name.
  await page.getByRole('img', { name: 'Source of Funds' }).first().waitFor()
  await checkAccess(page)
  await button(page, 'Submit Level 3 Documents').tap()
  await page.getByText('Level 3 Under Review').waitFor()
})

test('a provider checks the identity on its own page, which leads back', async () => {
  const phone = await openPhone({ signedIn: true, size: small })
  const { page, exchange } = phone
  exchange.tell('user', { realNameStatus: 0, achievedLevel: 0 })
  exchange.tell('identity-check', { enabled: true, mode: 'redirect' })
  await page.goto(`${phone.address}/profile/kyc`)
  await button(page, 'Continue to Didit').waitFor()
  await page.getByLabel('Full legal name').pressSequentially('Ana Silva')
  await page.getByLabel('ID / passport number').pressSequentially('P1234567')
  await checkAccess(page)
  // The popup is awaited from before the tap. If the tap were awaited first, the event could be
  // over by the time anybody listens.
  const [provider] = await Promise.all([page.waitForEvent('popup'), button(page, 'Continue to Didit').tap()])
  await provider.getByRole('button', { name: 'Done' }).click()
  await page.getByText('Pending review', { exact: true }).waitFor()
  // The test never closes this window, so it must have closed in the course of pressing "Done".
  assert.ok(provider.isClosed())
})

test('Telegram is linked with a code, says what it is told to, and is unlinked', async () => {
  const phone = await openPhone({
    signedIn: true,
    path: '/profile/connected-accounts',
    store: light,
    size: small,
  })
  const { page, exchange } = phone
  // The number of linked accounts is followed throughout: 2, then 1 without MetaMask, 2 with
  // Telegram, and 1 again at the end.
  await page.getByText('2 linked').waitFor()
  await checkAccess(page)
  await button(page, 'Unlink: MetaMask').tap()
  await page.getByText('Unlink your MetaMask account?').waitFor()
  await button(page, 'Unlink').tap()
  await page.getByText('1 linked').waitFor()

  await button(page, 'Link via bot: Telegram').tap()
  await button(page, 'Generate Link Code').tap()
  await button(page, 'Copy Code').tap()
  await button(page, 'Copied').waitFor()
  const command = await page.evaluate(() => navigator.clipboard.readText())
  await checkAccess(page)
  // Set on the whole context because the request comes from the popup and not from this page. It
  // is answered here, so the test needs no outside network.
  await page.context().route('https://t.me/**', (route) => route.fulfill({ body: 'Telegram' }))
  const [bot] = await Promise.all([page.waitForEvent('popup'), button(page, 'Open Telegram').tap()])
  // The clipboard holds the whole command for the bot, while the link carries the bare code.
  const code = command.replace('/start ', '')
  assert.equal(bot.url(), `https://t.me/NorvantaBot?start=${code}`)
  await bot.close()
  // Stands in for the user sending the code to the bot. The app learns of it through the status
  // check that follows.
  exchange.tell('telegram-bot', { code })
  await button(page, "I've sent it — check status").tap()
  await page.getByText('Linked to @demo_trader').waitFor()
  // On the page below this one.
  await page.getByText('2 linked').waitFor({ state: 'attached' })

  const deposits = page.getByRole('switch', { name: 'Deposits' })
  await deposits.tap()
  // Waits until the switch is off and can be used again, so that the change is through before the
  // next step.
  await page.getByRole('switch', { name: 'Deposits', checked: false, disabled: false }).waitFor()
  await checkAccess(page)
  await button(page, 'Unlink').tap()
  // Looks inside the dialog, since the page behind has a button of the same name.
  await page.getByRole('dialog').getByRole('button', { name: 'Unlink' }).tap()
  await page.getByText('Telegram unlinked').waitFor()
  await button(page, 'Generate Link Code').waitFor()
  await page.goBack()
  await page.getByText('1 linked').waitFor()
})
