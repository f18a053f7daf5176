import type { ShopItem } from './shopRecords'

/** How many units may be redeemed at once. A minimum above the stock stays: then the exchange decides. */
export function quantityRange({
  minRedeemQty,
  inventory,
  perUserMax,
}: ShopItem): [least: number, most: number] {
  const least = Math.max(1, minRedeemQty)
  const stock = inventory > 0 ? inventory : least
  return [least, Math.max(least, perUserMax > 0 ? Math.min(stock, perUserMax) : stock)]
}

/** The chosen quantity, or the least, within what can be redeemed now. */
export function getQty(item: ShopItem, chosen: number | undefined): number {
  const [least, most] = quantityRange(item)
  return Math.min(Math.max(chosen ?? least, least), most)
}

/** As long as the balance isn't known the exchange decides. */
export const isAffordable = (cost: number, points: number | undefined): boolean =>
  points === undefined || points >= cost
