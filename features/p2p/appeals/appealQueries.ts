/*
 * Asks for the user's appeals by role and turns each row into a summary with a value in every
 * field. `mapDetail` builds on the same mapping.
 */
import { exactNumber, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { accountList } from '#/core/api/accountQuery'
import { apiGet } from '#/core/api/client'
import { isSet } from '#/features/p2p/readRecord'

/**
 * The order here is the order of the tabs, and the values go to the exchange as they are.
 */
export const appealRoles = ['all', 'complainant', 'respondent'] as const
export type AppealRole = (typeof appealRoles)[number]

export interface AppealSummary {
  id: string
  appealNo: string
  /** What the order is opened by: its number, or its id when it has none. */
  order: string
  /**
   * 'PENDING' if the row has none; an empty one isn't replaced here.
   */
  status: string
  appealType: string
  createDate: string
  resolvedAt: string
  /** The user has filed it. */
  isComplainant: boolean
}

/**
 * An id that can't be read becomes '0', not an error.
 */
export const mapSummary = (row: ServerRecord): AppealSummary => ({
  id: String(exactNumber(row.id) ?? 0),
  appealNo: readText(row.appealNo),
  order: readText(row.orderNo) || String(exactNumber(row.orderId) ?? 0),
  status: readText(row.status ?? 'PENDING'),
  appealType: readText(row.appealType),
  createDate: readText(row.createDate),
  resolvedAt: readText(row.resolvedAt),
  isComplainant: isSet(row.isComplainant),
})

export const myAppealsQuery = (role: AppealRole) =>
  accountList({
    queryKey: ['p2p', 'my-appeals', role],
    ask: () => apiGet(`/uc/p2p/my-appeals?role=${role}`),
    read: mapSummary,
  })
