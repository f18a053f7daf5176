/*
 * Turns the server's feedback answer into records whose text fields are strings, so that the
 * screens test for '' and not for missing values. Reading maps the rows first, then hands their
 * number to the total, which may not fall below it.
 */
import { asRecord, firstPresent, needList, readText, type ServerRecord } from '#/core/answers/readAnswer'

interface FeedbackReply {
  content: string
  createdAt: string
  responder: string
}

export interface FeedbackItem {
  id: string
  subject: string
  category: string
  content: string
  /** 0 pending, 1 reviewed, 2 implemented. */
  status: number
  statusLabel: string
  adminReply: string
  /**
   * Taken from imgUrl when the row's own screenshotUrl reads as empty.
   */
  screenshotUrl: string
  createdAt: string
  updatedAt: string
  replies: FeedbackReply[]
}

const labels = ['Pending', 'Reviewed', 'Implemented']

function mapFeedback(row: ServerRecord): FeedbackItem {
  // The status may come as text: '2' becomes 2 and gets 'Implemented'. A missing one counts as 0.
  // A status of 3 has no label and shows 'Pending', though the number stays 3.
  const status = Number(row.status ?? 0)
  return {
    id: readText(row.id),
    subject: readText(firstPresent(row, 'subject', 'title')),
    category: readText(row.category),
    content: readText(firstPresent(row, 'content', 'remark')),
    status,
    statusLabel: readText(row.statusLabel ?? labels[status] ?? labels[0]),
    adminReply: readText(row.adminReply),
    screenshotUrl: readText(row.screenshotUrl) || readText(row.imgUrl),
    createdAt: readText(firstPresent(row, 'createdAt', 'createTime')),
    updatedAt: readText(row.updatedAt),
    replies: (Array.isArray(row.replies) ? row.replies : []).map(asRecord).map((reply) => ({
      content: readText(firstPresent(reply, 'content', 'message')),
      createdAt: readText(firstPresent(reply, 'createdAt', 'createTime')),
      responder: readText(reply.responder),
    })),
  }
}

/** How much feedback the user has sent in all, as the server counts: only the latest is read. */
export function feedbackTotal(answer: unknown, rows: number): number {
  const { total, data } = asRecord(answer)
  // A total beside the rows goes before one inside data, and NaN stands for neither. With 4 rows,
  // a total of 25 gives 25; with 1 row, a total of 0 gives 1.
  const count = Number(total ?? asRecord(data).total ?? NaN)
  return Number.isFinite(count) ? Math.max(count, rows) : rows
}

export function readFeedback(answer: unknown): { items: FeedbackItem[]; total: number } {
  const items = needList(answer).map(mapFeedback)
  return { items, total: feedbackTotal(answer, items.length) }
}
