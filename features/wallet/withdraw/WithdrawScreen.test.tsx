/*
 * Runs the whole withdrawal screen against a simulated exchange and checks both what the user sees
 * and which requests went out. `exchange.tell` plays the other side: it credits money, reveals
 * mailed codes, and loses, holds back or replaces answers. Most withdrawals here take two rounds
 * of `confirm`: the first is refused and gets a code mailed, the second carries that code.
 * Requests are therefore counted with the refused one included.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native'
import { router } from 'expo-router'
import { View } from 'react-native'
import { queryClient } from '#/core/api/queryClient'
import { exchange, fill, openScreen, press, sentTo } from '#/core/testing/openScreen'
import type { NetworkOption } from '#/features/wallet/networks'
import { withdrawNetworksQuery } from './withdrawQueries'
import { WithdrawScreen } from './WithdrawScreen'

const tron = 'TYs4qPx9Ld2Vn7Rk3Wm8Jb5Hf6Gc1Ze4Ut'
/**
 * Signs in to an account with an authenticator, whose form has a 2FA field before any code is
 * mailed.
 */
const careful = 'secure@norvanta.example'

/**
 * The two other routes are empty views, there only so that a test can leave the withdrawal page
 * and come back.
 */
const open = (coin: string, signedIn: string | true = true) =>
  openScreen(
    { 'wallet/withdraw': WithdrawScreen, 'wallet/records': View, 'profile/bind-email': View },
    { at: `/wallet/withdraw?coin=${coin}`, signedIn },
  )
const sent = () => sentTo('/uc/withdraw/apply/code')
/**
 * Just after a confirm the code may not have been mailed yet, so some tests poll this until it
 * gives six digits.
 */
const mailedCode = (email = exchange.demo.email) => String(exchange.tell('mailed-code', { email }))

/**
 * Picks Tron by hand, so useWithdraw treats the network as the user's own choice and not as one
 * the app made.
 */
async function fillIn(amount = '25') {
  await press(/^Network:/)
  await press(/^Tron/, 'radio')
  await fill('Address', tron)
  await fill('Amount', amount)
}
/**
 * The first press only opens the review; the request goes out with the second.
 */
async function confirm() {
  await press(/^Withdraw /)
  await press('Confirm')
}

test('the code comes unasked, is good for this withdrawal alone, and both codes go out with it', async () => {
  exchange.tell('credit', { coin: 'USDT', amount: '100', email: careful })
  await open('usdt', careful)
  await fillIn('1,0.5')
  // Copied out of some chats, an address holds invisible signs and line breaks.
  await fill('Address', `\u200E${tron.slice(0, 20)}\n${tron.slice(20)}`)
  expect(screen.getByRole('button', { name: 'Withdraw USDT' })).toBeDisabled()
  await fill('Amount', '25.129')
  // The amount can be read now, yet the button stays off because the authenticator code is
  // missing. The next line supplies it, with a blank in the middle as some apps show it.
  expect(screen.getByRole('button', { name: 'Withdraw USDT' })).toBeDisabled()
  await fill('2FA Code', '123 456')
  await press('Withdraw USDT')
  // The review must show the address in one piece, without the invisible sign and the line break
  // that were typed into it.
  await screen.findByText(new RegExp(`Amount: 25\\.129 USDT Network: Tron \\(TRC20\\) Address: ${tron} `))
  await press('Confirm')

  await fill('Email verification code', '111111')
  // The demand for a mailed code has emptied the authenticator field: the 123456 typed before the
  // first attempt is gone and has to be entered anew.
  expect(screen.getByTestId('withdraw-step-totp')).toHaveProp('value', '')
  await screen.findByRole('button', { name: /^Resend in/ })
  // Exactly one code was requested, without a press on any button, and the request names the coin,
  // network, address and amount it is for.
  expect(sentTo('/uc/withdraw/send-otp')).toEqual([
    { purpose: 'withdraw', coin: 'USDT', networkId: '3', address: tron, amount: '25.129' },
  ])

  // The mailed code was requested for 25.129, so another amount must empty its field, and the user
  // has to ask for a new one.
  await fill('Amount', '26')
  expect(screen.getByLabelText('Email verification code')).toHaveProp('value', '')
  await press('Resend code')
  await screen.findByRole('button', { name: /^Resend in/ })
  // The authenticator field stays locked until an email code is typed, so the order of the next
  // two fills matters.
  expect(screen.getByTestId('withdraw-step-totp')).toHaveProp('editable', false)
  await fill('Email verification code', mailedCode(careful))
  await fill('Then: authenticator app code', String(exchange.tell('authenticator-code')))
  await confirm()
  await screen.findByText('Withdrawal submitted successfully!')
  await screen.findByText('-26 USDT')
  expect(screen.getByLabelText('Address')).toHaveProp('value', '')
  expect(screen.queryByLabelText('Email verification code')).toBeNull()
  // The first attempt carried no email code and was refused; only the second one has the six
  // digits.
  expect(sent().map(({ amount, emailCode }) => [amount, emailCode?.length])).toEqual([
    ['25.129', undefined],
    ['26', 6],
  ])
})

