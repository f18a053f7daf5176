import { queryOptions, type QueryClient } from '@tanstack/react-query'
import { confirmRequest, withRequestId } from '#/core/actions/requestId'
import { asRecord, needList, readText } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import {
  type PayEntry,
  readPayCoin,
  readPayEntry,
  readRecipient,
  type Payment,
  type Recipient,
} from './payRules'

export const payIdQuery = queryOptions({
  queryKey: ['wallet', 'pay-my-id'],
  queryFn: async () => readText(asRecord(await apiPost('/uc/pay/my-id')).payId),
  // Nothing on the screen says that it failed, or lets anybody try again.
  refetchInterval: ({ state }) => (state.status === 'error' ? 10_000 : false),
})

export const payCoinsQuery = queryOptions({
  queryKey: ['wallet', 'pay-coins'],
  queryFn: async () =>
    needList(await apiPost('/uc/pay/coins'))
      .map(readPayCoin)
      .filter(({ symbol }) => symbol !== ''),
  meta: { money: true },
})

export const payHistoryQuery = queryOptions({
  queryKey: ['wallet', 'pay-history'],
  queryFn: async () => needList(await apiPost('/uc/pay/history', { pageSize: '50' })).map(readPayEntry),
  meta: { money: true },
})

/** Kept under what was looked up: nobody else's answer can stand for it. */
export const recipientQuery = (identifier: string) =>
  queryOptions({
    queryKey: ['wallet', 'pay-recipient', identifier],
    queryFn: async (): Promise<Recipient> => {
      const recipient = readRecipient(await apiPost('/uc/pay/resolve', { identifier }))
      if (!recipient) throw new Error('The answer names nobody')
      return recipient
    },
    enabled: identifier !== '',
    staleTime: Infinity,
    gcTime: 0,
  })

export const mailPayCode = (): Promise<unknown> => apiPost('/uc/pay/send-otp').catch(() => undefined)

export interface PayRequest {
  payment: Payment
  /** Given in the panel that asks for them. */
  codes?: { otpCode: string; twoFaCode: string }
}

const operation = ({ toUid, coin, amount }: Payment) => `${toUid} ${coin} ${amount}`

/** The history shows a payment that was made, although its answer was lost. */
export function findPayment(cache: QueryClient, payment: Payment): PayEntry | undefined {
  const { coin, amount, before } = payment
  const found =
    before &&
    cache
      .getQueryData(payHistoryQuery.queryKey)
      ?.find(
        (entry) =>
          entry.sent && !before.includes(entry.id) && entry.coin === coin && entry.amount === Number(amount),
      )
  if (found) confirmRequest('pay', operation(payment))
  return found
}

/**
 * The same payment keeps its number however often it is sent, with codes or another note; a payment to somebody else, or
 * of another sum, must never be taken for the repeat of an earlier one.
 */
export const sendPayRequest = ({ payment, codes }: PayRequest): Promise<unknown> =>
  withRequestId('pay', operation(payment), (reqId) =>
    apiPost('/uc/pay/send', {
      toIdentifier: payment.toIdentifier,
      coin: payment.coin,
      amount: payment.amount,
      reqId,
      note: payment.note || undefined,
      otpCode: codes?.otpCode || undefined,
      twoFaCode: codes?.twoFaCode || undefined,
    }),
  )
