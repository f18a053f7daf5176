/*
 * Turns a server row into an announcement ready to show, with plain words in place of page markup,
 * a known category and a date already written in the given language. The date has two fallbacks:
 * text that is no time comes back unchanged, and a language the phone lacks is left out of the
 * call.
 */
import { firstPresent, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { wordsOfPage } from '#/core/format/text'
import { formatTime, phoneDay, readLocalTime } from '#/core/format/time'
import type { PillTone } from '#/core/ui/text'

export const CATEGORIES = ['general', 'trading', 'wallet', 'fees', 'legal'] as const
export type AnnouncementCategory = (typeof CATEGORIES)[number]

export interface AnnouncementItem {
  id: string
  title: string
  plain: string
  category: AnnouncementCategory
  date: string
  isPinned: boolean
}

export const categoryTones: Record<AnnouncementCategory, PillTone> = {
  general: 'blue',
  trading: 'gold',
  wallet: 'purple',
  fees: 'up',
  legal: 'down',
}

/** By the server's number for the kind of news. All others are general. */
const kinds: Record<string, AnnouncementCategory> = {
  5: 'wallet',
  6: 'trading',
  7: 'trading',
  10: 'fees',
  11: 'wallet',
  13: 'legal',
}

export function mapAnnouncement(row: ServerRecord, language: string): AnnouncementItem {
  // An empty kind has to become NaN below, because `Number('')` is 0. `Number` also evens out
  // spellings: "06" finds 'trading' as 6 does.
  const kind = readText(row.announcementClassification).trim()
  return {
    id: readText(row.id),
    title: readText(row.title),
    plain: wordsOfPage(readText(row.content)),
    category: kinds[Number(kind || NaN)] ?? 'general',
    date: fmtDate(firstPresent(row, 'createTime', 'createDate'), language),
    isPinned: row.isTop === '1' || row.isTop === 1 || row.isTop === true,
  }
}

function writeDate(ms: number, language: string): string {
  try {
    return formatTime(ms, phoneDay, language)
  } catch {
    // The phone doesn't know the language.
    return formatTime(ms, phoneDay)
  }
}

/** May 1, 2024, as the app's language writes it. What is no time stands as it came. */
export function fmtDate(value: unknown, language: string): string {
  const text = readText(value)
  if (text === '') return ''
  // Text of digits alone is handed over as a number, all other text as it is.
  const date = readLocalTime(/^\d+$/.test(text) ? Number(text) : text)
  return date ? writeDate(date.getTime(), language) : text
}
