/*
 * Turns the server's untyped answers about small balances into typed values and does the
 * arithmetic for a selection of them. Every coin code read here is put in upper case, so that
 * later steps can compare codes by plain equality. The list that readDustList returns goes into
 * dustEstimate together with the selection that toggleCoin keeps.
 */
import {
  asRecord,
  firstPresent,
  needList,
  readBareList,
  readNumber,
  readText,
} from '#/core/answers/readAnswer'

export interface DustItem {
  coin: string
  available: number
  usdValue: number
  /** What the user gets in the target coin, after the fee. */
  estTargetOut: number
}
export interface DustList {
  enabled: boolean
  targetCoin: string
  thresholdUsd: number
  /** A fraction: 0.02 is 2 %. */
  feeRate: number
  items: DustItem[]
}
export interface DustConversion {
  orderNo: string
  fromCoin: string
  fromAmount: number
  targetCoin: string
  netOut: number
  fee: number | undefined
  /** As the exchange wrote it. */
  time: string
}

const readCoin = (value: unknown) => readText(value).toUpperCase()

export function readDustList(answer: unknown): DustList {
  const list = asRecord(answer)
  return {
    enabled: Boolean(list.enabled),
    targetCoin: readCoin(list.targetCoin) || 'USDT',
    thresholdUsd: readNumber(list.thresholdUsd),
    feeRate: readNumber(list.feeRate),
    items: readBareList(list.items).map((item) => ({
      coin: readCoin(item.coin),
      available: readNumber(item.available),
      usdValue: readNumber(item.usdValue),
      estTargetOut: readNumber(item.estTargetOut),
    })),
  }
}

/**
 * Each field is accepted in camel case or snake case. A row without a fee keeps undefined, so that
 * an unknown fee can be told from a fee of zero.
 */
export const readDustHistory = (answer: unknown): DustConversion[] =>
  needList(answer).map((row) => ({
    orderNo: readText(firstPresent(row, 'orderNo', 'order_no')),
    fromCoin: readCoin(firstPresent(row, 'fromCoin', 'from_coin')),
    fromAmount: readNumber(firstPresent(row, 'fromAmount', 'from_amount')),
    targetCoin: readCoin(firstPresent(row, 'targetCoin', 'target_coin')),
    netOut: readNumber(firstPresent(row, 'netOut', 'net_out')),
    fee: firstPresent(row, 'fee') === undefined ? undefined : readNumber(row.fee),
    time: readText(firstPresent(row, 'createdAt', 'created_at')),
  }))

export const readDustOutcome = (answer: unknown) => {
  const outcome = asRecord(answer)
  return {
    converted: readNumber(firstPresent(outcome, 'converted', 'convertedCount')),
    skipped: readNumber(firstPresent(outcome, 'skipped', 'skippedCount')),
  }
}

/** Unticks a coin, or ticks it again and puts it last. */
export function toggleCoin(selected: readonly string[], coin: string): string[] {
  // If the filter removed nothing, the coin was not ticked before, so it is added. Both results
  // are new arrays; the one passed in stays as it was.
  const others = selected.filter((one) => one !== coin)
  return others.length < selected.length ? others : [...others, coin]
}

export function dustEstimate({ items, feeRate }: DustList, selected: readonly string[]) {
  const net = items
    .filter(({ coin }) => selected.includes(coin))
    .reduce((sum, { estTargetOut }) => sum + estTargetOut, 0)
  // The items carry amounts after the fee, so the gross is worked back: a net of 98 at a rate of
  // 0.02 gives 98 / 0.98 = 100 and a fee of 2. A rate of 1 would divide by zero, so rates outside
  // 0 to 1 leave the gross equal to the net.
  const gross = feeRate > 0 && feeRate < 1 ? net / (1 - feeRate) : net
  return { gross, fee: Math.max(0, gross - net), net }
}
