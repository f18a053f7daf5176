/*
 * Checks that failed wallet reads show '--' rather than a zero, and that a later refetch brings
 * the figure.
 */
import { act, screen, waitFor } from '@testing-library/react-native'
import { queryClient } from '#/core/api/queryClient'
import { exchange, openScreen } from '#/core/testing/openScreen'
import { HomeBalance } from './HomeBalance'

test('a balance that nobody could tell yet is not shown as none', async () => {
  exchange.tell('fault', { path: '/uc/asset/', code: 500, times: 6 })
  exchange.tell('fault', { path: '/uc/forex/account', code: 500 })
  await openScreen(<HomeBalance />)
  // Waits for the failure itself; otherwise '--' might only mean that loading goes on.
  await waitFor(() => expect(queryClient.getQueryState(['wallets', 'margin'])?.status).toBe('error'))
  expect(screen.getByText('--')).toBeTruthy()
  await act(() => queryClient.refetchQueries({ queryKey: ['wallets'] }))
  await screen.findByText(/^(≈ )?\$[1-9]/)
})
