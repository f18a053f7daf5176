import { entryOf, readText, type ServerRecord } from '#/core/answers/readAnswer'
import type { PrivateFileRef } from '#/core/files/privateFiles'
import type { TFunction } from '#/core/texts/i18n'
import type { NumTone } from '#/core/ui/text'
import { isSet } from '#/features/p2p/readRecord'
import { mapSummary, type AppealSummary } from './appealQueries'

/** The most pictures that one appeal, or one answer to it, carries. */
export const MAX_EVIDENCE = 5

/** English in every language: no table translates these names. */
const reasonNames = {
  buyer_not_paid: 'Buyer has not paid',
  seller_not_released: 'Seller has not released',
  wrong_amount: 'Wrong amount',
  fraud: 'Fraud',
  other: 'Other',
} as const
export type AppealReason = keyof typeof reasonNames
export const APPEAL_REASONS = Object.keys(reasonNames) as AppealReason[]

export interface AppealDetail extends Omit<AppealSummary, 'order'> {
  content: string
  /** Paths of the pictures. */
  evidence: string[]
  /** Which of the exchange's two lists of pictures `evidence` comes from. */
  evidenceSlot: 'img' | 'evidence'
  adminNote: string
  respondentNote: string
  /** The other party has answered. */
  hasResponded: boolean
}

const pathsOf = (value: unknown): string[] =>
  (Array.isArray(value) ? value.join(',') : readText(value))
    .split(',')
    .map((path) => path.trim())
    .filter((path) => path !== '')

export function mapDetail(row: ServerRecord): AppealDetail {
  const images = pathsOf(row.evidenceImages)
  return {
    ...mapSummary(row),
    content: readText(row.content),
    evidence: images.length > 0 ? images : pathsOf(row.evidenceUrls),
    evidenceSlot: images.length > 0 ? 'img' : 'evidence',
    adminNote: readText(row.adminNote),
    respondentNote: readText(row.respondentNote),
    hasResponded: isSet(row.hasResponded),
  }
}

export const isOpenAppeal = (status: string): boolean => ['', 'PENDING', 'REVIEWING'].includes(status)

/** The user is the one accused, and may still answer. */
export const mayRespond = ({ isComplainant, hasResponded, status }: AppealDetail): boolean =>
  !isComplainant && !hasResponded && isOpenAppeal(status)

export const evidenceFile = (
  { id, evidence, evidenceSlot }: AppealDetail,
  index: number,
): PrivateFileRef => ({
  cls: 'p2p-appeal',
  rowId: id,
  slot: evidenceSlot,
  index,
  legacy: evidence[index],
})

/** A reason that this app doesn't know is shown by its code, with spaces. */
export const reasonText = (code: string, t: TFunction): string => {
  const reason = APPEAL_REASONS.find((known) => known === code)
  return reason ? t(`p2p.appeal.type.${reason}`, reasonNames[reason]) : code.replaceAll('_', ' ')
}

/** For the screen of all appeals. The order room has other words: `APPEAL_STATUS_PILLS`. */
export const appealPill = (status: string): { text: string; tone: NumTone } => {
  const tones: Record<string, NumTone> = { RESOLVED: 'up', REJECTED: 'down', CLOSED: 'plain' }
  return { text: status || 'PENDING', tone: entryOf(tones, status) ?? 'gold' }
}
