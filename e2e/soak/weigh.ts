import type { Page } from 'playwright-core'

/** What the page holds after garbage collection. Listeners aren't counted: those of closed sockets would be, too. */
export async function weigh(page: Page) {
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Performance.enable')
  // The first collection frees what only the next one can collect.
  for (let turn = 0; turn < 3; turn++) await devtools.send('HeapProfiler.collectGarbage')
  const { metrics } = await devtools.send('Performance.getMetrics')
  await devtools.detach()
  const of = (name: string) => metrics.find((one) => one.name === name)?.value ?? 0
  return { megabytes: Math.round(of('JSHeapUsedSize') / 2 ** 20), elements: of('Nodes') }
}
