import type { Locator } from 'playwright-core'
import { verdict } from './frame.ts'
import { feedPrices, openLivePages, type LivePage } from './livePage.ts'

const TAPS = 80
const TURNS = 4
/** How long the finger rests on the glass. */
const TOUCH_MS = 80

/** What people do on the markets tab: mark two coins, look at another category and come back. */
export default async function tap() {
  const pages = await openLivePages()
  const live = await pages.open('/markets')
  await live.page.getByText('BTC').first().waitFor()
  // A second list of pairs comes a little later, and moves the rows.
  await live.page.waitForTimeout(1000)
  await live.devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  await live.page.evaluate(notePaints)
  await tapThrough(live, TAPS / TURNS)

  const waits: Record<'silent' | 'live', number[]> = { silent: [], live: [] }
  for (let turn = 0; turn < TURNS; turn++)
    for (const feed of ['silent', 'live'] as const) {
      const stop = feed === 'live' ? feedPrices(pages.exchange) : undefined
      await live.page.waitForTimeout(1000)
      waits[feed].push(...(await tapThrough(live, TAPS / TURNS)))
      stop?.()
    }
  await pages.close()

  const [silent, busy] = [percentile95(waits.silent), percentile95(waits.live)]
  const ratio = busy / silent
  console.log(
    `From a tap to its picture while prices run, on a 4x slower processor: ${busy} ms in 95 of 100 cases, ` +
      `${verdict(busy, 100, ' ms')}; ${ratio.toFixed(2)}x the ${silent} ms without them, ` +
      verdict(ratio, 1.2, 'x'),
  )
}

async function tapThrough(live: LivePage, taps: number): Promise<number[]> {
  const { page } = live
  // `getByRole` would go through all rows, and keep the page busy for longer than the tap.
  const stars = page.locator('[role=button][aria-label^="Toggle favorite"]')
  const category = (name: string) => page.locator('[role=radio]', { hasText: name })
  const waits: number[] = []
  for (let at = 0; at < taps; at++) {
    // Each tap comes at another moment between two redraws of the prices.
    await page.waitForTimeout(300 + ((at * 97) % 250))
    // Stars only where coins keep their places: elsewhere a live price may put another one under the finger.
    const [target, state] = [
      [stars.nth(at % 7), 'aria-pressed'],
      [stars.nth((at + 3) % 7), 'aria-pressed'],
      [category('Gainers'), 'aria-checked'],
      [category('Hot'), 'aria-checked'],
    ][at % 4] as [Locator, string]
    waits.push(await tapOn(live, target, state))
  }
  return waits
}

/** Milliseconds from the moment the finger leaves the glass until the next picture, which must show a change. */
async function tapOn({ page, devtools }: LivePage, target: Locator, state: string): Promise<number> {
  const element = await target.elementHandle()
  const before = await element.getAttribute(state)
  const { x, y, width, height } = (await element.boundingBox())!
  await page.evaluate(() => (window.paints = []))
  const touch = (type: 'touchStart' | 'touchEnd', touchPoints: { x: number; y: number }[]) =>
    devtools.send('Input.dispatchTouchEvent', { type, touchPoints })
  await touch('touchStart', [{ x: x + width / 2, y: y + height / 2 }])
  await page.waitForTimeout(TOUCH_MS)
  await touch('touchEnd', [])
  const wait = await page.waitForFunction(() => window.paints[0])
  if ((await element.getAttribute(state)) === before) throw new Error(`a tap did not change ${state}`)
  return (await wait.jsonValue())!
}

declare global {
  interface Window {
    /** For each click since this list was emptied: milliseconds until the next paint, in steps of 8. */
    paints: number[]
  }
}

function notePaints(): void {
  window.paints = []
  new PerformanceObserver((list) => {
    for (const { name, duration } of list.getEntries()) if (name === 'click') window.paints.push(duration)
  }).observe({ type: 'event', durationThreshold: 16 } as PerformanceObserverInit)
}

const percentile95 = (values: number[]) =>
  values.toSorted((one, other) => one - other)[Math.ceil(values.length * 0.95) - 1]!
