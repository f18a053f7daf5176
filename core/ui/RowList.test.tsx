import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { useContext } from 'react'
import { RefreshControl, Text } from 'react-native'
import { isFlying } from './fling'
import { RowList } from './RowList'
import { SightContext, type Sight } from './sight'

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

test('draws the rows in sight wherever the list is, and hands them over in their order once it rests', async () => {
  const list = (count: number) => (
    <RowList
      rows={Array.from({ length: count }, (_, at) => `row ${at}`)}
      rowHeight={60}
      renderRow={(row) => <Text>{row}</Text>}
      refreshControl={<RefreshControl refreshing={false} />}
      empty={<Text>nothing</Text>}
    />
  )
  const { rerender } = await render(list(300))
  const shown = () => screen.queryAllByText(/^row/).map((row) => Number(String(row.props.children).slice(4)))
  const scrollTo = (y: number) =>
    fireEvent.scroll(screen.root!, { nativeEvent: { contentOffset: { x: 0, y } } })
  const inSight = (first: number, count = 10) => Array.from({ length: count }, (_, at) => first + at)
  expect(shown()).toEqual(expect.arrayContaining(inSight(0)))
  expect(shown().length).toBeLessThan(40)

  for (const y of [500, 1000, 1500, 6000]) await scrollTo(y)
  expect(isFlying()).toBe(true)
  expect(shown()).toEqual(expect.arrayContaining(inSight(100)))
  await act(() => jest.advanceTimersByTime(1000))
  expect(isFlying()).toBe(false)
  expect(shown()).toEqual(inSight(shown()[0]!, shown().length))

  // Beyond the end, as when a search leaves fewer rows than the list had been scrolled past.
  await scrollTo(17_990)
  await rerender(list(12))
  expect(shown().toSorted((one, other) => one - other)).toEqual(inSight(0, 12))
  await rerender(list(0))
  expect(screen.getByText('nothing')).toBeOnTheScreen()
})

test('what changes in a row out of sight waits until it comes into sight', async () => {
  const sights = new Map<string, Sight>()
  function Row({ name }: { name: string }) {
    sights.set(name, useContext(SightContext)!)
    return <Text>{name}</Text>
  }
  await render(
    <RowList
      rows={Array.from({ length: 300 }, (_, at) => `row ${at}`)}
      rowHeight={60}
      renderRow={(row) => <Row name={row} />}
      refreshControl={<RefreshControl refreshing={false} />}
      empty={null}
    />,
  )
  const last = [...sights.keys()].at(-1)!
  const [seen, unseen, left] = [jest.fn(), jest.fn(), jest.fn()]
  sights.get('row 0')!.whenSeen(seen)
  sights.get(last)!.whenSeen(unseen)
  sights.get(last)!.whenSeen(left)
  sights.get(last)!.forget(left)
  expect(seen).toHaveBeenCalledTimes(1)
  expect(unseen).not.toHaveBeenCalled()

  await fireEvent.scroll(screen.root!, { nativeEvent: { contentOffset: { x: 0, y: 780 } } })
  await act(() => jest.advanceTimersByTime(1000))
  expect(unseen).toHaveBeenCalledTimes(1)
  expect(left).not.toHaveBeenCalled()
})
