/*
 * Drives the bank account screen as a user would, by its visible texts, against a simulated
 * exchange. Through `exchange.tell` a test makes a request fail, holds it back or loses its
 * answer, and fetches the codes the user would receive. The checks look at what the screen says
 * and, where repeats matter, at how many save requests were sent.
 */
import { act, screen, waitFor } from '@testing-library/react-native'
import { router } from 'expo-router'
import { DeviceEventEmitter, View } from 'react-native'
import { exchange, fill, openScreen, press, sentTo } from '#/core/testing/openScreen'
import { BankCardsScreen } from './BankCardsScreen'

/**
 * This user already has a bank account to edit, and has to enter an authenticator code besides the
 * mailed one.
 */
const careful = 'secure@norvanta.example'
/**
 * A string signs in as that user, true as the default one. The security page is an empty view: it
 * only has to exist, so that the link can lead there and back.
 */
const open = (signedIn: string | true = true) =>
  openScreen({ 'profile/bank-cards': BankCardsScreen, 'profile/security': View }, { signedIn })
/**
 * Call this only after the screen has asked for a code. The default address is read at each call,
 * so it follows changes to `exchange.demo.email`.
 */
const mailedCode = (email = exchange.demo.email) => String(exchange.tell('mailed-code', { email }))
const saves = () => sentTo('/uc/bankcard/save')

/**
 * Leaves the holder's name alone. The last four digits, 8203, are what the tests later look for in
 * the masked number.
 */
async function fillIn() {
  await press('Add Bank Account')
  await fill('Bank Name *', 'Harbour')
  await fill('Account Number *', '0044178203')
}

test('a failed read is not shown as "no account", and a new account comes with its security period', async () => {
  exchange.tell('fault', { path: '/uc/bankcard/detail', code: 500, message: 'Busy' })
  await open()
  await screen.findByText('Could not load. Please try again.')
  expect(screen.queryByText('No bank account saved')).toBeNull()
  await press('Retry')
  await fillIn()
  expect(screen.getByLabelText('Account Holder Name *')).toHaveProp('value', 'Dana Marlow')
  expect(screen.getByLabelText('Account Holder Name *')).toHaveProp('editable', false)
  // The answer is held until `let-go`, which keeps the request under way while the back button is
  // pressed.
  exchange.tell('fault', { path: '/uc/bankcard/send-otp', held: true })
  await press('Save Account')
  // Back does nothing while the code is mailed: the next form would ask for it.
  await act(async () => DeviceEventEmitter.emit('hardwareBackPress'))
  await act(async () => void exchange.tell('let-go'))
  await fill('Email code', '000000')
  await press('Verify and save')
  await screen.findByText(/^That code is wrong or has expired/)
  await fill('Email code', mailedCode())
  await press('Verify and save')
  await screen.findByText('Bank account saved successfully')
  await screen.findByText('••••••8203')
  await screen.findByText(/this payout account can receive payouts from \w+ \d+, \d{4}/)
})

test('each refusal has its own words, and what was typed stays', async () => {
  await open(careful)
  await press('Edit Account')
  await fill('Account Holder Name *', 'Somebody Else')
  await press('Update Account')
  await screen.findByLabelText('Email code')
  await fill('Email code', mailedCode(careful))
  // The mailed code alone is not enough here; the button waits for the second code.
  expect(screen.getByRole('button', { name: 'Verify and save' })).toBeDisabled()
  await fill('Authenticator code', String(exchange.tell('authenticator-code')))
  await press('Verify and save')
  await screen.findByText('The account holder name must match your verified identity.')
  expect(screen.getByLabelText('Account Holder Name *')).toHaveProp('value', 'Somebody Else')

  await press('Update Account')
  // The refused name above was already one save, so attempt 1 waits for two requests and attempt 5
  // for six. Without this wait, the message left from the attempt before could satisfy the next
  // check too early.
  for (let attempt = 1; attempt <= 5; attempt++) {
    await fill('Email code', `00000${attempt}`)
    await fill('Authenticator code', '000000')
    await press('Verify and save')
    await waitFor(() => expect(saves()).toHaveLength(attempt + 1))
    await screen.findByText(/^That code is wrong or has expired/)
  }
  await press('Verify and save')
  await screen.findByText(/^Too many attempts\. For your security, try again after \w+ \d+/)
  expect(screen.queryByLabelText('Email code')).toBeNull()
})

// An empty email leaves the default user without a factor. It is filled in while the security page
// is open, so the screen has to notice the change on return.
test('whoever has no second factor learns where to add one, and goes on afterwards', async () => {
  exchange.demo.email = ''
  await open()
  await fillIn()
  await press('Save Account')
  await press('Open security settings')
  exchange.demo.email = 'new@norvanta.example'
  await act(async () => router.back())
  expect(screen.queryByText('Open security settings')).toBeNull()
  await press('Save Account')
  await screen.findByLabelText('Email code')
})

test('an account whose saving got no answer is shown as saved, and not saved again', async () => {
  await open()
  await fillIn()
  await press('Save Account')
  await screen.findByLabelText('Email code')
  await fill('Email code', mailedCode())
  // Only the answer is lost: the exchange has stored the account, and the screen must find that
  // out by itself.
  exchange.tell('fault', { path: '/uc/bankcard/save', lose: 'answer' })
  await press('Verify and save')
  await screen.findByText('••••••8203')
  expect(screen.queryByText('Verify and save')).toBeNull()
  expect(saves()).toHaveLength(1)
})
