import { entryOf } from '#/core/answers/readAnswer'
import { fold } from '#/core/format/text'
import { retyped } from '#/core/inputs/codes'
import type { NumTone } from '#/core/ui/text'
import type { GiftCardHistoryRow, ReceivedGiftCard, SentGiftCard } from './giftCardRecords'

export type SentState = 'claimed' | 'refunded' | 'expired' | 'shared' | 'draft'

/** How its sender sees a card. */
export function sentState({ status, isShared }: Pick<SentGiftCard, 'status' | 'isShared'>): SentState {
  if (status === 'redeemed') return 'claimed'
  if (status === 'refunded' || status === 'expired') return status
  return isShared || status !== 'draft' ? 'shared' : 'draft'
}

/** The key stays in sight after a card was claimed, but not once it was cashed out or has expired. */
export const showsSecret = (card: SentGiftCard): boolean =>
  card.secretKey !== '' && !['refunded', 'expired'].includes(sentState(card))

/** The exchange shares and cashes out only drafts. */
export const isDraft = ({ status }: SentGiftCard): boolean => status === 'draft'

const NO_NAME = /^user\s*#?\s*\d+$/i
/** Nothing for somebody who has given no name: the exchange then makes one up from their number. */
export function senderName(nickname: string): string | undefined {
  const name = nickname.trim()
  return name === '' || NO_NAME.test(name) ? undefined : name
}

const historyTones: Record<string, NumTone> = {
  completed: 'up',
  claimed: 'up',
  redeemed: 'up',
  active: 'gold',
  pending: 'gold',
  expired: 'down',
  refunded: 'purple',
}
export const historyTone = ({ status }: GiftCardHistoryRow): NumTone =>
  entryOf(historyTones, status) ?? 'plain'

export type StatusFilter = 'all' | 'draft' | 'active' | 'redeemed' | 'refunded' | 'expired'

export function findSent(cards: readonly SentGiftCard[], filter: StatusFilter, search: string) {
  const words = fold(search)
  return cards.filter(
    ({ status, amount, recipientEmail, code }) =>
      (filter === 'all' || status === filter) &&
      [amount, recipientEmail, code].some((text) => fold(text).includes(words)),
  )
}

export function findReceived(cards: readonly ReceivedGiftCard[], search: string) {
  const words = fold(search)
  return cards.filter(({ amount, senderNickname }) =>
    [amount, senderNickname].some((text) => fold(text).includes(words)),
  )
}

const CODE_LENGTH = 32
const cardCodeIn = (typed: string): string =>
  (/\b(?:[\da-f]{4}-?){8}\b/i.exec(typed)?.[0] ?? typed)
    .replace(/[^\da-f]/gi, '')
    .toUpperCase()
    .slice(0, CODE_LENGTH)
/** A card's code as it is sent, also out of a pasted message: blanks and dashes are gone. */
export const readCardCode = (typed: string, before = ''): string =>
  retyped(cardCodeIn, CODE_LENGTH, typed, writeCardCode(before))
export const isCardCode = (code: string): boolean => code.length === CODE_LENGTH
/** Writes the code in groups of four, which people can compare with what they have on paper. */
export const writeCardCode = (code: string): string => code.match(/.{1,4}/g)?.join('-') ?? ''

const KEY_LENGTH = 12
const secretKeyIn = (typed: string): string =>
  /\b\d{12}\b/.exec(typed)?.[0] ?? typed.replace(/\D/g, '').slice(0, KEY_LENGTH)
/** Finds the key in a pasted message, too, where other digits may stand beside it. */
export const readSecretKey = (typed: string, before = ''): string =>
  retyped(secretKeyIn, KEY_LENGTH, typed, before)
export const isSecretKey = (key: string): boolean => key.length === KEY_LENGTH

/** The secret stands behind the "#": browsers send that part to nobody. */
export const redeemLink = (origin: string, { code, secretKey }: { code: string; secretKey: string }) =>
  code === '' ? '' : `${origin}/redeem/${code}#k=${secretKey}`
