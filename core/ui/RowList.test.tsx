/*
 * Runs `RowList` under fake timers, moving it with scroll events and reading the drawn rows back
 * from the screen. The first test follows the drawn rows through scrolling, rest, a new choice and
 * a shrinking list. The second calls the `Sight` that each row gets from context, and the third
 * swaps two rows in the middle of a press and while a screen reader is on. Work that the list puts
 * off happens only when a test advances the clock, so each check depends on the time passed before
 * it.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { useContext } from 'react'
import { AccessibilityInfo, RefreshControl, Text } from 'react-native'
import { PressBox } from '#/core/platform/Box'
import { isFlying } from './fling'
import { RowList } from './RowList'
import { SightContext, type Sight } from './sight'

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

test('draws the rows in sight wherever the list is, and those around them while it rests', async () => {
  const list = (count: number, choice = 'row') => (
    <RowList
      rows={Array.from({ length: count }, (_, at) => `${choice} ${at}`)}
      choice={choice}
      rowHeight={60}
      renderRow={(row) => <Text>{row}</Text>}
      refreshControl={<RefreshControl refreshing={false} />}
      empty={<Text>nothing</Text>}
    />
  )
  const { rerender, unmount } = await render(list(1000))
  // Gives the numbers of the drawn rows in tree order: 'row 12' becomes 12. Comparing the whole
  // array therefore checks order and gaps, not just presence.
  const shown = (choice = 'row') =>
    screen
      .queryAllByText(new RegExp(`^${choice}`))
      .map((row) => Number(String(row.props.children).split(' ')[1]))
  const scrollTo = (y: number) =>
    fireEvent.scroll(screen.root!, { nativeEvent: { contentOffset: { x: 0, y } } })
  // Lets 5000 ms pass in 100 steps of 50 ms. Each step has its own `act`, so React renders what
  // one timer changed before the next ones run.
  const rest = async () => {
    for (let step = 0; step < 100; step++) await act(() => jest.advanceTimersByTime(50))
  }
  // Consecutive row numbers: `from(450, 100)` is 450 to 549.
  const from = (first: number, count: number) => Array.from({ length: count }, (_, at) => first + at)
  // How many rows are drawn at first is left open. They must start at 0 without a gap and stay
  // below 40 of the 1000.
  expect(shown()).toEqual(from(0, shown().length))
  expect(shown().length).toBeLessThan(40)

  // With rows 60 high, the last jump to 30,000 puts row 500 at the top. Rows 500 to 509 must be
  // there at once, while the fling still counts as going on.
  for (const y of [500, 1000, 1500, 30_000]) await scrollTo(y)
  expect(isFlying()).toBe(true)
  expect(shown()).toEqual(expect.arrayContaining(from(500, 10)))
  await rest()
  expect(isFlying()).toBe(false)
  // In their order, for whoever hears them or tabs through them, and without those left far behind.
  expect(shown()).toEqual(from(shown()[0]!, shown().length))
  // At rest the drawn rows reach well past the screen, at least 50 before row 500 and 49 after it.
  expect(shown()).toEqual(expect.arrayContaining(from(450, 100)))

  // Other rows show at once, from the top, and none of those before comes back when the list is moved on.
  await rerender(list(1000, 'coin'))
  expect(shown('coin')).toEqual(expect.arrayContaining(from(0, 10)))
  // 31,200 / 60 = 520, so this goes on from the old offset although the new choice was just drawn
  // from its top.
  await scrollTo(31_200)
  expect(shown('coin')).toEqual(expect.arrayContaining(from(520, 10)))

  // Beyond the end, as when a search leaves fewer rows than the list had been scrolled past.
  await rerender(list(12, 'found'))
  // The offset still points at row 520, far past these twelve, and yet all of them must be drawn.
  expect(shown('found')).toEqual(from(0, 12))
  await rerender(list(0, 'none'))
  expect(screen.getByText('nothing')).toBeOnTheScreen()
  // The last timers end a moment after the last user.
  await unmount()
  await rest()
})

test('what changes in a row out of sight waits until it comes into sight', async () => {
  // Holds the `Sight` of every row by name. A row that renders again keeps its place in the map,
  // so the last key is the row that was drawn last for the first time.
  const sights = new Map<string, Sight>()
  function Row({ name }: { name: string }) {
    sights.set(name, useContext(SightContext)!)
    return <Text>{name}</Text>
  }
  await render(
    <RowList
      rows={Array.from({ length: 300 }, (_, at) => `row ${at}`)}
      choice="all"
      rowHeight={60}
      renderRow={(row) => <Row name={row} />}
      refreshControl={<RefreshControl refreshing={false} />}
      empty={null}
    />,
  )
  // This row is mounted but lies below the visible part, which is what makes its callback wait.
  const last = [...sights.keys()].at(-1)!
  const [seen, unseen, left] = [jest.fn(), jest.fn(), jest.fn()]
  sights.get('row 0')!.whenSeen(seen)
  sights.get(last)!.whenSeen(unseen)
  // Two callbacks wait on the same row and one is taken back, which shows that `forget` drops only
  // the one it is given.
  sights.get(last)!.whenSeen(left)
  sights.get(last)!.forget(left)
  await act(() => jest.advanceTimersByTime(100))
  expect(seen).toHaveBeenCalledTimes(1)
  expect(unseen).not.toHaveBeenCalled()

  // 780 / 60 = 13 rows further down, enough to bring the last drawn row into sight.
  await fireEvent.scroll(screen.root!, { nativeEvent: { contentOffset: { x: 0, y: 780 } } })
  await act(() => jest.advanceTimersByTime(1000))
  expect(unseen).toHaveBeenCalledTimes(1)
  expect(left).not.toHaveBeenCalled()
})

test('the row that was touched or heard counts, also when live prices move another one to its place', async () => {
  const pressed = jest.fn()
  const list = (...rows: string[]) => (
    <RowList
      rows={rows}
      choice="all"
      rowHeight={60}
      renderRow={(row) => (
        <PressBox aria-label={row} onPress={() => pressed(row)} style={{}}>
          <Text>{row}</Text>
        </PressBox>
      )}
      refreshControl={<RefreshControl refreshing={false} />}
      empty={null}
    />
  )
  const names = () => screen.getAllByRole('button').map((button) => String(button.props.accessibilityLabel))
  const { rerender, unmount } = await render(list('BTC', 'ETH'))
  // Rows are keyed by their position, so this same element shows BTC now and ETH after the swap.
  const first = screen.getAllByRole('button')[0]!
  await fireEvent(first, 'pressIn')
  await rerender(list('ETH', 'BTC'))
  await act(() => jest.advanceTimersByTime(1000))
  expect(names()).toEqual(['ETH', 'BTC'])
  // The first press ends the touch that began on BTC and counts for BTC, though ETH stands there
  // by now. The second has no touch before it and goes to the row shown, ETH.
  await fireEvent.press(first)
  await fireEvent.press(first)
  expect(pressed.mock.calls).toEqual([['BTC'], ['ETH']])
  await unmount()

  // The answer comes as a promise, so time has to pass before the list knows that a screen reader
  // is on.
  jest.spyOn(AccessibilityInfo, 'isScreenReaderEnabled').mockResolvedValue(true)
  await render(list('BTC', 'ETH'))
  await act(() => jest.advanceTimersByTime(1000))
  await screen.rerender(list('ETH', 'BTC'))
  await act(() => jest.advanceTimersByTime(1000))
  // Both orders hold the same two rows, so the order that was heard first stays.
  expect(names()).toEqual(['BTC', 'ETH'])
  // A third row makes it another set of rows, and then the new order is taken over as it comes.
  await screen.rerender(list('SOL', 'ETH', 'BTC'))
  expect(names()).toEqual(['SOL', 'ETH', 'BTC'])
})
