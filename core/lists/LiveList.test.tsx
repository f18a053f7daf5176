import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { AccessibilityInfo, RefreshControl } from 'react-native'
import { Text } from '#/core/ui/text'
import { LiveList } from './LiveList'

beforeEach(() => jest.useFakeTimers())

const list = (rows: string[], choice = 'hot') => (
  <LiveList
    rows={rows}
    choice={choice}
    rowHeight={60}
    renderRow={(row, place) => <Text>{`${place} ${row}`}</Text>}
    refreshControl={<RefreshControl refreshing={false} />}
    empty={<Text>nothing</Text>}
  />
)
const order = () =>
  screen
    .getAllByText(/^\d /)
    .map((row) => String(row.props.children))
    .sort()
    .map((row) => row.slice(2))
const pass = (milliseconds: number) => act(() => jest.advanceTimersByTime(milliseconds))

test('live prices change the order now and then, and never when a finger is near it', async () => {
  const { rerender } = await render(list(['BTC', 'ETH']))
  await rerender(list(['ETH', 'BTC']))
  await pass(1900)
  expect(order()).toEqual(['BTC', 'ETH'])
  await pass(200)
  expect(order()).toEqual(['ETH', 'BTC'])

  await fireEvent(screen.getByText(/ETH/), 'touchStart')
  await rerender(list(['BTC', 'ETH']))
  await pass(5700)
  expect(order()).toEqual(['ETH', 'BTC'])
  // A double tap's second tap still means the same row.
  await fireEvent(screen.getByText(/ETH/), 'touchEnd')
  await pass(250)
  expect(order()).toEqual(['ETH', 'BTC'])
  await pass(2000)
  expect(order()).toEqual(['BTC', 'ETH'])

  // What was chosen, or taken out, shows at once.
  await fireEvent(screen.getByText(/ETH/), 'touchStart')
  await rerender(list(['ETH']))
  expect(order()).toEqual(['ETH'])
  await rerender(list(['SOL', 'ETH'], 'gainers'))
  expect(order()).toEqual(['SOL', 'ETH'])
  await rerender(list([]))
  expect(screen.getByText('nothing')).toBeOnTheScreen()
})

test('the order stays while the phone reads it aloud', async () => {
  jest.spyOn(AccessibilityInfo, 'isScreenReaderEnabled').mockResolvedValue(true)
  const { rerender } = await render(list(['BTC', 'ETH']))
  await rerender(list(['ETH', 'BTC']))
  await pass(5000)
  expect(order()).toEqual(['BTC', 'ETH'])
})
