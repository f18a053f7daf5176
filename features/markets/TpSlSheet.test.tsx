/*
 * Tests how the take-profit and stop-loss sheet behaves when saving goes only partly through, and
 * when an answer arrives after the sheet has moved on to another position. Both tests sign in
 * against a test exchange and end by expiring the session, because the session and the query
 * client are shared between them.
 */
import { QueryClientProvider } from '@tanstack/react-query'
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { queryClient } from '#/core/api/queryClient'
import { useSession } from '#/core/session/session'
import { startExchange } from '#/exchange/testing'
import { normalizePosition } from '#/features/futures/positions'
import { TpSlSheet } from './TpSlSheet'

const sheet = (position: unknown, onClose: () => void) => (
  <QueryClientProvider client={queryClient}>
    <TpSlSheet position={normalizePosition(position)} onClose={onClose} />
  </QueryClientProvider>
)

test('a level that only a part of the orders took stays open, and says so', async () => {
  const exchange = await startExchange()
  await act(() => useSession.getState().establish(String(exchange.tell('sign-in'))))
  // Three orders make up this position, hence "2 of 3" in the message below. The stop loss of
  // 60000 comes from the leg of order 7001 and must fill the field at once.
  const position = {
    id: 7001,
    symbol: 'BTC',
    orderIds: [7001, 7002, 9],
    tpSlLegs: [{ orderId: 7001, sl: 60000 }],
  }
  const onClose = jest.fn()
  await render(sheet(position, onClose))
  expect(screen.getByText('BTC/USDT')).toBeOnTheScreen()
  expect(screen.getByLabelText('Stop Loss').props.value).toBe('60000')
  await fireEvent.changeText(screen.getByLabelText('Take Profit'), '70000')
  await fireEvent.press(screen.getByRole('button', { name: 'Save' }))
  await screen.findByText('2 of 3 updated, 1 failed: This position is closed.')
  // The sheet has to stay, with the typed 70000 still in it, so that the user can try again.
  expect(onClose).not.toHaveBeenCalled()
  expect(screen.getByLabelText('Take Profit').props.value).toBe('70000')
  await act(() => useSession.getState().expire())
})

test('an answer that comes late leaves the sheet of another position open', async () => {
  const exchange = await startExchange()
  await act(() => useSession.getState().establish(String(exchange.tell('sign-in'))))
  // Puts an entry in the cache, as a query without one has no state whose `isInvalidated` could
  // turn true below.
  queryClient.setQueryData(['futures-positions'], [])
  const onClose = jest.fn()
  await render(sheet({ id: 7001, symbol: 'BTC' }, onClose))
  // The delay leaves time to swap position 7001 for 7002 while the first save is still under way.
  exchange.tell('fault', { path: '/tx/futures/reset-tpsl', delay: 50 })
  await fireEvent.press(screen.getByRole('button', { name: 'Save' }))
  await screen.rerender(sheet({ id: 7002, symbol: 'ETH' }, onClose))
  await fireEvent.changeText(screen.getByLabelText('Take Profit'), '4000')
  // The invalidation is the sign that the late answer has been dealt with. Checking `onClose`
  // earlier would prove nothing.
  await waitFor(() => expect(queryClient.getQueryState(['futures-positions'])?.isInvalidated).toBe(true))
  expect(onClose).not.toHaveBeenCalled()
  expect(screen.getByLabelText('Take Profit').props.value).toBe('4000')

  // Saving the position now shown does close the sheet, and exactly once.
  await fireEvent.press(screen.getByRole('button', { name: 'Save' }))
  await waitFor(() => expect(onClose).toHaveBeenCalledTimes(1))
  await act(() => useSession.getState().expire())
})
