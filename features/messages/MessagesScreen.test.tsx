/*
 * The inbox is driven through its real screen against a simulated exchange whose answers can be
 * held back. Each test holds a request, acts while it is pending, then lets it go and checks that
 * the late answer hasn't undone what the user did in between.
 */
import { InfiniteQueryObserver } from '@tanstack/react-query'
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native'
import { queryClient } from '#/core/api/queryClient'
import { exchange, openScreen, press, sentTo, takeTime } from '#/core/testing/openScreen'
import { inboxQuery } from './messageQueries'
import { MessagesScreen } from './MessagesScreen'

/**
 * Returns once the question is confirmed, without waiting for the exchange, so that a second
 * deletion can start while the first is pending.
 */
async function remove(title: string) {
  await takeTime()
  await fireEvent(await screen.findByRole('button', { name: new RegExp(title) }), 'longPress')
  await press('Delete')
}
/**
 * Reads the three known titles in the order they are shown, so comparing the result also checks
 * their places.
 */
const titles = () =>
  screen
    .queryAllByText(/^(Your account statement|A card for you|Was this you\?)$/)
    .map(({ props }) => (props as { children: string }).children)

test('of two messages deleted at once, only the one that the exchange keeps comes back, in its place', async () => {
  await openScreen({ messages: MessagesScreen })
  // Opening this message marks it as read. Of the three unread messages one is thus read and one
  // deleted, which leaves the single unread one expected at the end.
  await press(/Your account statement/)
  await fireEvent.press((await screen.findAllByRole('button', { name: 'Close' }))[0]!)
  // The refusal meets the first deletion, 'A card for you'. Being held, it arrives only after the
  // second has been asked for.
  exchange.tell('fault', { path: '/uc/message/delete', held: true, code: 500, message: 'Try later' })
  await remove('A card for you')
  await waitFor(() => expect(titles()).toEqual(['Your account statement', 'Was this you?']))
  await remove('Was this you')
  await waitFor(() => expect(titles()).toEqual(['Your account statement']))
  exchange.tell('let-go')
  await screen.findByText('Try later')
  await press('OK')
  await waitFor(() => expect(titles()).toEqual(['Your account statement', 'A card for you']))
  // What was read before stays read.
  expect(screen.getAllByLabelText('Unread')).toHaveLength(1)
})

test('a message that is read while the next page loads stays read', async () => {
  await openScreen({ messages: MessagesScreen })
  await waitFor(() => expect(screen.getAllByLabelText('Unread')).toHaveLength(3))
  exchange.tell('fault', { path: '/uc/message/list', held: true })
  // Fetches the next page through the shared cache, without having to scroll the list.
  const nextPage = new InfiniteQueryObserver(queryClient, inboxQuery).fetchNextPage()
  // The second request must be on its way before the message is read; otherwise its answer
  // wouldn't be older than the reading.
  await waitFor(() => expect(sentTo('/uc/message/list')).toHaveLength(2))
  await press(/Was this you/)
  exchange.tell('let-go')
  await act(() => nextPage)
  const messages = queryClient.getQueryData(inboxQuery.queryKey)?.pages.flat() ?? []
  // Two full pages of 50 show that the second page did arrive. Three messages were unread and one
  // was read, so two remain.
  expect(messages).toHaveLength(100)
  expect(messages.filter(({ isRead }) => !isRead)).toHaveLength(2)
})
