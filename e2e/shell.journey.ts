/*
 * Walks through the app in a browser page and checks what surrounds its single screens: the first
 * pages, the PIN lock, the offer of a newer build, lost access, unknown addresses and rows of
 * tabs. Each test opens its own phone; where the server has to change, exchange.tell does it
 * before the step at which the app should notice. leaveFor fakes an absence by replacing the
 * page's clock and visibility, so twenty seconds away cost no waiting.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page } from 'playwright-core'
import { checkAccess } from './access.ts'
import { press } from './controls.ts'
import { closeAfterwards, openPhone } from './phone.ts'

closeAfterwards()

const pathOf = (page: Page) => new URL(page.url()).pathname
const errorsIn = (lines: string[]) => lines.filter((line) => line.startsWith('error'))

/** The app is put away, its clock runs on, and it comes back. */
async function leaveFor(page: Page, seconds: number): Promise<void> {
  // This function runs inside the page and sees nothing of the test's scope, so the seconds go in
  // as an argument.
  await page.evaluate((away) => {
    const show = (state: string) => {
      // Configurable, because the property is defined again for each change of state; a fixed one
      // would throw the second time.
      Object.defineProperty(document, 'visibilityState', { value: state, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }
    // On a second call this is the clock already moved by the first, so absences add up: 14 and
    // then 20 seconds leave the page 34 ahead, until a reload.
    const now = Date.now.bind(Date)
    // The clock stands still meanwhile, so that the app is away for exactly this long.
    const left = now()
    Date.now = () => left
    show('hidden')
    Date.now = () => left + away * 1000
    show('visible')
    // From here the clock runs again from the later time, so it doesn't jump back after the
    // return.
    Date.now = () => now() + away * 1000
  }, seconds)
}
async function enterPin(page: Page, pin: string): Promise<void> {
  // One key after the other, since overlapping presses could mix up the order of the digits.
  for (const digit of pin) await press(page, digit)
}

/** The controls that a screen reader finds. */
async function readOut(page: Page): Promise<string[]> {
  const devtools = await page.context().newCDPSession(page)
  const { nodes } = await devtools.send('Accessibility.getFullAXTree')
  // A control without a name comes out as the text "undefined" rather than vanishing, so a check
  // of the names still trips over it.
  return nodes
    .filter(({ ignored, role }) => !ignored && /^(button|link|textbox|tab|dialog)$/.test(String(role?.value)))
    .map(({ name }) => String(name?.value))
}

test('a newcomer turns four pages, looks around as a guest, and is not asked again', async () => {
  const phone = await openPhone({ fresh: true })
  const { page } = phone
  await page.getByRole('heading', { name: /Trade the/ }).waitFor()
  // The user unfolds the phone meanwhile.
  await page.setViewportSize({ width: 700, height: 800 })
  // The first heading is awaited again, now in the wider window: the change of size must not have
  // turned the page or started over.
  for (const title of [/Trade the/, /Your assets,/, /Put your/]) {
    await page.getByRole('heading', { name: title }).waitFor()
    await press(page, 'Next')
  }
  await page.getByRole('heading', { name: /Start in/ }).waitFor()
  await page.getByRole('button', { name: 'Create free account' }).waitFor()
  // count() doesn't wait, so it means something only once the last page's button above has
  // appeared.
  assert.equal(await page.getByRole('button', { name: 'Skip' }).count(), 0)
  await checkAccess(page)
  await press(page, 'Explore as guest')
  await page.getByRole('tab', { name: 'Home', selected: true }).waitFor()
  // A fresh start must go straight to Home, which shows that the guest's choice was kept.
  await page.reload()
  await page.getByRole('tab', { name: 'Home', selected: true }).waitFor()
  assert.equal(pathOf(page), '/')
  assert.deepEqual(errorsIn(phone.lines), [])
})

test('back after 20 seconds, the PIN is asked over everything, and nothing behind it can be reached', async () => {
  const phone = await openPhone({
    signedIn: true,
    store: { 'norvanta.applock': '1', 'norvanta.applock.pin': '4682' },
  })
  const { page, exchange } = phone
  const locked = page.getByText('Enter your PIN to continue')
  await locked.waitFor()
  await checkAccess(page)
  await enterPin(page, '4682')
  await locked.waitFor({ state: 'detached' })

  // Until the app takes touches again: what holds them back just after the lock has gone would lie above the cover.
  await page.getByText('Transfer', { exact: true }).first().tap({ trial: true })
  const left = await page.evaluate(async () => {
    const isCovered = async (state: string) => {
      Object.defineProperty(document, 'visibilityState', { value: state, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
      // The page gets a turn to render before the middle of the window is examined.
      await new Promise((rendered) => setTimeout(rendered))
      // The cover has to be the topmost element there, as high as the window and with a background
      // that hides: rgba(0, 0, 0, 0) doesn't count.
      const top = document.elementFromPoint(innerWidth / 2, innerHeight / 2)!
      return (
        top.clientHeight === innerHeight && !/transparent|, 0\)/.test(getComputedStyle(top).backgroundColor)
      )
    }
    // The order matters: hidden first, then visible, so the page is left in the state that the
    // next steps need.
    return [await isCovered('hidden'), await isCovered('visible')]
  })
  assert.deepEqual(left, [true, false])

  await page.getByText('Transfer', { exact: true }).first().click()

  // A transfer is on its way and a sheet is open when the app is left.
  exchange.tell('fault', { path: '/uc/v2/asset/changev3', held: true })
  await page.getByLabel('Amount', { exact: true }).fill('1')
  await press(page, 'Transfer')
  await page.getByRole('button', { name: 'USDT' }).click()
  const sheet = page.getByRole('dialog')
  await sheet.waitFor()
  // The pair brackets the limit: 14 seconds away must not lock the app, 20 must.
  await leaveFor(page, 14)
  assert.equal(await locked.count(), 0)
  await leaveFor(page, 20)
  await locked.waitFor()

  // The transfer's notice still shows, above the lock.
  exchange.tell('let-go')
  const notice = page.getByText('Successfully transferred').last()
  await notice.waitFor()
  assert.ok(
    await notice.evaluate((element) => {
      // Whatever is painted at the centre of the notice has to be the notice or a part of it;
      // anything lying above would be found instead.
      const { x, y, width, height } = element.getBoundingClientRect()
      return element.contains(document.elementFromPoint(x + width / 2, y + height / 2))
    }),
  )

  const reached = new Set<string>()
  // Eleven names are let through below, ten digits and backspace, so thirty presses lead well past
  // them if the focus can escape.
  for (let presses = 0; presses < 30; presses++) {
    await page.keyboard.press('Tab')
    // An element without a label, or no focus at all, is noted as an empty name, which the check
    // below lets pass.
    reached.add(await page.evaluate(() => document.activeElement?.getAttribute('aria-label') ?? ''))
  }
  assert.deepEqual(
    [...reached].filter((name) => !/^(\d|backspace|)$/.test(name)),
    [],
  )
  // The tree also holds what Tab can't reach, and the roles include dialog, so the open sheet
  // behind the lock would show up here.
  assert.deepEqual(
    (await readOut(page)).filter((name) => !/^(\d|backspace)$/.test(name)),
    [],
  )

  await page.keyboard.press('Escape')
  await page.evaluate(() => history.back())
  // That nothing happens can't be awaited, so a wrong step back gets 300 ms to show.
  await page.waitForTimeout(300)
  assert.equal(pathOf(page), '/wallet/transfer')

  await enterPin(page, '1111')
  await page.getByText('Incorrect PIN — try again').waitFor()
  // This works only if the refused digits were cleared; otherwise the new ones would be added to
  // 1111.
  await enterPin(page, '4682')
  await locked.waitFor({ state: 'detached' })
  await sheet.waitFor()
  assert.deepEqual(errorsIn(phone.lines), [])
})

test('a newer build is offered until "Later", and again after the next start', async () => {
  const phone = await openPhone()
  const { page, exchange } = phone
  const card = page.getByRole('dialog', { name: 'Update available' })
  await page.getByRole('tab', { name: 'Home' }).waitFor()
  // The spaces around the number must not keep the app from seeing a newer build.
  exchange.tell('release', { build: ' 3 ' })
  await leaveFor(page, 1)
  await card.waitFor()
  await checkAccess(page)
  // Listening starts together with the press, or a window that opens quickly would be missed.
  const [download] = await Promise.all([page.waitForEvent('popup'), press(page, 'Update now')])
  assert.equal(download.url(), `${phone.address}/download`)
  await press(page, 'Later')
  await card.waitFor({ state: 'detached' })
  await leaveFor(page, 1)
  await page.waitForTimeout(300)
  assert.equal(await card.count(), 0)
  // "Later" holds for the running app only, so a reload must bring the card back.
  await page.reload()
  await card.waitFor()
})

test('a suspended account is told so without a new log-in', async () => {
  const phone = await openPhone({ signedIn: true })
  const { page, exchange } = phone
  await page.getByRole('tab', { name: 'Home' }).waitFor()
  exchange.tell('user', { suspended: true, suspendedAllows: ['SECURITY'] })
  // Fifty times, so that repeated reads run into the refusal as well as the first.
  exchange.tell('fault', { path: '/uc/asset/', code: 4031, message: 'Account suspended', times: 50 })
  await page.getByRole('tab', { name: 'Wallet' }).click()
  await page.getByRole('tab', { name: 'Home' }).click()
  await page.getByText('Account suspended').filter({ visible: true }).first().waitFor()
})

test('when the session ends the open tab stays open, and nothing typed stays in the others', async () => {
  const { page, exchange } = await openPhone({ signedIn: true, path: '/trade' })
  // A locator searches anew at each use, so the last line reads the field as it is then, even if
  // the screen was rebuilt.
  const amount = page.getByRole('textbox', { name: 'Amount' }).first()
  await amount.fill('0.123')
  await page.getByRole('tab', { name: 'Wallet' }).click()
  await page.getByRole('tab', { name: 'Wallet', selected: true }).waitFor()
  exchange.tell('end-sessions')
  await leaveFor(page, 1)
  await page.getByText('Log in to view your balances').waitFor()
  await page.getByRole('tab', { name: 'Trade' }).click()
  assert.equal(await amount.inputValue(), '')
})

test('an unknown address leads home', async () => {
  const phone = await openPhone({ path: '/no/such/page?x=1' })
  await phone.page.getByRole('tab', { name: 'Home', selected: true }).waitFor()
  // Only the path is compared, so this says nothing about the query.
  assert.equal(pathOf(phone.page), '/')
})

test('on the narrowest phone the chosen wallet is in sight', async () => {
  const phone = await openPhone({ signedIn: true, path: '/wallet', size: { width: 250, height: 700 } })
  const last = phone.page.getByRole('tab', { name: 'Forex' })
  // A real click would make Playwright scroll the tab into sight itself, and the check would then
  // prove nothing about the app.
  await last.dispatchEvent('click')
  await phone.page.waitForFunction(
    (tab) => tab.getBoundingClientRect().right < innerWidth,
    await last.elementHandle(),
  )
})

test('read from the right, the chosen section is in sight too', async () => {
  const store = { 'norvanta.locale': 'ar', 'phone.rightToLeft': 'true' }
  const { page } = await openPhone({ path: '/p2p', store, size: { width: 360, height: 700 } })
  const chosen = page.getByRole('tab', { selected: true }).first()
  // Read from the right, the row runs out of the window on the left, so here the left edge is the
  // one to check.
  await page.waitForFunction((tab) => tab.getBoundingClientRect().left > 0, await chosen.elementHandle())
})