test('after a wrong code the form says so, and no other code is mailed', async () => {
  await open('usdt')
  await fillIn()
  await confirm()
  await fill('Email verification code', '000000')
  await confirm()
  await screen.findByText('This email code is wrong or has expired')
  // The refused code stays in the field to be corrected. The single request below shows that the
  // refusal didn't set off another mail.
  expect(screen.getByLabelText('Email verification code')).toHaveProp('value', '000000')
  expect(sentTo('/uc/withdraw/send-otp')).toHaveLength(1)
})

test('a withdrawal without an answer is not sent again, and what became of it stands on the same page', async () => {
  await open('usdt')
  await fillIn('333')
  await confirm()
  await screen.findByLabelText('Email verification code')
  await waitFor(() => expect(mailedCode()).toMatch(/^\d{6}$/))
  await fill('Email verification code', mailedCode())
  // Only the answer gets lost: the exchange still carries the withdrawal out, as the new record
  // and the lower balance show. The fault is set after the first round, so that it hits the
  // request with the code.
  exchange.tell('fault', { path: '/uc/withdraw/apply/code', lose: 'answer' })
  await confirm()
  await screen.findByText(/This may have gone through\. Check your recent records/)
  await screen.findByText('-333 USDT')
  // 12230.55 before the withdrawal, less 333, leaves 11897.55.
  await screen.findByText('Spot Balance: 11897.550000 USDT')
  // The form is kept because the app can't know the outcome; it is emptied only after a known
  // success.
  expect(screen.getByLabelText('Address')).toHaveProp('value', tron)
  // One request that was refused for want of a code and one whose answer was lost. A repeat by the
  // app would make it three.
  expect(sent()).toHaveLength(2)
})

/** The exchange holds its answer back until `let-go`. */
async function withdrawSlowly() {
  await open('usdt')
  await fillIn()
  await confirm()
  await waitFor(() => expect(mailedCode()).toMatch(/^\d{6}$/))
  await fill('Email verification code', mailedCode())
  // Set only now, since the first round must be answered at once for a code to be mailed. Just the
  // request with the code is left hanging.
  exchange.tell('fault', { path: '/uc/withdraw/apply/code', held: true })
  await confirm()
}

test('a withdrawal that was sent leaves an empty form, also for somebody who looked elsewhere meanwhile', async () => {
  await withdrawSlowly()
  // Another page covers the form when the answer arrives, and the form must be emptied all the
  // same.
  await act(async () => router.push('/wallet/records'))
  await act(async () => void exchange.tell('let-go'))
  await act(async () => router.back())
  await waitFor(() => expect(screen.getByLabelText('Address')).toHaveProp('value', ''))
  expect(screen.getByLabelText('Amount')).toHaveProp('value', '')
})

test('after a withdrawal, another coin chosen meanwhile asks for no code that nobody has mailed', async () => {
  await withdrawSlowly()
  await press('Coin: USDT')
  // BNB can't be deposited any more, but the user still holds some.
  await press(/^BNB/, 'radio')
  // The change of coin has to be on the page before the answer is released; otherwise the answer
  // would still meet the USDT form.
  await screen.findByRole('button', { name: 'Coin: BNB' })
  exchange.tell('let-go')
  await screen.findByLabelText('Address')
  // The answer belongs to USDT. Its code step must not show up in the form for BNB, for which no
  // code was requested.
  expect(screen.queryByLabelText('Email verification code')).toBeNull()
})

