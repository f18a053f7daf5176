/*
 * Runs `PagedList` and `useLongList` together on a query that serves whole numbers in four pages
 * of 20, so 0 to 79. Each test picks through `wanted` which numbers become rows. `asked` records
 * the page numbers in the order they were requested, and `broken` makes requests fail; both are
 * shared by the tests and reset before each.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native'
import { RefreshControl, type RefreshControlProps } from 'react-native'
import { findToast, openScreen, press } from '#/core/testing/openScreen'
import { Text } from '#/core/ui/text'
import { PagedList } from './PagedList'
import { useLongList } from './useLongList'

const PAGE = 20
const asked: number[] = []
let broken = false

function Numbers({ wanted }: { wanted: (value: number) => boolean }) {
  const query = useLongList({
    refetchInterval: 30_000,
    queryKey: ['numbers'],
    queryFn: ({ pageParam }) => {
      // Noted before the failure, so a refused request counts as asked, too.
      asked.push(pageParam)
      if (broken) return Promise.reject(new Error('no line'))
      return Promise.resolve(Array.from({ length: PAGE }, (_, at) => pageParam * PAGE + at))
    },
    initialPageParam: 0,
    getNextPageParam: (_last, pages) => (pages.length < 4 ? pages.length : undefined),
  })
  return (
    <PagedList
      query={query}
      items={query.data?.pages.flat().filter(wanted)}
      keyOf={String}
      rowHeight={64}
      renderItem={(value) => <Text>{`row ${value}`}</Text>}
      empty="Nothing here"
    />
  )
}
const open = (wanted: (value: number) => boolean) => openScreen(<Numbers wanted={wanted} />)

beforeEach(() => {
  asked.length = 0
  broken = false
})

test('reads on until something matches, and says that there is nothing only after the last page', async () => {
  // 65 stands on page 3 (60 to 79), so three pages without a single row must be read past first.
  await open((value) => value === 65)
  await screen.findByText('row 65')
  expect(asked).toEqual([0, 1, 2, 3])
  expect(screen.queryByText('Nothing here')).toBeNull()
  await screen.unmount()

  await open(() => false)
  await screen.findByText('Nothing here')
})

test('reads on until there is another row, though its end is reported only once', async () => {
  // Page 0 gives 20 rows, page 1 ten more, page 2 none. The row count stays at 30 there, and the
  // one `endReached` must still carry on to page 3.
  await open((value) => value < 30 || value > 70)
  await fireEvent(await screen.findByText('row 25'), 'endReached')
  await waitFor(() => expect(asked).toEqual([0, 1, 2, 3]))
})

test('a list that cannot be read says so, and reads when asked again', async () => {
  broken = true
  await open(() => true)
  await screen.findByText('Could not load. Please try again.')
  expect(screen.queryByText('Nothing here')).toBeNull()
  broken = false
  await press('Retry')
  await screen.findByText('row 0')
})

test('a pull that fails is told, and a retry begins with the first page', async () => {
  await open(() => true)
  await screen.findByText('row 0')
  broken = true
  // A test has no finger to pull with, but React Native's stand-in keeps the last control that was drawn.
  const { latestRef } = RefreshControl as unknown as { latestRef: { props: RefreshControlProps } }
  await act(async () => latestRef.props.onRefresh?.())
  await findToast('Could not load. Please try again.')
  expect(screen.getByText('row 0')).toBeOnTheScreen()
  broken = false
  // Emptied so that `asked[0]` is the first page the retry requests, not one from before.
  asked.length = 0
  await press('Retry')
  await waitFor(() => expect(asked[0]).toBe(0))
})

test('the further down somebody has read, the longer until all pages are read again', async () => {
  jest.useFakeTimers()
  await open(() => true)
  await screen.findByText('row 25')
  const polls = async (milliseconds: number) => {
    asked.length = 0
    await act(() => jest.advanceTimersByTimeAsync(milliseconds))
    return [...asked]
  }
  // Row 25 is on page 1, so two pages are loaded and the 30 seconds double: nothing by 55, both
  // pages by 65.
  expect(await polls(55_000)).toEqual([])
  expect(await polls(10_000)).toEqual([0, 1])
})
