import { fireEvent, screen, waitFor } from '@testing-library/react-native'
import { execFileSync } from 'node:child_process'
import { runInNewContext } from 'node:vm'
import { Activity } from 'react'
import * as webViews from 'react-native-webview'
import { queryClient } from '#/core/api/queryClient'
import { exchange, openScreen } from '#/core/testing/openScreen'
import { allAnswered, passTime } from '#/exchange/testing'
import { CandleChart, type ChartPriceLine } from './CandleChart'
import { hostedChartText, isTradingViewUrl } from './hostedChart'

const { ranInside } = webViews as unknown as { ranInside: string[] }
beforeEach(() => void (ranInside.length = 0))

/**
 * The exchange's own history is asked first, the public service at `KLINES` only when that fails.
 */
const HISTORY = '/market/data/candles/history'
const KLINES = '/api/v3/klines'
const PROVIDER = '/market/data/market-source/chart-provider'

const show = (props: Partial<Parameters<typeof CandleChart>[0]> = {}) =>
  openScreen(<CandleChart symbol="BTC/USDT" {...props} />, { signedIn: false })
const page = () => screen.findByLabelText('BTC/USDT price chart')
const post = async (data: string) => fireEvent(await page(), 'message', { nativeEvent: { data } })
/** The arguments of the last call to a function of the page. */
const given = (name: string) => {
  // What lies between the first and the last parenthesis is the list of arguments, and in brackets
  // it parses as JSON: `window["f"](1,"a")` gives `[1, "a"]`. Parentheses within the arguments do
  // no harm. The result is undefined when there was no such call.
  const call = ranInside.findLast((script) => script.startsWith(`window["${name}"]`))
  return call && (JSON.parse(`[${call.slice(call.indexOf('(') + 1, call.lastIndexOf(')'))}]`) as unknown[])
}
/** How many candles the page was given: 300, or 301 when a quarter of an hour has just begun. */
const candles = () => (given('__setData')![0] as unknown[]).length

test('candles reach the page once it listens, and a pressed badge hands over its line', async () => {
  const pressed: ChartPriceLine[] = []
  // The badge would end a script element if it reached the page as written. It has to arrive
  // unchanged all the same, so the scripts must hold it in escaped form.
  const line = { price: 64_000, type: 'tp', leftBadge: '</script>', data: { id: 7 } }
  await show({ lines: [line], onLinePress: (one) => pressed.push(one) })
  await waitFor(() => expect(screen.queryByLabelText('Loading…')).toBeNull())
  // The candles are loaded by now, but a page that isn't listening yet would lose them.
  expect(ranInside).toEqual([])

  await post('ready')
  expect(candles()).toBeGreaterThanOrEqual(300)
  expect(given('__setData')!.slice(2)).toEqual([2, 'BTCUSDT 15m'])
  expect(given('__setLines')).toEqual([[line]])
  expect(given('__setMarkers')).toEqual([[]])
  expect(ranInside.join()).not.toContain('<')

  for (const nonsense of ['{', 'null', '[]', '"line_click"', '{"type":"line_click"}']) await post(nonsense)
  // The index is right in these messages, but the line isn't the one that the chart was given, so
  // no press is reported.
  for (const foreign of [5, { position: 5 }, { ...line, price: 1 }])
    await post(JSON.stringify({ type: 'line_click', index: 0, line: foreign }))
  expect(pressed).toEqual([])
  await post(JSON.stringify({ type: 'line_click', index: 0, line }))
  expect(pressed).toEqual([line])

  await fireEvent.press(screen.getByRole('tab', { name: '1d' }))
  await waitFor(() => expect(given('__setData')![3]).toBe('BTCUSDT 1d'))
  // As long as the history answers, the public service isn't bothered.
  expect(exchange.requests.filter(({ url }) => url.startsWith(KLINES))).toEqual([])
})

test('a chart that began while its tab was left is drawn on the return', async () => {
  const tab = (mode: 'visible' | 'hidden') => (
    <Activity mode={mode}>
      <CandleChart symbol="BTC/USDT" />
    </Activity>
  )
  const { show: turn } = await openScreen(tab('visible'), { signedIn: false })
  await waitFor(() => expect(screen.queryByLabelText('Loading…')).toBeNull())
  // No `ready` is posted in this test: a message sent while the tab is hidden gets lost, so the
  // return alone has to hand over the candles.
  await turn(tab('hidden'))
  expect(ranInside).toEqual([])
  await turn(tab('visible'))
  expect(candles()).toBeGreaterThanOrEqual(300)
})

test('the public service takes over when our history fails', async () => {
  exchange.tell('fault', { path: HISTORY, status: 503 })
  await show()
  await post('ready')
  await waitFor(() => expect(candles()).toBeGreaterThanOrEqual(300))
  const asked = exchange.requests.find(({ url }) => url.startsWith(KLINES))!
  // The headers are compared as a whole, so that nothing about the user or the app goes along to
  // the public service.
  expect(asked.headers).toEqual({ accept: 'application/json' })
})

