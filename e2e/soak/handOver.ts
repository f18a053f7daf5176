import { move, type Person } from '../../exchange/people.ts'
import type { Deed } from './deed.ts'
import { wait, type Hand } from './hand.ts'

/**
 * The user logs out while the answer is on its way, and somebody else signs in on the same phone. Nothing that belongs
 * to the first may be shown there, or sent.
 */
export async function handOver(hand: Hand, deed: Deed): Promise<void> {
  const { page, exchange } = hand.phone
  const before = await deed.done(exchange)
  const button = await hand.fillIn(deed)
  const { meant } = hand
  let letGo = () => {}
  const held = new Promise<void>((go) => (letGo = go))
  const isIt = (url: URL) => url.pathname.startsWith(deed.sends)
  await page.route(isIt, async (route) => {
    const response = await route.fetch()
    await held
    // The app may have given up waiting.
    await route.fulfill({ response }).catch(() => {})
  })

  const report = (kind: string, text = '') =>
    hand.report(kind, `${deed.name}, another user: meant ${meant}, sent ${hand.sent.length}. ${text}`)
  const friend = friendOf(hand)
  try {
    await hand.tap(button, false)
    await wait(300)
    await changeTo(hand, friend)
    const sent = hand.sent.length
    const done = await deed.done(exchange)
    letGo()
    for (const start = Date.now(); Date.now() - start < 2500; await wait(120)) {
      const notices = await page
        .locator('[role=alert], [role=dialog]')
        .filter({ visible: true })
        .allInnerTexts()
      if (notices.length) {
        await report('shown to another user', notices.join(' | ').slice(0, 300))
        break
      }
    }
    await hand.go(deed.at)
    await wait(1000)
    if (await hand.holds(meant)) await report('typed for another user')
    await hand.checkBalance(friend)
    if (hand.sent.length !== sent || sent > 1 || (await deed.done(exchange)) !== done || done > before + 1)
      await report('sent for another user', hand.sent.join(' '))
  } finally {
    letGo()
    await page.unroute(isIt)
    await changeTo(hand, exchange.demo)
  }
}

function friendOf({ phone: { exchange } }: Hand): Person {
  const email = 'friend.of.the.soak@norvanta.example'
  const known = exchange.people.byEmail(email)
  if (known) return known
  const friend = exchange.people.add(email, 'Friend1234', { ...exchange.demo.record })
  move(friend, 'spot', 'USDT', '77.01')
  return friend
}

async function changeTo(hand: Hand, { email, password }: Person): Promise<void> {
  const { page } = hand.phone
  await hand.go('/profile')
  await hand.tap(hand.find('Log Out'), false)
  await hand.tap(hand.find('in front: Log Out'), false)
  await page.getByText('Log In', { exact: true }).first().waitFor()
  await hand.go('/login')
  for (const [name, text] of Object.entries({ Email: email, Password: password }))
    await page.getByLabel(name, { exact: true }).filter({ visible: true }).fill(text)
  await hand.tap(hand.find('Log In'), false)
  await page.waitForFunction(() => localStorage.getItem('norvanta.jwt') !== null)
  await page.getByRole('tab', { name: 'Home' }).waitFor()
}
