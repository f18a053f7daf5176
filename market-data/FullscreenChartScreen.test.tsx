import { fireEvent, screen, waitFor } from '@testing-library/react-native'
import { Link } from 'expo-router'
import { lockAsync } from 'expo-screen-orientation'
import { exchange, openScreen } from '#/core/testing/openScreen'
import { FullscreenChartScreen } from './FullscreenChartScreen'

jest.mock('expo-screen-orientation', () => ({
  OrientationLock: { PORTRAIT_UP: 'upright', LANDSCAPE: 'lying' },
  lockAsync: jest.fn(() => Promise.reject(new Error('this device does not turn'))),
}))
const turned = () => jest.mocked(lockAsync).mock.lastCall?.[0]

test('the chart opens in landscape with the pair’s price above it, and closing returns to portrait', async () => {
  const row = { pair: 'BTC/USDT', close: 64250.5, chg: -0.4 }
  exchange.tell('fault', {
    path: '/market/data/quotations/home',
    status: 200,
    body: JSON.stringify({ code: 0, data: [row] }),
  })
  await openScreen({
    index: () => <Link href="/chart/BTC%2FUSDT">Open</Link>,
    'chart/[symbol]': FullscreenChartScreen,
  })
  await fireEvent.press(screen.getByText('Open'))
  expect(await screen.findByText('64,250.50')).toBeOnTheScreen()
  expect(screen.getByText('-0.40%')).toBeOnTheScreen()
  expect(screen.getByRole('heading', { name: 'BTC/USDT' })).toBeOnTheScreen()
  expect(turned()).toBe('lying')

  await fireEvent.press(screen.getByRole('button', { name: 'Close' }))
  await waitFor(() => expect(turned()).toBe('upright'))
  expect(screen).toHavePathname('/')
})
