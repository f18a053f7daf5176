/*
 * Tests the take-profit and stop-loss sheet against a simulated exchange, with attention to
 * answers that are partial, late or refused. Each test signs in, renders the sheet and saves, and
 * faults set on the exchange decide when and how it answers. The query cache, session and toast
 * are shared between the tests, and each test ends by expiring its session.
 */
import { QueryClientProvider } from '@tanstack/react-query'
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { queryClient } from '#/core/api/queryClient'
import { useToast } from '#/core/overlays/toast'
import { useSession } from '#/core/session/session'
import { startExchange } from '#/exchange/testing'
import { normalizePosition } from '#/features/futures/rules/positions'
import { TpSlSheet } from './TpSlSheet'

/**
 * Rendering this again with another position updates the same sheet instead of mounting a new one,
 * which lets a test switch or close it during a save. No position means closed.
 */
const sheet = (position: unknown, onClose: () => void) => (
  <QueryClientProvider client={queryClient}>
    <TpSlSheet position={position ? normalizePosition(position) : undefined} onClose={onClose} />
  </QueryClientProvider>
)

test('a level that only a part of the orders took stays open, and says so', async () => {
  const exchange = await startExchange()
  await act(() => useSession.getState().establish(String(exchange.tell('sign-in'))))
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
  // A partly applied level must not close the sheet, so the typed value is still there for another
  // try.
  expect(onClose).not.toHaveBeenCalled()
  expect(screen.getByLabelText('Take Profit').props.value).toBe('70000')
  await act(() => useSession.getState().expire())
})

test('an answer that comes late leaves the sheet of another position open', async () => {
  const exchange = await startExchange()
  await act(() => useSession.getState().establish(String(exchange.tell('sign-in'))))
  // Without an entry in the cache there would be no state whose isInvalidated could be read below.
  queryClient.setQueryData(['futures-positions'], [])
  const onClose = jest.fn()
  await render(sheet({ id: 7001, symbol: 'BTC' }, onClose))
  // The delay lets the sheet change to the other position before the answer for the first arrives.
  exchange.tell('fault', { path: '/tx/futures/reset-tpsl', delay: 50 })
  await fireEvent.press(screen.getByRole('button', { name: 'Save' }))
  await screen.rerender(sheet({ id: 7002, symbol: 'ETH' }, onClose))
  await fireEvent.changeText(screen.getByLabelText('Take Profit'), '4000')
  // Invalidation shows that the late answer has been handled; checking onClose any earlier would
  // prove nothing.
  await waitFor(() => expect(queryClient.getQueryState(['futures-positions'])?.isInvalidated).toBe(true))
  expect(onClose).not.toHaveBeenCalled()
  expect(screen.getByLabelText('Take Profit').props.value).toBe('4000')

  await fireEvent.press(screen.getByRole('button', { name: 'Save' }))
  await waitFor(() => expect(onClose).toHaveBeenCalledTimes(1))
  await act(() => useSession.getState().expire())
})

test('a sheet closed while it saves still tells of a refusal, and waits for the end when opened again', async () => {
  const exchange = await startExchange()
  await act(() => useSession.getState().establish(String(exchange.tell('sign-in'))))
  const onClose = jest.fn()
  const [opened, closed] = [sheet({ id: 7001, symbol: 'BTC' }, onClose), sheet(undefined, onClose)]
  const save = async (stopLoss: string) => {
    await fireEvent.changeText(screen.getByLabelText('Stop Loss'), stopLoss)
    await fireEvent.press(screen.getByRole('button', { name: 'Save' }))
  }
  await render(opened)
  // The answer is held until let-go, so the sheet is already closed when the refusal arrives and
  // the toast has to carry it.
  exchange.tell('fault', { path: '/tx/futures/reset-tpsl', held: true, code: 500, message: 'Refused.' })
  await save('61000')
  await screen.rerender(closed)
  exchange.tell('let-go')
  await waitFor(() => expect(useToast.getState().current?.message).toMatch(/Refused\.$/))

  await screen.rerender(opened)
  exchange.tell('fault', { path: '/tx/futures/reset-tpsl', held: true })
  await save('62000')
  await screen.rerender(closed)
  await screen.rerender(opened)
  // Reopened during the save, the sheet still shows 62000 and is busy, and it closes only once the
  // answer is let go.
  expect(screen.getByLabelText('Stop Loss').props.value).toBe('62000')
  expect(screen.getByRole('button', { name: 'Save' })).toBeBusy()
  expect(onClose).not.toHaveBeenCalled()
  exchange.tell('let-go')
  await waitFor(() => expect(onClose).toHaveBeenCalledTimes(1))
  await act(() => useSession.getState().expire())
})
