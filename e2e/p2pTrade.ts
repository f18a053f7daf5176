import { p2pOf } from '../exchange/areas/p2p/p2pEngine.ts'
import { openPhone } from './phone.ts'

interface Trade {
  /** E-mails. The demo account buys from a merchant, unless told otherwise. */
  buyer?: string
  seller?: string
}

/** An order for 100 USDT between two people, each with it open on a phone of their own. */
export async function openTrade(parties: Trade = {}) {
  const home = await openPhone({ signedIn: parties.buyer ?? true })
  const { exchange } = home
  const p2p = p2pOf(exchange)
  const number = exchange.tell('p2p-trade', { ...parties })
  const order = p2p.orders.find((one) => one.number === number)!
  const path = `/p2p/order/${order.number}`
  const other = await openPhone({ signedIn: order.seller.email, beside: home, path, dark: false })
  await home.page.goto(home.address + path)
  return { exchange, p2p, order, buyer: home, seller: other }
}
