import { queryOptions } from '@tanstack/react-query'
import { withRequestId } from '#/core/actions/requestId'
import type { Press } from '#/core/actions/unconfirmed'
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
  // A failure is tried again without the user: the screen shows none, and has no button for it.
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
  meta: { money: true, follows: JSON.stringify },
})

/** The key holds what was looked up, so that no late answer names another recipient. */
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

export const sendPayOtp = (): Promise<unknown> => apiPost('/uc/pay/send-otp')

export interface PayRequest {
  payment: Payment
  /** Typed in `VerifyPayment`. */
  codes?: { otpCode: string; twoFaCode: string }
}

/** A request with codes or another note still counts as the same payment. */
export function sendPayRequest({ payment, codes }: PayRequest, press: Press): Promise<unknown> {
  const { toIdentifier, toUid, payId, coin, amount, note } = payment
  const toRecipient = (entries: PayEntry[]) =>
    entries.filter(({ counterparty }) => counterparty === payId).length
  return withRequestId(
    press,
    {
      kind: 'pay',
      sent: [toUid, coin, amount],
      send: (reqId) =>
        apiPost('/uc/pay/send', {
          toIdentifier,
          coin,
          amount,
          reqId,
          note: note || undefined,
          otpCode: codes?.otpCode || undefined,
          twoFaCode: codes?.twoFaCode || undefined,
        }),
    },
    {
      list: payHistoryQuery,
      trace: (history) =>
        history.filter((entry) => entry.sent && entry.coin === coin && entry.amount === Number(amount)),
      proves: (now, before) => toRecipient(now) > toRecipient(before),
    },
  )
}
