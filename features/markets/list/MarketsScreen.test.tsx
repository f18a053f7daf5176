/*
 * Takes the market list through a closed market, a retry and the recovery, with exchange playing
 * the server.
 */
import { screen } from '@testing-library/react-native'
import { exchange, openScreen, press } from '#/core/testing/openScreen'
import { MarketsScreen } from './MarketsScreen'

test('a closed market says until when, also while it is tried again, and comes back', async () => {
  exchange.tell('fault', { path: '/market/data/quotations', code: 503, message: 'Back at 14:00', times: 2 })
  await openScreen(<MarketsScreen />)
  await screen.findByText('Back at 14:00')
  // The answer to the retry is held until "let-go", so the message can be checked while the
  // request is under way.
  exchange.tell('fault', { path: '/market/data/quotations', held: true })
  await press('Retry')
  expect(screen.getByText('Back at 14:00')).toBeTruthy()
  exchange.tell('let-go')
  await screen.findAllByText(/^Turnover/)
})
