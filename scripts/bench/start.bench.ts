import { execFileSync } from 'node:child_process'
import { mkdirSync, rmSync, symlinkSync, writeFileSync } from 'node:fs'
import type { AddressInfo } from 'node:net'
import path from 'node:path'
import { chromium, type Browser } from 'playwright-core'
import { chromiumPath } from '../../e2e/phone.ts'
import { openExchange } from '../../exchange/exchange.ts'
import { serveExport } from '../../exchange/site.ts'
import { compare } from './frame.ts'

/** This machine's cores are so many times faster than those of a phone of the middle class. */
const SLOWER = 2.4

const root = path.join(import.meta.dirname, '../..')
const cache = path.join(root, '.cache')

/** What opening the app costs until the first price stands, beside an app of one word. */
export default async function start() {
  const ours = exportSite(root, path.join(cache, 'bench-start'))
  const empty = exportSite(writeEmptyApp(), path.join(cache, 'bench-empty'))
  const browser = await chromium.launch({
    executablePath: chromiumPath(),
    // With developer tools attached the engine reads a whole file again for the first error made in it. No user has
    // them attached.
    args: ['--js-flags=--no-enable-lazy-source-positions'],
  })
  await compare({
    name: 'Script time until the first price stands, on a mid-range phone',
    target: 1.75,
    baseline: () => open(browser, empty, 'Hello'),
    ours: () => open(browser, ours, 'BTC/USDT'),
  })
  await browser.close()
}

function exportSite(project: string, folder: string): string {
  execFileSync('expo', ['export', '-p', 'web', '--output-dir', folder], {
    cwd: project,
    stdio: ['ignore', 'ignore', 'inherit'],
  })
  return folder
}

function writeEmptyApp(): string {
  const folder = path.join(cache, 'empty-app')
  rmSync(folder, { recursive: true, force: true })
  mkdirSync(path.join(folder, 'app'), { recursive: true })
  symlinkSync(path.join(root, 'node_modules'), path.join(folder, 'node_modules'))
  const write = (file: string, text: string) => writeFileSync(path.join(folder, file), text)
  write('package.json', '{ "name": "empty", "main": "expo-router/entry" }')
  write(
    'app.json',
    '{ "expo": { "name": "Empty", "slug": "empty", "web": { "output": "single" }, "plugins": ["expo-router"] } }',
  )
  write(
    'app/index.tsx',
    "import { Text } from 'react-native'\nexport default function Index() {\n  return <Text>Hello</Text>\n}\n",
  )
  return folder
}

async function open(browser: Browser, site: string, text: string) {
  const exchange = await openExchange({ quiet: true, inProcess: true })
  serveExport(exchange, site)
  await exchange.http.listen({ port: 0 })
  const context = await browser.newContext({ viewport: { width: 412, height: 892 } })
  await context.addInitScript((awaited) => {
    localStorage.setItem('norvanta.onboarded', '1')
    new MutationObserver((changes, observer) => {
      const added = changes.map(({ target, addedNodes: [node] }) => (node ?? target).textContent)
      if (!added.some((text) => text?.includes(awaited))) return
      observer.disconnect()
      // The page halts in the moment the text stands: what it does afterwards doesn't count.
      // oxlint-disable-next-line no-debugger
      debugger
    }).observe(document, { childList: true, subtree: true })
  }, text)
  const page = await context.newPage()
  const devtools = await context.newCDPSession(page)
  // The processor's time, not the clock's: other programs of this machine don't count.
  await devtools.send('Performance.enable', { timeDomain: 'threadTicks' })
  await devtools.send('Debugger.enable')
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWER })

  const stands = new Promise((resolve) => devtools.once('Debugger.paused', resolve))
  await page.goto(`http://localhost:${(exchange.http.server.address() as AddressInfo).port}/`, {
    waitUntil: 'commit',
  })
  await stands
  const { metrics } = await devtools.send('Performance.getMetrics')
  const script = metrics.find(({ name }) => name === 'ScriptDuration')!.value * 1000

  await context.close()
  await exchange.close()
  return script
}
