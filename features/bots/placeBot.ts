import { placeOnce } from '#/core/actions/placeOnce'
import type { Press } from '#/core/actions/unconfirmed'
import { asRecord, exactNumber, parseJson } from '#/core/answers/readAnswer'
import { readDecimal } from '#/core/format/amount'
import { fetchBots } from './botQueries'
import type { BotInstance, BotStrategy } from './botRecords'
import type { LimitFields } from './botRules'

/** However the exchange writes them back: as numbers, say, or with others that it adds. */
function holds(params: string, sent: string): boolean {
  const written = asRecord(parseJson(params))
  const plain = (value: unknown) => exactNumber(value) ?? value
  return Object.entries(asRecord(parseJson(sent))).every(
    ([name, value]) => plain(written[name]) === plain(value),
  )
}

interface NewBot {
  /** All that makes it another wish. */
  sent: unknown
  strategy: Pick<BotStrategy, 'type' | 'symbol' | 'params'>
  /** Makes it, and returns its number. */
  place: () => Promise<string>
}

/** Makes a bot. Two from one wish would trade with the same money. Its state is there only if its answer was lost. */
export function placeBot(
  press: Press,
  { sent, strategy: { type, symbol, params }, place }: NewBot,
): Promise<Pick<BotInstance, 'id'> & Partial<BotInstance>> {
  return placeOnce(press, {
    kind: 'bot',
    sent,
    read: async () => (await fetchBots(true)).map(({ instance, strategy }) => ({ ...instance, strategy })),
    isSame: ({ state, strategy }) =>
      state !== 'ARCHIVED' &&
      strategy?.type === type &&
      strategy.symbol === symbol &&
      holds(strategy.params, params),
    place: async () => ({ id: await place() }),
  })
}

/** A new bot that is no draft any more has been started. It can't be started again, not even with another limit. */
export const hasStarted = (
  { state = 'DRAFT', budgetCap }: Partial<BotInstance>,
  limit?: LimitFields,
): boolean => state !== 'DRAFT' && (!limit || readDecimal(budgetCap).eq(readDecimal(limit.reserveAmount)))
