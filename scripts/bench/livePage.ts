import { execFileSync } from 'node:child_process'
import { readFile } from 'node:fs/promises'
import type { AddressInfo } from 'node:net'
import path from 'node:path'
import type { CDPSession, Page } from 'playwright-core'
import { launchBrowser } from '../../e2e/phone.ts'
import { bookOf } from '../../exchange/areas/markets/book.ts'
import { openExchange, type Exchange } from '../../exchange/exchange.ts'
import { serveExport } from '../../exchange/site.ts'

export interface LivePages {
  exchange: Exchange
  /** Opens the exported app, or one of the hand-written pages in bare/, in a phone's size. */
  open(path: string, options?: { signedIn?: boolean }): Promise<LivePage>
  close(): Promise<void>
}
export interface LivePage {
  page: Page
  devtools: CDPSession
  /** Milliseconds that the main thread is busy while this many seconds pass. */
  busy(seconds: number): Promise<number>
  close(): Promise<void>
}

/** One export serves all measurements of a run. */
let site: string | undefined

/**
 * The exported app and the pages it is compared with, on one exchange whose market only moves when a measurement says
 * so. SITE=folder takes an export that is already there (made with EXPO_PUBLIC_DEV_PAGES=1).
 */
export async function openLivePages(): Promise<LivePages> {
  site ??= process.env.SITE ?? exportApp()
  const exchange = await openExchange({ quiet: true, inProcess: true })
  exchange.http.get('/bare/:name', async (request, reply) => {
    const { name } = request.params as { name: string }
    return reply
      .type('text/html; charset=utf-8')
      .send(await readFile(path.join(import.meta.dirname, 'bare', `${name}.html`)))
  })
  serveExport(exchange, site)
  await exchange.http.listen({ port: 0 })
  const address = `http://localhost:${(exchange.http.server.address() as AddressInfo).port}`
  const browser = await launchBrowser()

  return {
    exchange,
    async open(where, { signedIn = false } = {}) {
      const context = await browser.newContext({
        viewport: { width: 412, height: 892 },
        deviceScaleFactor: 2,
        hasTouch: true,
        isMobile: true,
        colorScheme: 'dark',
      })
      await context.addInitScript(() => localStorage.setItem('norvanta.onboarded', '1'))
      const token = signedIn ? String(exchange.tell('sign-in')) : ''
      await context.addInitScript((jwt) => jwt && localStorage.setItem('norvanta.jwt', jwt), token)
      await context.addInitScript(countCommitsAndFlushes)
      const page = await context.newPage()
      await page.goto(address + where)
      const devtools = await context.newCDPSession(page)
      // The thread's own time: what other programs do meanwhile does not count.
      await devtools.send('Performance.enable', { timeDomain: 'threadTicks' })
      const taskSeconds = async () => {
        const { metrics } = await devtools.send('Performance.getMetrics')
        return metrics.find(({ name }) => name === 'TaskDuration')!.value
      }
      return {
        page,
        devtools,
        async busy(seconds) {
          const before = await taskSeconds()
          await page.waitForTimeout(seconds * 1000)
          return ((await taskSeconds()) - before) * 1000
        },
        close: () => context.close(),
      }
    },
    async close() {
      await browser.close()
      await exchange.close()
    },
  }
}

function exportApp(): string {
  const folder = path.join(import.meta.dirname, '../../.cache/bench-site')
  console.log('exporting the app …')
  execFileSync('expo', ['export', '-p', 'web', '--output-dir', folder], {
    env: { ...process.env, EXPO_PUBLIC_DEV_PAGES: '1' },
    stdio: ['ignore', 'ignore', 'inherit'],
  })
  return folder
}

declare global {
  interface Window {
    commits: number
    flushes: number
  }
}

/** Works in a production export too: React reports its commits to whatever stands in for its developer tools. */
function countCommitsAndFlushes(): void {
  window.commits = window.flushes = 0
  Object.assign(window, {
    __REACT_DEVTOOLS_GLOBAL_HOOK__: {
      renderers: new Map(),
      supportsFiber: true,
      inject: () => 1,
      onCommitFiberRoot: () => window.commits++,
      onCommitFiberUnmount() {},
      onPostCommitFiberRoot() {},
    },
  })
  const start = window.setTimeout.bind(window)
  // On the pages whose flushes are counted, only batches of live prices wait for exactly this long.
  const counted = (run: () => void, wait?: number) =>
    start(wait === 250 ? () => (window.flushes++, run()) : run, wait)
  window.setTimeout = counted as typeof window.setTimeout
}

/** A market in a hurry, with the same rows in every run. Returns a function that stops it. */
export function feedPrices(exchange: Exchange, { framesPerSecond = 20, rowsPerFrame = 50 } = {}): () => void {
  const markets = exchange.prices.markets().slice(0, 300)
  const prices = markets.map(({ price }) => price)
  let step = 0
  return repeat(framesPerSecond, () => {
    const data = Array.from({ length: rowsPerFrame }, () => {
      const at = (step++ * 7919) % markets.length
      const { pair, open, high, low, volume, turnover } = markets[at]!
      const close = (prices[at]! *= 1 + Math.sin(step * 12.9898) * 0.0006)
      const change = Number(((close / open - 1) * 100).toFixed(2))
      return {
        pair,
        close: Number(close.toPrecision(7)),
        change,
        high,
        low,
        volume,
        turnover: turnover + step,
      }
    })
    exchange.hub.publish('spot_prices', { type: 'spot_prices', data })
  })
}

/** The simulated market's own book, in many more messages than usual: its price moves twice a second. */
export function feedBook(exchange: Exchange, symbol: string, framesPerSecond = 20): () => void {
  let step = 0
  return repeat(framesPerSecond, () => {
    if (step++ % (framesPerSecond / 2) === 0) exchange.prices.drift()
    const book = bookOf(exchange.prices.market(symbol)!, exchange.now(), 20)
    exchange.hub.publish(`depth.${symbol}`, { type: 'depth', symbol, ...book })
  })
}

/** The futures stream in a hurry: prices, book and all mark prices move with every frame. */
export function feedFutures(exchange: Exchange, framesPerSecond = 20): () => void {
  return repeat(framesPerSecond, () => {
    exchange.prices.drift()
    exchange.tick()
  })
}

function repeat(timesPerSecond: number, run: () => void): () => void {
  const start = performance.now()
  let done = 0
  // Timers drift under load: what is late is made up for, so that both sides get the same amount.
  const timer = setInterval(() => {
    for (; done < ((performance.now() - start) / 1000) * timesPerSecond; done++) run()
  }, 1000 / timesPerSecond)
  return () => clearInterval(timer)
}