test('whoever lacks an email address or the second factor learns where to add it', async () => {
  exchange.demo.record.mustUseAuthenticator = true
  await open('usdt')
  await fillIn()
  await confirm()
  await screen.findByRole('button', { name: 'Enable 2FA' })
  // A missing second factor leaves the button on, so the user can simply try again, while a
  // missing email switches it off below. `ready` in useWithdraw tests for `emailMissing` alone.
  expect(screen.getByRole('button', { name: 'Withdraw USDT' })).toBeEnabled()
  exchange.demo.email = ''
  await confirm()
  await screen.findByRole('button', { name: 'Add & verify email' })
  expect(screen.getByRole('button', { name: 'Withdraw USDT' })).toBeDisabled()

  await press('Add & verify email')
  exchange.demo.email = 'new@norvanta.example'
  exchange.demo.record.mustUseAuthenticator = false
  await act(async () => router.back())
  // This works only if coming back with an address has lifted the missing-email step, since that
  // step keeps the button off.
  await confirm()
  await screen.findByRole('button', { name: /^Resend in/ })
  expect(screen.queryByRole('button', { name: 'Add & verify email' })).toBeNull()
})

test('an address is cleared when its network closes, and the sum stays', async () => {
  await open('usdt')
  await fillIn()
  const { queryKey } = withdrawNetworksQuery('USDT')
  // Starts from the cached list, in which networks closed by an earlier call are still closed, so
  // closings add up. The refetch then delivers the changed list the way a real update would
  // arrive.
  const close = async (name: string) => {
    const data = queryClient
      .getQueryData<NetworkOption[]>(queryKey)!
      .map((one) =>
        String(one.network?.name).startsWith(name)
          ? { ...one, coinNetwork: { ...one.coinNetwork, withdrawEnabled: 0 } }
          : one,
      )
    exchange.tell('fault', { path: '/uc/withdraw/networks', code: 0, data })
    await act(() => queryClient.refetchQueries({ queryKey }))
  }
  // The network in use is gone, so useWithdraw moves on to Ethereum and drops the address, which
  // was meant for Tron. The amount isn't tied to a network and stays.
  await close('Tron')
  await screen.findByRole('button', { name: /^Network: Ethereum/ })
  expect(screen.getByLabelText('Address')).toHaveProp('value', '')
  expect(screen.getByLabelText('Amount')).toHaveProp('value', '25')
  await close('')
  await screen.findByText('No networks available for USDT')
})

test('a saved address brings its network, and is marked where another one was chosen', async () => {
  // The wording is the same for a fitting and an unfitting network, so only the style can tell the
  // two apart.
  const mark = (text: string) => screen.getByText(text).props.style
  await open('usdt')
  await press('Address Book')
  await press(/^Savings/, 'radio')
  await screen.findByRole('button', { name: 'Network: Tron (TRC20)' })
  await press('Address Book')
  await press(/^USDT/, 'radio')
  await screen.findByRole('button', { name: 'Network: Ethereum (ERC20)' })
  const right = mark('Saved ✓ ERC20')
  await press(/^Network:/)
  await press(/^BNB/, 'radio')
  await screen.findByRole('button', { name: /^Network: BNB/ })
  expect(mark('Saved ✓ ERC20')).not.toEqual(right)
  // What the user has chosen stays as long as it suits the address.
  await press('Address Book')
  // BNB was picked by hand and its address pattern accepts this address, so pickAddress lets it
  // stay although the address was saved for ERC20.
  await press(/^USDT/, 'radio')
  await screen.findByRole('button', { name: /^Network: BNB/ })
  await press('Address Book')
  // A Tron address doesn't fit BNB, so here the saved network wins over the user's choice.
  await press(/^Savings/, 'radio')
  await screen.findByRole('button', { name: 'Network: Tron (TRC20)' })
  // The next address doesn't go where only the last one was meant to.
  await fill('Address', '')
  // Tron was only brought along by the saved address. Once the field holds something else,
  // useWithdraw falls back to the user's own choice, which is still BNB.
  await screen.findByRole('button', { name: /^Network: BNB/ })
})

test('what cannot be read is not shown as none', async () => {
  for (const path of ['/uc/asset/spot-wallets', '/uc/withdraw/networks', '/uc/withdraw/record'])
    exchange.tell('fault', { path, code: 500, message: 'Busy' })
  await open('usdt')
  // One message each for the balances, the networks and the records.
  await waitFor(() => expect(screen.getAllByText('Could not load. Please try again.')).toHaveLength(3))
  await fill('Amount', '5')
  // With the balance unread, nothing can be said about 5 being too much.
  expect(screen.queryByText(/^Amount exceeds/)).toBeNull()
  for (const retry of screen.getAllByRole('button', { name: 'Retry' })) await fireEvent.press(retry)
  await screen.findByText('Spot Balance: 12230.550000 USDT')
  await waitFor(() => expect(screen.queryByText('Could not load. Please try again.')).toBeNull())
})
