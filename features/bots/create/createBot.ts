import { placeOnce } from '#/core/actions/placeOnce'
import type { Press } from '#/core/actions/unconfirmed'
import { asRecord, exactNumber, parseJson, readText } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { fetchBots, QK } from '#/features/bots/botQueries'
import { buildCreateBotPayload, type CreateBotFields } from '#/features/bots/botRules'

/** However the exchange writes them back: as numbers, say, or with others that it adds. */
function holds(params: string, sent: string): boolean {
  const written = asRecord(parseJson(params))
  const plain = (value: unknown) => exactNumber(value) ?? value
  return Object.entries(asRecord(parseJson(sent))).every(
    ([name, value]) => plain(written[name]) === plain(value),
  )
}

/** Makes a bot and returns its number. Two from one wish would trade with the same money. */
export async function createBot(
  press: Press,
  fields: CreateBotFields,
  startImmediately: boolean,
): Promise<string> {
  const { type, symbol, params } = fields
  const bot = await placeOnce(press, {
    kind: 'bot',
    sent: fields,
    read: async () => (await fetchBots(true)).map(({ instance, strategy }) => ({ ...instance, strategy })),
    isSame: ({ state, strategy }) =>
      state !== 'ARCHIVED' &&
      strategy?.type === type &&
      strategy.symbol === symbol &&
      holds(strategy.params, params),
    shownBy: [QK.list(false), QK.list(true)],
    place: async () => ({
      id: readText(await apiPost('/tx/bot/create', buildCreateBotPayload({ ...fields, startImmediately }))),
    }),
  })
  return bot.id
}
