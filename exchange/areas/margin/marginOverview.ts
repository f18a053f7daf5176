/*
 * Finds the margin account a request is about and reports what accounts hold, owe and have lost to
 * liquidation. The other margin routes share `readAccount`, which creates an account on first use,
 * and `accountsOf`, which only lists existing ones. The account route gathers wallet rows coin by
 * coin and adds totals when a single account is asked for.
 */
import { refuse, type Exchange } from '../../exchange.ts'
import { pageOf } from '../../paging.ts'
import type { Person } from '../../people.ts'
import {
  hourlyRate,
  LIQUIDATION,
  MARGIN_CALL,
  marginPair,
  marginPairs,
  type MarginAccount,
} from './marginAccounts.ts'

/** Which of a person's accounts a request is about. */
export function readAccount(
  { margin }: Exchange,
  person: Person,
  { walletType, pairSymbol }: Record<string, string>,
): MarginAccount {
  // The cross account serves all pairs, so a pair sent along with it is ignored.
  if (walletType === 'cross') return margin.accountOf(person)
  if (walletType !== 'isolated') throw refuse(400, `walletType "${walletType}" is not known`)
  // Takes codes such as BTCUSDT; a slash, lower case or a missing code is refused before the pair
  // is looked up.
  if (!/^[A-Z0-9]+$/.test(pairSymbol ?? '')) throw refuse(400, `pairSymbol "${pairSymbol}" is no pair code`)
  return margin.accountOf(person, marginPair(pairSymbol))
}

/** Every isolated account of a person, or the cross account, which serves all pairs. */
export const accountsOf = ({ margin }: Exchange, person: Person, walletType: string | undefined) =>
  margin.accounts.filter(
    (one) => one.person === person && (one.pair !== undefined) === (walletType === 'isolated'),
  )

/** What margin accounts hold and owe, and which pairs they trade. */
export default function marginOverview(exchange: Exchange): void {
  const { margin, prices } = exchange

  // Disabled pairs are listed too. The maximum leverage is text in every second row, and `enabled`
  // is the number 1 or the text 0. The rate shown is that of the quote coin.
  exchange.get('/uc/margin/pairs', { session: 'optional' }, () => ({
    records: marginPairs.map(({ base, quote, symbol, maxLeverage, enabled }, place) => ({
      id: place + 1,
      baseCoin: base,
      quoteCoin: quote,
      symbol,
      maxLeverage: place % 2 ? String(maxLeverage) : maxLeverage,
      interestRateHourly: hourlyRate(quote).toFixed(),
      marginCallRatio: String(MARGIN_CALL),
      liquidationRatio: LIQUIDATION,
      enabled: enabled ? 1 : '0',
    })),
  }))

  exchange.get('/uc/margin/status', { session: 'needed' }, ({ person }) => ({
    activated: margin.activated.has(person) ? 1 : 0,
  }))
  // Activating twice changes nothing, as the people are kept in a set; `void` keeps that set out
  // of the response.
  exchange.post(
    '/uc/margin/activate',
    { session: 'needed' },
    ({ person }) => void margin.activated.add(person),
  )

  // Builds one row for each coin the account holds or has held, so a coin with a zero balance can
  // still appear.
  const walletsOf = (account: MarginAccount) =>
    [...margin.coinsOf(account)].map((coin) => {
      const { free, frozen } = margin.held(account, coin)
      const loans = margin.owedBy(account, coin)
      const { entry, takeProfit, stopLoss } = margin.holding(account, coin)
      const net = margin.netOf(account, coin)
      // `balance` is the free part alone. Unrealised profit is the net position times price minus
      // entry, which suits shorts as well: a net of -2 opened at 100 earns 20 at a price of 90.
      // Without an entry it is null.
      return {
        coin,
        balance: free.toFixed(),
        frozenBalance: frozen.toNumber(),
        borrowed: loans.reduce((sum, { principal }) => sum.plus(principal), net.times(0)).toFixed(),
        interest: loans.reduce((sum, { interest }) => sum.plus(interest), net.times(0)).toFixed(),
        avgEntryPrice: entry.round(8).toFixed(),
        unrealizedPnl: entry.gt(0) ? net.times(entry.times(-1).plus(prices.of(coin))).toFixed(4) : null,
        walletType: account.pair ? 'isolated' : 'cross',
        pairSymbol: account.pair ? account.pair.base + account.pair.quote : null,
        stopLoss: stopLoss.gt(0) ? stopLoss.toFixed() : null,
        takeProfit: takeProfit.toNumber(),
      }
    })
  exchange.get(
    '/uc/margin/trade/account-info',
    { session: 'needed', query: ['walletType', 'pairSymbol?'] },
    ({ person, query }) => {
      // Isolated without a pair means all isolated accounts. The answer then has wallets but no
      // totals, because `sums` works on one account, and the list may be empty.
      const isAboutAll = query.walletType === 'isolated' && query.pairSymbol === undefined
      const accounts = isAboutAll
        ? accountsOf(exchange, person, 'isolated')
        : [readAccount(exchange, person, query)]
      const wallets = accounts.flatMap(walletsOf)
      if (isAboutAll) return { wallets }
      const { equity, debt, net, ratio } = margin.sums(accounts[0]!)
      // Without debt there is no ratio, and it is sent as null. Coins without an entry add 0 to
      // the profit, since `Number(null)` is 0. The available margin is what could still be
      // borrowed in USDT.
      return {
        totalEquityUsd: equity.toFixed(8),
        totalDebtUsd: debt.toFixed(8),
        netEquityUsd: net.toNumber(),
        marginRatio: ratio?.toFixed(4) ?? null,
        unrealizedPnl: wallets.reduce((sum, { unrealizedPnl }) => sum + Number(unrealizedPnl), 0),
        availableMarginUsd: margin.borrowable(accounts[0]!, 'USDT').toFixed(2),
        wallets,
      }
    },
  )

  exchange.get(
    '/uc/margin/liquidation-history',
    { session: 'needed', query: ['pageNo', 'pageSize'] },
    ({ person, query }) => {
      // Liquidations are appended as they happen, so reversing puts the newest on the first page.
      const own = margin.liquidations.filter(({ account }) => account.person === person).toReversed()
      return {
        content: pageOf(own, query).map(
          ({ id, account, partial, sold, repaid, fee, badDebt, ratios: [before, after], at }) => ({
            id,
            pairSymbol: account.pair ? account.pair.base + account.pair.quote : null,
            walletType: account.pair ? 'isolated' : 'cross',
            liquidationType: partial ? 'partial' : 'full',
            amountSold: sold.amount.toFixed(8),
            coinSold: sold.coin,
            amountRepaid: repaid.amount.toNumber(),
            coinRepaid: repaid.coin,
            liquidationFee: fee.toFixed(8),
            badDebt: badDebt.toNumber(),
            marginRatioBefore: before.toFixed(4),
            marginRatioAfter: after ?? null,
            createdAt: new Date(at).toISOString(),
          }),
        ),
      }
    },
  )
}
