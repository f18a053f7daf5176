import { act, fireEvent } from '@testing-library/react-native'
import { renderRouter, screen } from 'expo-router/testing-library'
import { Text } from 'react-native'
import { useSession } from '#/core/session/session'
import { TradeNav } from '#/core/ui/TradeNav'
import { SignedOutGate } from './SignedOutGate'
import { SuspendedBanner, SuspendedSectionGate } from './suspended'

const page = (name: string) => () => <Text>{name}</Text>

test('a suspended customer sees what still works, and closed sections', async () => {
  const suspended = { suspended: true, suspendedAllows: ['SECURITY', 'REPAY'] }
  useSession.setState({ token: null, user: suspended })
  await renderRouter({
    index: () => (
      <>
        <SuspendedBanner />
        <SuspendedSectionGate>
          <Text>Offers</Text>
        </SuspendedSectionGate>
      </>
    ),
    support: page('Help desk'),
  })
  expect(screen.getByText('Offers')).toBeOnTheScreen()
  expect(screen.queryByRole('alert')).toBeNull()

  await act(async () => useSession.setState({ token: 'token' }))
  expect(screen.queryByText('Offers')).toBeNull()
  expect(screen.getByText(/^Also allowed: repay margin and loans, security settings/)).toBeOnTheScreen()
  await fireEvent.press(screen.getByRole('link', { name: 'Contact Support' }))
  expect(screen.getByText('Help desk')).toBeOnTheScreen()
})

test('the section tabs lead to every section but the open one', async () => {
  await renderRouter({
    index: () => <TradeNav active="coinm" />,
    futures: page('Contracts'),
  })
  await fireEvent.press(screen.getByRole('tab', { name: 'Coin-M' }))
  expect(screen.queryByText('Contracts')).toBeNull()
  await fireEvent.press(screen.getByRole('tab', { name: 'USDT-M' }))
  expect(screen.getByText('Contracts')).toBeOnTheScreen()
})

test('a signed-out screen leads to log-in', async () => {
  await renderRouter({
    index: () => <SignedOutGate title="Your wallet is waiting" headerTitle="Wallet" />,
    '(auth)/login': page('Welcome back'),
  })
  expect(screen.getByRole('heading', { name: 'Your wallet is waiting' })).toBeOnTheScreen()
  await fireEvent.press(screen.getByRole('button', { name: 'Log In' }))
  expect(screen.getByText('Welcome back')).toBeOnTheScreen()
})
