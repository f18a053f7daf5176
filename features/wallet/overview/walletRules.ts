/*
 * Holds the wallet's calculations, free of any interface code. Server records become rows with
 * plain numbers, and the total and the visible list are both worked out from those rows. Forex
 * goes its own way, from account and breakdown to a summary and from there to its total.
 */
import { readNumber, type ServerRecord } from '#/core/answers/readAnswer'
import type { BalanceAccount, ForexBreakdown } from '#/core/balances/balances'
import { readBalance, type WalletBalanceRecord } from '#/core/balances/wallets'
import { inLatin } from '#/core/format/text'
import type { TextKey } from '#/core/texts/i18n'

export type WalletTab = BalanceAccount
export type CoinTab = Exclude<WalletTab, 'forex'>

export const walletTabs: { value: WalletTab; labelKey: TextKey }[] = [
  { value: 'spot', labelKey: 'wallet.overview.walletType.spot' },
  { value: 'funding', labelKey: 'wallet.overview.walletType.funding' },
  { value: 'futures', labelKey: 'wallet.overview.walletType.futures' },
  { value: 'margin', labelKey: 'wallet.overview.walletType.margin' },
  { value: 'options', labelKey: 'wallet.overview.walletType.options' },
  { value: 'earn', labelKey: 'wallet.overview.walletType.earn' },
  { value: 'forex', labelKey: 'wallet.overview.walletType.forex' },
]

export interface WalletRow {
  coin: string
  available: number
  frozen: number
  total: number
  usdValue: number
  /** False for a coin that is held but that the exchange has no dollar price for. */
  usdKnown: boolean
}

export function mapWalletRow(record: WalletBalanceRecord): WalletRow {
  const { coin, available, frozen, usdValue } = readBalance(record)
  // Added before the conversion to plain numbers, so that 0.1 and 0.2 don't make
  // 0.30000000000000004.
  const total = available.plus(frozen).toNumber()
  // Counts USDT as one dollar each, whatever value the server sent. The match is exact: 'usdt'
  // keeps the server's value.
  const isDollar = coin === 'USDT'
  return {
    coin,
    available: available.toNumber(),
    frozen: frozen.toNumber(),
    total,
    usdValue: isDollar ? total : usdValue,
    usdKnown: isDollar || usdValue > 0 || total === 0,
  }
}

/**
 * Rows without a price are left out of the sum and make it approximate: 15 known dollars plus 0.5
 * unpriced BTC give 15, approximate. No rows give an exact 0.
 */
export function walletTotal(rows: WalletRow[]): { usd: number; approximate: boolean } {
  return {
    usd: rows.reduce((sum, row) => (row.usdKnown ? sum + row.usdValue : sum), 0),
    approximate: rows.some((row) => !row.usdKnown && row.total > 0),
  }
}

/** What the list shows: the largest values first, coins of equal value by name. */
export function visibleRows(rows: WalletRow[], filter: { hideZero: boolean; search: string }): WalletRow[] {
  // An empty search matches every coin, since any name includes the empty text.
  const wanted = inLatin(filter.search).trim().toUpperCase()
  // `filter` returns a new array, so sorting in place leaves the caller's rows in their order.
  return rows
    .filter((row) => (!filter.hideZero || row.total > 0) && row.coin.toUpperCase().includes(wanted))
    .sort((one, other) => other.usdValue - one.usdValue || (one.coin < other.coin ? -1 : 1))
}

export interface ForexWalletSummary {
  balance: number
  equity: number
  freeMargin: number
  usedMargin: number
  marginLevel: number
  unrealizedPnl: number
  leverage: number
  availableBalance: number | undefined
  frozenBalance: number | undefined
  totalBalance: number | undefined
  breakdownState: ForexBreakdown['state']
}

export function forexSummary(
  account: ServerRecord,
  breakdown: ForexBreakdown | undefined,
): ForexWalletSummary {
  // Without a breakdown its three amounts stay undefined and the state is 'unread', so that nobody
  // takes them for zeros.
  return {
    balance: readNumber(account.balance),
    equity: readNumber(account.equity),
    freeMargin: readNumber(account.freeMargin),
    usedMargin: readNumber(account.usedMargin),
    marginLevel: readNumber(account.marginLevel),
    unrealizedPnl: readNumber(account.unrealizedPnl),
    leverage: readNumber(account.leverage),
    availableBalance: breakdown?.available,
    frozenBalance: breakdown?.frozen,
    totalBalance: breakdown?.total,
    breakdownState: breakdown?.state ?? 'unread',
  }
}

export function forexTotal(summary: ForexWalletSummary | null | undefined): number {
  // A total of 0 counts as known and is returned. Equity stands in just for 'legacy': no total and
  // an equity of 120 give 120, while other states without a total give 0.
  return summary?.totalBalance ?? (summary?.breakdownState === 'legacy' ? summary.equity : 0)
}
