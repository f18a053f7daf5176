import { readAmount } from '#/core/format/amount'
import { fmtAmount } from '#/core/format/numbers'
import type { ForexPosition } from '#/features/forex/forexRecords'

/** What a position would bring in dollars at a typed price; nothing for what is no price. */
export function estimatedOutcome(
  typed: string,
  { side, openPrice, volume }: Pick<ForexPosition, 'side' | 'openPrice' | 'volume'>,
  contractSize: number,
  rate: number | undefined,
): number | undefined {
  const price = readAmount(typed)?.toNumber() ?? 0
  if (price <= 0 || openPrice <= 0 || rate === undefined) return undefined
  const gain = side === 'BUY' ? price - openPrice : openPrice - price
  return gain * volume * contractSize * rate
}

export const outcomeText = (outcome: number): string => `${outcome >= 0 ? '+' : ''}$${fmtAmount(outcome, 2)}`
