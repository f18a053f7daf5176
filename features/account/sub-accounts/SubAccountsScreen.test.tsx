/*
 * Drives the sub-accounts screen as a user would, against a simulated exchange that records
 * requests and can be told to fail, hold or lose an answer. Most cases are about timing: answers
 * that never arrive, arrive late, or arrive after the user has moved on. Checks look both at what
 * the screen says and at what the exchange holds, since a lost answer makes the two differ.
 */
import { act, screen, waitFor } from '@testing-library/react-native'
import { apiPost } from '#/core/api/client'
import { queryClient } from '#/core/api/queryClient'
import { useSession } from '#/core/session/session'
import { exchange, fill, findToast, openScreen, press, sentTo } from '#/core/testing/openScreen'
import { SubAccountsScreen } from './SubAccountsScreen'

/**
 * Opens the screen and creates a sub-account through its dialog. It waits for the success message
 * and then for the name in the list, so a test can press the card's buttons straight away.
 */
async function openWithSub(label = 'Grid bot') {
  const { unmount } = await openScreen({ 'sub-accounts': SubAccountsScreen })
  await press('Create sub-account')
  await fill('Label (optional)', `${label} `)
  await press('Create sub-account')
  await screen.findByText('Sub-account created')
  await screen.findByText(label)
  // The account just created is the last of the exchange's people, so this must be read before
  // anybody else is added.
  return { sub: exchange.people.all.at(-1)!, unmount }
}

test('a transfer keeps its number until it has succeeded, so that its money moves once', async () => {
  const { sub, unmount } = await openWithSub()
  const has = () => sub.balances.spot.get('USDT')?.available.toNumber()
  // The request numbers in the order they were sent, refused and unanswered attempts included.
  const ids = () => sentTo('/uc/sub/transfer').map(({ reqId }) => reqId)
  await press('Transfer: Grid bot')
  await fill('Amount', '99999')
  await press('Transfer')
  // The dialog itself shows the refusal: behind it nobody would see one.
  await screen.findByText('Insufficient balance')
  // The changed amount makes this a new transfer with a new number. The fault lets the exchange
  // carry it out but drops the answer, so the screen cannot know that the money moved.
  await fill('Amount', '100')
  exchange.tell('fault', { path: '/uc/sub/transfer', lose: 'answer' })
  await press('Transfer')
  await screen.findByText(/This may have gone through/)
  await press('Transfer')
  await screen.findByText('Transfer complete')
  // Two requests were sent after the refusal, yet the balance is 100 and not 200, because the
  // second repeated the number of the first.
  expect(has()).toBe(100)
  const [refused, lost, again] = ids()
  expect(again).toBe(lost)
  expect(lost).not.toBe(refused)

  // The same sum once more is another transfer, also when the last one lost its answer but shows in the balances.
  await press('Transfer: Grid bot')
  // After a success the amount starts out empty, so the next transfer has to be typed anew.
  expect(await screen.findByLabelText('Amount')).toHaveProp('value', '')
  await fill('Amount', '100')
  exchange.tell('fault', { path: '/uc/sub/transfer', lose: 'answer' })
  await press('Transfer')
  await screen.findByText(/This may have gone through/)
  // The button is enabled again once the failed attempt has ended; unmounting before that would
  // cut it short.
  await waitFor(() => expect(screen.getByRole('button', { name: 'Transfer' })).toBeEnabled())
  await unmount()
  await openScreen({ 'sub-accounts': SubAccountsScreen }, { signedIn: false })
  await press('Transfer: Grid bot')
  await fill('Amount', '100')
  await press('Transfer')
  await press('Continue')
  // 100 from the first transfer, 100 from the one whose answer was lost, and 100 from the one
  // confirmed with "Continue".
  await waitFor(() => expect(has()).toBe(300))
  // Five requests with four numbers: the refused one, the lost one and its repeat sharing a
  // number, and one for each of the two later transfers.
  expect(new Set(ids()).size).toBe(4)
})

test('what came of a transfer is not told in the dialog of another account', async () => {
  await openWithSub('First')
  await press('Create sub-account')
  await fill('Label (optional)', 'Second')
  await press('Create sub-account')
  await press('Transfer: First')
  await fill('Amount', '100')
  // A held answer stays back until "let-go". That leaves time to close the first account's dialog
  // and open the second's while the transfer is under way.
  exchange.tell('fault', { path: '/uc/sub/transfer', held: true })
  await press('Transfer')
  await press('Close')
  await press('Transfer: Second')
  exchange.tell('let-go')
  await findToast(/100 USDT · First: Transfer complete$/)
  // A string query matches a whole text, so the toast, which begins with the amount and the
  // account's name, is not found here. A bare message in the open dialog would be.
  expect(screen.queryByText('Transfer complete')).toBeNull()
})

