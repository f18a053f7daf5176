/*
 * Runs the address book and the withdrawal allowlist against a test exchange, from typed text to
 * the request that leaves and the list that comes back. A `fault` makes the next request to its
 * path fail once, so a test can see a refusal and then repeat the same step with success. Within a
 * test the order matters: each step starts from the page that the one before has left.
 */
import { screen, waitFor } from '@testing-library/react-native'
import { exchange, fill, openScreen, press, sentTo } from '#/core/testing/openScreen'
import { AddressBookScreen } from './addresses/AddressBookScreen'
import { WithdrawalAllowlistScreen } from './allowlist/WithdrawalAllowlistScreen'

const careful = 'secure@norvanta.example'
const address = 'TQ5nB8xLwY3pVk7Rm2Jd9sFhGc4uEaZt6W'

test('a saved address is added, refused, corrected and deleted', async () => {
  await openScreen({ addresses: AddressBookScreen })
  await screen.findByText('Savings')
  await press('+ Add Address')
  // Nine characters without the blanks, one below the minimum of 10; with them it would be 11 and
  // pass. The form refuses it by itself, so nothing is sent.
  await fill('Wallet Address', ' 123456789 ')
  await press('Add Address')
  await screen.findByText('Please enter a valid wallet address')
  expect(sentTo('/uc/v2/save-withdraw-wallet')).toEqual([])
  await press('TRC20', 'radio')
  await fill('Wallet Address', ` ${address} `)
  exchange.tell('fault', { path: '/uc/v2/save-withdraw-wallet', code: 500, message: 'Busy' })
  await press('Add Address')
  await screen.findByText('Busy')
  await press('Add Address')
  await press(`Edit: ${address}`)
  await fill('Label (optional)', 'Exchange')
  await press('Update')
  await screen.findByText('Exchange')
  const coin = 'USDT(TRC20)'
  // The refused attempt was sent too and comes first, so it is dropped. What remains is the
  // addition and the update, which keeps its coin because only the label was changed.
  expect(sentTo('/uc/v2/save-withdraw-wallet').slice(1)).toEqual([
    { address, coin },
    { address, coin, notes: 'Exchange', id: expect.any(String) },
  ])

  await press(`Delete: ${address}`)
  exchange.tell('fault', { path: '/uc/v2/delete-withdraw-wallet', code: 500, message: 'Busy' })
  await press('Delete')
  await screen.findByText('Busy')
  await press('OK')
  await press(`Delete: ${address}`)
  await press('Delete')
  await waitFor(() => expect(screen.queryByText('Exchange')).toBeNull())
})

test('an address is allowlisted with both codes; what was done is no longer told once a removal is refused', async () => {
  // PEPE is not in `ADDRESS_COINS`; holding some is what makes the form offer it further down.
  exchange.tell('credit', { email: careful, coin: 'PEPE', amount: '5' })
  exchange.tell('fault', { path: '/uc/withdraw/whitelist/list', code: 500 })
  await openScreen({ allowlist: WithdrawalAllowlistScreen }, { signedIn: careful })
  await press('Retry')
  await press('Add your first address')
  await press(/TRC20/, 'radio')
  await fill('Wallet Address', address)
  await press('Add Address')
  await screen.findByText('Enter the 6-digit email verification code')
  await press('Send code')
  // The countdown shows that the request went through, so by now there is a mailed code to ask
  // for.
  await screen.findByRole('button', { name: '60s' })
  const code = String(exchange.tell('mailed-code', { email: careful }))
  await fill('Email verification code', code)
  await press('Add Address')
  await screen.findByText('Enter your 6-digit 2FA code')
  const totpCode = String(exchange.tell('authenticator-code'))
  await fill('2FA code', totpCode)
  // Choosing another coin, here one that the wallet holds, resets the network.
  await press('PEPE', 'radio')
  await press('Add Address')
  await screen.findByText('Address added to allowlist')
  // A single request: the two presses without a complete set of codes never left the form. The
  // coin has no network, although TRC20 was chosen at first.
  expect(sentTo('/uc/withdraw/whitelist/add')).toEqual([{ coin: 'PEPE', address, code, totpCode }])

  exchange.tell('fault', { path: '/uc/withdraw/whitelist/remove', code: 500, message: 'Busy' })
  await press(`Remove: ${address}`)
  await press('Remove')
  await screen.findByText('Busy')
  await press('OK')
  await press(`Remove: ${address}`)
  await press('Cancel')
  await screen.findByText('Allowlisted addresses')
  // Confirming the refused removal has already cleared the sentence; cancelling the second
  // question changes nothing.
  expect(screen.queryByText('Address added to allowlist')).toBeNull()
  await press(`Remove: ${address}`)
  await press('Remove')
  await screen.findByText('Address removed from allowlist')
})

test('a code that was not sent can be asked for again; too soon is no error, as the first one is still good', async () => {
  await openScreen({ allowlist: WithdrawalAllowlistScreen })
  await press('+ Add Address')
  // Without a message from the exchange, the form shows its own text.
  exchange.tell('fault', { path: '/uc/send-action-code', code: 500, message: '' })
  await press('Send code')
  await screen.findByText('Failed to send verification code')
  // Even as an HTML page, status 429 must be understood as "too soon": the countdown starts and no
  // error appears.
  exchange.tell('fault', { path: '/uc/send-action-code', status: 429, type: 'text/html', body: 'Slow down' })
  await press('Send code')
  await screen.findByRole('button', { name: '60s' })
  expect(screen.queryByText(/429/)).toBeNull()
})
