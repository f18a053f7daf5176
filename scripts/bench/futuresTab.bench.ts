import type { Page } from 'playwright-core'
import { median, verdict } from './frame.ts'
import { feedFutures, openLivePages } from './livePage.ts'

/** What a tick of the futures market makes React draw: one commit for each flush, and nothing of the order form. */
export default async function futuresTab() {
  const pages = await openLivePages()
  // Held back, since the order's preview is read every five seconds and would be drawn between the flushes.
  pages.exchange.tell('fault', { path: '/tx/futures-order/preview', held: true, times: Infinity })
  for (const framesPerSecond of [20, 50]) {
    const stop = feedFutures(pages.exchange, framesPerSecond)
    const { page, close } = await pages.open('/futures')
    const { ratio, redrawn } = await countDrawings(page)
    await close()
    stop()
    console.log(
      `React commits for one flush on /futures, at ${framesPerSecond} frames a second: ${ratio.toFixed(2)}, ` +
        `${verdict(ratio, 1.15)}; drawings of the amount field: ${redrawn}, ${verdict(redrawn, 0)}`,
    )
  }
  await pages.close()
}

const SECONDS = 8

async function countDrawings(page: Page): Promise<{ ratio: number; redrawn: number }> {
  await page.getByText('Max Long').waitFor()
  await page.waitForTimeout(3000)
  const ratios: number[] = []
  let redrawn = 0
  for (let round = 0; round < 3; round++) {
    await page.evaluate(() => {
      // React keeps a field's props on its element, as a new object whenever the field has rendered with others.
      const field = document.querySelector('input[aria-label="Amount"]')! as unknown as Record<
        string,
        unknown
      >
      const name = Object.keys(field).find((key) => key.startsWith('__reactProps'))!
      Object.assign(window, { drawnBefore: field[name], readDrawn: () => field[name] })
      window.commits = window.flushes = 0
    })
    await page.waitForTimeout(SECONDS * 1000)
    const seen = await page.evaluate(() => {
      const { drawnBefore, readDrawn } = window as unknown as { drawnBefore: unknown; readDrawn(): unknown }
      return { commits: window.commits, flushes: window.flushes, isRedrawn: readDrawn() !== drawnBefore }
    })
    // The countdown to the next funding commits once a second, besides the flushes.
    ratios.push((seen.commits - SECONDS) / seen.flushes)
    if (seen.isRedrawn) redrawn++
  }
  return { ratio: median(ratios), redrawn }
}
