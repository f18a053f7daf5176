/*
 * Holds the requests for support tickets: the paged list, one ticket with its messages, creating a
 * ticket and replying. Reading goes through the mappers in ticketRecords, so the screens don't see
 * raw answers. The two writing calls share one upload step, which has to end before their own
 * request starts.
 */
import { infiniteQueryOptions } from '@tanstack/react-query'
import { needRecord } from '#/core/answers/readAnswer'
import { accountRecord } from '#/core/api/accountQuery'
import { apiPost } from '#/core/api/client'
import { beforeIt } from '#/core/api/failure'
import { apiUpload } from '#/core/files/upload'
import { P2P_UPLOAD_PATH, type UploadFile } from '#/core/files/uploadRules'
import { nextPage } from '#/core/lists/nextPage'
import type { TFunction } from '#/core/texts/i18n'
import { extractRecords, extractTotal, mapTicket, mapTicketDetail } from './ticketRecords'
import type { TICKET_CATEGORIES, TICKET_PRIORITIES } from './ticketRules'

/**
 * Goes into both the request and the reckoning of the next page, which have to agree.
 */
const PAGE_SIZE = 20

async function fetchTickets(pageNo: number) {
  const answer = await apiPost('/uc/support/tickets/my', { pageNo, pageSize: PAGE_SIZE })
  return { rows: extractRecords(answer).map(mapTicket), total: extractTotal(answer) }
}

export const ticketPagesQuery = infiniteQueryOptions({
  queryKey: ['support', 'tickets'],
  queryFn: ({ pageParam }) => fetchTickets(pageParam),
  initialPageParam: 1,
  getNextPageParam: (_last, pages) => nextPage(pages, PAGE_SIZE),
})

/**
 * The number is part of the key, so tickets are cached apart from one another.
 */
export const ticketQuery = (ticketNo: string) =>
  accountRecord({
    queryKey: ['support', 'ticket', ticketNo],
    ask: async () => needRecord(await apiPost('/uc/support/tickets/detail', { ticketNo })),
    read: mapTicketDetail,
    // Messages never get too old to show: the user may be writing a reply while there is no network.
    maxAge: Infinity,
  })

/** Uploads the file first: the request then says where it lies. */
async function upload(file: UploadFile | undefined, t: TFunction): Promise<{ attachment?: string }> {
  // Spreading an empty object adds nothing, so the request then has no attachment field.
  if (!file) return {}
  const attachment = await beforeIt(apiUpload(file, P2P_UPLOAD_PATH))
  // Thrown while the request's body is still being built, so nothing is posted.
  if (!attachment) throw new Error(t('account.support.detail.attachmentUploadFailed'))
  return { attachment }
}

export interface NewTicket {
  subject: string
  category: (typeof TICKET_CATEGORIES)[number]
  priority: (typeof TICKET_PRIORITIES)[number]
  message: string
  file: UploadFile | undefined
}

/**
 * The file is split off from the other fields: the body carries the uploaded path in its place.
 */
export const createTicket = async ({ file, ...ticket }: NewTicket, t: TFunction) =>
  apiPost('/uc/support/tickets/create', { ...ticket, ...(await upload(file, t)) })

export const submitReply = async (
  ticketNo: string,
  { text, file }: { text: string; file: UploadFile | undefined },
  t: TFunction,
) => apiPost('/uc/support/tickets/reply', { ticketNo, content: text, ...(await upload(file, t)) })
