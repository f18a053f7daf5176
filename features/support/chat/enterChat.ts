import { asRecord, readText } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'

export type Entry =
  | { name: 'ready'; chatId: string }
  /** `level` is the VIP level that the chat requires; empty when no level opens it. */
  | { name: 'ineligible'; level: string }
  | { name: 'failed'; reason: string }

/** Asks whether the user may chat, and begins a chat, unless `isWanted` has become false meanwhile. */
export async function enterChat(isWanted: () => boolean): Promise<Entry> {
  try {
    const { eligible, minLevel } = asRecord(await apiPost('/uc/chat/eligible'))
    if (eligible === false)
      return { name: 'ineligible', level: Number(minLevel) === 0 ? '' : readText(minLevel) }
    const chatId = isWanted() ? readText(asRecord(await apiPost('/uc/chat/start')).chatId) : ''
    return chatId === '' ? { name: 'failed', reason: '' } : { name: 'ready', chatId }
  } catch (failure) {
    return { name: 'failed', reason: (failure as Error).message }
  }
}
