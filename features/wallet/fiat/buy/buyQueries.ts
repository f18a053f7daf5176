/*
 * Talks to the server about buying coins: it fetches a price, finds the account for transfers,
 * places the order and settles it. Each purchase goes either to the payment partner or to the
 * exchange, depending on the mode, and both ways end in the same shape of result. Answers are read
 * into typed values here, so the views need not know the server's field names.
 */
import { queryOptions } from '@tanstack/react-query'
import { asRecord, readBareList, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { apiGet, apiPost } from '#/core/api/client'
import { createBanxaOrder, fetchRates, type CreatedOrder } from '#/features/wallet/fiat/fiatQueries'
import type { GatewayMode } from '#/features/wallet/fiat/fiatRules'
import { readBanxaPrice, readRates } from './buyRules'

/** The payment partner quotes for a sum; the exchange has one rate for all. */
export const buyQuoteQuery = (mode: GatewayMode, fiat: string, coin: string, amount: string) =>
  queryOptions({
    queryKey: ['wallet', 'fiat-rate', mode, fiat, coin, mode === 'banxa' ? amount : ''],
    // The sum is part of the key only for the partner. In manual mode, going from 100 to 250 keeps
    // the same key, so the rate already read is used again.
    queryFn: async () => {
      if (mode === 'manual') return readRates(await fetchRates(coin, fiat))
      const query = new URLSearchParams({
        fiatCurrency: fiat,
        cryptoCurrency: coin,
        type: 'buy',
        fiatAmount: amount,
      })
      return readBanxaPrice(await apiGet(`/uc/fiat/banxa/prices?${query.toString()}`), amount)
    },
  })

export interface BankDetails {
  bankName: string
  accountHolder: string
  accountNumber: string
  routingNumber: string
  branch: string
  note: string
}

/**
 * Serves both the list of accounts and the details that come with a new order, so both must use
 * these snake case names.
 */
const readBankDetails = (row: ServerRecord): BankDetails => ({
  bankName: readText(row.bank_name),
  accountHolder: readText(row.account_holder),
  accountNumber: readText(row.account_number),
  routingNumber: readText(row.routing_number),
  branch: readText(row.branch_name),
  note: readText(row.extra_info),
})

/** Where the exchange takes transfers in this currency; null when it takes none. */
export const receivingAccountQuery = (fiat: string) =>
  queryOptions({
    queryKey: ['wallet', 'fiat-bank-accounts', fiat],
    // Only the first account is used, even if the server lists several. With none the result is
    // null and not undefined, which TanStack Query does not accept as data.
    queryFn: async () => {
      const [first] = readBareList(
        await apiGet(`/uc/fiat/bank-accounts?currency=${encodeURIComponent(fiat)}`),
      )
      return first ? readBankDetails(first) : null
    },
  })

/** What was in the form when the button was pressed. */
export interface Purchase {
  mode: GatewayMode
  fiat: string
  coin: string
  amount: string
}
export interface Bought extends CreatedOrder {
  /** Where to transfer the money to, for an order that is paid by bank transfer. */
  transferTo?: BankDetails
}

export async function buyCoins({ mode, fiat, coin, amount }: Purchase): Promise<Bought> {
  if (mode === 'banxa') return createBanxaOrder({ type: 'buy', fiat, coin, amount })
  const answer = asRecord(
    await apiPost('/uc/fiat/buy', { fiatCurrency: fiat, fiatAmount: amount, cryptoCurrency: coin }),
  )
  const order = { orderNo: readText(answer.orderNo), checkout: readText(answer.paymentUrl) }
  // A checkout address takes precedence: bank details are passed on only when there is none, the
  // method is a bank transfer and the details are present. Otherwise the order is returned without
  // transferTo.
  const byTransfer = order.checkout === '' && answer.method === 'bank_transfer' && answer.bankDetails
  return byTransfer ? { ...order, transferTo: readBankDetails(asRecord(answer.bankDetails)) } : order
}

/**
 * The value of how becomes the last part of the request path, so its two spellings must match the
 * server's routes.
 */
export interface Settlement {
  orderNo: string
  how: 'mark-paid' | 'cancel'
}
export const settleOrder = ({ orderNo, how }: Settlement): Promise<unknown> =>
  apiPost(`/uc/fiat/order/${how}`, { orderNo })
