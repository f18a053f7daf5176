import { entryOf } from '#/core/answers/readAnswer'
import type { TFunction, TextKey } from '#/core/texts/i18n'
import type { ForexPendingOrder } from './forexRecords'

const words: Record<string, TextKey> = {
  BUY: 'markets.forex.buy',
  SELL: 'markets.forex.sell',
  LIMIT: 'markets.forex.limit',
  STOP: 'markets.forex.stop',
}
const reasons: Record<string, TextKey> = {
  CLOSED: 'markets.forex.closed',
  TAKE_PROFIT: 'markets.forexPositions.profitHit',
  STOP_LOSS: 'markets.forexPositions.stopHit',
  LIQUIDATED: 'markets.forexPositions.liquidated',
  LIQUIDATION: 'markets.forexPositions.liquidated',
}
/** A code that the app doesn't know is shown as it comes. */
function wordOf(keys: Record<string, TextKey>, code: string, t: TFunction): string {
  const key = entryOf(keys, code)
  return key ? t(key) : code
}

/** BUY or SELL, in the user's language like everything here. */
export const sideText = (side: string, t: TFunction): string => wordOf(words, side, t)

/** BUY_LIMIT reads BUY LIMIT. */
export const orderTypeText = ({ orderType }: Pick<ForexPendingOrder, 'orderType'>, t: TFunction): string =>
  orderType
    .split('_')
    .map((word) => wordOf(words, word, t))
    .join(' ')

/** Why a position was closed. */
export const closeReasonText = (reason: string, t: TFunction): string => wordOf(reasons, reason, t)
