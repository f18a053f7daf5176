/*
 * Turns the server's loosely shaped support answers into typed tickets, messages and a total. List
 * rows and details go through the same head reader, so subject, category, priority and the default
 * status come out alike in both. Several fields are accepted in snake case or camel case, and ids
 * and dates stay text.
 */
import { asRecord, firstPresent, needList, readText, type ServerRecord } from '#/core/answers/readAnswer'

export interface TicketSummary {
  id: string
  ticketNo: string
  subject: string
  category: string
  priority: string
  status: string
  createdAt: string
}

export interface TicketMessage {
  id: string
  content: string
  attachmentUrl: string | undefined
  /** False for messages of our support. */
  isUser: boolean
  senderName: string
  createdAt: string
}

export type TicketDetail = Pick<TicketSummary, 'subject' | 'category' | 'priority' | 'status'> & {
  messages: TicketMessage[]
}

/**
 * A null or missing status counts as open; an empty one does not trigger the default.
 */
const readHead = (row: ServerRecord) => ({
  subject: readText(row.subject),
  category: readText(row.category),
  priority: readText(row.priority),
  status: readText(row.status ?? 'open'),
})

export function mapTicket(row: ServerRecord): TicketSummary {
  const id = readText(row.id)
  // Without a ticket number the id stands in, so id 17 gives "#17".
  return {
    ...readHead(row),
    id,
    ticketNo: readText(firstPresent(row, 'ticket_no', 'ticketNo') ?? `#${id}`),
    createdAt: readText(firstPresent(row, 'created_at', 'createTime')),
  }
}

/**
 * A message without a sender type counts as the user's, and case is ignored: "USER" gives true,
 * "admin" false. A blank attachment link becomes undefined.
 */
const mapTicketMessage = (row: ServerRecord): TicketMessage => ({
  id: readText(row.id),
  content: readText(row.content),
  attachmentUrl: readText(firstPresent(row, 'attachmentUrl', 'attachment_url')).trim() || undefined,
  isUser: readText(firstPresent(row, 'sender_type', 'senderType') ?? 'user').toLowerCase() === 'user',
  senderName: readText(firstPresent(row, 'sender_name', 'senderName')),
  createdAt: readText(firstPresent(row, 'created_at', 'createTime')),
})

/** In the answer, the messages stand beside the ticket or inside it. */
export function mapTicketDetail(answer: ServerRecord): TicketDetail {
  const ticket = asRecord(answer.ticket ?? answer)
  // The first real array wins, even an empty one, so messages beside the ticket hide those inside
  // it.
  const rows = [answer.messages, ticket.messages].find(Array.isArray) ?? []
  return { ...readHead(ticket), messages: rows.map(asRecord).map(mapTicketMessage) }
}

export const isClosed = ({ status }: { status: string }): boolean => status.toLowerCase() === 'closed'

export const extractRecords = needList

export function extractTotal(answer: unknown): number | undefined {
  const { total } = asRecord(answer)
  // Text is read up to the first character that is no part of a number; text without one gives
  // NaN, which leaves as undefined.
  const count = typeof total === 'number' ? total : parseFloat(readText(total))
  return Number.isFinite(count) ? count : undefined
}