test('without any candles another chart stands in, or a way to try again', async () => {
  // Two failures of each source cover the first load and the first retry. The second retry finds
  // them answering again.
  exchange.tell('fault', { path: HISTORY, status: 503, times: 2 })
  exchange.tell('fault', { path: KLINES, lose: 'request', times: 2 })
  exchange.tell('fault', { path: PROVIDER, status: 503 })
  const { unmount } = await show()
  expect(await screen.findByText('Chart unavailable')).toBeOnTheScreen()
  await fireEvent.press(screen.getByRole('button', { name: 'Retry' }))
  await waitFor(() => expect(exchange.requests.filter(({ url }) => url.startsWith(KLINES))).toHaveLength(2))
  expect(await screen.findByText('Chart unavailable')).toBeOnTheScreen()
  await fireEvent.press(screen.getByRole('button', { name: 'Retry' }))
  await waitFor(() => expect(screen.queryByText('Chart unavailable')).toBeNull())
  await unmount()

  // An answer that is still under way could fill the cache after it was cleared, and the second
  // half has to begin without candles.
  await allAnswered()
  queryClient.clear()
  exchange.tell('fault', { path: HISTORY, status: 503 })
  exchange.tell('fault', { path: KLINES, lose: 'request' })
  await show()
  expect(await screen.findByLabelText('BINANCE:BTCUSDT price chart')).toBeOnTheScreen()
  // A chart that stands in leaves nothing to retry.
  expect(screen.queryByText('Retry')).toBeNull()
})

test('a candle that has ended is read again, and a failure of that takes nothing away', async () => {
  // A multiple of 15 minutes, at which a candle of the chart's first interval ends. The clock
  // starts a second before it.
  const end = 1_700_000_100_000
  jest.useFakeTimers({ now: end - 1000 })
  const asked = () => exchange.requests.filter(({ url }) => url.startsWith(HISTORY)).length
  /** Lets time pass while prices move, each of which renders the chart anew. */
  const pass = async (milliseconds: number) => {
    // Small steps with a price each show whether rendering anew puts off the next read: a wait
    // that started over every 250 ms would never end.
    for (let step = 0; step < milliseconds; step += 250) {
      exchange.tick()
      await passTime(250)
    }
  }
  await show()
  await pass(1000)
  // The end has just been reached, and so far only the first read was made.
  expect(asked()).toBe(1)
  exchange.tell('fault', { path: HISTORY, status: 503 })
  exchange.tell('fault', { path: KLINES, lose: 'request' })
  await pass(6000)
  expect(asked()).toBe(2)
  // Both sources failed this time, but the candles from before are still worth showing.
  expect(screen.getByLabelText('BTC/USDT price chart')).toBeOnTheScreen()

  // Without a signal the phone may go on saying that it is online.
  exchange.tell('fault', { path: HISTORY, lose: 'request', times: 2 })
  exchange.tell('fault', { path: KLINES, lose: 'request', times: 2 })
  await fireEvent.press(screen.getByRole('tab', { name: '4h' }))
  // No candles of this interval were loaded before, so the other chart stands in while both reads
  // fail. The third read succeeds, and our chart comes back without a tap.
  for (const _read of ['first', 'second']) {
    await pass(1000)
    expect(screen.getByLabelText('BINANCE:BTCUSDT price chart')).toBeOnTheScreen()
    await pass(10_000)
  }
  expect(screen.getByLabelText('BTC/USDT price chart')).toBeOnTheScreen()
  expect(screen.getByRole('tab', { name: '4h' })).toBeSelected()
})

test('a phone that cannot run the library gets the other chart', async () => {
  await show()
  const posted: string[] = []
  // A bare window without the chart library's needs, as on an old phone. The scripts share this
  // object, so what one defines is there for the next.
  const view = {
    window: {} as { __setData?: () => void },
    ReactNativeWebView: { postMessage: (text: string) => posted.push(text) },
  }
  for (const [, script] of (await page()).props.source.html.matchAll(/<script>([^]+?)<\/script>/g))
    try {
      runInNewContext(script, view)
    } catch {
      // Each script of a page runs, whatever becomes of the one before.
    }
  expect(posted).toEqual(['libfail'])
  // A tab hidden at that moment missed the message. On return it hands over its candles, and gets the message again.
  view.window.__setData!()
  expect(posted).toEqual(['libfail', 'libfail'])
  // So far the message has only been collected here; this passes it to the app, which then changes
  // charts.
  await post('libfail')
  expect(await screen.findByLabelText('BINANCE:BTCUSDT price chart')).toBeOnTheScreen()
})

test('a symbol cannot run as script in the hosted page', () => {
  // Closes quotes of both kinds and the script element, wherever the text is put. It is used as
  // symbol and as message, since both end up in the page.
  const tvSymbol = `"'</script><script>alert(1)</script>`
  const text = hostedChartText({
    tvSymbol,
    interval: '15',
    hideLegend: true,
    dark: true,
    background: '#000',
    unavailable: tvSymbol,
  })
  // The page has two script elements of its own. Markup from the symbol would raise these counts.
  expect(text.match(/<script/g)).toHaveLength(2)
  expect(text.match(/<\/script/g)).toHaveLength(2)
})

// The host alone decides, and it has to be the domain itself or end in a dot and the domain. What
// stands before an `@` is a user name, and a backslash ends the host like a slash, so both of
// those addresses lead to `evil.example`.
test.each([
  ['about:blank', true],
  ['https://www.tradingview.com/symbols/BTCUSDT/', true],
  ['https://s.tradingview-widget.com/embed', true],
  ['https://tradingview.com.evil.example/', false],
  ['https://eviltradingview.com/', false],
  ['https://www.tradingview.com@evil.example/', false],
  ['https://evil.example\\@www.tradingview.com/', false],
  ['https://evil.example/?www.tradingview.com', false],
  ['nonsense', false],
])('the hosted chart may go to %s: %s', (address, allowed) => expect(isTradingViewUrl(address)).toBe(allowed))

test('the packed chart is the one in the sources', () => {
  // The script runs in a process of its own, and a failing exit code makes this call throw. That
  // happens when the sources were changed without packing them again.
  const check = () => execFileSync(process.execPath, ['scripts/packChart.ts', '--check'], { stdio: 'pipe' })
  expect(check).not.toThrow()
})
