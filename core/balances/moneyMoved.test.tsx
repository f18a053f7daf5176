/*
 * Counts how often each query runs to show which ones a change of money reads again. A mounted
 * screen holds an order list and a balance, while two prefetched queries have no screen. They all
 * live in the app's `queryClient`, because the subscription in `moneyMoved` listens to that cache
 * only.
 */
import { useQuery } from '@tanstack/react-query'
import { act, screen } from '@testing-library/react-native'
import { queryClient } from '#/core/api/queryClient'
import { openScreen } from '#/core/testing/openScreen'
import { Text } from '#/core/ui/text'
import { moneyMoved } from './moneyMoved'

let filled = 0
const reads = { orders: 0, balance: 0, hidden: 0, list: 0 }

function Trading() {
  const orders = useQuery({
    queryKey: ['orders-here'],
    // `follows` turns the list into text, and a text that differs from the last one starts a
    // round.
    queryFn: () => (reads.orders++, [{ filled }]),
    meta: { money: true, follows: JSON.stringify },
  })
  const balance = useQuery({
    queryKey: ['balance-here'],
    queryFn: () => (reads.balance++, 100 - filled),
    meta: { money: 'balance' },
  })
  return <Text>{`${orders.data?.[0]?.filled} filled, ${balance.data} left`}</Text>
}

test('when an order is filled, the balances are read again; a list out of sight waits until a screen shows it', async () => {
  await queryClient.prefetchQuery({
    queryKey: ['hidden-balance'],
    queryFn: () => ++reads.hidden,
    meta: { money: 'balance' },
  })
  await queryClient.prefetchQuery({
    queryKey: ['hidden-list'],
    queryFn: () => ++reads.list,
    meta: { money: true },
  })
  await openScreen(<Trading />)
  await screen.findByText('0 filled, 100 left')

  filled = 10
  await act(() => queryClient.refetchQueries({ queryKey: ['orders-here'] }))
  await screen.findByText('10 filled, 90 left')
  // Orders: first read, the refetch above, and the round which that refetch set off. Both balances
  // were read once and then again in that round; the hidden list was only marked as outdated.
  expect(reads).toEqual({ orders: 3, balance: 2, hidden: 2, list: 1 })
  expect(queryClient.getQueryState(['hidden-list'])?.isInvalidated).toBe(true)

  // `moneyMoved` reads both at once, so the filled order starts no second round.
  filled = 20
  await act(() => moneyMoved(queryClient))
  await screen.findByText('20 filled, 80 left')
  // A press shows its result like this. Its own `refresh` reads again, so this starts no round either.
  await act(() => queryClient.setQueryData(['orders-here'], [{ filled: 30 }]))
  await screen.findByText('30 filled, 80 left')
  // One more read each for the orders and both balances, all from the direct `moneyMoved` call.
  expect(reads).toEqual({ orders: 4, balance: 3, hidden: 3, list: 1 })
})
