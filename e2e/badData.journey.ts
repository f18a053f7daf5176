import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page, Request } from 'playwright-core'
import { screens, stretches } from './addresses.ts'
import { closeAfterwards, openPhone } from './phone.ts'
import { until } from './waiting.ts'

closeAfterwards()

/** Returns a wrong value in place of the right one. The field's name, or the request's path, picks one of several. */
type Damage = (value: unknown, name: string) => unknown

/** A number that JSON can hold and JavaScript reads as Infinity. */
const ENDLESS = '1e999'
const GONE = Symbol('gone')
const oneOf = (ways: unknown[], name: string) => ways[name.length % ways.length]

/** Lists and records stay, and only what stands in them changes. */
function everywhere(damage: Damage): Damage {
  return function walk(value, name): unknown {
    if (Array.isArray(value)) return value.map((item) => walk(item, name))
    if (typeof value !== 'object' || value === null) return damage(value, name)
    const fields = Object.entries(value).map(([key, field]) => [key, walk(field, key)] as const)
    return Object.fromEntries(fields.filter(([, field]) => field !== GONE))
  }
}
const isFigure = (value: unknown) => typeof value === 'number' || /^-?\d+(\.\d+)?$/.test(String(value))

const worst: Record<string, Damage> = {
  'figures that are none': everywhere((value, name) =>
    isFigure(value) ? oneOf([ENDLESS, 1e30, 'NaN'], name) : value,
  ),
  'fields without a value': everywhere((_value, name) => oneOf([{ a: 1 }, GONE, null, [[1]]], name)),
  'other answers': (_value, path) => oneOf([null, [null, 1, 'x', [[1]], {}], 'x'], path),
}

const RAW = /\bNaN\b|undefined|\bnull\b|Infinity|\[object|Invalid Date|e\+\d\d|Something went wrong/

const write = (value: unknown) => JSON.stringify(value).replaceAll(`"${ENDLESS}"`, ENDLESS)

/** Damages all answers but the user's record, which screens need, and the newest build, whose card would cover them. */
async function spoil(page: Page, damage: Damage): Promise<() => boolean> {
  let underWay = 0
  await page.route(/\/(uc|tx|market)\/(?!user-info|api\/home)/, async (route) => {
    if (!['fetch', 'xhr'].includes(route.request().resourceType())) return route.fallback()
    underWay++
    try {
      const answer = await route.fetch()
      const { data, ...envelope } = (await answer.json()) as { data: unknown }
      const { pathname } = new URL(route.request().url())
      await route.fulfill({ response: answer, body: write({ ...envelope, data: damage(data, pathname) }) })
    } catch {
      // The screen that asked is gone, or this was no answer of the exchange's.
      await route.abort().catch(() => {})
    }
    underWay--
  })
  await page.routeWebSocket(/\/(stream)?$/, (phone) => {
    phone.connectToServer().onMessage((text) => {
      // Without these fields the app would ignore the message.
      const { type, symbol, ch, epoch, seq, ts, ...rest } = JSON.parse(String(text)) as Record<
        string,
        unknown
      >
      const damaged = damage(rest, String(ch ?? type))
      const content = typeof damaged === 'object' ? damaged : { data: damaged }
      phone.send(write({ ...content, type, symbol, ch, epoch, seq, ts }))
    })
  })
  return () => underWay === 0
}

async function lookAround(addresses: string[], damage: Damage): Promise<void> {
  const { page, address: site } = await openPhone({ signedIn: true, path: '/help' })
  const faults = new Set<string>()
  let address = '/help'
  page.on('pageerror', ({ message }) => faults.add(`${address}: ${message}`))
  // A browser fetches a screen's code when it first opens. A screen that is left before that has not been looked at.
  const scripts = new Set<Request>()
  page.on(
    'request',
    (request) =>
      request.resourceType() === 'script' && request.frame() === page.mainFrame() && scripts.add(request),
  )
  page.on('requestfinished', (request) => scripts.delete(request))
  page.on('requestfailed', (request) => scripts.delete(request))
  const isCalm = await spoil(page, damage)
  const words = page.getByText(/\w/).filter({ visible: true }).first()
  // The screens before stay open behind the new one, and would slow it down more and more.
  for (const few of stretches(addresses, 15)) {
    await page.goto(`${site}/help`, { waitUntil: 'networkidle' })
    scripts.clear()
    for (address of few) {
      await words.waitFor()
      // Opens the next screen as the browser's back button would: loading the app anew for each would take minutes.
      await page.evaluate((path) => {
        history.pushState(null, '', path)
        dispatchEvent(new PopStateEvent('popstate'))
      }, address)
      // A look that comes too early may miss a fault, but never reports a false one.
      for (let looks = 0, calm = 0; looks < 20 && calm < 3; looks++) {
        await page.evaluate(() => new Promise(requestAnimationFrame))
        calm = isCalm() && scripts.size === 0 ? calm + 1 : 0
        await until(() => scripts.size === 0)
      }
      await words.waitFor().catch(() => faults.add(`${address}: stays empty`))
      const text = await page.evaluate(() => document.body.innerText)
      const raw = text.split('\n').find((line) => RAW.test(line))
      if (raw !== undefined) faults.add(`${address}: ${raw}`)
    }
  }
  assert.deepEqual([...faults], [])
}

for (const [what, damage] of Object.entries(worst))
  for (const stretch of stretches(screens, 60))
    test(`with ${what} from the exchange, screens stand and show no raw value, from ${stretch[0]} on`, () =>
      lookAround(stretch, damage))
