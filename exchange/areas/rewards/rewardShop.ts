/*
 * Lists coin offers, charges points for them and credits the coins to the person's spot wallet.
 * Stock and past redemptions are kept here in memory, while the points come from the account that
 * the reward tasks also pay into. A redemption runs through its checks before the first change, so
 * a refusal leaves points, stock and list as they were. The history and the answers work out the
 * amount paid from the stored item and quantity.
 */
import Big from 'big.js'
import { refuse, type Exchange } from '../../exchange.ts'
import { pageOf } from '../../paging.ts'
import { move, type Person } from '../../people.ts'
import { pointsOf } from './rewardPoints.ts'

interface ShopItem {
  id: number
  label?: string
  coinName: string
  /**
   * Text or number, and sent to the client just as it stands in the list. Sums go through Big,
   * which takes both.
   */
  tokenAmount: string | number
  pointsCost: number
  inventory: number
  minRedeemQty?: number
  perUserMax?: number
}

interface Redemption {
  id: number
  person: Person
  item: ShopItem
  qty: number
  key: string
  at: number
}

/** The shop where points buy coins. */
export default function rewardShop(exchange: Exchange): void {
  const items: ShopItem[] = [
    { id: 1, label: '5 USDT voucher', coinName: 'USDT', tokenAmount: '5', pointsCost: 200, inventory: 1200 },
    {
      ...{ id: 2, label: ' ', coinName: 'BTC', tokenAmount: 0.0001, pointsCost: 450 },
      ...{ inventory: 40, perUserMax: 2 },
    },
    {
      ...{ id: 3, label: 'XRP bundle', coinName: 'XRP', tokenAmount: '2.5', pointsCost: 90 },
      ...{ inventory: 10, minRedeemQty: 3 },
    },
    { id: 4, label: 'Solana starter', coinName: 'SOL', tokenAmount: '0.05', pointsCost: 350, inventory: 0 },
  ]
  const redemptions: Redemption[] = []
  // Closing the shop only stops new redemptions: the items are still listed, together with this
  // flag.
  let enabled = true
  const left = (person: Person) => pointsOf(person).earned - pointsOf(person).spent
  // Decimal arithmetic, written without an exponent: two of the BTC item give "0.0002".
  const paid = ({ item, qty }: Redemption) => new Big(item.tokenAmount).times(qty).toFixed()

  exchange.post('/uc/reward-shop/items', { session: 'optional' }, () => ({ enabled, items }))
  exchange.post('/uc/reward-shop/points-balance', { session: 'needed' }, ({ person }) => ({
    points: left(person),
  }))
  exchange.post(
    '/uc/reward-shop/my-redemptions',
    { session: 'needed', form: ['pageNo', 'pageSize'] },
    ({ person, form }) => {
      // The filter makes a new array, so reversing it for newest first leaves the shared list in
      // its order.
      const mine = redemptions.filter((one) => one.person === person).reverse()
      return {
        total: mine.length,
        rows: pageOf(mine, form).map((one) => ({
          id: one.id,
          label: one.item.label,
          coinName: one.item.coinName,
          tokenAmountPaid: paid(one),
          pointsSpent: one.item.pointsCost * one.qty,
          status: 'COMPLETED',
          createdAt: one.at,
        })),
      }
    },
  )
  exchange.post(
    '/uc/reward-shop/redeem',
    { session: 'needed', form: ['itemId', 'qty', 'idempotencyKey'] },
    ({ person, form }) => {
      const answer = (one: Redemption) => ({ tokenAmountPaid: paid(one), coinName: one.item.coinName })
      // Looked up before the other checks, so that a request sent twice is charged once and still
      // gets its first answer, even if the shop has closed or the item has sold out since.
      const before = redemptions.find(({ key }) => key === form.idempotencyKey)
      if (before) return answer(before)
      const item = items.find(({ id }) => String(id) === form.itemId)
      const qty = Number(form.qty)
      if (!enabled || !item) throw refuse(500, 'This reward is not available')
      // Also catches text that is no number, which turns into NaN, and an empty quantity, which
      // turns into 0. The XRP bundle starts at 3, so 2 are refused.
      if (!Number.isInteger(qty) || qty < Math.max(1, item.minRedeemQty ?? 1))
        throw refuse(400, `${form.qty} cannot be redeemed`)
      if (item.perUserMax && qty > item.perUserMax)
        throw refuse(500, 'That is more than one person may redeem')
      if (qty > item.inventory) throw refuse(500, 'Sold out')
      const cost = item.pointsCost * qty
      if (cost > left(person)) throw refuse(500, 'Not enough points')
      // Raises what was spent and leaves what was earned alone, because the tasks page shows the
      // earned total. Three XRP bundles cost 270, so 1250 points leave 980, and they pay 7.5 XRP.
      pointsOf(person).spent += cost
      item.inventory -= qty
      // The list only grows, so its length gives each redemption a new id: 700, then 701. The
      // ledger entry carries the same number as "S700".
      const one: Redemption = {
        id: 700 + redemptions.length,
        ...{ person, item, qty, key: form.idempotencyKey!, at: exchange.now() },
      }
      redemptions.push(one)
      const reason = { kind: 'PROMOTION_REWARD', number: `S${one.id}` }
      move(person, 'spot', item.coinName, paid(one), reason)
      return answer(one)
    },
  )

  /** Closes the shop, or opens it again: { open }. */
  exchange.control('reward-shop', ({ open }) => void (enabled = open !== false))
}
