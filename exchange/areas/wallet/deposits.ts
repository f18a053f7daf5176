/*
 * Registers the routes for deposits and the history of withdrawals, and runs the timer that
 * confirms what is on its way. A deposit enters the shared list through `arrive`, the timer raises
 * its confirmations, and `confirm` moves the money once the required count is reached. History is
 * seeded straight into the lists before any route can answer. The row functions turn stored
 * records into the shapes that the routes send.
 */
import Big from 'big.js'
import { refuse, type Exchange } from '../../exchange.ts'
import { pageOf } from '../../paging.ts'
import { move, type Person } from '../../people.ts'
import { localTime } from '../../times.ts'
import { chains, names, networkOption } from './chains.ts'
import { newHash, recordsOf, type Deposit, type Withdrawal } from './records.ts'

/** Coins from outside: addresses, what has arrived, what is still being confirmed, and what got lost on the way. */
export default function deposits(exchange: Exchange): void {
  // These are the lists that the handlers below read and that `arrive` appends to, so a new
  // deposit shows up without further steps.
  const { deposits: arrived, withdrawals: sent } = recordsOf(exchange)
  const demo = exchange.demo
  seed(exchange, demo, arrived, sent)

  exchange.get('/uc/deposit/coins', { session: 'optional' }, () =>
    Object.entries(names).map(([symbol, name]) => ({
      symbol,
      name,
      logo: `/images/coins/${symbol.toLowerCase()}.png`,
    })),
  )
  // Filtering comes before numbering, so the first network that carries the coin gets index 0 and
  // is marked as default. Paused and suspended networks are still listed.
  exchange.get('/uc/deposit/networks', { session: 'needed', query: ['coin'] }, ({ query }) =>
    chains
      .filter(({ coins }) => coins.includes(query.coin!))
      .map((chain, index) => networkOption(chain, index)),
  )
  exchange.get('/uc/deposit/address', { session: 'needed', query: ['networkId'] }, ({ query }) => {
    const chain = chains.find(({ id }) => `${id}` === query.networkId)
    if (!chain) throw refuse(403, 'This network is not open for your account.')
    // A pause is checked before a suspension, so a network with both would answer 503 with its own
    // text.
    if (chain.paused) throw refuse(503, chain.paused)
    if (chain.suspended) throw refuse(403, `Deposits on ${chain.name} are switched off.`)
    return { address: chain.address, ...(chain.memo && { memo: chain.memo, memoSupported: true }) }
  })

  // Filtering makes a new array, so sorting newest first leaves the shared list in its order of
  // arrival.
  const mine = <Kind extends Deposit | Withdrawal>(list: Kind[], person: Person) =>
    list.filter((one) => one.person === person).sort((one, other) => other.at - one.at)
  exchange.get(
    '/uc/deposit/history',
    { session: 'needed', query: ['page', 'pageSize'] },
    ({ person, query }) =>
      pageOf(mine(arrived, person), { pageNo: query.page, pageSize: query.pageSize }).map(depositRow),
  )

  const filters = ['pageNo?', 'pageSize', 'status?', 'coin?', 'q?']
  // Filters and pages either kind of record. The row is built before filtering because a deposit's
  // status exists only in its row; comparing as text lets '3' match a withdrawal's number 3. The
  // search looks for `q`, case included, in the record's JSON, with the person blanked out so that
  // their data can't match. `total` counts all matches, not just those on the page.
  function page<Kind extends Deposit | Withdrawal>(
    list: Kind[],
    query: Record<string, string>,
    row: (one: Kind) => { status: unknown },
  ) {
    const found = list
      .map((one) => ({ one, row: row(one) }))
      .filter(({ row: { status } }) => !query.status || String(status) === query.status)
      .filter(({ one }) => !query.coin || one.coin === query.coin)
      .filter(({ one }) => !query.q || JSON.stringify({ ...one, person: 0 }).includes(query.q))
    return {
      records: pageOf(found, query).map((one) => one.row),
      total: String(found.length),
    }
  }
  exchange.get('/uc/deposit/records', { session: 'needed', query: filters }, ({ person, query }) =>
    page(mine(arrived, person), query, depositRow),
  )
  exchange.get('/uc/withdraw/records', { session: 'needed', query: filters }, ({ person, query }) =>
    page(mine(sent, person), query, withdrawRow),
  )

  exchange.post(
    '/uc/deposit/recover',
    { session: 'needed', form: ['txHash', 'networkId'] },
    ({ person, form }) => {
      // The network has to be known by its id and be one of `lostOn`, so ids 2 and 3 can succeed.
      const chain = chains.find(({ id, name }) => `${id}` === form.networkId && lostOn.includes(name))
      if (form.txHash !== lostHash || !chain) throw refuse(404, 'Transaction not found on this network.')
      // Looks through everybody's deposits, so the lost one can be credited once on the whole
      // exchange.
      if (arrived.some(({ hash }) => hash === lostHash))
        throw refuse(409, 'This deposit was credited already.')
      const coin = 'USDT'
      // With 0 confirmations required, `arrive` credits the money at once and the timer doesn't
      // touch this deposit.
      arrive({ person, coin, amount: '250', network: chain.name, hash: lostHash, required: 0 })
      return { amount: '250.00', coin, network: chain.name, confirmations: 64 }
    },
  )

  // Stores the deposit and tries to credit it right away. The id follows the length of the list:
  // after 45 seeded deposits the next is d46. That stays unique as long as nothing is removed from
  // the list.
  function arrive(deposit: Pick<Deposit, 'person' | 'coin' | 'amount' | 'network' | 'hash' | 'required'>) {
    arrived.push({ ...deposit, id: `d${arrived.length + 1}`, at: exchange.now(), confirmations: 0 })
    confirm(arrived.at(-1)!)
  }
  /** Credited once, at the last confirmation: to the spot wallet, or, when somebody had to report it, to funding. */
  function confirm({ person, id, coin, amount, hash, confirmations, required }: Deposit) {
    // Nothing here remembers an earlier credit. The callers keep it to one: `arrive` calls it for
    // a new record, and the timer passes only deposits that were still short before its step.
    if (confirmations < required) return
    move(person, hash === lostHash ? 'funding' : 'spot', coin, amount, { kind: 'deposit', number: id })
  }
  /** A deposit that somebody sends now; its confirmations come in one by one. */
  exchange.control('deposit', ({ email, coin = 'USDT', amount = '100', required = 6 }) => {
    const person = exchange.people.byEmail(String(email)) ?? demo
    // The random part has at most 12 hexadecimal digits; 'a' fills the front up to 64.
    const hash = `0x${Math.floor(exchange.random() * 2 ** 48)
      .toString(16)
      .padStart(64, 'a')}`
    arrive({
      person,
      coin: String(coin),
      amount: String(amount),
      network: 'Ethereum',
      hash,
      required: Number(required),
    })
    return hash
  })
  exchange.every(3000, () => {
    // The filter picks deposits that are still short, but the objects are the stored ones, so the
    // increment lasts. With 6 required, the sixth step, after about 18 seconds, credits the money.
    for (const deposit of arrived.filter(({ confirmations, required }) => confirmations < required)) {
      deposit.confirmations += 1
      confirm(deposit)
    }
  })
  exchange.say(`a deposit that was never credited (${lostOn.join(' or ')}): ${lostHash}`)
}

