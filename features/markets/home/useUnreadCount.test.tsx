/*
 * Checks through the requests recorded by exchange that the balance is read again only after a
 * rise of the unread count.
 */
import { act, screen, waitFor } from '@testing-library/react-native'
import { queryClient } from '#/core/api/queryClient'
import { exchange, openScreen } from '#/core/testing/openScreen'
import { Text } from '#/core/ui/text'
import { useSpotBalance } from '#/features/spot/form/orderQueries'
import { useRefreshOnNews, useUnreadCount } from './useUnreadCount'

function Balance() {
  useRefreshOnNews()
  useSpotBalance('USDT', true)
  return <Text>{useUnreadCount()}</Text>
}

test('what trading changes is read again when the number on the bell rises, and only then', async () => {
  const asked = (path: string) => exchange.requests.filter(({ url }) => url.startsWith(path)).length
  await openScreen(<Balance />)
  await screen.findByText('3')
  await waitFor(() => expect(queryClient.isFetching()).toBe(0))
  const readings = []
  // The count starts at 3. The same 3 and the fall to 0 add no reading; 5 does, and so does 1,
  // because it is compared with the 0 just before it.
  for (const count of [3, 5, 0, 1]) {
    exchange.tell('unread', { count })
    await act(() => queryClient.invalidateQueries({ queryKey: ['notifications', 'unread-count'] }))
    await screen.findByText(String(count))
    // Without this wait a balance request still to come could be missed.
    await waitFor(() => expect(queryClient.isFetching()).toBe(0))
    readings.push(asked('/tx/spot/balance'))
  }
  expect(readings).toEqual([1, 2, 2, 3])
})
