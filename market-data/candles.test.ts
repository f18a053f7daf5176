/*
 * Checks how candles are read from the exchange's own history and from the public service, against
 * an in-process exchange started afresh for each test. `answer` plants a reply for a path, a
 * loader runs, and its result or the recorded request is compared. The shared fixtures hold one
 * candle twice: as the raw reply and as the parsed result.
 */
import { colors } from '#/core/theme/theme'
import type { InProcessExchange } from '#/exchange/inProcess'
import { startExchange } from '#/exchange/testing'
import { CHART_INTERVALS, loadBinance, loadInternal } from './candles'

/**
 * The 15-minute interval of 900 seconds, which the times in the fixtures are multiples of.
 */
const quarter = CHART_INTERVALS[2]
let exchange: InProcessExchange
beforeEach(async () => void (exchange = await startExchange()))
/**
 * The status is 200 even for the refusals below, so a loader has to recognise them by the body.
 */
const answer = (path: string, body: unknown) =>
  exchange.tell('fault', { path, status: 200, body: JSON.stringify(body) })

const columns = { s: 'ok', t: [900], o: [1], h: [3], l: [0.5], c: [2], v: [10] }
const candle = { time: 900, open: 1, high: 3, low: 0.5, close: 2 }
const volume = { time: 900, value: 10, color: colors.greenMuted }

test('the exchange is asked for 300 candles up to now', async () => {
  // The half second is cut off, which gives 1700000000. The start lies 300 × 900 = 270000 seconds
  // earlier, at 1699730000.
  const now = 1_700_000_000_500
  const history = await loadInternal('BTCUSDT', quarter, now)
  expect(exchange.requests[0]!.url).toBe(
    '/market/data/candles/history?symbol=BTCUSDT&resolution=15&from=1699730000&to=1700000000',
  )
  expect(history?.candles.length).toBeGreaterThanOrEqual(299)
})

// In the last case the second row for 900 replaces the first. The rows for 2700 and 3600 drop out,
// as 'x' becomes NaN and the missing low 0. An unreadable volume costs only the volume, not the
// candle. A close equal to the open counts as green.
test.each([
  ['one candle', columns, [candle], [volume]],
  ['figures as text', { ...columns, o: ['1'], v: ['10'] }, [candle], [volume]],
  ['a volume that is none', { ...columns, v: [null] }, [candle], [{ ...volume, value: 0 }]],
  ['a volume that is no number', { ...columns, v: ['much'] }, [candle], [{ ...volume, value: 0 }]],
  ['a candle that ends where it began', { ...columns, c: [1] }, [{ ...candle, close: 1 }], [volume]],
  [
    'a falling candle',
    { ...columns, c: [0.75] },
    [{ ...candle, close: 0.75 }],
    [{ ...volume, color: colors.redMuted }],
  ],
  [
    'rows out of order, one twice, one unreadable and one without its low',
    {
      s: 'ok',
      t: [1800, 900, 900, 2700, 3600],
      o: [5, 9, 1, 1, 1],
      h: [5, 9, 3, 'x', 1],
      l: [5, 9, 0.5, 1, null],
      c: [5, 9, 2, 1, 1],
      v: [0, 0, 10, 0, 0],
    },
    [candle, { time: 1800, open: 5, high: 5, low: 5, close: 5 }],
    [volume, { time: 1800, value: 0, color: colors.greenMuted }],
  ],
])('reads our own history with %s', async (_what, body, candles, volumes) => {
  answer('/market/data/candles/history', body)
  expect(await loadInternal('BTCUSDT', quarter)).toEqual({ candles, volumes })
})

test.each([
  ['a status other than ok', { ...columns, s: 'no_data' }],
  ['no candle', { ...columns, t: [] }],
  ['no readable candle', { ...columns, c: ['x'] }],
  ['a refusal', { code: 500, message: 'Busy', data: null }],
  ['null', null],
])('has no history after %s', async (_what, body) => {
  answer('/market/data/candles/history', body)
  expect(await loadInternal('BTCUSDT', quarter)).toBeUndefined()
})

// 900_999 milliseconds round down to second 900, and the seventh figure is cut off. `['x']` is too
// short and null is no array, so both are dropped. The exact comparison of headers fails as soon
// as one of ours is sent along.
test.each([
  [
    'rows',
    [[900_999, '1', '3', '0.5', '2', '10', 1_799_999], ['x'], null],
    { candles: [candle], volumes: [volume] },
  ],
  ['nothing', [], undefined],
  ['a refusal', { code: -1121, msg: 'Invalid symbol.' }, undefined],
])('reads the public service that answers with %s', async (_what, body, history) => {
  answer('/api/v3/klines', body)
  expect(await loadBinance('BTCUSDT', quarter)).toEqual(history)
  expect(exchange.requests[0]!.headers).toEqual({ accept: 'application/json' })
})
