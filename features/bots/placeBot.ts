import { placeOnce } from '#/core/actions/placeOnce'
import type { Press } from '#/core/actions/unconfirmed'
import { asRecord, exactNumber, parseJson } from '#/core/answers/readAnswer'
import { readDecimal } from '#/core/format/amount'
import { fetchBots } from './botQueries'
import type { BotInstance, BotStrategy } from './botRecords'
import type { LimitFields } from './botRules'

/** Whether a bot has the parameters that were sent. The exchange may write them back as numbers, and add others. */
function holds(params: string, sent: string): boolean {
  const written = asRecord(parseJson(params))
  const plain = (value: unknown) => exactNumber(value) ?? value
  return Object.entries(asRecord(parseJson(sent))).every(
    ([name, value]) => plain(written[name]) === plain(value),
  )
}

interface NewBot {
  /** All that tells this request from one for another bot. */
  sent: unknown
  strategy: Pick<BotStrategy, 'type' | 'symbol' | 'params'>
  /** Sends the request, and returns the id of the new bot. */
  place: () => Promise<string>
}

/** Creates a bot, and no second one after a lost answer: a first one found in the list comes with its `state`. */
export function placeBot(
  press: Press,
  { sent, strategy: { type, symbol, params }, place }: NewBot,
): Promise<Pick<BotInstance, 'id'> & Partial<BotInstance>> {
  return placeOnce(press, {
    kind: 'bot',
    sent,
    read: async () => (await fetchBots()).map(({ instance, strategy }) => ({ ...instance, strategy })),
    isSame: ({ state, strategy }) =>
      state !== 'ARCHIVED' &&
      strategy?.type === type &&
      strategy.symbol === symbol &&
      holds(strategy.params, params),
    place: async () => ({ id: await place() }),
  })
}

/** Whether a new bot has been started already, and with this limit. */
export const hasStarted = (
  { state = 'DRAFT', budgetCap }: Partial<BotInstance>,
  limit: LimitFields | undefined,
): boolean => state !== 'DRAFT' && (!limit || readDecimal(budgetCap).eq(readDecimal(limit.reserveAmount)))
