/*
 * Decides which rows pass the panel's pair and family filters.
 */
import { pairKey } from '#/features/futures/rules/pairs'
import { isCoinM } from './positionFigures'

export type BottomTab = 'positions' | 'orders' | 'history'
export type FamilyFilter = 'all' | 'usdtm' | 'coinm'

/** Without a `pair` every label matches. */
export const isOfPair = (label: string, pair: string | undefined): boolean =>
  pair === undefined || pairKey(label) === pairKey(pair)

/**
 * For `usdtm` the right side is false, so exactly the rows that are not Coin-M pass.
 */
export const isOfFamily = (row: { contractType: 0 | 1 }, family: FamilyFilter): boolean =>
  family === 'all' || isCoinM(row) === (family === 'coinm')
