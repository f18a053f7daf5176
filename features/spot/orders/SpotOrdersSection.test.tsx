import { QueryClientProvider } from '@tanstack/react-query'
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { queryClient } from '#/core/api/queryClient'
import { OverlayHost } from '#/core/overlays/Overlay'
import { useSession } from '#/core/session/session'
import { startExchange } from '#/exchange/testing'
import { SpotOrdersSection } from './SpotOrdersSection'

type Exchange = Awaited<ReturnType<typeof startExchange>>
let exchange: Exchange
const onLines = jest.fn()
const onResult = jest.fn()

beforeEach(async () => {
  queryClient.clear()
  onResult.mockClear()
  exchange = await startExchange()
  await act(() => useSession.getState().establish(String(exchange.tell('sign-in'))))
})
afterEach(() => act(() => useSession.getState().expire()))

async function placeOrder() {
  const form = {
    symbol: 'BTC/USDT',
    direction: '0',
    type: '1',
    timeInForce: 'GTC',
    amount: '0.05',
    price: '50000',
  }
  const headers = {
    'X-App-Key': 'key',
    'X-App-Version': '1',
    'X-Order-Source': 'mobile',
    'Content-Type': 'application/x-www-form-urlencoded',
    Authorization: useSession.getState().token!,
  }
  await exchange.fetch('https://exchange.test/tx/spot/add', {
    method: 'POST',
    headers,
    body: new URLSearchParams(form).toString(),
  })
}
const show = () =>
  render(
    <QueryClientProvider client={queryClient}>
      <OverlayHost>
        <SpotOrdersSection symbol="BTC/USDT" onLines={onLines} onResult={onResult} />
      </OverlayHost>
    </QueryClientProvider>,
  )
async function cancel() {
  await fireEvent.press(await screen.findByText('Cancel'))
  await screen.findByText('Cancel this Buy order at 50,000.00?')
  await fireEvent.press(screen.getByText('Confirm'))
}

test('an open order stands in the list and on the chart until it is cancelled', async () => {
  await placeOrder()
  await show()
  await screen.findByText('50,000.00')
  expect(onLines).toHaveBeenLastCalledWith([
    expect.objectContaining({ price: 50000, leftBadge: 'BUY', rightBadge: '0.05' }),
  ])

  exchange.tell('spot-cancel-later')
  await cancel()
  await waitFor(() => expect(onResult).toHaveBeenCalledWith({ ok: true, message: 'Cancel requested' }))
  expect(await screen.findByText('Cancelling...')).toBeTruthy()
  exchange.tick()
  await act(() => queryClient.invalidateQueries({ queryKey: ['spot-open-orders'] }))
  await screen.findByText('No open orders')
  expect(onLines).toHaveBeenLastCalledWith([])
})

test('a refused cancel says why, and one without an answer that it may be done', async () => {
  await placeOrder()
  await show()
  exchange.tell('fault', { path: '/tx/spot/cancel', code: 500, message: 'Try later' })
  await cancel()
  await waitFor(() => expect(onResult).toHaveBeenCalledWith({ ok: false, message: 'Try later' }))

  exchange.tell('fault', { path: '/tx/spot/cancel', lose: 'answer' })
  await cancel()
  await screen.findByText('No open orders')
  expect(onResult.mock.lastCall![0].message).toContain('may have gone through')
})

test('a list that cannot be loaded is not an empty one', async () => {
  await placeOrder()
  exchange.tell('fault', { path: '/tx/spot/open-orders', code: 500, message: 'Busy' })
  await show()
  await screen.findByText('Could not load. Please try again.')
  await fireEvent.press(screen.getByText('Retry'))
  await screen.findByText('50,000.00')
  // Rows that are there stay when a later load is refused.
  exchange.tell('fault', { path: '/tx/spot/open-orders', code: 500, message: 'Busy' })
  await act(() => queryClient.invalidateQueries({ queryKey: ['spot-open-orders'] }))
  expect(screen.getByText('50,000.00')).toBeTruthy()

  await fireEvent.press(screen.getByText('History'))
  await screen.findByText('Partially Filled & Cancelled')
})
