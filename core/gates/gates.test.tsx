/*
 * Runs the gates, the suspension notice and the section tabs inside small sets of routes, one set
 * per test. Each test opens its routes with `openScreen`, then presses, navigates or changes the
 * session store, and reads what is on screen. The longest one follows a typed amount while its
 * section is left, revisited and closed.
 */
import { act, screen, userEvent } from '@testing-library/react-native'
import { router } from 'expo-router'
import { TextInput } from 'react-native'
import { IconWallet } from '#/core/icons/icons'
import { useSession } from '#/core/session/session'
import { openScreen, press } from '#/core/testing/openScreen'
import { SectionFooter } from '#/core/ui/SectionFooter'
import { useSectionState } from '#/core/ui/sections'
import { Text } from '#/core/ui/text'
import { TradeNav } from '#/core/ui/TradeNav'
import { SignedOutGate } from './SignedOutGate'
import { SuspendedBanner, SuspendedSectionGate } from './suspended'

const guest = { signedIn: false }
/**
 * The text is how a test recognises which page is open.
 */
const page = (name: string) => () => <Text>{name}</Text>

test('a suspended customer sees what still works, and closed sections', async () => {
  const suspended = { suspended: true, suspendedAllows: ['SECURITY', 'REPAY'] }
  // Suspended but without a token: this is still a guest, so neither the banner nor the closed
  // section may show.
  useSession.setState({ token: null, user: suspended })
  await openScreen(
    {
      index: () => (
        <>
          <SuspendedBanner />
          <SuspendedSectionGate>
            <Text>Offers</Text>
          </SuspendedSectionGate>
        </>
      ),
      support: page('Help desk'),
    },
    guest,
  )
  expect(screen.getByText('Offers')).toBeOnTheScreen()
  expect(screen.queryByText('Contact Support')).toBeNull()

  await act(async () => useSession.setState({ token: 'token', user: { ...suspended, suspended: false } }))
  expect(screen.getByText('Offers')).toBeOnTheScreen()
  expect(screen.queryByText('Contact Support')).toBeNull()

  // Only `user` is given. The token from the step before has to remain, or the section would stay
  // open as it did at first.
  await act(async () => useSession.setState({ user: suspended }))
  expect(screen.queryByText('Offers')).toBeNull()
  // Repaying is named first although the account lists SECURITY first, so the order on screen
  // isn't the account's.
  expect(screen.getByText(/^Also allowed: repay margin and loans, security settings/)).toBeOnTheScreen()
  await press('Contact Support', 'link')
  expect(screen.getByText('Help desk')).toBeOnTheScreen()
})

test('the section tabs lead to every section but the open one', async () => {
  await openScreen(
    {
      index: () => <TradeNav active="coinm" />,
      futures: page('Contracts'),
    },
    guest,
  )
  // Coin-M is the open section, so this press must not bring up the contracts.
  await press('Coin-M', 'tab')
  expect(screen.queryByText('Contracts')).toBeNull()
  await press('USDT-M', 'tab')
  expect(screen.getByText('Contracts')).toBeOnTheScreen()
})

test('going round the sections leads back to those that are open', async () => {
  const section = (active: string) => () => <TradeNav active={active} />
  await openScreen(
    { index: page('Home'), margin: section('margin'), forex: section('forex'), options: section('options') },
    guest,
  )
  await act(async () => router.push('/margin'))
  for (const name of ['Forex', 'Margin', 'Options', 'Forex', 'Margin']) await press(name, 'tab')
  let steps = 0
  // Counts the steps back until none is left. If each of the five presses had added a step, there
  // would be six with the push to margin; one step means that the sections share a single place
  // above Home.
  for (; router.canGoBack(); steps++) await act(async () => router.back())
  expect(steps).toBe(1)
  expect(screen.getByText('Home')).toBeOnTheScreen()
})

test('a section that was left through the tabs is found as it was, late answers included; once closed it begins anew', async () => {
  // Stands for a reply that is still under way: submitting the field stores the callback here, and
  // the test runs it only after the section has been left.
  let answer = () => {}
  const Margin = () => {
    const [amount, setAmount] = useSectionState('margin', 'amount', '')
    return (
      <>
        <TradeNav active="margin" />
        <SectionFooter places={[{ label: 'Wallet', Icon: IconWallet, href: '/wallet' }]} />
        <TextInput
          aria-label="Amount"
          value={amount}
          onChangeText={setAmount}
          onSubmitEditing={() => (answer = () => setAmount('sent'))}
        />
      </>
    )
  }
  const amount = () => screen.getByLabelText('Amount').props.value
  const others = {
    trade: () => <TradeNav active="spot" />,
    options: () => <TradeNav active="options" />,
    wallet: () => <TradeNav />,
  }
  await openScreen({ index: page('Home'), margin: Margin, ...others }, guest)
  await act(async () => router.push('/trade'))
  await press('Margin', 'tab')
  await userEvent.type(screen.getByLabelText('Amount'), '0.5', { submitEditing: true })
  await press('Spot', 'tab')
  await press('Margin', 'tab')
  expect(amount()).toBe('0.5')
  await press('Spot', 'tab')
  // Spot is open now, yet the late write still has to reach the amount in Margin.
  await act(async () => answer())
  await press('Margin', 'tab')
  expect(amount()).toBe('sent')
  await press('Options', 'tab')
  await act(async () => router.back())
  expect(amount()).toBe('sent')
  // Two ways to close the section: its footer's link to the wallet, and a step back. Each round
  // types something first, so an empty field afterwards can only mean a new beginning.
  for (const close of [() => press('Wallet', 'tab'), () => act(async () => router.back())]) {
    await userEvent.type(screen.getByLabelText('Amount'), '2')
    await close()
    await press('Margin', 'tab')
    expect(amount()).toBe('')
  }
})

test('a signed-out screen leads to log-in', async () => {
  await openScreen(
    {
      // The route's key has to match the path that the gate pushes, `/(auth)/login`.
      index: () => <SignedOutGate title="Your wallet is waiting" headerTitle="Wallet" />,
      '(auth)/login': page('Welcome back'),
    },
    guest,
  )
  expect(screen.getByRole('heading', { name: 'Your wallet is waiting' })).toBeOnTheScreen()
  await press('Log In')
  expect(screen.getByText('Welcome back')).toBeOnTheScreen()
})
