/*
 * Checks the price chart, which lives in an iframe and paints on canvases, so there is hardly any
 * text to look for. The tests read pixels instead: `drawn` waits until enough of the picture has
 * changed since its last call, and one test counts colours. Around that they disturb the moment of
 * drawing, by leaving the tab, taking away the width or making the candle service fail, and expect
 * the chart to appear all the same. Listeners are set up before the step that triggers them,
 * because a request or message that has passed cannot be waited for.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Locator, Page } from 'playwright-core'
import { tab } from './controls.ts'
import { closeAfterwards, openPhone } from './phone.ts'
import { until } from './waiting.ts'

closeAfterwards()

const wide = { width: 892, height: 412 }
/**
 * The slash of the pair is escaped, so that `BTC/USDT` stays one segment of the path.
 */
const path = '/chart/BTC%2FUSDT'
const chartOf = (page: Page) => page.locator('iframe[title="BTC/USDT price chart"]')

/** Waits until the chart shows something else than at the last call. A moving price alone changes next to nothing. */
async function drawn(chart: Locator): Promise<void> {
  const candles = chart.contentFrame().locator('canvas').first()
  await until(() =>
    candles.evaluate((element) => {
      // The last picture is kept on the canvas element itself, so it lasts from call to call and
      // goes when the chart is built anew.
      const canvas = element as HTMLCanvasElement & { seen?: Uint32Array }
      const image = canvas.getContext('2d')!.getImageData(0, 0, canvas.width, canvas.height)
      const pixels = new Uint32Array(image.data.buffer)
      // The first call has nothing to compare with and takes a flat area in the colour of the
      // first pixel. A canvas without any drawing therefore counts as unchanged.
      const seen = canvas.seen ?? new Uint32Array(pixels.length).fill(pixels[0]!)
      const changed = pixels.filter((pixel, at) => pixel !== seen[at]).length / pixels.length
      // More than 3 % has to differ: on 800 by 300 pixels, over 7,200 of 240,000. Smaller changes
      // do not replace the remembered picture, so they add up against it until the limit is
      // passed.
      if (changed > 0.03) canvas.seen = pixels
      return changed > 0.03
    }),
  )
}

void test('somebody looks at the candles of every interval, drags them, and closes the chart', async () => {
  const phone = await openPhone({ size: wide })
  const { page } = phone
  // Old web views lack `Array.prototype.at`.
  await page.addInitScript(() => window !== top && Reflect.deleteProperty(Array.prototype, 'at'))
  const resolutions: string[] = []
  page.on('request', (request) => {
    const url = new URL(request.url())
    if (url.pathname.endsWith('/candles/history')) resolutions.push(url.searchParams.get('resolution')!)
  })
  // Opened only now, because the init script and the request listener reach only what loads after
  // them.
  await page.goto(phone.address + path)
  const chart = chartOf(page)
  await drawn(chart)
  for (const interval of ['1m', '5m', '1h', '4h', '1d']) {
    await page.getByRole('tab', { name: interval, exact: true }).tap()
    await drawn(chart)
  }
  // A set keeps the order of first appearance and drops repeats. `15` comes first because the
  // chart opens with it; then follow the tapped intervals in minutes, `4h` as `240`, and the day
  // as `1D`.
  assert.deepEqual([...new Set(resolutions)], ['15', '1', '5', '60', '240', '1D'])

  const { x, y } = (await chart.boundingBox())!
  const devtools = await page.context().newCDPSession(page)
  // Each number in `across` is one finger, measured from the chart's left edge and 100 pixels
  // below its top. Without numbers the list of points is empty, which is what the end and the
  // cancelling of a touch require.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd' | 'touchCancel', ...across: number[]) =>
    devtools.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: across.map((moved) => ({ x: x + moved, y: y + 100 })),
    })
  // A phone takes a touch away when it scrolls the screen instead.
  await touch('touchStart', 300)
  await touch('touchCancel')
  // After the cancelled touch a new one must still drag: 200 pixels to the right in steps of 40,
  // enough for `drawn` to see another picture.
  await touch('touchStart', 300)
  for (const moved of [340, 380, 420, 460, 500]) await touch('touchMove', moved)
  await touch('touchEnd')
  await drawn(chart)

  await page.getByRole('button', { name: 'Close' }).tap()
  await chart.waitFor({ state: 'detached' })
  assert.deepEqual(
    phone.lines.filter((line) => line.startsWith('error')),
    [],
  )
})

