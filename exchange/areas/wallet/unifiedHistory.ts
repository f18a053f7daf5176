/*
 * Merges the wallet log, deposits, withdrawals and finished P2P orders into one paged list. Each
 * source is first turned into places that carry a key, a time, a coin and the rows behind them;
 * these are filtered, sorted and paged together. Only then are the rows of that page spread over
 * four separate arrays beside the items. What is added from the records has to be left out of the
 * log, or it would show twice.
 */
import type { Exchange } from '../../exchange.ts'
import { pageOf } from '../../paging.ts'
import type { LedgerEntry, Person } from '../../people.ts'
import { p2pOf } from '../p2p/p2pEngine.ts'
import { ledgerRow, newestFirst, written } from './ledgerRows.ts'
import { recordsOf } from './records.ts'

interface Place {
  /**
   * The prefix (l, b, d, w or p) keeps equal ids from different sources apart.
   */
  key: string
  at: number
  /**
   * For a group of log lines, the coin of its newest line only.
   */
  coin: string
  /** Further fields of the item. The optional ones below hold the rows that it stands for. */
  item: Record<string, unknown>
  ledger?: LedgerEntry[]
  deposit?: Record<string, unknown>
  withdrawal?: Record<string, unknown>
  p2p?: Record<string, unknown>
}

/** The wallet log, deposits, withdrawals and P2P orders in one list, newest first. */
export default function unifiedHistory(exchange: Exchange): void {
  exchange.get(
    '/uc/wallet-history/unified',
    { session: 'needed', query: ['pageNo', 'pageSize', 'coin?'] },
    ({ person, query }) => {
      // Orders of everybody, since only their numbers are needed to drop log lines. The status has
      // to be the same as in `fromRecords`, or an order would appear twice or not at all.
      const traded = p2pOf(exchange).orders.filter(({ status }) => status === 8)
      const elsewhere = new Set(traded.map(({ number }) => number))
      // A group matches by the coin of any of its lines: the SPOT_BUY lines of a BTC/USDT order
      // are one place, found under BTC as well as USDT.
      const places = [...fromLedger(person, elsewhere), ...fromRecords(exchange, person)]
        .filter(
          ({ coin, ledger }) =>
            !query.coin || coin === query.coin || ledger?.some((entry) => entry.coin === query.coin),
        )
        .sort((one, other) => other.at - one.at)
      // Paging counts places, not rows, so a page of 10 items can bring more than 10 ledger rows.
      const page = pageOf(places, query)
      return {
        items: page.map(({ key, at, item }) => ({ key, ts: written(at), ...item })),
        total: String(places.length),
        ledger: page.flatMap(({ ledger }) => ledger ?? []).map(ledgerRow),
        deposits: page.flatMap(({ deposit }) => deposit ?? []),
        withdrawals: page.flatMap(({ withdrawal }) => withdrawal ?? []),
        p2p: page.flatMap(({ p2p }) => p2p ?? []),
      }
    },
  )
}

/** The wallet log without deposits, withdrawals and completed P2P orders, which `fromRecords` adds. */
function fromLedger(person: Person, elsewhere: Set<string>): Place[] {
  // Groups keep the order of the sorted lines, so the first line of each is its newest and gives
  // the place its time. A transfer's two lines share kind and number and become one item; a
  // trade's fee has a kind of its own and stays separate.
  const businesses = Map.groupBy(
    newestFirst(person).filter(
      ({ kind, number }) => !/^(deposit|withdraw)/i.test(kind) && !elsewhere.has(number),
    ),
    ({ kind, number }) => `${kind}|${number}`,
  )
  return [...businesses].map(([name, ledger]) => {
    const { id, kind, number, at, coin } = ledger[0]!
    // A single line is identified by its id, a group by the kind and order number that its lines
    // share.
    const alone = ledger.length === 1
    return {
      key: alone ? `l|${id}` : `b|${name}`,
      at,
      coin,
      item: { source: 'LEDGER', ...(alone ? { id } : { businessType: kind, orderNo: number }) },
      ledger,
    }
  })
}

function fromRecords(exchange: Exchange, person: Person): Place[] {
  const { deposits, withdrawals } = recordsOf(exchange)
  const p2p = p2pOf(exchange)
  // Records of all customers lie in one list, so each source is narrowed to this person. P2P
  // orders count for either side.
  const isMine = (record: { person: Person }) => record.person === person
  return [
    ...deposits.filter(isMine).map(({ id, at, coin, amount, network, hash, confirmations, required }) => ({
      key: `d|${id}`,
      at,
      coin,
      item: { source: 'DEPOSIT', id },
      deposit: {
        id,
        coin_name: coin,
        amount,
        networkName: network,
        to_address: hash.slice(0, 42),
        status: confirmations >= required ? 'credited' : 'confirming',
      },
    })),
    ...withdrawals.filter(isMine).map(({ id, at, coin, amount, network, address, status }) => ({
      key: `w|${id}`,
      at,
      coin,
      item: { source: 'WITHDRAW' },
      withdrawal: { id, coinName: coin, total_amount: amount, network_name: network, address, status },
    })),
    ...p2p.orders
      .filter(({ status, buyer, seller }) => status === 8 && (buyer === person || seller === person))
      .map(({ id, at, coin, amount, number, buyer, seller }) => {
        // The same order looks different to its two parties: each sees the other one's trader name
        // as the merchant.
        const isBuyer = buyer === person
        const merchant = p2p.traderOf(isBuyer ? seller : buyer).name
        return {
          key: `p|${id}`,
          at,
          coin,
          item: { source: 'P2P' },
          p2p: {
            ...{ id, status: '8', isBuyer: isBuyer ? 1 : 0, coin, merchant, orderNo: number },
            amount: amount.toFixed(),
          },
        }
      }),
  ]
}
