import { asRecord, parseJson, readText } from '#/core/answers/readAnswer'
import { apiPost, sessionRefusal } from '#/core/api/client'
import { outcomeUnknown } from '#/core/api/failure'
import { forgetWithSession, getToken } from '#/core/api/token'
import { fetchBots } from '#/features/bots/botQueries'
import type { BotListRow } from '#/features/bots/botRecords'
import { buildCreateBotPayload, type CreateBotFields } from '#/features/bots/botRules'

/** Bots that were asked for without an answer, each with the numbers of those that were there before. */
const unconfirmed = new Map<string, ReadonlySet<string>>()
forgetWithSession(() => unconfirmed.clear())

/** However the exchange writes them back. */
const entriesOf = (params: string) =>
  Object.entries(asRecord(parseJson(params)))
    .map(([name, value]) => `${name}=${String(value)}`)
    .sort()
    .join()

const isMadeOf = ({ strategy }: BotListRow, { type, symbol, params }: CreateBotFields) =>
  strategy?.type === type && strategy.symbol === symbol && entriesOf(strategy.params) === entriesOf(params)

/**
 * Makes a bot and returns its number. When the answer to the last try was lost, it looks first whether that has made the
 * bot: two of them would trade with the same money.
 */
export async function createOnce(fields: CreateBotFields, startImmediately: boolean): Promise<string> {
  const wish = JSON.stringify(fields)
  const token = getToken()
  const before = unconfirmed.get(wish)
  const bots = await fetchBots(true).catch((failure: unknown) => {
    // Nobody has to search for a bot that was not even asked for.
    throw !before && outcomeUnknown(failure) ? new Error((failure as Error).message) : failure
  })
  const made = before && bots.find((row) => !before.has(row.instance.id) && isMadeOf(row, fields))
  if (made) {
    unconfirmed.delete(wish)
    return made.instance.id
  }
  // Signed out or someone else by now: nothing may be made in their name.
  if (getToken() !== token) throw sessionRefusal(false, 401)
  try {
    const id = await apiPost('/tx/bot/create', buildCreateBotPayload({ ...fields, startImmediately }))
    unconfirmed.delete(wish)
    return readText(id)
  } catch (failure) {
    if (outcomeUnknown(failure))
      unconfirmed.set(wish, before ?? new Set(bots.map(({ instance }) => instance.id)))
    throw failure
  }
}
