import type { Page } from 'playwright-core'

/** What the page holds once everything that nobody needs is gone. Listeners tell nothing: those of closed sockets count. */
export async function weigh(page: Page) {
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Performance.enable')
  // The first frees what the second then can collect.
  for (let turn = 0; turn < 3; turn++) await devtools.send('HeapProfiler.collectGarbage')
  const { metrics } = await devtools.send('Performance.getMetrics')
  await devtools.detach()
  const of = (name: string) => metrics.find((one) => one.name === name)?.value ?? 0
  return { megabytes: Math.round(of('JSHeapUsedSize') / 2 ** 20), elements: of('Nodes') }
}