/**
 * `confirm` recognises the reported deposit by this hash and pays it to funding.
 */
const lostHash = '0x5d1f0c7b9e2a48d3b6f1c0e9a7d4825f3b6c1e0d9a8f7b2c4e5d6a1b0c9f8e7d'
/**
 * These have to equal the `name` of entries in `chains`.
 */
const lostOn = ['Tron', 'Ethereum']

/**
 * The status is worked out from the two counts at each call, so it can't disagree with the
 * confirmations shown beside it.
 */
function depositRow({ id, coin, network, amount, hash, at, confirmations, required }: Deposit) {
  const credited = confirmations >= required
  return {
    id,
    coin_name: coin,
    networkName: network,
    amount,
    tx_hash: hash,
    created_at: localTime(at),
    status: credited ? 'credited' : 'confirming',
    confirmation_state: credited ? 'FINALIZED' : 'CONFIRMING',
    confirmations,
    required_confirmations: String(required),
  }
}

function withdrawRow({ id, coin, network, amount, at, address, status, fee }: Withdrawal) {
  return {
    order_no: id,
    coinName: coin,
    chain_name: network,
    total_amount: amount,
    create_time: localTime(at),
    address,
    status,
    fee,
  }
}

/**
 * Fills in 45 deposits and 23 withdrawals. They go straight into the lists without `arrive` or
 * `move`, so no balance changes.
 */
function seed(exchange: Exchange, person: Person, arrived: Deposit[], sent: Withdrawal[]): void {
  const hour = 3_600_000
  const coins = ['USDT', 'BTC', 'ETH', 'USDC', 'SOL']
  // Gives sums worth about 150 to 1050 dollars at the current price: index 0 yields 3 × 50 = 150,
  // index 1 yields (37 % 19 + 3) × 50 = 1050. A price of 0 is replaced by 1 to avoid dividing by
  // zero.
  const amount = (coin: string, index: number) =>
    new Big(((index * 37) % 19) + 3)
      .div(exchange.prices.of(coin) || 1)
      .times(50)
      .round(6)
      .toString()
  for (let index = 0; index < 45; index++) {
    const coin = coins[index % coins.length]!
    const network = chains.find(({ coins: carried }) => carried.includes(coin))!.name
    const common = { person, coin, network, amount: amount(coin, index), hash: newHash(exchange) }
    // Index 0 lies 5 hours back, index 1 lies 36 hours back and so on in steps of 31.
    const at = exchange.now() - (index * 31 + 5) * hour
    // Both counts are equal, so the timer passes these by and doesn't credit them.
    arrived.push({ ...common, id: `d${index + 1}`, at, confirmations: 12, required: 12 })
    // Even indexes alone get a withdrawal, which keeps `index / 2` whole as it steps through the
    // nine statuses.
    if (index % 2 === 0)
      sent.push({
        ...common,
        id: `W${100_200 + index}`,
        at: at - 7 * hour,
        address: newHash(exchange).slice(0, 42),
        status: [3, 3, 1, 3, 2, 4, 3, 5, -1][(index / 2) % 9]!,
        fee: coin === 'USDT' ? '1.5' : '0.0002',
      })
  }
}
