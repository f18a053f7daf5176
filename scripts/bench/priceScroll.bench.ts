import { setTimeout } from 'node:timers/promises'
import type { CDPSession, Page } from 'playwright-core'
import { median, verdict } from './frame.ts'
import { feedPrices, openLivePages, type LivePage, type LivePages } from './livePage.ts'

/** The `benchmarkIndex` of a mid-range phone. */
const MID_PHONE_INDEX = 1000

/** Up three times and down once: each throw begins when the last one has nearly run out. */
const THROWS = [-1, -1, 1, -1]
const THROW_MS = 1400

export default async function priceScroll() {
  const pages = await openLivePages()
  const rate = await slowdown(pages)
  const stop = feedPrices(pages.exchange)
  const results: Record<'bare' | 'ours', Scrolled[]> = { bare: [], ours: [] }
  for (let round = 0; round < 9; round++)
    for (const [side, path] of [
      ['bare', '/bare/list?all'],
      ['ours', '/markets'],
    ] as const) {
      const live = await pages.open(path)
      results[side].push(await fling(live, rate))
      await live.close()
    }
  stop()
  await pages.close()
  const percent = (side: 'bare' | 'ours') => median(results[side].map(({ dropped }) => dropped * 100))
  const longest = median(results.ours.map((run) => run.longest))
  // Without a graphics card plain rows drop many frames, too, so only the ratio counts.
  const ratio = percent('ours') / percent('bare')
  console.log(
    `Frames dropped while a live list is flung on a mid-range phone (${rate.toFixed(1)}x slower): ` +
      `${ratio.toFixed(2)}x those of 300 plain rows (${percent('ours').toFixed(1)} % against ${percent('bare').toFixed(1)} %), ` +
      `${verdict(ratio, 2, 'x')}; longest task ${longest.toFixed(0)} ms`,
  )
}

/**
 * How much faster than the phone this machine is. Its speed swings within seconds, so it is asked several times, each
 * time in a new page: the same page gets better at it.
 */
async function slowdown(pages: LivePages): Promise<number> {
  const speeds: number[] = []
  for (let round = 0; round < 11; round++) {
    const { page, close } = await pages.open('/bare/list')
    await page.goto('about:blank')
    speeds.push(await page.evaluate(benchmarkIndex))
    await close()
  }
  return Math.max(1, median(speeds) / MID_PHONE_INDEX)
}

interface Scrolled {
  /** Share of the frames. */
  dropped: number
  /** Milliseconds; 0 when no task took 50 or more. */
  longest: number
}

async function fling({ page, devtools }: LivePage, rate: number): Promise<Scrolled> {
  await page.getByText('BTC').first().waitFor()
  await page.waitForTimeout(1000)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate })
  await page.waitForTimeout(1000)
  const first = await rowInTheMiddle(page)
  const frames = page.evaluate(countFrames, 6000)
  for (const direction of THROWS) {
    await throwList(devtools, direction)
    await page.waitForTimeout(THROW_MS)
  }
  if ((await rowInTheMiddle(page)) === first) throw new Error('the list did not scroll')
  return frames
}

/**
 * A finger drags the list 300 pixels at 4 a millisecond and lets go; the browser lets it run out for another 2,000 or
 * so. The touches go out in time, whether the page keeps up or not.
 */
async function throwList(devtools: CDPSession, direction: number): Promise<void> {
  const start = performance.now()
  const sent: Promise<unknown>[] = []
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', moved?: number) => {
    const touchPoints =
      moved === undefined ? [] : [{ x: 200, y: (direction < 0 ? 700 : 250) + direction * moved }]
    sent.push(devtools.send('Input.dispatchTouchEvent', { type, touchPoints }))
  }
  touch('touchStart', 0)
  for (let moved = 0; moved < 300;) {
    await setTimeout(8)
    moved = Math.min(300, (performance.now() - start) * 4)
    touch('touchMove', moved)
  }
  touch('touchEnd')
  await Promise.all(sent)
}

const rowInTheMiddle = (page: Page) =>
  page.evaluate(() => document.elementFromPoint(120, 600)?.parentElement?.textContent)

async function countFrames(duration: number): Promise<Scrolled> {
  const tasks: number[] = []
  new PerformanceObserver((list) => tasks.push(...list.getEntries().map((entry) => entry.duration))).observe({
    entryTypes: ['longtask'],
  })
  const times: number[] = []
  await new Promise<void>((done) => {
    const next = (time: number) => {
      times.push(time)
      if (time - times[0]! < duration) requestAnimationFrame(next)
      else done()
    }
    requestAnimationFrame(next)
  })
  const frame = 1000 / 60
  const missed = times
    .slice(1)
    .reduce((sum, time, at) => sum + Math.round((time - times[at]!) / frame) - 1, 0)
  return { dropped: missed / (missed + times.length - 1), longest: Math.max(0, ...tasks) }
}

/** Lighthouse's measure of a machine: texts built and lists copied, half a second each. */
function benchmarkIndex(): number {
  const rounds = (work: (round: number) => void) => {
    const start = Date.now()
    let done = 0
    while (Date.now() - start < 500) work(done++)
    return done / 10 / ((Date.now() - start) / 1000)
  }
  const texts = rounds(() => {
    let text = ''
    for (let at = 0; at < 10_000; at++) text += 'a'
    if (text.length === 1) throw new Error('never')
  })
  const lists = [0, 1].map(() => Array.from({ length: 100_000 }, (_, at) => at))
  const copies = rounds((round) => {
    const [from, to] = [lists[round % 2]!, lists[(round + 1) % 2]!]
    for (let at = 0; at < from.length; at++) to[at] = from[at]!
  })
  return (texts + copies) / 2
}
