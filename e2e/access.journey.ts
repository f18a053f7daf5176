import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page } from 'playwright-core'
import { checkAccess } from './access.ts'
import { screens, stretches, waitForRecord } from './addresses.ts'
import { closeAfterwards, openPhone } from './phone.ts'

closeAfterwards()

/** An address, then the buttons that lead to what is to be looked at. */
type View = [path: string, ...presses: (string | RegExp)[]]

/** What opens over a screen, or only after a touch. */
const opened: View[] = [
  ['/', /^Set up your account/, /^More services/],
  ['/trade', /^BTC\/USDT/],
  ['/trade', 'Limit'],
  ['/wallet/deposit', /^Coin:/],
  ['/wallet/deposit?coin=USDT', /^Network:/],
  ['/wallet/transfer', /^To:/],
  ['/price-alerts', /^View Your Alerts/],
  ['/price-alerts', /^Symbol/],
  ['/help', /^How/],
]
const views: View[] = [...opened, ...screens.map((address): View => [address])]
/** Half of the views are checked in the dark palette, half in the light one: shared components appear in both. */
const half = (rest: number) => views.filter((_, place) => place % 2 === rest)
const lightGuest: View[] = [
  ['/trade'],
  ['/wallet'],
  ['/login'],
  ['/register'],
  ['/forgot-password'],
  ['/onboarding'],
]

async function look(page: Page, address: string, [path, ...presses]: View): Promise<void> {
  await page.goto(address + path, { waitUntil: 'networkidle' })
  // The kit shows its spinners for ever.
  const loaded = () => !document.querySelector('[role=progressbar]')
  if (path !== '/dev/kit') await page.waitForFunction(loaded)
  await waitForRecord(page, path)
  for (const name of presses) await page.getByRole('button', { name }).first().tap()
  await checkAccess(page)
  const width = await page.evaluate(() => document.documentElement.scrollWidth - innerWidth)
  assert.ok(width <= 0, `${width} too wide`)
}

async function lookAtAll(views: View[], themeMode: string, signedIn: boolean): Promise<void> {
  const size = { width: 320, height: 640 }
  const phone = await openPhone({ signedIn, size, store: { 'norvanta.themeMode': themeMode }, path: '/help' })
  const faults: string[] = []
  for (const view of views)
    await look(phone.page, phone.address, view).catch((error: Error) =>
      faults.push(`${view.join(' > ')}: ${error.message}`),
    )
  assert.equal(faults.join('\n'), '')
}

for (const [time, themeMode, rest] of [
  ['night', 'dark', 0],
  ['day', 'light', 1],
] as const)
  for (const stretch of stretches<View>([['/dev/kit'], ...half(rest)], 16))
    test(`people with weak eyes, or none, get along on a small phone by ${time}, from ${stretch[0]![0]} on`, () =>
      lookAtAll(stretch, themeMode, true))
test('guests, too', () => lookAtAll(lightGuest, 'light', false))
