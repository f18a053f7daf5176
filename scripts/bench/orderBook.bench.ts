import { compare } from './frame.ts'
import { feedBook, openLivePages } from './livePage.ts'

const SECONDS = 6

export default async function orderBook() {
  const pages = await openLivePages()
  const cost = async (path: string) => {
    const stop = feedBook(pages.exchange, 'BTCUSDT')
    const live = await pages.open(path)
    // The home tab lies behind the order book, with prices of its own.
    await live.page
      .getByText(/^6\d,\d/)
      .filter({ visible: true })
      .nth(8)
      .waitFor()
    await live.page.waitForTimeout(1500)
    const milliseconds = await live.busy(SECONDS)
    await live.close()
    stop()
    return milliseconds / SECONDS
  }
  await compare({
    name: 'An order book of 8 and 8 rows at 20 messages a second, main thread a second',
    target: 1.5,
    rounds: 5,
    baseline: () => cost('/bare/book'),
    ours: () => cost('/dev/book'),
  })
  await pages.close()
}
