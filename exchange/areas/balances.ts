/*
 * Fills the demo person's wallets once, then answers a route for each wallet with what the asking
 * person holds there. Six of the routes are made by list, which reads the wallet, works out the
 * dollar value and lets a tell function name the fields of each row. The forex route builds a
 * single account out of one USDT balance. Balances and prices are read anew on each request, so a
 * credit shows up in the next answer.
 */
import Big from 'big.js'
import type { Exchange } from '../exchange.ts'
import { balanceOf, freeze, move, type Balance, type Wallet } from '../people.ts'

/**
 * The amounts are strings so that their decimals reach the balances exactly, without a detour over
 * floating-point numbers.
 */
const portfolio: Partial<Record<Wallet, Record<string, string>>> = {
  spot: {
    USDT: '12480.55',
    BTC: '0.28415062',
    ETH: '3.1042',
    SOL: '42.5',
    BNB: '6.75',
    XRP: '1850',
    USDC: '500',
  },
  funding: { USDT: '2150', BTC: '0.015', ETH: '0' },
  futures: { USDT: '3600.25', BTC: '0.05' },
  options: { USDT: '120' },
  earn: { USDT: '5000', ETH: '1.5' },
  margin: { USDT: '800', BTC: '0.01' },
  forex: { USDT: '1500' },
}

/** Everything a person holds, told by seven services that never agreed on names. */
export default function balances(exchange: Exchange): void {
  const { people, prices } = exchange
  // The demo person has to exist before this function runs, since the credits below and the
  // control call's default email depend on it.
  const demo = people.byEmail('demo@norvanta.example')!
  for (const [wallet, coins] of Object.entries(portfolio))
    for (const [coin, amount] of Object.entries(coins)) move(demo, wallet as Wallet, coin, amount)
  // Has to follow the loop above, which first puts this money into the spot wallet.
  freeze(demo, 'spot', 'USDT', '250')
  freeze(demo, 'spot', 'SOL', '2.5')

  // With inRecords the rows come inside an object with their total, otherwise as a bare array.
  const list = (
    path: string,
    wallet: Wallet,
    tell: (coin: string, held: Balance, usd: number) => Record<string, unknown>,
    inRecords = true,
  ) =>
    exchange.get(path, { session: 'needed' }, ({ person }) => {
      // The value covers available and frozen money together: 0.04 available and 0.01 frozen at a
      // price of 60000 give 3000.
      const rows = [...person.balances[wallet]].map(([coin, held]) =>
        tell(coin, held, held.available.plus(held.frozen).toNumber() * prices.of(coin)),
      )
      return inRecords ? { records: rows, total: rows.length } : rows
    })

  list(
    '/uc/asset/spot-wallets',
    'spot',
    (coinName, { available, frozen }, usd) => ({
      coinName,
      balance: available.toFixed(8),
      frozenBalance: frozen.toFixed(8),
      usdValue: usd.toFixed(2),
    }),
    false,
  )
  // Without an argument toFixed writes every digit in plain notation: 0.00000001 stays so and
  // doesn't become 1e-8.
  list('/uc/asset/fund-wallets', 'funding', (coin, { available, frozen }, usd) => ({
    coin,
    coinBalance: available.toFixed(),
    coinFrozenBalance: frozen.toFixed(),
    usdBalance: usd,
  }))
  // Frozen money is told as lockedMargin here, while usdtFrozenBalance stays 0.
  list('/uc/asset/futures-wallets', 'futures', (symbol, { available, frozen }, usd) => ({
    symbol,
    usdtBalance: available.toNumber(),
    usdtFrozenBalance: 0,
    lockedMargin: frozen.toFixed(),
    usdValue: usd,
  }))
  list('/uc/asset/option-wallets', 'options', (coin_name, { available, frozen }, usd) => ({
    coin_name,
    balance: available.toNumber(),
    frozen_balance: frozen.toNumber(),
    usdValue: String(usd),
  }))
  list('/uc/asset/financial-wallets', 'earn', (coinName, { available, frozen }) => ({
    coinName,
    coinBalance: available.toFixed(),
    frozenBalance: frozen.toFixed(),
    usdValue: null,
  }))
  list('/uc/asset/margin-wallets', 'margin', (symbol, { available, frozen }, usd) => ({
    symbol,
    balance: available.toFixed(),
    frozenBalance: frozen.toFixed(),
    usdBalance: usd.toFixed(2),
  }))

  // The margin level is the total as a percentage of what is frozen: 1000 available and 500 frozen
  // give 1500 / 500 * 100 = 300.00. With nothing frozen it is null, as Big throws on a division by
  // zero.
  exchange.post('/uc/forex/account', { session: 'needed' }, ({ person }) => {
    const { available, frozen } = balanceOf(person, 'forex', 'USDT')
    const total = available.plus(frozen)
    return {
      balance: total.toFixed(2),
      equity: total.toFixed(2),
      freeMargin: available.toFixed(2),
      usedMargin: frozen.toFixed(2),
      marginLevel: frozen.gt(0) ? total.div(frozen).times(100).toFixed(2) : null,
      unrealizedPnl: new Big(0).toFixed(2),
      leverage: 100,
      availableBalance: available.toFixed(2),
      frozenBalance: frozen.toFixed(2),
      totalBalance: total.toFixed(2),
    }
  })

  /** Money from outside, or none left: { coin, amount, wallet?, email? }. A negative amount takes away. */
  exchange.control('credit', ({ coin, amount, wallet = 'spot', email = demo.email }) =>
    move(people.byEmail(String(email)) ?? demo, wallet as Wallet, String(coin), String(amount)),
  )
}
