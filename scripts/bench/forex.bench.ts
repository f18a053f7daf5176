import { verdict } from './frame.ts'
import { openLivePages } from './livePage.ts'

/** The app asks every eight seconds. */
const SECONDS = 40

/** What an answer with new forex prices makes React draw: they come without a socket, all at once. */
export default async function forex() {
  const pages = await openLivePages()
  let step = 0
  const feed = setInterval(() => {
    step++
    for (const [symbol, price] of Object.entries({ EURUSD: 1.08, GBPUSD: 1.27, GOLD: 2336 }))
      pages.exchange.tell('forex-price', { symbol, price: price * (1 + Math.sin(step * 12.9898) * 0.002) })
  }, 1000)
  const { page } = await pages.open('/forex')
  await page.getByText('GOLD').first().waitFor()
  await page.waitForTimeout(5000)
  let answers = 0
  page.on('requestfinished', (request) => {
    // The chart reads its candles once a minute.
    if (/\/forex\/(markets$|v3\/kline)/.test(request.url())) answers++
  })
  await page.evaluate(() => (window.commits = 0))
  await page.waitForTimeout(SECONDS * 1000)
  const ratio = (await page.evaluate(() => window.commits)) / answers
  clearInterval(feed)
  await pages.close()
  console.log(`React commits for one answer with forex prices: ${ratio.toFixed(2)}, ${verdict(ratio, 1.15)}`)
}
