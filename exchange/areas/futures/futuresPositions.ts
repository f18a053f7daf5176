import { refuse, type Exchange } from '../../exchange.ts'

/** A few futures positions of the demo account, as the market screens show them. */
export default function futuresPositions(exchange: Exchange): void {
  const demo = exchange.demo
  const entry = exchange.prices.of('BTC')
  const legs = [
    {
      orderId: 7001,
      volume: '0.15',
      tp: String(Math.round(entry * 1.01)),
      sl: String(Math.round(entry * 0.985)),
    },
    { orderId: 7002, volume: '0.1', tp: '0', sl: null },
  ]

  exchange.get('/tx/futures-close/positions-netted', { session: 'needed' }, ({ person }) => {
    if (person !== demo) return []
    const volume = 0.25
    return {
      content: [
        {
          id: 7001,
          netted: true,
          symbol: 'BTCUSDT',
          pairSymbol: 'BTC/USDT',
          direction: '0',
          volume: String(volume),
          openPrice: String(entry),
          leverage: 20,
          type: 0,
          liquidationPrice: String(Math.round(entry * 0.96)),
          liquidationPriceKind: 'STORED',
          unrealizedPnl: ((exchange.prices.of('BTC') - entry) * volume).toFixed(4),
          orderIds: legs.map(({ orderId }) => orderId),
          tpSlLegs: legs,
        },
      ],
    }
  })
  exchange.get(
    '/tx/futures/current-entrust',
    { session: 'needed', query: ['pageNo', 'pageSize'] },
    ({ person }) => ({
      records:
        person === demo
          ? [
              {
                id: 81,
                symbol: 'BTC/USDT',
                direction: 1,
                type: 1,
                entrustPrice: String(Math.round(entry * 1.008)),
                volume: 0.1,
              },
            ]
          : [],
    }),
  )
  exchange.post(
    '/tx/futures/reset-tpsl',
    { session: 'needed', form: ['orderId', 'tp', 'sl'] },
    ({ form }) => {
      const leg = legs.find(({ orderId }) => `${orderId}` === form.orderId)
      if (!leg) throw refuse(500, 'This position is closed.')
      Object.assign(leg, { tp: form.tp, sl: form.sl })
    },
  )
}