void test('a chart that comes while its tab is being left is drawn on the return', async () => {
  const { page, exchange } = await openPhone()
  const fetched = page.waitForResponse(/packed/)
  // Timers stand still meanwhile: the app notices only after the tab was left that it has all it needs for a chart.
  await page.route(/packed/, async (route) => {
    await page.clock.pauseAt(exchange.now() + 10_000)
    await route.continue()
  })
  await tab(page, 'Trade').tap()
  // Waits for the whole body, not just the headers, so that the tab is left with everything
  // already fetched.
  await (await fetched).finished()
  await tab(page, 'Home').tap()
  await page.clock.resume()
  await tab(page, 'Trade').tap()
  // It is the first call for this canvas, so a chart that stayed empty would never satisfy it.
  await drawn(chartOf(page))
})

void test('candles that come before the chart has any width fill it later', async () => {
  const { page } = await openPhone()
  // The handle to the style element is kept, since removing that element is what gives the frame
  // its width back.
  const narrow = await page.addStyleTag({ content: 'iframe { width: 0 !important }' })
  await tab(page, 'Trade').tap()
  const inside = chartOf(page).contentFrame()
  // Prices are sent after the candles.
  await inside
    .locator('body')
    .evaluate(
      () =>
        new Promise<void>((resolve) =>
          addEventListener('message', ({ data }) => data.name === '__setPrice' && resolve()),
        ),
    )
  await narrow.evaluate((style) => (style as HTMLElement).remove())
  await until(() =>
    inside
      .locator('canvas')
      .first()
      .evaluate((element) => {
        const canvas = element as HTMLCanvasElement
        const { width, height } = canvas
        // `getImageData` throws when asked for a width of zero, so a canvas without width simply
        // counts as not ready yet.
        if (!width) return false
        // Looks at the middle half only, columns 100 to 300 of 400. Candles squeezed against one
        // edge would leave it bare.
        const middle = canvas.getContext('2d')!.getImageData(width / 4, 0, width / 2, height)
        // More than the ground, the grid and the line of the last price.
        return new Set(new Uint32Array(middle.data.buffer)).size > 6
      }),
  )
})

void test('the public candle service takes over, and learns nothing of us', async () => {
  const phone = await openPhone({ size: wide, signedIn: true })
  // Lasts for 100 requests, so that trying again does not bring the exchange's own candles back
  // during the test.
  phone.exchange.tell('fault', { path: '/market/data/candles/history', status: 503, times: 100 })
  const asked = phone.page.waitForRequest(/\/api\/v3\/klines/)
  await phone.page.goto(phone.address + path)
  const headers = Object.keys(await (await asked).allHeaders())
  // Somebody is signed in here on purpose: otherwise there would be no credentials that could go
  // along. Playwright gives header names in lower case, so the pattern needs no other spelling.
  assert.deepEqual(
    headers.filter((name) => /^(x-|authorization|cookie)/.test(name)),
    [],
  )
  await drawn(chartOf(phone.page))
})

void test('the badge of a price line can be tapped, whatever is written on it', async () => {
  const phone = await openPhone({ size: wide, path })
  const chart = chartOf(phone.page)
  await drawn(chart)
  const line = {
    price: phone.exchange.prices.of('BTC'),
    type: 'tp',
    leftBadge: '<img src=x onerror=alert(1)>',
  }
  // Draws the line as a trading screen does, and notes what the chart's page then reports.
  const heard = chart.evaluate(
    (frame, given) =>
      new Promise((resolve) => {
        // Listens before the line is sent. The promise settles only with the tap further down, so
        // `heard` must not be awaited before it.
        window.addEventListener('message', ({ data }) => resolve(data))
        ;(frame as HTMLIFrameElement).contentWindow!.postMessage(
          { name: '__setLines', given: [[given]] },
          '*',
        )
      }),
    line,
  )
  await chart.contentFrame().getByRole('button', { name: line.leftBadge }).tap()
  assert.deepEqual(JSON.parse(String(await heard)), { type: 'line_click', index: 0, line })
  // The badge's text looks like markup. It has to be the button's literal name, and no image
  // element may come of it.
  assert.equal(await chart.contentFrame().locator('img').count(), 0)
})
