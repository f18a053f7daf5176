/*
 * Server rows of differing shapes are turned into one message type, which the rest of the inbox
 * relies on. Mapping settles the field names, the category, the read state and the attachment
 * once, so filtering and colouring work on known values only. Values it doesn't recognise fall
 * back to something harmless to show, such as the category 'other' or no attachment, instead of
 * failing the whole list.
 */
import { entryOf, firstPresent, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { fold, wordsOfPage } from '#/core/format/text'
import { colors, isDark } from '#/core/theme/theme'

export interface MessageAttachment {
  mediaId: number
  mediaKind: 'PHOTO' | 'DOCUMENT'
}

export type MessageCategory = 'system' | 'trading' | 'security' | 'promotion' | 'other'
/**
 * There is no tab for 'other', so those messages appear under 'all' alone.
 */
export const MESSAGE_TABS = ['all', 'system', 'trading', 'security', 'promotion'] as const
export type MessageTab = (typeof MESSAGE_TABS)[number]

export interface InboxMessage {
  id: string
  /** Without one, the app shows a title of its own. */
  title: string | undefined
  /** May hold HTML: see `wordsOfPage`. */
  content: string
  createTime: string
  isRead: boolean
  categoryKey: MessageCategory
  attachment: MessageAttachment | undefined
}

/**
 * Brings server words to one form, so ' Promotion ' and 'PROMOTION' are the same.
 */
const word = (value: unknown) => readText(value).trim().toUpperCase()

export function messageAttachmentOf(row: ServerRecord): MessageAttachment | undefined {
  // A missing id reads as empty text, which `Number` turns into 0, and the check for a positive
  // whole number rejects it. 2.5 fails the same check, as does text that isn't a number.
  const mediaId = Number(readText(firstPresent(row, 'mediaId', 'media_id')))
  const mediaKind = word(firstPresent(row, 'mediaKind', 'media_kind'))
  const isKnown = mediaKind === 'PHOTO' || mediaKind === 'DOCUMENT'
  return Number.isInteger(mediaId) && mediaId > 0 && isKnown ? { mediaId, mediaKind } : undefined
}

/**
 * Keys must be in capitals, because `word` produces capitals. A message without a category counts
 * as 'system', while an unknown one such as 'NEWS' becomes 'other'.
 */
const categories: Record<string, MessageCategory> = {
  '': 'system',
  SYSTEM: 'system',
  TRADING: 'trading',
  SECURITY: 'security',
  PROMOTION: 'promotion',
  PROMOTIONS: 'promotion',
}
export function categoryKeyOf(category: unknown): MessageCategory {
  const name = word(category)
  return entryOf(categories, name) ?? 'other'
}

/**
 * Only a value that converts to 1 means read: 2, 'true' and a missing field all leave the message
 * unread. An empty title is kept as such, apart from a missing one.
 */
export function mapMessage(row: ServerRecord): InboxMessage {
  const title = firstPresent(row, 'title')
  return {
    id: readText(row.id),
    title: title === undefined ? undefined : readText(title),
    content: readText(row.content),
    createTime: readText(firstPresent(row, 'createTime', 'sendTime')),
    isRead: Number(firstPresent(row, 'isRead', 'status') ?? 0) === 1,
    categoryKey: categoryKeyOf(row.category),
    attachment: messageAttachmentOf(row),
  }
}

export function filterMessages(
  messages: readonly InboxMessage[],
  tab: MessageTab,
  search: string,
): InboxMessage[] {
  // Blank search text folds to nothing and matches every message, so then the tab alone decides.
  const wanted = fold(search)
  return messages.filter(
    ({ categoryKey, title = '', content }) =>
      (tab === 'all' || tab === categoryKey) &&
      (fold(title).includes(wanted) || fold(wordsOfPage(content)).includes(wanted)),
  )
}

const blue = { color: isDark ? '#60a5fa' : '#1d4ed8', backgroundColor: 'rgba(59, 130, 246, 0.14)' }
/**
 * 'system' and 'other' have no entry and get the blue tone.
 */
const tones: Partial<Record<MessageCategory, { color: string; backgroundColor: string }>> = {
  trading: { color: colors.green, backgroundColor: colors.greenMuted },
  security: { color: colors.red, backgroundColor: colors.redMuted },
  promotion: { color: colors.gold, backgroundColor: colors.goldMuted },
}
export const categoryTone = (category: MessageCategory) => tones[category] ?? blue
