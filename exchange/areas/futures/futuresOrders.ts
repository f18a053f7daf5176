/*
 * Turns request forms into wishes for the engine and shows waiting, cancelled and closed orders as
 * rows. The preview and the opening route share `readWish`, so the same limits on side, leverage,
 * mode and volume hold for both; opening adds its own checks before any money moves. A reduce-only
 * request leaves that path early and closes opposite tickets instead of placing an order. The
 * lists are read straight from the engine's `entrusts` and `closings`, and each row begins with
 * the fields from `commonRow`.
 */
import { refuse, type Exchange } from '../../exchange.ts'
import { pageOf } from '../../paging.ts'
import type { Person } from '../../people.ts'
import { readSum } from '../../sums.ts'
import type { Closing, Entrust, FuturesWish } from './futuresEngine.ts'
import { liquidationPrice, type Direction } from './futuresRules.ts'

/**
 * The place in this list is the code used in requests and rows: 0 is market, 1 limit and 2 stop.
 * Changing the order changes both.
 */
const types = ['market', 'limit', 'stop'] as const

/** Previews, new orders, those that wait, and those of the past. */
export default function futuresOrders(exchange: Exchange): void {
  const { futures } = exchange

  function contractOf(form: Record<string, string>) {
    const contract = futures.contracts.find(({ id }) => String(id) === form.contractCoinId)
    if (!contract) throw refuse(500, `no contract "${form.contractCoinId}"`)
    return contract
  }

  // Reads what preview and opening have in common. The type stays 'market' here, and the opening
  // route replaces it together with the prices.
  function readWish(person: Person, form: Record<string, string>): FuturesWish {
    const contract = contractOf(form)
    if (form.direction !== '0' && form.direction !== '1')
      throw refuse(400, `direction "${form.direction}" is not known`)
    // An empty leverage list does not mean that none is allowed: such contracts take the standard
    // steps from 1 to 125.
    const allowed = contract.leverage
      ? contract.leverage.split(',')
      : ['1', '2', '3', '5', '10', '20', '50', '75', '100', '125']
    if (!allowed.includes(form.leverage!)) throw refuse(500, `Leverage ${form.leverage} is not available`)
    if (form.marginMode !== 'isolated' && form.marginMode !== 'cross')
      throw refuse(400, `marginMode "${form.marginMode}" is not known`)
    const volume = readSum(form.volume, 'volume')
    // An inverse volume counts contracts, so 3 passes and 2.5 is refused; a linear volume counts
    // coins and may have a fraction.
    if (contract.isInverse && !volume.eq(volume.round(0))) throw refuse(500, 'Contracts are traded whole')
    return {
      person,
      contract,
      direction: Number(form.direction) as Direction,
      type: 'market',
      isolated: form.marginMode === 'isolated',
      leverage: Number(form.leverage),
      volume,
    }
  }

  exchange.post(
    '/tx/futures-order/preview',
    {
      session: 'optional',
      form: ['contractCoinId', 'direction', 'leverage', 'volume', 'marginMode', 'price'],
    },
    ({ form }) => {
      // The demo account only fills the person field, so that a preview works without a session.
      // Just the costs are worked out; no balance is read or changed.
      const wish = readWish(exchange.demo, form)
      const { contract, direction } = wish
      const entry = futures.entryOf(contract, direction)
      // Without a price the preview assumes a market order and uses the entry, spread included.
      const price = form.price ? readSum(form.price, 'price') : entry
      const { value, margin, fee } = futures.costOf(wish, price)
      // The liquidation estimate rests on this order's margin alone, in cross mode too. The
      // notional of an inverse contract is its count times its face: 3 contracts of BTCUSD are 300
      // dollars.
      return {
        requiredMargin: margin.toFixed(),
        openFee: fee.toFixed(),
        estLiqPrice: liquidationPrice({ ...wish, openPrice: price }, margin)?.toFixed() ?? null,
        notionalUsd: contract.isInverse ? wish.volume.times(contract.face).toNumber() : value.toFixed(2),
        estEntryPrice: entry.toFixed(),
        markPrice: futures.markOf(contract).toNumber(),
        spread: contract.spread,
        spreadType: contract.spreadType,
      }
    },
  )

  exchange.post(
    '/tx/futures-order/open',
    {
      session: 'needed',
      form: [
        'contractCoinId',
        'direction',
        'type',
        'leverage',
        'marginMode',
        'volume',
        'currency_name',
        'entrustPrice?',
        'triggerPrice?',
        'reduceOnly?',
        'targetProfitPrice?',
        'stopLossPrice?',
      ],
    },
    ({ person, form, request }) => {
      if (request.headers['x-order-source'] !== 'mobile') throw refuse(400, 'X-Order-Source is missing')
      const wish = readWish(person, form)
      const { contract, direction, volume, isolated } = wish
      const type = types[Number(form.type)]
      if (!type) throw refuse(400, `type "${form.type}" is not known`)
      // An inverse contract is named by the coin it settles in, a linear one by the coin that is
      // traded and not by USDT.
      const coin = contract.isInverse ? contract.settle : contract.coin
      if (form.currency_name !== coin)
        throw refuse(400, `currency_name "${form.currency_name}" is not that of ${contract.symbol}`)
      // Isolated margin depends on its own flag. Cross margin is open to every linear contract,
      // but to an inverse one only with its flag: ETHUSD passes, BTCUSD is refused.
      if (isolated ? !contract.isolatedEnabled : contract.isInverse && !contract.crossInverseEnabled)
        throw refuse(500, `${contract.symbol} has no ${form.marginMode} margin`)
      if (form.reduceOnly === 'true') {
        // The direction is that of the order, so a 1 reduces tickets with direction 0. Cross and
        // isolated tickets both count, in the order in which they were opened.
        const against = futures.tickets.filter(
          (ticket) =>
            ticket.person === person && ticket.contract === contract && ticket.direction !== direction,
        )
        if (against.length === 0) throw refuse(500, 'There is no position to close')
        // Closes at the mark price whatever type was sent, and returns before the limit and stop
        // check below. The number counts the tickets touched, not the volume.
        return { reduceOnly: true, positionsReduced: futures.closeFrom(against, volume).length }
      }
      if (type !== 'market' && contract.isInverse && !contract.limitStopEnabled)
        throw refuse(500, `${contract.symbol} takes market orders only`)
      // Each price is read only for the type that uses it, so a trigger sent with a limit order is
      // ignored. Empty take-profit and stop-loss fields add no key at all.
      const { id } = futures.place({
        ...wish,
        type,
        price: type === 'limit' ? readSum(form.entrustPrice, 'entrustPrice') : undefined,
        trigger: type === 'stop' ? readSum(form.triggerPrice, 'triggerPrice') : undefined,
        ...(form.targetProfitPrice && { takeProfit: readSum(form.targetProfitPrice, 'targetProfitPrice') }),
        ...(form.stopLossPrice && { stopLoss: readSum(form.stopLossPrice, 'stopLossPrice') }),
      })
      return { orderId: id, reduceOnly: false }
    },
  )

  exchange.post(
    '/tx/futures/cancel-entrust',
    { session: 'needed', form: ['entrustId'] },
    ({ person, form }) => {
      const entrust = futures.entrusts.find(
        (one) => one.person === person && String(one.id) === form.entrustId,
      )
      // Covers an unknown id, somebody else's order and one already filled or cancelled. It also
      // protects `end`, which would release the money again.
      if (entrust?.status !== 'open') throw refuse(500, 'This order is no longer open')
      futures.end(entrust, 'cancelled')
    },
  )

  const paged = { session: 'needed' as const, query: ['pageNo', 'pageSize'] }
  // The total counts all rows, not those of the page, so that a client can tell how many pages
  // there are.
  const page = (rows: unknown[], query: Record<string, string>) => ({
    content: pageOf(rows, query),
    totalElements: rows.length,
  })
  exchange.get('/tx/futures/current-entrust', paged, ({ person, query }) => {
    const open = futures.entrusts.filter((one) => one.person === person && one.status === 'open')
    // New orders are added at the end of the list, so turning it round puts the latest first.
    return page(open.toReversed().map(entrustRow), query)
  })
  exchange.get('/tx/futures/history', paged, ({ person, query }) => {
    // No time of cancelling is kept, so a cancelled order takes its place by the time it was
    // created.
    const cancelled = futures.entrusts
      .filter((one) => one.person === person && one.status === 'cancelled')
      .map((one) => ({ at: one.createdAt, row: { ...entrustRow(one), status: 1, profitAndLoss: 0 } }))
    const closed = futures.closings
      .filter(({ ticket }) => ticket.person === person)
      .map((one) => ({ at: one.at, row: closingRow(one) }))
    // Both kinds carry their time beside the row just for this sort, newest first; it is dropped
    // again before paging.
    const rows = [...cancelled, ...closed].sort((one, other) => other.at - one.at).map(({ row }) => row)
    return page(rows, query)
  })
  exchange.get(
    '/tx/futures/close-history',
    { session: 'needed', query: ['orderId'] },
    ({ person, query }) => {
      const mine = futures.closings.filter(({ ticket }) => ticket.person === person)
      // The id asked for is that of a closing. Its ticket then leads to all closings of the same
      // ticket, so one partial closing brings up the others too. An unknown id gives an empty
      // list.
      const asked = mine.find(({ id }) => String(id) === query.orderId)
      return mine
        .filter(({ ticket }) => ticket.id === asked?.ticket.id)
        .map(({ id, ticket, price, profit, fee, kind, at }) => ({
          id,
          closedVolume: ticket.volume.toFixed(),
          closePrice: price.toFixed(),
          realizedPnl: profit.toNumber(),
          closeFee: fee.toFixed(),
          closeType: { partial: 0, full: 1, liquidated: 2 }[kind],
          isLiquidated: kind === 'liquidated' ? 1 : 0,
          createTime: at,
        }))
    },
  )
}

