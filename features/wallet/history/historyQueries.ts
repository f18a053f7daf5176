/*
 * Reads the wallet history page by page from one of three sources and brings each answer into the
 * same `HistoryPage` shape. The unified history is tried first where the filters allow it; if its
 * first page fails, the search or the plain wallet log takes over. Later pages keep to the kind of
 * source the first page came from, which `nextHistoryPage` passes on through the page parameter.
 * `historyQuery` ties fetching and paging together for the list.
 */
import { infiniteQueryOptions } from '@tanstack/react-query'
import { asRecord, entryOf, needList, readNumber } from '#/core/answers/readAnswer'
import { ApiError, apiGet, apiPost } from '#/core/api/client'
import { capitalized } from '#/core/format/text'
import i18n from '#/core/texts/i18n'
import { endOf, isFiltered, isUnifiedAllowed, type HistoryFilters } from './historyFilters'
import { mapRow, type HistoryRow } from './historyRows'
import { buildUnifiedRows, readUnifiedPage } from './unifiedHistory'
import { describeWalletLogType, type WalletKey } from './walletLog'

export interface HistoryPage {
  rows: HistoryRow[]
  /** Undefined when the exchange doesn't count the rows. */
  total: number | undefined
  /** There are more matches, and only the latest came. */
  capped: boolean
  /**
   * Which source the rows came from. The mode of the first page steers the paging of the whole
   * list.
   */
  mode: 'unified' | 'ledger' | 'search'
  /**
   * The number of rows asked for, not the number received.
   */
  size: number
}
/** `legacy`: the first page came from the wallet log, whose pages don't match those of the unified history. */
interface PageParam {
  page: number
  /**
   * Switching sources midway would lose rows: after a first search page of 50, page 2 of the
   * unified history would start at row 21.
   */
  legacy: boolean
}

const PAGE_SIZE = 20
const SEARCH_PAGE_SIZE = 50

export const walletLabel = (key: WalletKey): string =>
  i18n.t(`wallet.history.walletType.${key}`, describeWalletLogType(key))

const routeWallets: Record<string, WalletKey> = {
  fund: 'funding',
  spot: 'spot',
  swap: 'contract',
  option: 'options',
  earn: 'earn',
  margin: 'margin',
}
/** The name of a wallet that stands as a code in the number of a transfer: "swap" is Futures. */
export function routeLabel(segment: string): string {
  // "swap" gives the label of `contract`; a segment that isn't listed is shown capitalized.
  const key = entryOf(routeWallets, segment)
  return key ? walletLabel(key) : capitalized(segment)
}

/**
 * Leaves out empty texts but keeps a 0, so an unset filter never reaches the exchange as an empty
 * parameter.
 */
export const queryOf = (fields: Record<string, string | number>) =>
  new URLSearchParams(
    Object.entries(fields)
      .filter(([, value]) => value !== '')
      .map(([name, value]) => [name, String(value)]),
  ).toString()

async function fetchUnifiedPage(page: number, coin: string): Promise<HistoryPage> {
  const answer = await apiGet(
    `/uc/wallet-history/unified?${queryOf({ pageNo: page, pageSize: PAGE_SIZE, coin })}`,
  )
  const unified = readUnifiedPage(answer)
  // Thrown inside the `try` of `fetchHistoryPage`, so an unreadable first page leads to the
  // fallback just like a failed request.
  if (!unified) throw new ApiError('Unexpected history response', -1)
  const rows = buildUnifiedRows(unified, { mapLedger: mapRow, routeLabel })
  return { rows, total: unified.total, capped: false, mode: 'unified', size: PAGE_SIZE }
}

async function fetchLedgerPage(page: number): Promise<HistoryPage> {
  const answer = await apiPost('/uc/wallet-log/page', { pageNo: page, pageSize: PAGE_SIZE })
  const rows = needList(answer).map(mapRow)
  // This answer's count isn't read, so a full page is the only sign that more may follow.
  return { rows, total: undefined, capped: false, mode: 'ledger', size: PAGE_SIZE }
}

async function fetchSearchPage(page: number, filters: HistoryFilters): Promise<HistoryPage> {
  const { dateFrom, coin, typeGroup, wallet, direction, amountMin, amountMax, keyword } = filters
  const answer = await apiGet(
    `/uc/wallet-log/search?${queryOf({
      pageNo: page,
      pageSize: SEARCH_PAGE_SIZE,
      dateFrom,
      dateTo: endOf(filters),
      coin,
      typeGroup,
      wallet,
      direction,
      amountMin,
      amountMax,
      keyword,
    })}`,
  )
  const rows = needList(answer).map(mapRow)
  // A bare list counts as the complete result, with its length as the total; otherwise the answer
  // itself names the total.
  const { total, capped } = asRecord(answer)
  return {
    rows,
    total: Array.isArray(answer) ? rows.length : readNumber(total),
    capped: Boolean(capped),
    mode: 'search',
    size: SEARCH_PAGE_SIZE,
  }
}

export async function fetchHistoryPage(
  { page, legacy }: PageParam,
  filters: HistoryFilters,
): Promise<HistoryPage> {
  if (isUnifiedAllowed(filters) && !legacy) {
    try {
      // The `await` is needed: a promise returned without it would reject outside this `try` and
      // skip the fallback.
      return await fetchUnifiedPage(page, filters.coin)
    } catch (failure) {
      // Page 1 came from the unified history, so the failure has to surface instead of mixing in
      // rows of another source.
      if (page > 1) throw failure
    }
  }
  // A coin alone lands in the search here, no filter at all in the plain log.
  return isFiltered(filters) ? fetchSearchPage(page, filters) : fetchLedgerPage(page)
}

export function nextHistoryPage(pages: HistoryPage[]): PageParam | undefined {
  const last = pages.at(-1)!
  // Counts pages, not rows, so merged or dropped rows don't end the list early. With a size of 20
  // and a total of 21, one page gives 20 < 21 and goes on, two give 40 and stop.
  const hasMore =
    last.total === undefined ? last.rows.length >= last.size : pages.length * last.size < last.total
  return hasMore ? { page: pages.length + 1, legacy: pages[0]!.mode !== 'unified' } : undefined
}

export const historyQuery = (filters: HistoryFilters) =>
  infiniteQueryOptions({
    queryKey: ['wallet', 'log', filters],
    queryFn: ({ pageParam }) => fetchHistoryPage(pageParam, filters),
    initialPageParam: { page: 1, legacy: false },
    getNextPageParam: (_last, pages) => nextHistoryPage(pages),
    meta: {
      money: true,
      // A text of the ids and states on the first page, which changes when a row arrives or its
      // state moves on.
      follows: ({ pages }: { pages: HistoryPage[] }) =>
        pages[0]!.rows.map(({ id, statusKey }) => `${id} ${statusKey}`).join(),
    },
  })
