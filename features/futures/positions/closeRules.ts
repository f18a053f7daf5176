import Big from 'big.js'
import { plain, readAmount } from '#/core/format/amount'
import { isNetted, type FuturesPosition } from '#/features/futures/rules/positions'
import { isCoinM } from './positionFigures'

/** Coins go to eight decimals; a contract cannot be cut up. */
const decimalsOf = (position: FuturesPosition) => (isCoinM(position) ? 0 : 8)

const cut = (size: Big, position: FuturesPosition) =>
  isCoinM(position) ? size.round(0, Big.roundDown) : size.round(8, Big.roundHalfUp)

const wholeOf = (position: FuturesPosition) => cut(new Big(position.volume), position)

/** The size of a share of the position, as the amount field shows it. */
export const shareOf = (position: FuturesPosition, percent: number): string =>
  plain(cut(new Big(position.volume).times(percent).div(100), position))

/** The size to close for a typed amount: never more than there is. Undefined when that is no valid size. */
export function readCloseSize(typed: string, position: FuturesPosition): Big | undefined {
  const amount = readAmount(typed)
  if (!amount) return undefined
  const whole = wholeOf(position)
  const size = amount.gte(whole) ? whole : amount.round(decimalsOf(position), Big.roundDown)
  return size.gt(0) ? size : undefined
}

export interface ChangeRequest {
  path: string
  fields: Record<string, string>
}

export function closeRequest(position: FuturesPosition, size: Big | 'all'): ChangeRequest {
  const part = size !== 'all' && size.lt(wholeOf(position)) ? { volume: plain(size) } : undefined
  return isNetted(position)
    ? {
        path: `/tx/futures-close/${part ? 'partial' : 'close'}-position`,
        fields: {
          contractId: String(position.contractId),
          direction: String(position.direction),
          ...part,
        },
      }
    : {
        path: `/tx/futures-close/${part ? 'partial' : 'close'}`,
        fields: { orderId: position.id, ...part },
      }
}