/**
 * Spreading `false` adds nothing, so the settle coin and the share number appear for inverse
 * contracts only.
 */
const commonRow = ({ contract, direction, leverage, isolated, type }: FuturesWish) => ({
  symbol: contract.coin,
  pairSymbol: contract.symbol,
  direction,
  type: types.indexOf(type),
  contractType: contract.isInverse ? 1 : 0,
  ...(contract.isInverse && { settleCoin: contract.settle, shareNumber: contract.face }),
  leverage,
  patterns: isolated ? 1 : 0,
})

function entrustRow(entrust: Entrust) {
  // A waiting order is never filled in part, so both volumes are the same. The principal shown is
  // the whole frozen sum, margin and fee together.
  const { id, volume, price, trigger, locked, createdAt } = entrust
  return {
    ...commonRow(entrust),
    id,
    volume: volume.toFixed(),
    originalVolume: volume.toFixed(),
    entrustPrice: price?.toFixed() ?? '0',
    triggerPrice: trigger?.toFixed() ?? null,
    principalAmount: locked.toFixed(8),
    createTime: createdAt,
    createDate: dateText(createdAt),
  }
}

/**
 * The ticket is the closed part, so its volume is what this closing took and its opening fee is
 * only that part's share.
 */
function closingRow({ id, ticket, price, profit, kind, at }: Closing) {
  return {
    ...commonRow(ticket),
    id,
    status: 4,
    closeStatus: 1,
    volume: 0,
    originalVolume: ticket.volume.toFixed(),
    tradedVolume: ticket.volume.toNumber(),
    entrustPrice: ticket.price?.toFixed() ?? 0,
    openPrice: ticket.openPrice.toFixed(),
    closePrice: price.toFixed(),
    // An old mistake of the server's, never mended: the fee in place of the price.
    tradedPrice: ticket.openFee.toFixed(),
    openFee: ticket.openFee.toFixed(),
    profitAndLoss: profit.toFixed(8),
    isLiquidated: kind === 'liquidated' ? '1' : 0,
    createTime: at,
    createDate: dateText(at),
  }
}

/**
 * Cuts off the milliseconds and the final Z, so the text is in UTC without saying so: 0 becomes
 * 1970-01-01T00:00:00.
 */
const dateText = (at: number) => new Date(at).toISOString().slice(0, 19)
