import { QueryClientProvider } from '@tanstack/react-query'
import { act, render, screen, waitFor } from '@testing-library/react-native'
import { queryClient } from '#/core/api/queryClient'
import { useSession } from '#/core/session/session'
import { startExchange } from '#/exchange/testing'
import { HomeBalance } from './HomeBalance'

test('a balance that nobody could tell yet is not shown as none', async () => {
  const exchange = await startExchange()
  await act(() => useSession.getState().establish(String(exchange.tell('sign-in'))))
  exchange.tell('fault', { path: '/uc/asset/', code: 500, times: 6 })
  exchange.tell('fault', { path: '/uc/forex/account', code: 500 })
  await render(
    <QueryClientProvider client={queryClient}>
      <HomeBalance />
    </QueryClientProvider>,
  )
  await waitFor(() => expect(queryClient.getQueryState(['total-balance'])?.status).toBe('error'))
  expect(screen.getByText('--')).toBeTruthy()
  await act(() => queryClient.refetchQueries({ queryKey: ['total-balance'] }))
  await screen.findByText(/^(≈ )?\$[1-9]/)
  await act(() => useSession.getState().expire())
})
