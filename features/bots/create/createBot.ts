import { placeOnce } from '#/core/actions/placeOnce'
import { asRecord, exactNumber, parseJson, readText } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { fetchBots } from '#/features/bots/botQueries'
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
export function createBot(fields: CreateBotFields, startImmediately: boolean): Promise<string> {
  const { type, symbol, params } = fields
  return placeOnce({
    name: `bot ${JSON.stringify(fields)}`,
    read: () => fetchBots(true),
    nameOf: ({ instance }) => instance.id,
    isSame: ({ strategy }) =>
      strategy?.type === type && strategy.symbol === symbol && holds(strategy.params, params),
    place: async () =>
      readText(await apiPost('/tx/bot/create', buildCreateBotPayload({ ...fields, startImmediately }))),
  })
}
