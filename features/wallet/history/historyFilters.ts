import { plain, readAmount } from '#/core/format/amount'
import { inLatin } from '#/core/format/text'
import { dayText, isDay } from '#/core/format/time'

/** What the search panel asks for; empty texts ask for nothing. */
export interface SearchFields {
  /** YYYY-MM-DD */
  dateFrom: string
  dateTo: string
  direction: '' | 'in' | 'out'
  amountMin: string
  amountMax: string
  keyword: string
}
export interface HistoryFilters extends SearchFields {
  typeGroup: string
  wallet: string
  coin: string
}

export const noSearch: SearchFields = {
  dateFrom: '',
  dateTo: '',
  direction: '',
  amountMin: '',
  amountMax: '',
  keyword: '',
}

const isSet = (fields: object) => Object.values(fields).some((value) => value !== '')
export const isSearching = (search: SearchFields): boolean => isSet(search)
export const isFiltered = (filters: HistoryFilters): boolean => isSet(filters)
/** The unified history can be narrowed by coin and by nothing else. */
export const isUnifiedAllowed = ({ coin: _coin, ...others }: HistoryFilters): boolean => !isSet(others)

type SearchProblem = 'badDate' | 'badRange' | 'badAmount' | 'badAmountRange'

/** The search as it is to be applied, or the first thing that is wrong with it. */
export function checkSearch(fields: SearchFields): { problem: SearchProblem } | { search: SearchFields } {
  const search = {
    ...fields,
    dateFrom: fields.dateFrom.trim(),
    dateTo: fields.dateTo.trim(),
    keyword: inLatin(fields.keyword).trim(),
  }
  const { dateFrom, dateTo, amountMin, amountMax } = search
  if ([dateFrom, dateTo].some((day) => day !== '' && !isDay(day))) return { problem: 'badDate' }
  if (dateFrom && dateTo && dateFrom > dateTo) return { problem: 'badRange' }
  const [least, most] = [amountMin, amountMax].map((typed) => (typed === '' ? null : readAmount(typed)))
  if (least === undefined || most === undefined) return { problem: 'badAmount' }
  if (least && most && least.gt(most)) return { problem: 'badAmountRange' }
  return { search: { ...search, amountMin: least ? plain(least) : '', amountMax: most ? plain(most) : '' } }
}

/** The last days up to today, today included. */
export function lastDays(days: number, now: Date): Pick<SearchFields, 'dateFrom' | 'dateTo'> {
  const first = new Date(now.getFullYear(), now.getMonth(), now.getDate() - (days - 1))
  return { dateFrom: dayText(first), dateTo: dayText(now) }
}

/** The exchange's day may have ended before the phone's: what goes up to today is asked for without an end. */
export const endOf = ({ dateTo }: Pick<SearchFields, 'dateTo'>): string =>
  dateTo === dayText(new Date()) ? '' : dateTo

/** The wallets to narrow the history by: `value` is what the exchange calls them, `key` leads to the label. */
export const walletFilters = [
  { value: 'spot', key: 'spot' },
  { value: 'futures', key: 'contract' },
  { value: 'margin', key: 'margin' },
  { value: 'forex', key: 'forex' },
  { value: 'options', key: 'options' },
  { value: 'earn', key: 'earn' },
  { value: 'fund', key: 'funding' },
] as const

export const categories = [
  { key: 'Futures', group: 'futures' },
  { key: 'Options', group: 'options' },
  { key: 'Margin', group: 'margin' },
  { key: 'Spot', group: 'spot' },
  { key: 'Forex', group: 'forex' },
  { key: 'Copy Trading', group: 'copy' },
  { key: 'Staking', group: 'staking' },
  { key: 'Mining', group: 'mining' },
  { key: 'Loan', group: 'loan' },
  { key: 'Earn', group: 'earn' },
  { key: 'Dual', group: 'dual' },
  { key: 'Launchpad', group: 'ieo' },
  { key: 'Gift', group: 'giftcard' },
  { key: 'Referral', group: 'referral' },
  { key: 'Reward', group: 'reward' },
  { key: 'Convert', group: 'convert' },
  { key: 'Wallet', group: 'wallet' },
  { key: 'P2P', group: 'p2p' },
  { key: 'Admin', group: 'admin' },
] as const
