/*
 * Registers one GET route for each of six wallets and a control that credits money. The routes
 * share one helper, which reads the person's balances at the time of the request, values them at
 * current prices and hands each coin to a small function that shapes the row. Since nothing is
 * cached, a credit shows in the next answer.
 */
import type { Exchange } from '../../exchange.ts'
import { move, type Balance, type Wallet } from '../../people.ts'

/** A person's wallets, told by six services that never agreed on names. */
export default function balances(exchange: Exchange): void {
  const { people, prices, demo } = exchange

  const list = (
    path: string,
    wallet: Wallet,
    tell: (coin: string, held: Balance, usd: number) => Record<string, unknown>,
    inRecords = true,
  ) =>
    exchange.get(path, { session: 'needed' }, ({ person }) => {
      // The value covers available and frozen money together: 1.5 available and 0.5 frozen at a
      // price of 2000 make 4000. It is a plain number from here on, while the amounts stay exact.
      const rows = [...person.balances[wallet]].map(([coin, held]) =>
        tell(coin, held, held.available.plus(held.frozen).toNumber() * prices.of(coin)),
      )
      return inRecords ? { records: rows, total: rows.length } : rows
    })

  // Mode 0 cuts the available balance off after eight decimals, so 0.123456789 reads 0.12345678
  // and the text doesn't exceed what is held. This route answers with a bare array, as `inRecords`
  // is false.
  list(
    '/uc/asset/spot-wallets',
    'spot',
    (coinName, { available, frozen }, usd) => ({
      coinName,
      balance: available.toFixed(8, 0),
      frozenBalance: frozen.toFixed(8),
      usdValue: usd.toFixed(2),
    }),
    false,
  )
  list('/uc/asset/fund-wallets', 'funding', (coin, { available, frozen }, usd) => ({
    coin,
    coinBalance: available.toFixed(),
    coinFrozenBalance: frozen.toFixed(),
    usdBalance: usd,
  }))
  // `usdtBalance` carries the amount of the coin itself. Frozen money is told as `lockedMargin`,
  // since `usdtFrozenBalance` is a fixed 0.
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

  /** Adds money to a wallet: { coin, amount, wallet?, email? }. A negative amount takes away. */
  exchange.control('credit', ({ coin, amount, wallet = 'spot', email = demo.email }) =>
    move(people.byEmail(String(email)) ?? demo, wallet as Wallet, String(coin), String(amount)),
  )
}
