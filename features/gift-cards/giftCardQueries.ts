import { infiniteQueryOptions, queryOptions, type QueryClient } from '@tanstack/react-query'
import { needList } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { moneyMoved } from '#/core/balances/moneyMoved'
import {
  readHistoryRow,
  readLookup,
  readReceivedCard,
  readSentCard,
  type SentGiftCard,
} from './giftCardRecords'
import { isCardCode, sentState, type SentState } from './giftCardRules'

const PAGE_SIZE = 50

const askPage = async (list: string, pageNo: number) =>
  needList(await apiPost(`/uc/giftcard/${list}`, { pageNo, pageSize: PAGE_SIZE }))

/** One press makes up to a hundred cards, and most can only be shared or cashed out from their list: it needs pages. */
const paged = {
  initialPageParam: 1,
  getNextPageParam: (last: unknown[], pages: unknown[]) =>
    last.length === PAGE_SIZE ? pages.length + 1 : undefined,
  // Somebody else may have sent a card since the tab was last open.
  staleTime: 0,
  meta: { money: true },
} as const

export const sentCardsQuery = infiniteQueryOptions({
  ...paged,
  queryKey: ['gift-cards', 'sent'],
  queryFn: async ({ pageParam }) => (await askPage('my-sent', pageParam)).map(readSentCard),
})

export const receivedCardsQuery = infiniteQueryOptions({
  ...paged,
  queryKey: ['gift-cards', 'received'],
  queryFn: async ({ pageParam }) => (await askPage('my-received', pageParam)).map(readReceivedCard),
})

export const cardHistoryQuery = infiniteQueryOptions({
  ...paged,
  queryKey: ['gift-cards', 'history'],
  queryFn: async ({ pageParam }) => (await askPage('history', pageParam)).map(readHistoryRow),
})

/** The `refresh` of every action with a card. Lists out of sight are removed, so that none opens with old rows. */
export function cardsChanged(cache: QueryClient): Promise<void> {
  cache.removeQueries({ queryKey: ['gift-cards'], type: 'inactive' })
  return moneyMoved(cache)
}

/** How a card stands at the exchange now, however old it is; fails when that can't be read. */
export async function stateNow(id: string): Promise<SentState | undefined> {
  for (let pageNo = 1; ; pageNo++) {
    const cards = (await askPage('my-sent', pageNo)).map(readSentCard)
    const card = cards.find((one) => one.id === id)
    // A card without a status would count as shared.
    if (card || cards.length !== PAGE_SIZE) return card?.status ? sentState(card) : undefined
  }
}

/** The key holds the code, so that no late answer shows another card. */
export const lookupQuery = (code: string) =>
  queryOptions({
    queryKey: ['gift-cards', 'lookup', code],
    queryFn: async () => readLookup(await apiPost('/uc/giftcard/lookup', { code })),
    enabled: isCardCode(code),
  })

/** The last cards that were made, as they stand at the exchange now. */
export const newestCards = async (count: number): Promise<SentGiftCard[]> =>
  needList(await apiPost('/uc/giftcard/my-sent', { pageNo: 1, pageSize: Math.max(20, count) })).map(
    readSentCard,
  )

/** The card with this code among the `newest`; undefined when it can't be found. */
export async function findCard(code: string, newest: number): Promise<SentGiftCard | undefined> {
  if (code === '') return undefined
  const cards = await newestCards(newest).catch(() => [])
  return cards.find((card) => card.code === code)
}
