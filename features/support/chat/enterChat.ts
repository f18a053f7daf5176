import { asRecord, readText } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'

export type Entry =
  | { name: 'ready'; chatId: string }
  /** The level that would open it, if any does. */
  | { name: 'ineligible'; level: string }
  | { name: 'failed'; reason: string }

/** Asks for a chat, and begins one. It goes no further once `isWanted` says so. */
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
