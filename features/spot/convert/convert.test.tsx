/*
 * Checks the conversion rules with plain values, then the whole screen against a simulated
 * exchange. The screen tests set up faults through exchange.tell before the request they should
 * hit, act as a user would, and wait for the text that results.
 */
import { act, screen, waitFor } from '@testing-library/react-native'
import Big from 'big.js'
import { queryClient } from '#/core/api/queryClient'
import { exchange, fill, openScreen, press, pressHastily, sentTo } from '#/core/testing/openScreen'
import {
  checkConversion,
  isQuoteGood,
  pairConvertRows,
  readRate,
  readTargetCoins,
  secondsLeft,
} from './convertRules'
import { ConvertScreen } from './ConvertScreen'

// The columns are both coins, the typed text, the expected problem and the expected estimate, with
// 1000 available at a rate of 0.5. "1,000" is read as 1000 and allowed, since spending the whole
// balance is not too much. The last row is over by 0.00000001 and still has an estimate, because a
// problem doesn't take the preview away.
test.each([
  ['BTC', 'BTC', '1', 'sameCoin', '1'],
  ['BTC', 'USDT', '1,000', undefined, '500'],
  ['BTC', 'USDT', 'abc', 'invalid', undefined],
  ['BTC', 'USDT', '0', 'invalid', undefined],
  ['BTC', 'USDT', '1000.00000001', 'overBalance', '500.000000005'],
])('%s to %s, "%s": %s', (from, to, typed, problem, estimate) => {
  const check = checkConversion({ from, to, typed, available: new Big(1000), rate: new Big(0.5) })
  expect([check.problem, check.conversion?.estimate.toFixed()]).toEqual([problem, estimate])
})

test('a conversion needs a balance, a rate of the last minute, and coins to choose from', () => {
  const form = { from: 'BTC', to: 'USDT', typed: '1' }
  expect(checkConversion({ ...form, available: new Big(2), rate: undefined }).problem).toBe('unknown')
  expect(checkConversion({ ...form, available: undefined, rate: new Big(1) }).problem).toBe('unknown')
  const quote = { rate: new Big(1), at: 1000 }
  // The quote dates from 1000, so it is 59,999 ms old and good at first, then exactly 60,000 ms
  // old and no longer good.
  expect([isQuoteGood(quote, 60_999), isQuoteGood(quote, 61_000)]).toEqual([true, false])
  // At 4999 three whole seconds have passed, which leaves 7 of 10. A late refresh stops at 0, and
  // a clock that is behind the quote counts as no time passed.
  expect([secondsLeft(quote, 4999), secondsLeft(quote, 60_000), secondsLeft(quote, 900)]).toEqual([7, 0, 10])
  expect(() => readRate('0')).toThrow('Invalid rate')
  // Names are trimmed and upper-cased before duplicates go, so " btc" and "BTC" are one coin. USDT
  // is added even when the market doesn't list it.
  expect(readTargetCoins([{ currencyName: ' btc' }, { cloneName: 'ETH' }, { currencyName: 'BTC' }])).toEqual([
    'BTC',
    'ETH',
    'USDT',
  ])
  // BTC with the added USDT makes two coins, which is under the minimum of three, so the six
  // built-in ones are returned.
  expect(readTargetCoins([{ currencyName: 'btc' }])).toHaveLength(6)
})

test('the history pairs each coin given with the coin received', () => {
  // The change is typed as unknown because the rows below give it both as text and as a number.
  const row = (changeVal: unknown, coin: string, createTime: string, more = {}) => ({
    changeVal,
    coin,
    createTime,
    ...more,
  })
  // C1 is paired by its order number and ETH by memo and minute. The SOL rows are one second apart
  // but on either side of a full minute, so they stay two entries, each with a missing side and
  // rate 0.
  const shown = pairConvertRows([
    row('-0.1', 'BTC', '2026-01-02 10:00:10', { orderNo: 'C1' }),
    row(6000, 'USDT', '2026-01-02 10:00:11', { orderNo: 'C1' }),
    row(-1, 'ETH', '2026-01-03 10:00:10', { memo: 'x' }),
    row('3000', 'USDT', '2026-01-03 10:00:50', { memo: 'x' }),
    row(-2, 'SOL', '2026-01-01 10:00:59', { memo: 'x' }),
    row(300, 'USDT', '2026-01-01 10:01:00', { memo: 'x' }),
  ]).map(({ fromCoin, fromAmount, toCoin, toAmount, rate }) => [fromCoin, fromAmount, toCoin, toAmount, rate])
  expect(shown).toEqual([
    ['ETH', 1, 'USDT', 3000, 3000],
    ['BTC', 0.1, 'USDT', 6000, 60000],
    ['—', 0, 'USDT', 300, 0],
    ['SOL', 2, '—', 0, 0],
  ])
})

test('a conversion without an answer is not sent again, and balance and history show what happened', async () => {
  await openScreen({ convert: ConvertScreen })
  await screen.findByText('Available: 0.28415062 BTC')
  await screen.findByText(/^1 BTC = /)
  await press('MAX')
  // The conversion is carried out and only its answer gets lost, which is why the balance falls to
  // 0 further down.
  exchange.tell('fault', { path: '/uc/v2/asset/flash-exchange-v3', lose: 'answer' })
  await press('Convert BTC to USDT')
  await screen.findByText(/^Convert 0.28415062 BTC to ≈/)
  await press('Confirm')
  await screen.findByText(/may have gone through/)
  await screen.findByText('Available: 0 BTC')
  // This hint also shows that the typed amount was kept: an empty field would give none.
  await screen.findByText('Exceeds your BTC balance of 0.')
  await screen.findByText(/^0.284151 BTC →/)
  expect(sentTo('/uc/v2/asset/flash-exchange-v3')).toHaveLength(1)
  // With nothing left to convert the button is closed, so a hasty second press must not bring up
  // the question.
  await pressHastily('Convert BTC to USDT')
  expect(screen.queryByText('Confirm')).toBeNull()
})

test('why the exchange refuses a coin is told while its rate is asked for again', async () => {
  // The first rate request fails and the next is held open, which keeps the reason on screen until
  // "let-go" answers it.
  exchange.tell('fault', { path: '/market/convert/price', code: 500, message: 'BTC is paused' })
  exchange.tell('fault', { path: '/market/convert/price', held: true })
  await openScreen({ convert: ConvertScreen })
  await screen.findByText('BTC is paused')
  exchange.tell('let-go')
  await screen.findByText(/^1 BTC = /)
})

test('a balance that cannot be read closes the button until it is', async () => {
  exchange.tell('fault', { path: '/uc/asset/spot-wallets', code: 500, message: 'Busy' })
  await openScreen({ convert: ConvertScreen })
  await fill('Amount', '0.1')
  await press('Balance unavailable — tap to retry')
  await screen.findByText('Available: 0.28415062 BTC')
  // The button also needs a rate, which may arrive after the balance, hence the wait.
  await waitFor(() => expect(screen.getByRole('button', { name: 'Convert BTC to USDT' })).toBeEnabled())
  // Android passes over the `aria-label` of a field with a placeholder.
  expect(screen.getByLabelText('Amount')).toHaveProp('aria-labelledby', expect.any(String))
  // The balance is read again while the form is open, and stays when that fails.
  exchange.tell('fault', { path: '/uc/asset/spot-wallets', code: 500, message: 'Busy' })
  await act(() => queryClient.refetchQueries({ queryKey: ['wallets'] }))
  screen.getByText('Available: 0.28415062 BTC')
})
