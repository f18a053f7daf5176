import { normalizeEntrust } from '#/features/futures/rules/entrusts'
import { normalizePosition } from '#/features/futures/rules/positions'
import { levelToSend, normalizeSymbol, overlayLines } from './detailRules'

test.each([
  ['btcusdt', 'BTC/USDT'],
  ['ETHBTC', 'ETH/BTC'],
  ['btc/usdt', 'btc/usdt'],
  ['doge', 'DOGE'],
  ['usdt', 'USDT'],
  ['', 'BTC/USDT'],
  [['a', 'b'], 'BTC/USDT'],
])('the address %j shows %s', (parameter, symbol) => expect(normalizeSymbol(parameter)).toBe(symbol))

const long = normalizePosition({
  id: 1,
  symbol: 'BTCUSDT',
  direction: 0,
  volume: 0.25,
  openPrice: 64000,
  liquidationPrice: 61000,
  unrealizedPnl: -0.004,
  tpSlLegs: [
    { orderId: 1, volume: 0.1, tp: 70000, sl: 0 },
    { orderId: 2, volume: 0.15, tp: 71000.5, sl: 62000 },
  ],
})
const sell = normalizeEntrust({ id: 2, symbol: 'BTC/USDT', direction: 1, entrustPrice: 66000, volume: 0.1 })

test('positions and orders stand on the chart of their coin, and on no other', () => {
  const titles = (symbol: string) => overlayLines(symbol, [long], [sell]).map(({ title }) => title)
  expect(titles('BTC/USDT')).toEqual([
    'LONG 0.25',
    'LIQ 61000',
    'TP 70000',
    'TP 71000.5',
    'SL 62000',
    'LIMIT SELL 0.1',
  ])
  expect([titles('BTC/USDC'), titles('ETH/BTC')]).toEqual([[], []])
  expect(overlayLines('BTC/USDT', [{ ...long, contractType: 1 }], [{ ...sell, contractType: 1 }])).toEqual([])
  // A loss that rounds to nothing is none.
  expect(overlayLines('BTC/USDT', [long], [])[0]?.leftBadge).toBe('PNL 0.00')
})

test('a level is sent as a plain number, an empty one clears', () =>
  expect(['1,250.5', ' ', '0', '-5', '12 USDT'].map(levelToSend)).toEqual([
    '1250.5',
    '0',
    undefined,
    undefined,
    undefined,
  ]))
