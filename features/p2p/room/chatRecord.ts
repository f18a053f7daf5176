import { asRecord, exactNumber, readList, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { isSet } from '#/features/p2p/readRecord'

/** One message in the chat of an order: from one party to the other, or from the exchange. */
export interface ChatMessage {
  id: number
  senderUid: string
  receiverUid: string
  isRead: boolean
  isFromExchange: boolean
  text: string
  /** Path of a picture. */
  picture: string
  createdAt: string
}

export interface ChatPage {
  /** The oldest first. */
  messages: ChatMessage[]
  /** The user's own id in these messages; empty when the exchange didn't say. */
  myUid: string
  hasMore: boolean
}

const readMessage = (row: ServerRecord): ChatMessage => ({
  id: exactNumber(row.id) ?? 0,
  senderUid: readText(row.senderUid),
  receiverUid: readText(row.receiverUid),
  isRead: isSet(row.isRead),
  isFromExchange: row.msgType === 'SYSTEM',
  text: readText(row.content),
  picture: row.msgType === 'IMAGE' ? readText(row.imageUrl) : '',
  createdAt: readText(row.createdAt),
})

/** The newest page may also come as a bare list of messages. */
export function readChatPage(answer: unknown): ChatPage {
  const page = asRecord(Array.isArray(answer) ? { messages: answer } : answer)
  const myUid = readText(page.currentUid)
  return {
    messages: inOrder(readList(page.messages).map(readMessage)),
    myUid: myUid === '0' ? '' : myUid,
    hasMore: isSet(page.hasMore),
  }
}

const inOrder = (messages: ChatMessage[]) => messages.sort((one, other) => one.id - other.id)

/** Each message once; of two copies the newer one counts. */
export const mergeMessages = (known: readonly ChatMessage[], newer: readonly ChatMessage[]): ChatMessage[] =>
  inOrder([...new Map([...known, ...newer].map((message) => [message.id, message])).values()])

export const countUnread = ({ messages, myUid }: ChatPage): number =>
  messages.filter(({ receiverUid, isRead }) => myUid !== '' && receiverUid === myUid && !isRead).length
