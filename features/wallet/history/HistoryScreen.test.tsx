/*
 * Drives the real history screen against a simulated exchange and checks both what is shown and
 * which requests were sent. Faults are set per path to reach the fallback, the error state and a
 * refused export. The sharing and file-writing modules are replaced by mocks that record their
 * calls in two arrays, which are shared by the tests and not emptied between them.
 */
import { screen, waitFor } from '@testing-library/react-native'
import { exchange, fill, findToast, openScreen, press } from '#/core/testing/openScreen'
import { WalletHistoryScreen } from './HistoryScreen'

/**
 * The `mock` prefix matters: Jest lifts `jest.mock` above the other code and lets its factory
 * refer to outer variables only if they are named so.
 */
const mockShared: unknown[] = []
jest.mock('expo-sharing', () => ({
  isAvailableAsync: async () => true,
  shareAsync: async (uri: string, options: object) => mockShared.push([uri, options]),
}))
const mockWritten: unknown[] = []
jest.mock('#/core/platform/cacheFolder', () => ({
  ...jest.requireActual<object>('#/core/platform/cacheFolder'),
  saveToCache: async (name: string, content: string) => {
    mockWritten.push(content)
    return `file:///${name}`
  },
}))

const open = () => openScreen({ 'wallet/history': WalletHistoryScreen })
const asked = (path: string) =>
  exchange.requests.filter(({ url }) => url.startsWith(path)).map(({ url }) => url)

test('where the unified history fails, the wallet log stands in, and can be narrowed', async () => {
  exchange.tell('fault', { path: '/uc/wallet-history/unified', code: 500, message: 'Busy' })
  await open()
  await screen.findByText('Deposits & Withdrawals')
  await screen.findByText('Funding → Spot')
  expect(screen.queryByText('Credited')).toBeNull()

  // Typed with a leading space and in lower case, the coin still has to arrive as BTC.
  await fill('Coin', ' btc')
  await screen.findByText(/^\d+ results$/)
  expect(asked('/uc/wallet-history/unified').at(-1)).toContain('coin=BTC')
  await press('Spot', 'radio')
  // A type group rules out the unified history, so the search is asked instead. The pattern also
  // shows that unset fields are left out of the address.
  await waitFor(() =>
    expect(asked('/uc/wallet-log/search').at(-1)).toMatch(/pageSize=50&coin=BTC&typeGroup=spot$/),
  )
})

test('a history that cannot be loaded is not an empty one', async () => {
  // Both sources must fail: with the unified history alone down, the wallet log would fill the
  // list.
  for (const path of ['/uc/wallet-history/unified', '/uc/wallet-log/page'])
    exchange.tell('fault', { path, code: 500, message: 'Busy' })
  await open()
  await screen.findByText('Could not load. Please try again.')
  expect(screen.queryByText('No transactions yet')).toBeNull()
  await press('Retry')
  await screen.findByText('Funding → Spot')
})

test('a statement is shared, a refusal is not', async () => {
  await open()
  exchange.tell('fault', { path: '/uc/statement/export', code: 4031, message: 'Suspended' })
  await press('Export CSV')
  await findToast('Export failed. Please try again.')
  // This holds only while no export has succeeded before it, since both arrays keep what they
  // recorded.
  expect([mockWritten, mockShared]).toEqual([[], []])

  // A search up to today is sent without an end, since the exchange may have another day by now.
  await press('Detailed search')
  await press('Last 7 days')
  await press('Search')
  // The `$` right after the date proves that no `dateTo` follows.
  await waitFor(() => expect(asked('/uc/wallet-log/search').at(-1)).toMatch(/dateFrom=[\d-]+$/))
  await press('Export CSV')
  await waitFor(() => expect(mockShared).toHaveLength(1))
  expect(asked('/uc/statement').at(-1)).toMatch(/\?dateFrom=[\d-]+$/)
  expect(mockShared[0]).toMatchObject(['file:///statement.csv', { mimeType: 'text/csv' }])
  expect(mockWritten[0]).toContain('Transfer,funding,USDT,-250')
  const { headers } = exchange.requests.find(({ url }) => url.startsWith('/uc/statement'))!
  expect(Object.keys(headers)).not.toContain('x-app-version')
})
