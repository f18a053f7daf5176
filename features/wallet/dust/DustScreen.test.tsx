/*
 * Checks the conversion of small balances at two levels: the arithmetic and readers directly, then
 * the whole screen against a simulated exchange. The screen tests inject faults through
 * `exchange.tell` and look both at the visible text and at the requests that were sent.
 */
import { act, screen, waitFor } from '@testing-library/react-native'
import { exchange, openScreen, press, sentTo } from '#/core/testing/openScreen'
import { dustEstimate, readDustList, readDustOutcome, toggleCoin } from './dustRules'
import { DustScreen } from './DustScreen'

test('estimates what is left after the fee', () => {
  const items = [
    { coin: 'btc', estTargetOut: '0.98' },
    { coin: 'eth', estTargetOut: 1.96 },
  ]
  // The figures are gross, fee and net, in that order. The items' outputs are already net: 0.98 +
  // 1.96 = 2.94, and 2.94 / (1 - 0.02) = 3 gross, hence a fee of 0.06. Rounding removes
  // floating-point noise.
  const estimate = (feeRate: number) =>
    Object.values(dustEstimate(readDustList({ feeRate, items }), ['BTC', 'ETH'])).map(
      (sum) => +sum.toFixed(8),
    )
  expect(estimate(0.02)).toEqual([3, 0.06, 2.94])
  // A rate of 1 would mean dividing by zero, so it is expected to give the same as no fee.
  expect([estimate(0), estimate(1)]).toEqual([
    [2.94, 0, 2.94],
    [2.94, 0, 2.94],
  ])
  // A coin that is ticked again goes to the end.
  expect(toggleCoin(toggleCoin(['BTC', 'ETH'], 'BTC'), 'BTC')).toEqual(['ETH', 'BTC'])
  expect(readDustOutcome({ convertedCount: 3 })).toEqual({ converted: 3, skipped: 0 })
  expect(readDustList({}).targetCoin).toBe('USDT')
})

test('leaves coins out, and converts once though the answer is lost', async () => {
  await openScreen({ 'wallet/dust': DustScreen })
  await screen.findByRole('checkbox', { name: /DOGE/ })
  // A busy phone hands over both before it renders one.
  await act(async () => {
    // Both presses share one `act`, so the second toggle must build on the first one's result
    // rather than on the last rendered selection.
    await press(/DOGE/, 'checkbox')
    await press(/LINK/, 'checkbox')
  })
  // The exchange converts the coins but its answer never arrives, so the screen can't tell success
  // from failure.
  exchange.tell('fault', { path: '/uc/dust/convert', lose: 'answer' })
  await press('Convert')
  await screen.findByText(/may have gone through/)
  await waitFor(() => expect(screen.getAllByRole('checkbox')).toHaveLength(2))
  await waitFor(() => expect(screen.getByRole('checkbox', { name: /DOGE/ })).toBeEnabled())
  // Exactly one request: the lost answer must not cause a second conversion.
  expect(sentTo('/uc/dust/convert')).toEqual([{ coins: 'ADA,TRX' }])
  await screen.findByText('Conversion History')

  // What was left out stays left out.
  await press(/DOGE/, 'checkbox')
  await press(/LINK/, 'checkbox')
  await press('Convert all')
  await screen.findByText('Converted 2, skipped 0')
  // The success message must outlast the list, which is empty by now.
  await screen.findByText('No dust to convert')
})

test('says whether there is no answer or no such service', async () => {
  exchange.tell('fault', { path: '/uc/dust/list', code: 500, message: 'Busy' })
  await openScreen({ 'wallet/dust': DustScreen })
  await screen.findByText('Could not load. Please try again.')
  exchange.tell('dust', { on: false })
  await press('Retry')
  await screen.findByText("Dust convert isn't available right now")
})
