import { asRecord, entryOf, firstPresent, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { plain, readDecimal } from '#/core/format/amount'
import type { TextKey } from '#/core/texts/i18n'

interface GiftCard {
  id: string
  coin: string
  /** With all its digits, as requests need it. */
  amount: string
  style: string
  message: string
  /** Twelve digits. Once the card is shared, whoever holds them can claim the money. */
  secretKey: string
}

export interface SentGiftCard extends GiftCard {
  /** Names the card for a preview and in its link; claims nothing. */
  code: string
  status: string
  isShared: boolean
  recipientEmail: string
  createdAt: string
}

export interface ReceivedGiftCard extends GiftCard {
  senderNickname: string
  claimTime: string
  claimed: boolean
}

const readCoin = (row: ServerRecord) => readText(firstPresent(row, 'coin', 'currency')) || 'USDT'
const isOne = (value: unknown) => Number(readText(value)) === 1

const readGiftCard = (row: ServerRecord): GiftCard => ({
  id: readText(row.id),
  coin: readCoin(row),
  amount: plain(readDecimal(row.amount)),
  style: readText(row.style),
  message: readText(row.message),
  secretKey: readText(row.secretKey),
})

export const readSentCard = (row: ServerRecord): SentGiftCard => ({
  ...readGiftCard(row),
  code: readText(row.code),
  status: readText(row.status),
  isShared: isOne(row.isShared),
  recipientEmail: readText(row.recipientEmail),
  createdAt: readText(row.createdAt),
})

export const readReceivedCard = (row: ServerRecord): ReceivedGiftCard => ({
  ...readGiftCard(row),
  senderNickname: readText(row.senderNickname),
  claimTime: readText(row.claimTime),
  claimed: isOne(row.claimed ?? 1),
})

export interface GiftCardHistoryRow {
  /** Empty for many rows. No other field can replace it: cards that were made together share all of them. */
  id: string
  type: string
  coin: string
  amount: string
  counterparty: string
  time: string
  status: string
}

export function readHistoryRow(row: ServerRecord): GiftCardHistoryRow {
  const type = readText(row.type)
  const other = type === 'received' ? 'senderName' : 'counterpartyName'
  return {
    id: readText(row.id),
    type,
    coin: readCoin(row),
    amount: plain(readDecimal(row.amount)),
    counterparty: readText(firstPresent(row, 'counterparty', other) ?? '-'),
    time: readText(firstPresent(row, 'time', 'createdAt')),
    status: readText(row.status),
  }
}

export interface GiftCardLookup {
  coin: string
  amount: string
  senderNickname: string
  message: string
  /** Why nobody can claim the card: the key of a text. */
  closed: TextKey | undefined
}

const closings: Record<string, TextKey> = {
  draft: 'giftCards.claim.notSharedWarning',
  redeemed: 'giftCards.claimed',
  refunded: 'earn.redeem.refunded',
  expired: 'earn.redeem.expired',
}

/** Null when no card has the code. */
export function readLookup(answer: unknown): GiftCardLookup | null {
  const card = asRecord(answer)
  if ((card.amount ?? null) === null) return null
  const status = readText(card.status)
  return {
    coin: readCoin(card),
    amount: plain(readDecimal(card.amount)),
    senderNickname: readText(card.senderNickname),
    message: readText(card.message),
    closed: status === 'draft' && isOne(card.isShared) ? undefined : entryOf(closings, status),
  }
}

/** What a claim has paid out. */
export function readClaimed(answer: unknown): { amount: string; coin: string } {
  const paid = asRecord(answer)
  return { amount: plain(readDecimal(paid.amount)), coin: readCoin(paid) }
}
