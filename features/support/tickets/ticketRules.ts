/*
 * Holds the fixed choices and the display rules for tickets: categories, priorities, status
 * badges, the count to show and the section to open first. The functions keep no state; status,
 * counts and the loading flag come from the caller.
 */
import { entryOf } from '#/core/answers/readAnswer'
import { capitalized } from '#/core/format/text'
import type { TFunction } from '#/core/texts/i18n'
import type { NumTone } from '#/core/ui/text'

export const TICKET_CATEGORIES = [
  'general',
  'account',
  'trading',
  'deposit',
  'withdrawal',
  'technical',
  'other',
] as const
export const TICKET_PRIORITIES = ['low', 'normal', 'high', 'urgent'] as const

const badge = (tone: NumTone, name: string) => ({ tone, textKey: `support.status.${name}` })
const badges: Record<string, ReturnType<typeof badge>> = {
  resolved: badge('up', 'resolved'),
  in_progress: badge('gold', 'inProgress'),
  closed: badge('plain', 'closed'),
}
/**
 * The lookup is in lower case, so "CLOSED" finds its badge. A status without an entry is shown as
 * open.
 */
export const ticketStatusBadge = (status: string): { tone: NumTone; textKey: string } =>
  entryOf(badges, status.toLowerCase()) ?? badge('plain', 'open')

/** Writes in_progress as "In progress". */
export const readable = (word: string): string => capitalized(word.replaceAll('_', ' '))

export type SupportSection = 'new' | 'mine'

/** The server's count, unless more has been read by now. */
export function supportTotal(total: unknown, loaded: number): number {
  // A missing or unreadable total becomes NaN and yields the loaded count. A total of "12" gives
  // 12 with 5 loaded, but 20 with 20 loaded.
  const count = Number(total ?? NaN)
  return Number.isFinite(count) ? Math.max(count, loaded) : loaded
}

/** People with tickets come for an answer, all others to ask. */
export function openingSupportSection(
  chosen: SupportSection | undefined,
  isLoading: boolean,
  count: number,
): SupportSection {
  // A choice of the user wins. While loading, a count of 0 proves nothing yet, so "mine" is kept
  // until the answer is in.
  return chosen ?? (isLoading || count > 0 ? 'mine' : 'new')
}

export const supportSectionOptions = (
  t: TFunction,
  count: number,
): { value: SupportSection; label: string }[] => [
  { value: 'new', label: t('support.newTicket') },
  { value: 'mine', label: `${t('support.myTickets')}${count > 0 ? ` (${count})` : ''}` },
]
