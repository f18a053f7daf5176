import { reader, toNumber } from '#/core/answers/rowReader'

/**
 * STORED: the position's own price. CROSS_ESTIMATE: an estimate for the whole cross account. UNAVAILABLE: nobody can
 * say.
 */
export type LiquidationPriceKind = 'STORED' | 'CROSS_ESTIMATE' | 'UNAVAILABLE'

export interface Liquidation {
  liquidationPrice: number | undefined
  liquidationPriceKind: LiquidationPriceKind
}

export function resolveMobileLiquidation(raw: unknown): Liquidation {
  const { value, text } = reader(raw)
  const kind = text(['liquidationPriceKind']).trim().toUpperCase()
  if (kind === 'UNAVAILABLE') return { liquidationPrice: undefined, liquidationPriceKind: kind }
  const price = toNumber(value('liquidationPrice'))
  return {
    liquidationPrice: Number.isFinite(price) && price > 0 ? price : undefined,
    liquidationPriceKind: kind === 'CROSS_ESTIMATE' ? kind : 'STORED',
  }
}

/** Margin added to the only ticket of a netted position moves its liquidation price, which only that ticket tells. */
export function shouldOverrideMobileSingleTicketLiq(
  kind: LiquidationPriceKind,
  ticketCount: number,
  ticketAddedMargin: number,
  ticketLiquidationPrice: number | null | undefined,
): boolean {
  return kind === 'STORED' && ticketCount === 1 && ticketAddedMargin > 0 && (ticketLiquidationPrice ?? 0) > 0
}

const maintenanceTiers = [
  [50_000, 0.004],
  [250_000, 0.005],
  [1_000_000, 0.01],
  [5_000_000, 0.025],
  [20_000_000, 0.05],
] as const

/** `notional` is the value of the order in USDT. */
export function maintenanceMarginRate(notional: number): number {
  return maintenanceTiers.find(([bound]) => notional <= bound)?.[1] ?? 0.1
}

/** Where a USDT-margined order would be liquidated; nothing while price or amount are missing. */
export function estimateLiquidationPrice(
  side: 'long' | 'short',
  price: number,
  amount: number,
  leverage: number,
): number | undefined {
  if (!(price > 0 && amount > 0)) return undefined
  const distance = 1 / leverage - maintenanceMarginRate(price * amount)
  return side === 'long' ? price * (1 - distance) : price * (1 + distance)
}
