/*
 * Defines the shop's records and turns the server's loosely typed answers into them, field by
 * field. `useRedeem` later compares a redemption with an order by title, coin, amount and points,
 * so items and redemptions have to be read in the same way.
 */
import type Big from 'big.js'
import { asRecord, readList, readNumber, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { readDecimal } from '#/core/format/amount'

export interface ShopItem {
  id: string
  title: string
  coin: string
  /** Paid out for each unit. */
  tokenAmount: Big
  pointsCost: number
  /** Units left. */
  inventory: number
  minRedeemQty: number
  /** 0: as many as there are. */
  perUserMax: number
}

export interface Shop {
  enabled: boolean
  items: ShopItem[]
}

/**
 * A label of nothing but spaces counts as none, and the coin's name steps in. Items and
 * redemptions both use this, which keeps their titles comparable.
 */
const titleOf = (row: ServerRecord) => readText(row.label).trim() || readText(row.coinName)

const readItem = (row: ServerRecord): ShopItem => ({
  id: readText(row.id),
  title: titleOf(row),
  coin: readText(row.coinName),
  tokenAmount: readDecimal(row.tokenAmount),
  pointsCost: readNumber(row.pointsCost),
  inventory: readNumber(row.inventory),
  minRedeemQty: readNumber(row.minRedeemQty),
  perUserMax: readNumber(row.perUserMax),
})

export function readShop(answer: unknown): Shop {
  // Just an explicit false closes the shop; a missing `enabled` leaves it open.
  const { enabled, items } = asRecord(answer)
  return { enabled: enabled !== false, items: readList(items).map(readItem) }
}

export interface Redemption {
  id: string
  title: string
  coin: string
  amount: string
  pointsSpent: number
  status: string
  createdAt: number | string
}

export const readRedemption = (row: ServerRecord): Redemption => ({
  id: readText(row.id),
  title: titleOf(row),
  coin: readText(row.coinName),
  amount: readDecimal(row.tokenAmountPaid).toFixed(),
  pointsSpent: readNumber(row.pointsSpent),
  status: readText(row.status),
  createdAt: typeof row.createdAt === 'number' ? row.createdAt : readText(row.createdAt),
})
