/*
 * Checks which picture `QueryView` shows for each state of a query, what it and `RetryUnread` say
 * during maintenance, and that a poll without news causes no render. The first two tests use
 * hand-made readings; the last runs a real `useQuery`, because it depends on which fields the
 * component reads.
 */
import { useQuery } from '@tanstack/react-query'
import { act, render, screen } from '@testing-library/react-native'
import { Profiler } from 'react'
import { ApiError } from '#/core/api/client'
import { queryClient } from '#/core/api/queryClient'
import { QueryView, RetryUnread, withData, type Reading } from './QueryView'
import { Text } from './text'

const good = { isError: false, errorUpdateCount: 0, isFetching: false, refetch: () => undefined }
const failed = { ...good, isError: true, errorUpdateCount: 1 }
/**
 * A retry of a failed first read: `isError` is false again, and the count alone still tells of the
 * failure.
 */
const again = { ...good, errorUpdateCount: 1, isFetching: true }

/**
 * Three uses of the view: it draws "None" itself, the caller's function does, or there is no
 * function for the data at all.
 */
const ways: Record<string, (query: Reading<string[]>) => React.ReactElement> = {
  'given apart': (query) => (
    <QueryView query={query} empty="None">
      {(rows) => <Text>{rows.join()}</Text>}
    </QueryView>
  ),
  'drawn with the rows': (query) => (
    <QueryView query={query}>{(rows) => <Text>{rows.join() || 'None'}</Text>}</QueryView>
  ),
  'in place of rows': (query) => <QueryView query={query} empty="None" />,
}

// The optional fourth column is for the way without children, and falls back to the third. After a
// failed read with `['BTC']` in hand, the first two ways keep showing BTC, while the last has no
// rows to draw and offers Retry.
test.each([
  ['while it is read', { ...good, data: undefined }, 'Loading…'],
  ['after a failure', { ...failed, data: undefined }, 'Retry'],
  ['while it is tried again', { ...again, data: undefined }, 'Retry'],
  ['after an empty answer', { ...good, data: [] }, 'None'],
  ['after an empty answer, when reads fail since', { ...failed, data: [] }, 'Retry'],
  ['with rows, when reads fail since', { ...failed, data: ['BTC'] }, 'BTC', 'Retry'],
  ['with rows that a filter leaves out', { ...good, data: ['BTC'] }, 'BTC', 'None'],
])('the view of a query %s', async (_when, query, shown, inPlaceOfRows = shown) => {
  for (const [way, view] of Object.entries(ways)) {
    const { unmount } = await render(view(query))
    const wanted = way === 'in place of rows' ? inPlaceOfRows : shown
    // Looks for all four words, by text or by label, so the comparison below also proves that the
    // other three are absent.
    const found = ['Loading…', 'Retry', 'None', 'BTC'].filter(
      (words) => screen.queryByText(words) ?? screen.queryByLabelText(words),
    )
    // The way is part of the compared value so that a failing test names it.
    expect([way, found]).toEqual([way, [wanted]])
    // `screen` must hold one view at a time, or the next round would find this one's words, too.
    await unmount()
  }
})

test('a service under maintenance says so, also while it is tried again', async () => {
  const views = (query: Reading<unknown>) => (
    <>
      <QueryView query={query} failedText="Check your connection" />
      <RetryUnread queries={[query]} text="Check your connection" />
    </>
  )
  const error = new ApiError('Maintained until 14:00 UTC', 503)
  const { rerender } = await render(views({ ...failed, data: undefined, error }))
  // The error is null during the retry, yet both components must go on giving its reason: hence
  // two matches.
  await rerender(views({ ...again, data: undefined, error: null }))
  expect(screen.getAllByText('Maintained until 14:00 UTC')).toHaveLength(2)
})

test('a poll that brings nothing new renders nothing, also where `withData` replaces the data', async () => {
  const onRender = jest.fn()
  function Coins() {
    const query = useQuery({ queryKey: ['coins'], queryFn: async () => ['btc'] }, queryClient)
    // A new array with each render, so the test can't pass through a stable reference here;
    // `Coins` itself must not render again.
    const coins = query.data?.map((coin) => coin.toUpperCase())
    return <QueryView query={withData(query, coins)}>{(rows) => <Text>{rows.join()}</Text>}</QueryView>
  }
  await render(
    <Profiler id="coins" onRender={onRender}>
      <Coins />
    </Profiler>,
  )
  await screen.findByText('BTC')
  // Drops the renders of the first load, so that what is counted comes from the refetch.
  onRender.mockClear()
  await act(() => queryClient.refetchQueries())
  expect(onRender).not.toHaveBeenCalled()
})
