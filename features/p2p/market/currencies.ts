import { queryOptions } from '@tanstack/react-query'
import { asRecord, firstPresent, needList, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { apiGet } from '#/core/api/client'
import { marketPayLabel } from '#/features/p2p/payment-methods/paymentTypes'

/** Currencies and payment types seldom change. */
const FRESH_MS = 300_000

/** Offered while the exchange's own list is unknown or empty. */
export const FALLBACK_P2P_COINS = ['USDT', 'BTC', 'ETH', 'USDC']

export interface FiatOption {
  code: string
  name: string
  symbol: string
}
export const FALLBACK_P2P_FIATS: FiatOption[] = [
  { code: 'USD', name: 'US Dollar', symbol: '$' },
  { code: 'EUR', name: 'Euro', symbol: '€' },
  { code: 'GBP', name: 'British Pound', symbol: '£' },
  { code: 'CNY', name: 'Chinese Yuan', symbol: '¥' },
  { code: 'INR', name: 'Indian Rupee', symbol: '₹' },
  { code: 'TRY', name: 'Turkish Lira', symbol: '₺' },
]

/** `readList` would drop bare texts: some of these lists hold "USDT" in place of a record. */
const entriesOf = (answer: unknown): unknown[] => {
  const list = Array.isArray(answer) ? answer : firstPresent(asRecord(answer), 'records', 'content')
  return Array.isArray(list) ? list : []
}
const coinOf = (entry: unknown) =>
  readText(
    typeof entry === 'string' ? entry : firstPresent(asRecord(entry), 'currency', 'code'),
  ).toUpperCase()

export const p2pCoinsQuery = queryOptions({
  queryKey: ['p2p', 'coins'],
  queryFn: async () =>
    entriesOf(await apiGet('/uc/p2p/crypto-currencies'))
      .map(coinOf)
      .filter(Boolean),
  staleTime: FRESH_MS,
})

export const p2pFiatsQuery = queryOptions({
  queryKey: ['p2p', 'fiats'],
  queryFn: async () =>
    entriesOf(await apiGet('/uc/p2p/fiat-currencies', { skipAuth: true }))
      .map((entry): FiatOption => {
        const { code, name, symbol }: ServerRecord =
          typeof entry === 'string' ? { code: entry } : asRecord(entry)
        return { code: readText(code), name: readText(name), symbol: readText(symbol) }
      })
      .filter(({ code }) => code !== ''),
  staleTime: FRESH_MS,
})

export interface PayTypeOption {
  methodType: string
  label: string
}

/** The ways in which people pay each other in this currency. */
export const payTypesQuery = (fiat: string) =>
  queryOptions({
    queryKey: ['p2p', 'pay-types', fiat],
    queryFn: async () =>
      // With '' a missing answer counts as failed: an empty list would say that nothing is accepted.
      needList(
        (await apiGet(`/uc/p2p/supported-payments?fiatCode=${encodeURIComponent(fiat)}`, {
          skipAuth: true,
        })) ?? '',
      )
        .map((row): PayTypeOption => {
          const methodType = readText(row.methodType)
          return { methodType, label: readText(row.displayName) || marketPayLabel(methodType) }
        })
        .filter(({ methodType }) => methodType !== ''),
    staleTime: FRESH_MS,
  })

/** The list, or `otherwise` as long as it is unknown or empty. */
export const known = <Item>(list: readonly Item[] | undefined, otherwise: readonly Item[]): readonly Item[] =>
  list && list.length > 0 ? list : otherwise
