import type { TestContext } from 'node:test'
import type { Page } from 'playwright-core'
import { p2pOf } from '../exchange/areas/p2p/p2pEngine.ts'
import { drawPicture } from '../exchange/files.ts'
import { press } from './controls.ts'
import { openPhone, type Phone } from './phone.ts'

interface Trade {
  /** E-mails. The demo account buys from a merchant, unless told otherwise. */
  buyer?: string
  seller?: string
}

/** An order for 100 USDT between two people, each with it open on a phone of their own. */
export async function openTrade(t: TestContext, parties: Trade = {}) {
  const home = await openPhone({ signedIn: parties.buyer ?? true })
  const { exchange } = home
  const p2p = p2pOf(exchange)
  const number = exchange.tell('p2p-trade', { ...parties })
  const order = p2p.orders.find((one) => one.number === number)!
  const path = `/p2p/order/${order.number}`
  const other = await openPhone({ signedIn: order.seller.email, beside: home, path, dark: false })
  await home.page.goto(home.address + path)
  t.after(async () => {
    await other.close()
    await home.close()
  })
  return { exchange, p2p, order, buyer: home, seller: other }
}

export const shows = (page: Page, text: string | RegExp) =>
  page.getByText(text).locator('visible=true').first().waitFor()

/** Presses a button that opens the phone's file picker, and chooses a picture there. */
export async function choosePicture(
  { page }: Phone,
  name: string | RegExp,
  sky = [24, 58, 92],
): Promise<void> {
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), press(page, name)])
  await chooser.setFiles({ name: 'IMG_20.png', mimeType: 'image/png', buffer: drawPicture(240, 320, sky) })
}
