import { placeOnce } from '#/core/actions/placeOnce'
import { asRecord, parseJson, readText } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { fetchBots } from '#/features/bots/botQueries'
import { buildCreateBotPayload, type CreateBotFields } from '#/features/bots/botRules'

/** However the exchange writes them back. */
const entriesOf = (params: string) =>
  Object.entries(asRecord(parseJson(params)))
    .map(([name, value]) => `${name}=${String(value)}`)
    .sort()
    .join()

/** Makes a bot and returns its number. Two from one wish would trade with the same money. */
export function createBot(fields: CreateBotFields, startImmediately: boolean): Promise<string> {
  const { type, symbol, params } = fields
  return placeOnce({
    name: `bot ${JSON.stringify(fields)}`,
    read: () => fetchBots(true),
    nameOf: ({ instance }) => instance.id,
    isSame: ({ strategy }) =>
      strategy?.type === type &&
      strategy.symbol === symbol &&
      entriesOf(strategy.params) === entriesOf(params),
    place: async () =>
      readText(await apiPost('/tx/bot/create', buildCreateBotPayload({ ...fields, startImmediately }))),
  })
}
