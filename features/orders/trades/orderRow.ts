import type { TextKey } from '#/core/texts/i18n'
import type { colors } from '#/core/theme/theme'
import { statusLooks, type FuturesHistoryStatus } from '#/features/futures/rules/orderHistory'
import type { SystemCancelCode } from '#/features/spot/orders/systemCancels'

export type StatusKey = FuturesHistoryStatus | 'partial' | 'partialCancelled' | 'expired'

/** A spot, futures or margin order on screen. */
export interface OrderRow {
  id: string
  pair: string
  side: 'buy' | 'sell' | 'long' | 'short'
  type: string
  /** 0 when there is none to show. */
  price: number
  amount: number
  filled: number
  time: string
  statusKey: StatusKey
  spot?: {
    systemCancelReason: SystemCancelCode | undefined
    /** Undefined: the exchange does not know it yet. */
    feeShown: number | undefined
    feeShownCoin: string
    /** The exchange has accepted the cancel, but not done it yet. */
    cancelRequested: boolean
  }
  futures?: {
    pnl: number | undefined
    /** 1 isolated, anything else cross. */
    patterns: number
    isInverse: boolean
    /** How many coins the contracts of a coin-margined order stand for. */
    coinQty: number | undefined
    baseCoin: string
  }
  margin?: {
    marginMode: 'isolated' | 'cross' | undefined
    ocoGroupId: string
  }
}

interface StatusLook {
  key: TextKey
  color: keyof typeof colors
}

const looks: Partial<Record<StatusKey, StatusLook>> = {
  ...statusLooks,
  partial: { key: 'orders.status.partial', color: 'gold' },
  partialCancelled: { key: 'orders.status.partialCancelled', color: 'gold' },
  expired: { key: 'common.orderExpired', color: 'textMuted' },
}

/** Undefined for an unknown status. */
export function statusLook({ statusKey, spot }: OrderRow): StatusLook | undefined {
  const isWaiting = spot?.cancelRequested === true && (statusKey === 'open' || statusKey === 'partial')
  return isWaiting ? { key: 'wallet.orders.cancelling', color: 'gold' } : looks[statusKey]
}

export const hasCloses = ({ futures, statusKey, filled }: OrderRow): boolean =>
  futures !== undefined && (statusKey === 'filled' || statusKey === 'liquidated' || filled > 0)
