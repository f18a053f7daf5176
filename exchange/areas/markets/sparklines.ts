import type { Exchange } from '../../exchange.ts'

/** The last closes of every coin, for whoever works with a series instead of a chart. */
export default function sparklines({ get, prices }: Exchange): void {
  get('/market/data/quotations/sparklines', { session: 'none' }, () =>
    Object.fromEntries(
      prices
        .markets()
        .filter(({ quote }) => quote === 'USDT')
        .map(({ base, trend }) => [base, trend]),
    ),
  )
}
