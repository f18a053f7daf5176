/*
 * Opens the app's addresses as a signed-in user would by tapping a bad link, with hostile text in
 * the path and the query. The links are built first and cut into stretches, each a test with a
 * page of its own. Listeners gather errors, dialogs and requests over the whole stretch, and the
 * verdict comes at its end, so one bad address doesn't hide the next.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import { checkKeyboard } from './access.ts'
import { addresses, stretches } from './addresses.ts'
import { closeAfterwards, openPhone } from './phone.ts'

closeAfterwards()

/** What a link may put into an address. */
const hostile = [
  '%3Cscript%3Ealert(1)%3C%2Fscript%3E',
  '..%2F..%2Fuc%2Flogout',
  '-1e999',
  '%00',
  "'%22%20OR%201=1",
]

/** POST requests that only read. Any other that an address sends when it opens, a link could make the user send. */
const reads = new Set([
  '/uc/api/home/app-version',
  '/uc/forex/account',
  '/uc/v2/withdraw-wallet-list',
  '/uc/pay/my-id',
  '/uc/pay/coins',
  '/uc/pay/history',
  '/uc/wallet-log/page',
  '/uc/dust/list',
  '/uc/dust/history',
  '/uc/p2p/order-list',
  '/uc/sub/list',
  '/uc/sub/audit',
  '/uc/withdraw/whitelist/list',
  '/uc/api-keys/list',
  '/uc/approve/real/detail',
  '/tx/futures/position-list',
  '/tx/futures-order/preview',
  '/uc/my-trader-list',
  '/uc/copy-trader/my-orders',
  '/uc/copy-trader/account-overview',
  '/uc/dual/list',
  '/uc/dual/my-orders',
  '/uc/launchpool/list',
  '/uc/launchpool/my-positions',
  '/uc/announcement/page',
  '/uc/message/list',
  '/uc/support/tickets/my',
  '/uc/support/tickets/detail',
  '/uc/p2p/advertisement-list',
  '/uc/p2p/my-advertisements',
  '/tx/bot/list',
  '/tx/bot/detail',
  '/tx/bot/social/browse',
  '/tx/bot/social/detail',
  '/uc/reward-shop/items',
  '/uc/reward-shop/points-balance',
  '/uc/reward-shop/my-redemptions',
  '/uc/referral/count',
  '/uc/referral/network',
  '/uc/referral/public-rates',
  '/uc/referral/commission-history',
])

/** Each address with something hostile in every place that takes it. */
const links = addresses.map((route, at) => {
  // The values take turns: the sixth address gets the first one again. A new address can shift the
  // values of those sorted after it.
  const bad = hostile[at % hostile.length]!
  const filled = route.replace(/\[\w+\]/, bad)
  const query = `?id=${bad}&symbol=${bad}&coin=${bad}&amount=${bad}&tab=${bad}&title=${bad}&from=${bad}&to=${bad}`
  // A link may leave out the group: `/login` opens `/(auth)/login`.
  const short = filled.replace(/\/\(\w+\)/, '') || '/'
  // An address without a group has one form only, and is not opened twice.
  return { route, forms: short === filled ? [filled + query] : [filled + query, short + query] }
})

// Without addresses the loop below would make no tests, and nothing would fail. 114 of them make
// four stretches: three of 29 and one of 27.
test('the walks find all addresses', () => assert.ok(addresses.length >= 114))

for (const stretch of stretches(links, 29))
  test(`addresses open, whatever a link puts into them, and none acts by itself, from ${stretch[0]!.route} on`, async () => {
    const { page, address: site } = await openPhone({ signedIn: true })
    const faults: string[] = []
    const sent = new Set<string>()
    page.on('pageerror', (error) => faults.push(`${page.url()}: ${error.message}`))
    // The `alert(1)` among the hostile values would open a dialog if a page ran it.
    page.on('dialog', (dialog) => faults.push(`${page.url()} says ${dialog.message()}`))
    page.on('request', (request) => {
      // Only the path is kept, since `reads` knows no queries. A GET counts as reading.
      if (request.method() !== 'GET') sent.add(new URL(request.url()).pathname)
    })
    for (const address of stretch.flatMap(({ forms }) => forms)) {
      // Waits until the network is quiet, so that requests which a screen sends after its first
      // drawing are counted too.
      await page.goto(site + address, { waitUntil: 'networkidle' })
      const drawn = page.waitForFunction(() => /\w/.test(document.querySelector('#root')?.textContent ?? ''))
      await drawn.catch(() => faults.push(`${address} stays empty`))
      // `-1e999` reads as -Infinity in JavaScript, and reckoning with it can end in NaN on the
      // screen.
      const raw = page.getByText(/NaN|undefined|\[object/).filter({ visible: true })
      if (await raw.count()) faults.push(`${address} shows a raw value`)
      await checkKeyboard(page).catch((error: Error) => faults.push(`${address}: ${error.message}`))
    }
    assert.deepEqual(faults, [])
    for (const path of sent)
      assert.ok(
        reads.has(path),
        `opening an address sends ${path}: if that only asks, it belongs into "reads"`,
      )
  })
