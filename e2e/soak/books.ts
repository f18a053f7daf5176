/*
 * Checks the demo person's balances against the log: what is available plus what open orders hold,
 * less all logged changes, has to stay what it was when openBooks was called.
 */
import type Big from 'big.js'
import type { Exchange } from '../../exchange/exchange.ts'

/** Returns a function that lists the wallets whose balance isn't the first one plus all lines of the log since. */
export function openBooks({ demo, spot, margin }: Exchange): () => string[] {
  const orders = () => [
    ...spot.orders.map(({ person, pair, side, frozen }) => ({ wallet: 'spot', person, pair, side, frozen })),
    ...margin.orders.map(({ account, pair, side, frozen }) => ({
      ...{ wallet: 'margin', person: account.person, pair: pair.symbol },
      ...{ side, frozen },
    })),
  ]
  const read = () =>
    Object.entries(demo.balances).flatMap(([wallet, coins]) =>
      [...coins].map(([coin, { available }]): [string, Big] => {
        // A buy of BTC/USDT holds USDT, the part after the slash; a sell holds BTC.
        const aside = orders().filter(
          (one) =>
            one.wallet === wallet &&
            one.person === demo &&
            one.pair.split('/')[one.side === 'buy' ? 1 : 0] === coin,
        )
        const lines = demo.ledger.filter((line) => line.wallet === wallet && line.coin === coin)
        const held = aside.reduce((sum, { frozen }) => sum.plus(frozen), available)
        // Available 90, frozen 10 and a line of -5 give 105; after another line of -20, available
        // 70 gives 105 again.
        return [`${wallet} ${coin}`, lines.reduce((sum, { change }) => sum.minus(change), held)]
      }),
    )
  const start = new Map(read())
  return () =>
    read().flatMap(([name, rest]) =>
      rest.eq(start.get(name) ?? 0) ? [] : `${name}: ${rest.minus(start.get(name) ?? 0).toString()}`,
    )
}
