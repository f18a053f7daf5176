/*
 * Runs the launch screens against a simulated exchange and checks both what the user sees and what
 * was sent. Each test opens its screens with `openScreen`, works them by their visible labels, and
 * reads the outcome from the screen, from a toast or from the exchange's records. Faults are set
 * by path: one told before the screen opens meets the first load, one told later meets the action
 * that follows.
 */
import { act, screen, waitFor } from '@testing-library/react-native'
import { router } from 'expo-router'
import { RefreshControl, type RefreshControlProps } from 'react-native'
import { queryClient } from '#/core/api/queryClient'
import { exchange, fill, findToast, openScreen, press, sentTo } from '#/core/testing/openScreen'
import { LaunchpadScreen } from './launchpad/LaunchpadScreen'
import { LaunchpoolScreen } from './launchpool/LaunchpoolScreen'
import { IeoSubscriptionsScreen } from './subscriptions/IeoSubscriptionsScreen'

// The first project's detail answer is held back while the second project is opened and filled in.
// If the late answer reached the open form, the 0.17 BNB worked out for 100 USDT would change.
test('prices of a project opened before never reach the one that is open', async () => {
  await openScreen({ launchpad: LaunchpadScreen })
  exchange.tell('fault', { path: '/uc/ieo/detail?id=501', held: true })
  await press('Subscribe: Lumen Grid')
  await press('Subscribe: Harbor Protocol')
  await press('BNB', 'radio')
  await fill('Amount (USDT)', '100')
  await screen.findByText(/^≈ 0\.17\d+ BNB$/)
  exchange.tell('let-go')
  // Half a second lets the late answer arrive. Checked at once, the old figure would still stand
  // whatever the answer did later.
  await act(() => new Promise((wake) => setTimeout(wake, 500)))
  expect(screen.getByText(/^≈ 0\.17\d+ BNB$/)).toBeVisible()
})

test('a subscription whose answer is lost is sent once, and shows', async () => {
  await openScreen({ launchpad: LaunchpadScreen })
  await press('Subscribe: Lumen Grid')
  await fill('Amount (USDT)', '1,000.50')
  exchange.tell('fault', { path: '/uc/ieo/submit-order', lose: 'answer' })
  await press('Subscribe')
  // The text `1,000.50` is read as 1000.5, and 1000.5 / 0.05 gives the 20,010 coins. The first
  // press only brings up this question; the second one sends.
  await screen.findByText('Spend 1000.5 USDT for ≈20,010 LMG at 0.05 USDT each?')
  await press('Subscribe')
  await screen.findByText(/may have gone through/)
  await screen.findByText('You have already subscribed to this project.')
  // Comparing the whole list also proves that no second order went out.
  expect(sentTo('/uc/ieo/submit-order')).toEqual([{ project_id: '501', amount: '1000.5', pay_coin: 'USDT' }])
})

// A new read may change a row's button but not its place: Harbor Protocol stays at index 1 until
// the pull, and then falls behind Tessera.
test('a sale that is over shows so once it is read, and leaves its place when the page is pulled down', async () => {
  await openScreen({ launchpad: LaunchpadScreen })
  const invitations = () =>
    screen
      .getAllByRole('button', { name: /^(Subscribe|Upcoming|View Results): / })
      .map((button) => button.props.accessibilityLabel as unknown)
  await screen.findByText('Harbor Protocol')
  const { now } = Date
  // Ten hours take the clock past the end of the sale. The countdown stops at zero, while the
  // button still says `Subscribe`, as the loaded list is the old one.
  Date.now = () => now() + 10 * 3_600_000
  await screen.findByText('Ends in 0m 0s')
  expect(invitations()[1]).toBe('Subscribe: Harbor Protocol')
  await act(() => queryClient.refetchQueries())
  await waitFor(() => expect(invitations()[1]).toBe('View Results: Harbor Protocol'))

  // React Native's stand-in keeps the last control that was drawn.
  const { latestRef } = RefreshControl as unknown as { latestRef: { props: RefreshControlProps } }
  await act(async () => latestRef.props.onRefresh?.())
  await waitFor(() =>
    expect(invitations().slice(1, 3)).toEqual(['Upcoming: Tessera', 'View Results: Harbor Protocol']),
  )
})

