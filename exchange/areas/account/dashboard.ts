import type { Exchange } from '../../exchange.ts'

/** Today's profit or loss on what the spot wallet holds. */
export default function dashboard(exchange: Exchange): void {
  const { prices } = exchange
  exchange.get('/uc/dashboard/pnl-today', { session: 'needed' }, ({ person }) => {
    let [before, now] = [0, 0]
    for (const [coin, { available, frozen }] of person.balances.spot) {
      const amount = available.plus(frozen).toNumber()
      now += amount * prices.of(coin)
      before += amount * (prices.market(`${coin}/USDT`)?.open ?? prices.of(coin))
    }
    if (before === 0) return { available: 0 }
    return { available: 1, pnlUsd: (now - before).toFixed(2), pnlPct: (now / before - 1) * 100 }
  })
}
