import assert from 'node:assert/strict'
import { globSync } from 'node:fs'
import type { Page } from 'playwright-core'
import { until } from './waiting.ts'

const routes = globSync('routes/**/*.tsx').filter((file) => !/_layout|\+not-found|[\\/]dev[\\/]/.test(file))
const toAddress = (file: string) =>
  file
    .slice('routes'.length, -'.tsx'.length)
    .replaceAll('\\', '/')
    .replace(/\/index$/, '') || '/'

/** Every address but the developers' own, as its file names it: `/(auth)/login`, `/bots/[id]`. */
export const addresses = routes.map(toAddress).toSorted()

/** For the screens of one record: a link to one that the exchange has, and words that only its page shows. */
const examples: Record<string, [link: string, words: string]> = {
  '/announcements/[id]': ['/announcements/299', 'Thank you for waiting.'],
  '/bots/[id]': ['/bots/4201', 'SOL/USDT'],
  '/bots/template/[id]': ['/bots/template/601', 'Quiet BTC ladder'],
  '/chart/[symbol]': ['/chart/BTC%2FUSDT', 'BTC/USDT'],
  '/cms/[key]': ['/cms/privacy', 'We keep what the law asks us to keep.'],
  '/copy-trading/trader/[id]': ['/copy-trading/trader/501', 'Marta Lindqvist'],
  '/market/[symbol]': ['/market/BTCUSDT', '24h Volume (BTC)'],
  '/p2p/ad/[id]': ['/p2p/ad/704', 'Harbour Desk'],
  '/p2p/order/[id]': ['/p2p/order/P2P-20304', 'Northgate Bank'],
  '/p2p/order/new': ['/p2p/order/new?adId=704', 'Harbour Desk'],
  '/p2p/trader/[uid]': ['/p2p/trader/100003', 'Harbour Desk'],
  '/support/[id]': ['/support/TK24001', 'I sent 2 SOL two hours ago.'],
}

/** The same addresses, as a link would name them. */
export const screens = addresses
  .map((address) => {
    const link = examples[address]?.[0] ?? (address.replace(/^\/\(\w+\)/, '') || '/')
    assert.ok(!link.includes('['), `${address} needs an example`)
    return link
  })
  .toSorted()

/** Fails when one of the examples shows something else than its record, such as "not found". */
export async function waitForRecord(page: Page, link: string): Promise<void> {
  const words = Object.values(examples).find(([example]) => example === link)?.[1]
  if (words === undefined) return
  // Articles stand in a frame.
  const counts = () => Promise.all(page.frames().map((frame) => frame.getByText(words).count()))
  await until(async () => (await counts()).some(Boolean)).catch(() => assert.fail(`does not show "${words}"`))
}

/** Cuts a walk over many screens into stretches, a test for each. */
export function stretches<Stop>(stops: Stop[], length: number): Stop[][] {
  return Array.from({ length: Math.ceil(stops.length / length) }, (_, at) =>
    stops.slice(at * length, (at + 1) * length),
  )
}
