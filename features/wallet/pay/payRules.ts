import type Big from 'big.js'
import { asRecord, readNumber, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { exceeds, plain, positive, readDecimal } from '#/core/format/amount'

export interface PayCoin {
  symbol: string
  balance: Big
}

export function readPayCoin(row: ServerRecord): PayCoin {
  const name = [row.coinName, row.coin, row.symbol, row.unit].map(readText).find(Boolean) ?? ''
  return { symbol: name.toUpperCase(), balance: readDecimal(row.balance) }
}

export interface Recipient {
  toUid: string
  maskedName: string
  payId: string
}

/** Nothing when the answer names nobody. */
export function readRecipient(answer: unknown): Recipient | undefined {
  const { toUid, maskedName, payId } = asRecord(answer)
  const uid = readText(toUid)
  return uid === '' ? undefined : { toUid: uid, maskedName: readText(maskedName), payId: readText(payId) }
}

export interface PayEntry {
  id: string
  sent: boolean
  counterparty: string
  time: string
  amount: number
  coin: string
}

export const readPayEntry = (row: ServerRecord, index: number): PayEntry => ({
  id: readText(row.id) || `${index}`,
  sent: readText(row.direction).toUpperCase() === 'SENT',
  counterparty: readText(row.counterpartyPayId) || '—',
  time: readText(row.createdAt).slice(0, 16),
  amount: readNumber(row.amount),
  coin: readText(row.coin),
})

/** Whom a scanned code names: the id in a pay link, or the text itself. */
export function readPayCode(scanned: string): string {
  const text = scanned.trim()
  const value = /[?&](?:id|to|payId)=([^&\s]+)/i.exec(text)?.[1]
  if (value === undefined) return text
  try {
    return decodeURIComponent(value)
  } catch {
    return value
  }
}

/** A checked payment: what is sent, even if the form changes meanwhile. */
export interface Payment {
  toIdentifier: string
  toUid: string
  /** As the history names the recipient. */
  payId: string
  coin: string
  amount: string
  note: string
}

export function checkPayAmount(typed: string, balance: Big | undefined): { amount?: string; over: boolean } {
  const amount = positive(typed)
  if (!amount) return { over: false }
  return exceeds(amount, balance) ? { over: true } : { amount: plain(amount), over: false }
}

export type PayStep = 'emailMissing' | 'mailedCode' | 'bothCodes'

/** What the exchange wants before it pays; nothing for a refusal of another kind. */
export function readPayRefusal(error: unknown): PayStep | undefined {
  const flags = asRecord(asRecord(error).data)
  if (flags.emailMissing === true) return 'emailMissing'
  if (!flags.stepUpRequired) return undefined
  return flags.need2fa ? 'bothCodes' : 'mailedCode'
}