// The fault has to be used up by the first read, since the retry is expected to bring real orders.
test('a failed read of the subscriptions says so, and can be tried again', async () => {
  exchange.tell('fault', { path: '/uc/ieo/user-order', code: 500, message: 'Busy' })
  await openScreen({ 'ieo-subscriptions': IeoSubscriptionsScreen })
  await screen.findByText('Could not load your subscriptions.')
  await press('Retry')
  await screen.findByText('Distributed')
})

// The answer is held as well as lost, so the stake is still undecided when the other screen covers
// this one. The toast names the stake, `Stake 70 USDT`, and the dialog has to be gone on the way
// back.
test('a stake without an answer is found in the lists also while another screen lies above', async () => {
  await openScreen(
    { launchpool: LaunchpoolScreen, 'ieo-subscriptions': IeoSubscriptionsScreen },
    { at: '/launchpool' },
  )
  await press('Stake Now: Lumen Grid')
  await screen.findByText('Available: 12,230.55 USDT')
  await fill('Amount', '70')
  exchange.tell('fault', { path: '/uc/launchpool/stake', lose: 'answer', held: true })
  await press('Confirm stake')
  await act(async () => router.push('/ieo-subscriptions'))
  exchange.tell('let-go')
  await findToast('Stake 70 USDT: Staked successfully')
  await act(async () => router.back())
  await screen.findByText('Your stake: 70 USDT')
  expect(screen.queryByRole('button', { name: 'Confirm stake' })).toBeNull()
})

// With the pool list empty, the position alone must supply the row, which goes by its id, `#73`.
// The fault is set for nine answers so that repeated reads of the list don't bring the pool back
// midway.
test('coins in a pool that has left the list come back', async () => {
  exchange.tell('fault', { path: '/uc/launchpool/list', code: 0, data: [], times: 9 })
  await openScreen({ launchpool: LaunchpoolScreen })
  await press('My Pools', 'tab')
  await press('Unstake: #73')
  await findToast('Unstaked')
  expect(exchange.demo.ledger.at(-1)?.kind).toBe('LAUNCHPOOL_UNSTAKE')
})

// Two faults are needed here: the stake's answer is lost, and the positions that could prove it
// can't be read either. That leaves the app in doubt, and the user confirms again.
test('a stake whose answer was lost goes out again under its old number, and is booked once', async () => {
  await openScreen({ launchpool: LaunchpoolScreen })
  await press('Stake Now: Lumen Grid')
  await screen.findByText('Available: 12,230.55 USDT')
  // This is above the balance and is refused before anything is sent: the log below holds only the
  // two sends of 7000.
  await fill('Amount', '99999')
  await press('Confirm stake')
  await screen.findByText('Enter a valid amount')
  // More than half of the balance: when it is sent again, the rest is not enough.
  await fill('Amount', '7000')
  exchange.tell('fault', { path: '/uc/launchpool/stake', lose: 'answer' })
  exchange.tell('fault', { path: '/uc/launchpool/my-positions', code: 500, message: 'Busy' })
  await press('Confirm stake')
  await screen.findByText(/may have gone through/)
  await press('Confirm stake')
  await findToast('Staked successfully')
  const [first, second, ...others] = sentTo('/uc/launchpool/stake')
  // Checks two things at once: the second request equals the first, its request id included, and
  // there is no third.
  expect([second, others]).toEqual([first, []])
  await screen.findByText('Your stake: 7,000 USDT')

  // A failed poll takes nothing away.
  exchange.tell('fault', { path: '/uc/launchpool/my-positions', code: 500, message: 'Busy' })
  await press('My Pools', 'tab')
  await press('Unstake: Quill')
  await findToast('Unstaked')
  expect(screen.getByText('Quill')).toBeVisible()
})
