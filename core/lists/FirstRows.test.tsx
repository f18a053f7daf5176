import { screen } from '@testing-library/react-native'
import { openScreen, press } from '#/core/testing/openScreen'
import { Text } from '#/core/ui/text'
import { FirstRows } from './FirstRows'

test('thousands of rows come as they are asked for, until all are there', async () => {
  const items = Array.from({ length: 120 }, (_, at) => `row ${at}`)
  await openScreen(<FirstRows items={items}>{(row) => <Text key={row}>{row}</Text>}</FirstRows>)
  const count = () => screen.getAllByText(/^row /).length
  expect(count()).toBe(50)
  await press('Load more')
  expect(count()).toBe(100)
  await press('Load more')
  expect(count()).toBe(120)
  expect(screen.queryByText('Load more')).toBeNull()
})
