/*
 * Plays a form that sends money out, and checks how `useOutflowStepUp` gathers the codes for it. A
 * press on the button sends `su.params()`; a refusal goes to `su.handleRefusal`, which may ask for
 * a mailed code or for 2FA, and success resets the codes. The faults told to `exchange` decide how
 * it answers a path, so each has to be told before the press that meets it.
 */
import { act, screen, waitFor } from '@testing-library/react-native'
import { useAction } from '#/core/actions/useAction'
import { apiPost } from '#/core/api/client'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { Form } from '#/core/inputs/Form'
import { exchange, fill, openScreen, press, sentTo, takeTime } from '#/core/testing/openScreen'
import { OutflowStepUpFields } from './OutflowStepUpFields'
import { useOutflowStepUp } from './useOutflowStepUp'

const path = '/uc/withdraw/apply/code'

/** Any form whose money leaves the account. */
function GiftCardForm({ amount }: { amount: string }) {
  const create = useAction<object, unknown>({
    name: 'create',
    title: () => 'Gift card',
    send: (codes) => apiPost(path, codes),
    refresh: moneyMoved,
    failureText: 'Failed',
    successText: () => 'Created',
    onSuccess: () => su.reset(),
    // An empty text keeps the form silent, as the step-up has taken the refusal over; undefined
    // leaves it to the form to show it.
    onFailure: (failure) => (su.handleRefusal(failure) ? '' : undefined),
  })
  // The callbacks above may name `su` before this line, since they run only after the render. The
  // order can't be turned round, because the hook needs `create`.
  const su = useOutflowStepUp(create, { purpose: 'giftcard_create', coin: 'USDT', amount })
  return (
    <Form of={create} button="Create" disabled={!su.ready()} onSubmit={() => create.run(su.params())}>
      <OutflowStepUpFields su={su} testPrefix="gift" />
    </Form>
  )
}

const refuseNext = (data: unknown, code = 400) =>
  exchange.tell('fault', { path, code, message: 'Refused', data })
const mails = () => sentTo('/uc/withdraw/send-otp')

test('the first refusal mails a code, the second says why, and another operation needs another code', async () => {
  const { show } = await openScreen(<GiftCardForm amount="5" />, { signedIn: 'secure@norvanta.example' })
  expect(screen.getByRole('button', { name: 'Create' })).toBeDisabled()
  await fill('2FA Code', '123456')
  refuseNext({ emailOtpRequired: true })
  await press('Create')
  await screen.findByRole('button', { name: /^Resend in/ })
  expect(mails()).toEqual([{ purpose: 'giftcard_create', coin: 'USDT', amount: '5' }])
  expect(screen.queryByText('Refused')).toBeNull()
  // The authenticator code is cleared and its field locked until the mailed code is filled in, so
  // the old code isn't sent a second time.
  expect(screen.getByTestId('gift-totp')).toHaveProp('value', '')
  expect(screen.getByTestId('gift-totp')).toHaveProp('editable', false)

  // The field keeps the digits only: "12-34-56" becomes "123456".
  await fill('Email verification code', '12-34-56')
  await fill('Then: authenticator app code', '654321')
  refuseNext({ emailOtpRequired: true })
  await press('Create')
  await screen.findByText('Refused')
  // The same refusal again sends no second mail. This time the form shows the reason, and the
  // mailed code stays in its field.
  expect(mails()).toHaveLength(1)
  expect(screen.getByTestId('gift-email-code')).toHaveProp('value', '123456')

  // A mailed code belongs to one operation, so another amount empties the field.
  await show(<GiftCardForm amount="6" />)
  expect(screen.getByTestId('gift-email-code')).toHaveProp('value', '')
  // `held` keeps the answer back until `let-go`, which leaves time to change the amount while the
  // mail is on its way.
  exchange.tell('fault', { path: '/uc/withdraw/send-otp', held: true })
  await press('Resend code')
  await screen.findByRole('button', { name: 'Sending…' })
  expect(screen.queryByText('Refused')).toBeNull()
  await show(<GiftCardForm amount="7" />)
  await act(async () => void exchange.tell('let-go'))
  // The code that was just mailed is for 6, so 7 needs a new one.
  await waitFor(() => expect(screen.getByRole('button', { name: 'Resend code' })).toBeEnabled())

  // Another code takes no warning away. Its mail fails late, and says nothing once the card is there.
  await fill('Email verification code', '123456')
  await fill('Then: authenticator app code', '654321')
  // The request gets lost, so the form can't know whether the money has left, and warns of that.
  exchange.tell('fault', { path, lose: 'request' })
  await press('Create')
  await screen.findByText(/This may have gone through/)
  const refusal = { code: 500, message: 'No mail today' }
  exchange.tell('fault', { path: '/uc/withdraw/send-otp', held: true, ...refusal })
  await press('Resend code')
  expect(screen.getByText(/This may have gone through/)).toBeTruthy()
  // Code 0 stands for success, so the next attempt goes through.
  exchange.tell('fault', { path, code: 0 })
  await press('Create')
  // After an attempt with an unclear end, the next one has to be confirmed first.
  await press('Continue')
  await screen.findByText('Created')
  await takeTime()
  await act(async () => void exchange.tell('let-go'))
  // Gives the late failure time to appear; without the wait, its absence would prove nothing.
  await act(() => new Promise((wake) => setTimeout(wake, 100)))
  expect(screen.queryByText('No mail today')).toBeNull()
  expect(screen.getByText('Created')).toBeTruthy()
})

test('the form tells other refusals itself; its button is disabled while 2FA is missing', async () => {
  await openScreen(<GiftCardForm amount="5" />)
  // The flag has to be the boolean: with the text "true" no mail is asked for, and the form shows
  // the refusal itself.
  refuseNext({ emailOtpRequired: 'true' })
  await press('Create')
  await screen.findByText('Refused')
  refuseNext({ require2faForWithdraw: true })
  await press('Create')
  await screen.findByRole('button', { name: 'Enable 2FA' })
  expect(screen.getByRole('button', { name: 'Create' })).toBeDisabled()
})

test('no money leaves while nobody knows which codes the account has to give', async () => {
  // Two requests for the user fail; after them the exchange answers again, so that `Retry` can
  // bring the field.
  exchange.tell('fault', { path: '/uc/user-info', code: 500, times: 2 })
  await openScreen(<GiftCardForm amount="5" />, { signedIn: 'secure@norvanta.example' })
  await screen.findByText('Could not load. Please try again.')
  expect(screen.getByRole('button', { name: 'Create' })).toBeDisabled()
  await press('Retry')
  await screen.findByLabelText('2FA Code')
})
