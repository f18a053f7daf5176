import { compare, median, verdict } from './frame.ts'
import { feedPrices, openLivePages, type LivePages } from './livePage.ts'

const SECONDS = 6

export default async function priceList() {
  const pages = await openLivePages()
  const cost = async (path: string) => {
    const stop = feedPrices(pages.exchange)
    const { page, busy, close } = await pages.open(path)
    await page.getByText('BTC').first().waitFor()
    await page.waitForTimeout(3000)
    const milliseconds = await busy(SECONDS)
    await close()
    stop()
    return milliseconds / SECONDS
  }
  await compare({
    name: 'A live list of 300 markets, main thread for 1,000 price rows',
    target: 2.2,
    rounds: 5,
    baseline: () => cost('/bare/list'),
    ours: () => cost('/markets'),
  })
  for (const path of ['/markets', '/trade', '/options'])
    for (const framesPerSecond of [20, 50, 200]) await countCommits(pages, path, framesPerSecond)
  await pages.close()
}

async function countCommits(pages: LivePages, path: string, framesPerSecond: number): Promise<void> {
  const stop = feedPrices(pages.exchange, { framesPerSecond, rowsPerFrame: 1000 / framesPerSecond })
  const { page, close } = await pages.open(path, { signedIn: path === '/options' })
  await page.getByText('BTC').filter({ visible: true }).first().waitFor()
  await page.waitForTimeout(3000)
  const ratios: number[] = []
  for (let round = 0; round < 3; round++) {
    await page.evaluate(() => (window.commits = window.flushes = 0))
    await page.waitForTimeout(4000)
    ratios.push(await page.evaluate(() => window.commits / window.flushes))
  }
  await close()
  stop()
  const ratio = median(ratios)
  console.log(
    `React commits for one flush of prices on ${path}, at ${framesPerSecond} messages a second: ` +
      `${ratio.toFixed(2)}, ${verdict(ratio, 1.15)}`,
  )
}
