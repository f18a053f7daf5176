import Big from 'big.js'
import type { TestContext } from 'node:test'
import type { Page } from 'playwright-core'
import { p2pOf } from '../exchange/areas/p2p/p2pEngine.ts'
import { newMethod } from '../exchange/areas/p2p/p2pTraders.ts'
import { drawPicture } from '../exchange/files.ts'
import { move, type Person } from '../exchange/people.ts'
import { openPhone, type Phone } from './phone.ts'

const merchant = 'harbour.desk@norvanta.example'

interface Trade {
  /** E-mails. The demo account buys from a merchant, unless told otherwise. */
  buyer?: string
  seller?: string
}

/** An order for 100 USDT between two people, each with it open on a phone of their own. */
export async function openTrade(t: TestContext, { buyer, seller = merchant }: Trade = {}) {
  const home = await openPhone({ signedIn: buyer ?? true })
  const { exchange } = home
  const p2p = p2pOf(exchange)
  const person = (email: string): Person => exchange.people.byEmail(email)!
  const [from, to] = [person(seller), buyer ? person(buyer) : exchange.demo]
  const sells = seller === merchant
  const ad = p2p.ads.find(
    (one) => one.owner === (sells ? from : to) && one.sells === sells && one.fiat === 'EUR',
  )!
  const fields = { accountName: 'Iris Calder', accountNumber: 'GB29 0001', bankName: 'Harbour Savings' }
  const method = sells ? ad.methods[0]! : newMethod(p2p, from, exchange.now(), fields)
  if (!sells) move(from, 'funding', 'USDT', 500)
  const order = p2p.openOrder({ ad, taker: sells ? to : from, amount: new Big(100), method })
  const path = `/p2p/order/${order.number}`
  const other = await openPhone({ signedIn: seller, beside: home, path, dark: false })
  await home.page.goto(home.address + path)
  t.after(async () => {
    await other.close()
    await home.close()
  })
  return { exchange, p2p, order, buyer: home, seller: other }
}

export const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).locator('visible=true').last()
export const shows = (page: Page, text: string | RegExp) =>
  page.getByText(text).locator('visible=true').first().waitFor()

/** Answers the phone's picker. */
export async function choosePicture(
  { page }: Phone,
  name: string | RegExp,
  sky = [24, 58, 92],
): Promise<void> {
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), button(page, name).tap()])
  await chooser.setFiles({ name: 'IMG_20.png', mimeType: 'image/png', buffer: drawPicture(240, 320, sky) })
}