test('rights taken away one after the other stay away, also when the list cannot be read in between', async () => {
  await openWithSub()
  // Takes one right away and waits twice: for the switch to show it, and for the "Switch" button
  // to be enabled, which means the form is no longer busy. Without the second wait the next press
  // could hit a disabled control.
  const restrict = async (right: string) => {
    await press(`${right}: Grid bot`, 'switch')
    await press('Restrict')
    await waitFor(() => expect(screen.getByRole('switch', { name: `${right}: Grid bot` })).not.toBeChecked())
    await waitFor(() => expect(screen.getByRole('button', { name: 'Switch: Grid bot' })).toBeEnabled())
  }
  // With the list failing, the second change cannot rely on a fresh read to learn of the first.
  exchange.tell('fault', { path: '/uc/sub/list', code: 500, times: 3 })
  await restrict('Trade')
  await restrict('Withdraw')
  // Each request carries all three rights, not just the changed one. Built from the old list, the
  // second would send canTrade as "1" and hand trading back.
  expect(sentTo('/uc/sub/set-perms')).toMatchObject([
    { canTrade: '0', canWithdraw: '1', canDeposit: '1' },
    { canTrade: '0', canWithdraw: '0', canDeposit: '1' },
  ])
})

test('a list that cannot be read is no empty one', async () => {
  exchange.tell('fault', { path: '/uc/sub/list', code: 500 })
  // The names fail too, which shows that waiting for their first read ends on a failure as well;
  // otherwise the loader would hide the error.
  exchange.tell('fault', { path: '/uc/sub/audit', code: 500 })
  await openScreen({ 'sub-accounts': SubAccountsScreen })
  await screen.findByText('Could not load. Please try again.')
  expect(screen.queryByText('No sub-accounts yet')).toBeNull()
  await press('Retry')
  await screen.findByText('No sub-accounts yet')
})

test('the app turns to the sub-account and back; a key of it is revoked by its master', async () => {
  const { sub } = await openWithSub()
  await press('Switch: Grid bot')
  await screen.findByText('Acting as a sub-account')
  // The key below is created under whichever session is current, so the test must first see the
  // sub-account signed in.
  await waitFor(() => expect(useSession.getState().user?.id).toBe(sub.id))
  await apiPost('/uc/api-keys/create', { label: 'Bot', permissions: 'Read', ipWhitelist: '' })
  await press('Switch back to master')
  await press('API keys: Grid bot')
  await press('Revoke: Bot')
  await screen.findByText('Revoked')
  // The request names the sub-account, as text, because by now the master is signed in and not the
  // owner of the key.
  expect(sentTo('/uc/sub/api-key-revoke')).toMatchObject([{ subId: `${sub.id}` }])
})

test('a late answer to "Switch" signs in nobody who has logged out, and replaces nobody else', async () => {
  await openWithSub()
  const path = '/uc/sub/switch'
  exchange.tell('fault', { path, held: true })
  await press('Switch: Grid bot')
  // The request must have reached the exchange before the logout starts, or there would be no late
  // answer to test.
  await waitFor(() => expect(sentTo(path)).toHaveLength(1))
  // The answer comes while the request to log out is still on its way.
  exchange.tell('fault', { path: '/uc/logout', delay: 300 })
  // Not awaited yet: the switch answer has to be let go while the logout is still pending. That is
  // the moment when turnTo must see that the user is leaving.
  const leaving = useSession.getState().logout()
  exchange.tell('let-go')
  await act(() => leaving)
  expect(useSession.getState().token).toBeNull()

  await act(() => useSession.getState().establish(String(exchange.tell('sign-in'))))
  exchange.tell('fault', { path, held: true })
  await press('Switch: Grid bot')
  await waitFor(() => expect(sentTo(path)).toHaveLength(2))
  // Another user signs in while the switch answer is held, so that answer belongs to a session
  // that has been replaced.
  const next = String(exchange.tell('sign-in', { email: 'secure@norvanta.example' }))
  await act(() => useSession.getState().establish(next))
  exchange.tell('let-go')
  // There is nothing to wait for when nothing should happen, so the late answer gets 100 ms to do
  // its harm before the token is compared.
  await act(() => new Promise((wake) => setTimeout(wake, 100)))
  expect(useSession.getState().token).toBe(next)
})

test('after a sweep whose answer was lost, the next one still moves the money', async () => {
  const { sub } = await openWithSub()
  const fund = (amount: string) => exchange.tell('credit', { coin: 'USDT', amount, email: sub.email })
  const left = () => sub.balances.spot.get('USDT')?.available.toNumber()
  const sweep = async () => {
    // The sweep link is disabled while the form is busy, and the "Switch" button follows the same
    // flag.
    await waitFor(() => expect(screen.getByRole('button', { name: 'Switch: Grid bot' })).toBeEnabled())
    await press('Sweep to master: Grid bot')
    await press('Sweep now')
  }
  fund('100')
  // The credit was made directly at the exchange, so the app has to read its balances again to
  // learn of it.
  await act(() => queryClient.invalidateQueries())
  exchange.tell('fault', { path: '/uc/sub/push', lose: 'answer' })
  await sweep()
  await screen.findByText(/This may have gone through/)
  // The sweep did go through, although the screen could only say that it may have.
  expect(left()).toBe(0)
  await press('Cancel')
  fund('50')
  await act(() => queryClient.invalidateQueries())
  await sweep()
  // The earlier sweep is still unsettled for the app, so it asks before sending another. The new
  // 50 must move and not be taken for a repeat of the first 100.
  await press('Continue')
  await screen.findByText('Balances swept to master')
  expect(left()).toBe(0)
})
