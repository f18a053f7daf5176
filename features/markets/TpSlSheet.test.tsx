import { QueryClientProvider } from '@tanstack/react-query'
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { queryClient } from '#/core/api/queryClient'
import { useSession } from '#/core/session/session'
import { startExchange } from '#/exchange/testing'
import { normalizePosition } from '#/features/futures/positions'
import { TpSlSheet } from './TpSlSheet'

test('a level that only a part of the orders took stays open, and says so', async () => {
  const exchange = await startExchange()
  await act(() => useSession.getState().establish(String(exchange.tell('sign-in'))))
  const position = normalizePosition({
    id: 7001,
    symbol: 'BTC',
    orderIds: [7001, 7002, 9],
    tpSlLegs: [{ orderId: 7001, sl: 60000 }],
  })
  const onClose = jest.fn()
  await render(
    <QueryClientProvider client={queryClient}>
      <TpSlSheet position={position} onClose={onClose} />
    </QueryClientProvider>,
  )
  expect(screen.getByText('BTC/USDT')).toBeOnTheScreen()
  expect(screen.getByLabelText('Stop Loss').props.value).toBe('60000')
  await fireEvent.changeText(screen.getByLabelText('Take Profit'), '70000')
  await fireEvent.press(screen.getByRole('button', { name: 'Save' }))
  await screen.findByText('2 of 3 updated, 1 failed: This position is closed.')
  expect(onClose).not.toHaveBeenCalled()
  expect(screen.getByLabelText('Take Profit').props.value).toBe('70000')
  await act(() => useSession.getState().expire())
})
