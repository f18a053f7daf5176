import { readText, type ServerRecord } from '#/core/answers/readAnswer'

export interface LiveChatMessage {
  id: string
  content: string
  isStaff: boolean
}

/** Prefix of the ids of messages that were sent from here, and that the exchange hasn't listed yet. */
export const LOCAL = 'local-'

export const AGENT_NAME_MAX = 30

export function agentDisplayName(name: unknown): string | undefined {
  if (typeof name !== 'string') return undefined
  return name.replace(/\s+/g, ' ').trim().slice(0, AGENT_NAME_MAX).trim() || undefined
}

const mapChatMessage = (row: ServerRecord): LiveChatMessage => ({
  id: readText(row.id),
  content: readText(row.content),
  isStaff: readText(row.sender_type).toLowerCase() === 'admin',
})

/** Adds new messages. The exchange's copy of a message that was sent from here replaces the local one. */
export function mergeChatMessages(
  shown: readonly LiveChatMessage[],
  rows: readonly ServerRecord[],
): readonly LiveChatMessage[] {
  const merged = [...shown]
  for (const message of rows.map(mapChatMessage)) {
    if (merged.some(({ id }) => id === message.id)) continue
    const isCopy = ({ id, content }: LiveChatMessage) =>
      id.startsWith(LOCAL) && content.trim() === message.content.trim()
    const place = message.isStaff ? -1 : merged.findIndex(isCopy)
    if (place < 0) merged.push(message)
    else merged[place] = message
  }
  return merged
}
