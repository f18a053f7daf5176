/*
 * Renders the balance card against a simulated exchange and checks when a total may appear. Each
 * test sets its first fault before opening the screen, so that the card's first requests already
 * meet it. While the total can't be told, the card has to read `--`.
 */
import { act, screen, waitFor } from '@testing-library/react-native'
import { queryClient } from '#/core/api/queryClient'
import { exchange, openScreen } from '#/core/testing/openScreen'
import { BalanceCard } from './BalanceCards'

const card = <BalanceCard hidden={false} onHide={() => {}} />

test('a balance that nobody could tell yet is not shown as none', async () => {
  exchange.tell('fault', { path: '/uc/asset/', code: 500, times: 6 })
  exchange.tell('fault', { path: '/uc/forex/account', code: 500, times: 2 })
  const { show } = await openScreen(card)
  await screen.findByText('--')
  await act(() => queryClient.refetchQueries({ queryKey: ['wallets'] }))
  await screen.findByText(/^≈ \$[1-9]/)
  // While one service hangs, the total is shown again without waiting for it.
  exchange.tell('fault', { path: '/uc/forex/account', held: true })
  // Showing nothing in between unmounts the card, so the next line mounts it anew, while the query
  // client keeps what was read before.
  await show(<></>)
  await show(card)
  // `getByText` looks once and doesn't wait, so the total has to be there as soon as the card is
  // back.
  expect(screen.getByText(/^≈ \$[1-9]/)).toBeTruthy()
})

test('the total balance waits for all prices, not only for the first few', async () => {
  exchange.tell('fault', { path: '/market/data/quotations/home', held: true })
  await openScreen(card)
  const queryKey = ['market', 'quotations-pairs', 'USDC']
  await waitFor(() => expect(queryClient.getQueryState(queryKey)?.status).toBe('success'))
  // The pairs have been read by now and the held request is still open, so `--` proves that the
  // total waits for it.
  await screen.findByText('--')
  await act(async () => void exchange.tell('let-go'))
  await screen.findByText(/^\$8\d,/)
})
