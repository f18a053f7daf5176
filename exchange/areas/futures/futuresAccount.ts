/*
 * Serves the contract list, a person's futures wallet, the funding rate and the margin mode, and
 * registers two controls that empty an account or move a price. It holds no state of its own:
 * wallet figures are worked out anew for each request from the stored balance, the engine's open
 * positions and the current mark prices. The demo account's trades are put into the engine during
 * setup, ahead of the routes that read them. Changes go through the engine or the price table, so
 * the other futures routes see them at once.
 */
import { refuse, type Exchange } from '../../exchange.ts'
import { balanceOf, type Person } from '../../people.ts'
import type { Contract } from './futuresContracts.ts'
import { rememberFutures } from './futuresPast.ts'
import { profitOf } from './futuresRules.ts'

/** The contracts, and what a person has and may do with them. */
export default function futuresAccount(exchange: Exchange): void {
  const { futures } = exchange
  rememberFutures(exchange, exchange.demo)

  exchange.get('/tx/coin/symbol-thumb-v2', { session: 'optional' }, () => futures.contracts.map(contractRow))

  function walletOf(person: Person, coin: string) {
    // The available part can be spent on new orders; the frozen part backs open positions and
    // waiting orders.
    const { available, frozen } = balanceOf(person, 'futures', coin)
    // Only contracts settled in this coin count, so BTCUSD shows in the BTC wallet and BTC/USDT in
    // the USDT one.
    const mine = futures.positions(person).filter(({ contract }) => contract.settle === coin)
    // Multiplying a balance by 0 gives the sum a Big to start from, so a person without positions
    // gets zero and not an error from `reduce`.
    const profit = mine.reduce(
      (sum, one) => sum.plus(profitOf(one, futures.markOf(one.contract))),
      available.times(0),
    )
    const margin = mine.reduce((sum, one) => sum.plus(one.margin).plus(one.added), available.times(0))
    // The locked margin is what stays frozen after the positions' own and added margin are taken
    // off, which is the money behind waiting orders.
    return {
      balance: available.toFixed(),
      marginBalance: available.plus(frozen).plus(profit).toFixed(8),
      initialMargin: margin.toFixed(8),
      lockedMargin: frozen.minus(margin).toNumber(),
      unrealizedPnl: profit.toFixed(8),
      maxWithdrawable: futures.withdrawable(person, coin).toFixed(),
    }
  }
  exchange.get('/tx/futures/wallet/usdt', { session: 'needed' }, ({ person }) => {
    const wallet = walletOf(person, 'USDT')
    // Some accounts get the bare figure.
    return person.email === 'secure@norvanta.example' ? wallet.balance : wallet
  })
  exchange.get('/tx/futures/wallet/coin', { session: 'needed', query: ['coin'] }, ({ person, query }) =>
    walletOf(person, query.coin!),
  )

  exchange.get('/tx/futures/funding-rate', { session: 'none', query: ['symbol'] }, ({ query }) => {
    if (!futures.contracts.some(({ symbol }) => symbol === query.symbol))
      throw refuse(500, `no contract "${query.symbol}"`)
    return { rate: '0.0001', intervalHours: query.symbol === 'BTC/USDT' ? 8 : '4' }
  })

  exchange.get('/tx/futures/cross-account', { session: 'optional' }, () => ({ crossEnabled: true }))
  exchange.get('/tx/futures/asset-mode', { session: 'optional' }, () => ({
    mode: 'SINGLE_ASSET',
    available: ['SINGLE_ASSET'],
    comingSoon: ['MULTI_ASSET'],
  }))
  exchange.post('/tx/futures/asset-mode', { session: 'needed', form: ['mode'] }, ({ person, form }) => {
    if (form.mode !== 'SINGLE_ASSET') throw refuse(500, 'This asset mode is not available')
    // Waiting orders do not stand in the way here, only open positions do.
    if (futures.positions(person).length > 0) throw refuse(500, 'Close all positions first')
  })
  /** Everything closed and cancelled, the money back, the past forgotten: { email }. */
  exchange.control('futures-clear', ({ email = exchange.demo.email }) => {
    const person = exchange.people.byEmail(String(email))!
    // The demo account's invented past goes too, and is not put back, because it is written only
    // once during setup.
    futures.forget(person)
  })
  /** The market jumps: { coin, price } or { coin, percent }. */
  exchange.control('move-price', ({ coin, price, percent = 0 }) => {
    const name = String(coin)
    // A given price wins over a percentage. From 200, a percent of -10 gives 200 * 0.9 = 180.
    exchange.prices.set(name, Number(price ?? exchange.prices.of(name) * (1 + Number(percent) / 100)))
  })
}

/** USDT- and coin-margined contracts were added in different years, with other field names. */
function contractRow(contract: Contract) {
  // Both shapes carry the same facts, but ids, types and flags differ: an inverse id is the string
  // "901" and its type '1', while a linear id is the number 101 and its type 0.
  const { id, symbol, coin, settle, leverage } = contract
  return contract.isInverse
    ? {
        id: String(id),
        symbol,
        type: '1',
        contract_face: String(contract.face),
        settle_coin: settle,
        coin_symbol: coin,
        base_symbol: coin,
        coin_scale: 8,
        leverage_list: leverage,
        limit_stop_enabled: contract.limitStopEnabled,
        cross_inverse_enabled: contract.crossInverseEnabled ? 1 : 0,
        margin_adjust_enabled: 1,
      }
    : {
        id,
        symbol,
        type: 0,
        marginCoin: settle,
        coinSymbol: coin,
        baseSymbol: coin,
        coinScale: 4,
        leverage,
        isolatedEnabled: contract.isolatedEnabled,
        marginAdjustEnabled: contract.isolatedEnabled,
      }
}
