/*
 * Serves a person's ledger in three ways: plain pages, a filtered search and a CSV download.
 * Search and download share one filter function, which refuses malformed dates and amounts before
 * it looks at any line. All three give the newest lines first; the download is neither paged nor
 * cut to the search limit.
 */
import { refuse, type Exchange } from '../../exchange.ts'
import { pageOf } from '../../paging.ts'
import type { LedgerEntry, Person } from '../../people.ts'
import { dayStart, ledgerRow, newestFirst, written } from './ledgerRows.ts'

/** A search finds no more lines than this: the latest ones. */
const MOST_FOUND = 1000
const DAY = 86_400_000

/**
 * Tested against a line's kind. Groups overlap: a LOAN_ kind belongs to both margin and loan, and
 * a deposit to both deposit and wallet. The end mark in `swap$` keeps kinds such as SWAP_OPEN_FEE
 * out of convert.
 */
const groups: Record<string, RegExp> = {
  deposit: /^(return )?deposit/i,
  withdraw: /^withdraw/i,
  transfer: /^transfer/i,
  spot: /^spot_/i,
  futures: /^(swap_|contract_|futures_)/i,
  options: /^(options_|second profit)/i,
  forex: /^forex_/i,
  margin: /^(margin_|loan_|collateral_)/i,
  copy: /^copy_/i,
  earn: /^(stak|unstake|mining|financial)/i,
  staking: /^(stak|unstake)/i,
  mining: /^mining/i,
  dual: /^dual_/i,
  launchpool: /^launchpool/i,
  loan: /^(loan_|collateral_)/i,
  reward: /^(reward|promotion|competition)/i,
  referral: /^referral/i,
  ieo: /^ieo_/i,
  giftcard: /^gift_/i,
  convert: /^(flash_exchange|swap$|convert|dust_convert)/i,
  wallet: /^(transfer|deposit|withdraw|sub_|pay_)/i,
  p2p: /^p2p_/i,
  admin: /^(admin|adjustment)/i,
}
/**
 * Other wallet names are compared as they come, so an unknown one finds nothing instead of being
 * refused.
 */
const wallets: Record<string, string> = { fund: 'funding' }

/** Every change of a balance, page by page, searched, or as a file. */
export default function walletLog(exchange: Exchange): void {
  exchange.post(
    '/uc/wallet-log/page',
    { session: 'needed', form: ['pageNo', 'pageSize'] },
    ({ person, form }) => pageOf(newestFirst(person), form).map(ledgerRow),
  )

  exchange.get(
    '/uc/wallet-log/search',
    {
      session: 'needed',
      query: [
        ...['pageNo', 'pageSize', 'dateFrom?', 'dateTo?', 'coin?', 'typeGroup?', 'wallet?'],
        ...['direction?', 'amountMin?', 'amountMax?', 'keyword?'],
      ],
    },
    ({ person, query }) => {
      const found = search(person, query)
      // The total counts the lines after this cut: 1200 matches are reported as 1000 with `capped`
      // set to 1.
      const latest = found.slice(0, MOST_FOUND)
      return {
        records: pageOf(latest, query).map(ledgerRow),
        total: String(latest.length),
        capped: found.length > MOST_FOUND ? 1 : 0,
      }
    },
  )

  exchange.get(
    '/uc/statement/export',
    { session: 'needed', query: ['dateFrom?', 'dateTo?', 'coin?'], open: true, bare: true },
    ({ person, query, request, reply }) => {
      if (!request.headers['x-app-key']) throw refuse(400, 'X-App-Key is missing')
      const lines = search(person, query).map(({ at, kind, wallet, coin, change, number }) =>
        [written(at), kind, wallet, coin, change.toFixed(), number].join(','),
      )
      void reply.type('text/csv; charset=utf-8')
      // The empty last element ends the file with a line break. Without matches the header still
      // goes out.
      return ['Time (UTC+8),Type,Wallet,Coin,Change,Order No.', ...lines, ''].join('\r\n')
    },
  )
}

/**
 * A filter that is missing or empty lets every line through; those given must all hold.
 */
function search(person: Person, query: Record<string, string>): LedgerEntry[] {
  const { dateFrom, dateTo, coin, typeGroup, wallet, direction, amountMin, amountMax, keyword } = query
  const group = typeGroup ? groups[typeGroup] : undefined
  if (typeGroup && !group) throw refuse(400, `typeGroup "${typeGroup}" is not known`)
  for (const day of [dateFrom, dateTo])
    if (day && !/^\d{4}-\d\d-\d\d$/.test(day)) throw refuse(400, `"${day}" is no date`)
  for (const amount of [amountMin, amountMax])
    if (amount && !/^\d+(\.\d+)?$/.test(amount)) throw refuse(400, `"${amount}" is no amount`)
  const word = keyword?.toLowerCase()
  // Both dates are inclusive days of the zone eight hours ahead: 2026-01-05 as both runs from
  // 16:00 UTC on the 4th until just before 16:00 UTC on the 5th. A change of zero does not count
  // as `in`.
  return newestFirst(person).filter((entry) => {
    // Amount limits ignore the sign, so a change of -11 passes a minimum of 10.
    const size = entry.change.abs()
    return (
      (!dateFrom || entry.at >= dayStart(dateFrom)) &&
      (!dateTo || entry.at < dayStart(dateTo) + DAY) &&
      (!coin || entry.coin === coin) &&
      (!group || group.test(entry.kind)) &&
      (!wallet || entry.wallet === (wallets[wallet] ?? wallet)) &&
      (!direction || entry.change.gt(0) === (direction === 'in')) &&
      (!amountMin || size.gte(amountMin)) &&
      (!amountMax || size.lte(amountMax)) &&
      (!word || `${entry.memo} ${entry.number}`.toLowerCase().includes(word))
    )
  })
}
