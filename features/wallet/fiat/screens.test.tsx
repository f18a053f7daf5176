/*
 * Plays whole purchases and sales on the real screens against a simulated exchange.
 * `exchange.tell` changes what it offers or arms a fault for one path, so a fault has to be set
 * before the step that sends the request. The tests then look at what the user reads, and at the
 * requests that went out, to see that nothing was sent twice or opened wrongly.
 */
import { act, screen, waitFor } from '@testing-library/react-native'
import { router } from 'expo-router'
import { Linking } from 'react-native'
import { apiPost } from '#/core/api/client'
import { exchange, fill, findToast, openScreen, press, sentTo } from '#/core/testing/openScreen'
import { FiatDepositScreen } from './buy/FiatDepositScreen'
import { FiatWithdrawScreen } from './sell/FiatWithdrawScreen'

/**
 * Stands in for the system's browser, so that opened addresses can be counted.
 */
const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue(true as never)
// The spy is shared by all tests here. Clearing drops its recorded calls but keeps its resolved
// result.
beforeEach(() => openURL.mockClear())

const careful = 'secure@norvanta.example'
const partner = (change: object) => exchange.tell('payment-partner', { ...change })

test('a payment partner whose offer arrives late takes over, and an amount in yen is dropped', async () => {
  partner({ supportedFiat: ['USD', 'EUR'] })
  // Holding the status back lets the form start without the partner, so that yen can be chosen
  // first.
  exchange.tell('fault', { path: '/uc/fiat/banxa/status', held: true })
  await openScreen({ 'fiat-deposit': FiatDepositScreen })
  await press('Select Currency: USD')
  await press(/^JPY/, 'radio')
  await fill('Amount', '10000')
  await screen.findByText('1 USDT = 156.4 JPY')
  // Wrapped in `act` because the released answer changes state on the screen.
  await act(async () => void exchange.tell('let-go'))
  // Yen isn't among the partner's currencies, so the choice falls back to dollars.
  await screen.findByRole('button', { name: 'Select Currency: USD' })
  expect(screen.getByRole('button', { name: 'Buy USDT via Banxa' })).toBeDisabled()
  // 10000 was meant as yen and would be a very different sum in dollars.
  expect(screen.getByLabelText('Amount')).toHaveProp('value', '')
  await fill('Amount', '250')
  const prices = '/uc/fiat/banxa/prices?fiatCurrency=USD&cryptoCurrency=USDT&type=buy&fiatAmount=250'
  // The request has to be waited for: the price is asked only once the typing has paused.
  await waitFor(() => expect(exchange.requests.map(({ url }) => url)).toContain(prices))
  await press('Other Methods', 'tab')
  await screen.findByRole('button', { name: 'Buy USDT' })
  // Coin and currency are the same under both ways, so the amount may stay.
  expect(screen.getByLabelText('Amount')).toHaveProp('value', '250')
})

test('a partner that withdraws leaves the form to the other ways, and without a price nobody buys', async () => {
  // SOL isn't one of the usual coins, so the form has to change coin when the partner appears and
  // again when it goes.
  partner({ supportedCrypto: ['SOL'] })
  // The rate is asked for before the offer is known, and again after it is gone.
  exchange.tell('fault', { path: '/uc/fiat/rates', code: 500, message: 'Busy', times: 2 })
  // Set high enough to outlast every price request of this test.
  exchange.tell('fault', { path: '/uc/fiat/banxa/prices', code: 500, message: 'Too little', times: 99 })
  await openScreen({ 'fiat-deposit': FiatDepositScreen })
  await fill('Amount', '250')
  // The button is enabled without a price, too: the press tells why the partner names none.
  await screen.findByText('Could not load. Please try again.')
  // A failed price ends the fetching, which is all that the button waits for with the partner.
  await waitFor(() => expect(screen.getByRole('button', { name: 'Buy SOL via Banxa' })).toBeEnabled())
  // The form doesn't know of this yet; the refused purchase makes it ask for the offer again, and
  // the tab goes.
  partner({ enabled: false })
  await press('Buy SOL via Banxa')
  await screen.findByText('Banxa is not available at the moment')
  await waitFor(() => expect(screen.queryByRole('tab', { name: 'Banxa' })).toBeNull())
  await screen.findByText('Could not load. Please try again.')
  // The amount was meant for another coin.
  expect(screen.getByLabelText('Amount')).toHaveProp('value', '')
  await fill('Amount', '250')
  await waitFor(() => expect(screen.getAllByText('N/A')).toHaveLength(2))
  // The other way needs a rate that was read, so here a failed one keeps the button disabled.
  expect(screen.getByRole('button', { name: 'Buy USDT' })).toBeDisabled()
  // Both armed failures are used up by now, so this request gets through.
  await press('Retry')
  await screen.findByText('250.00000000 USDT')
  expect(screen.getByRole('button', { name: 'Buy USDT' })).toBeEnabled()
})

test('only a web page opens to pay on, at once and later from the list', async () => {
  const path = '/uc/fiat/banxa/create-order'
  // Fixes the list at one pending order, with the number that both purchases get, so that
  // "Continue" is there to press.
  exchange.tell('fault', {
    path: '/uc/fiat/orders',
    code: 200,
    data: [{ order_no: 'F1', status: 'PENDING' }],
    times: 99,
  })
  const answer = (checkoutUrl: string) =>
    exchange.tell('fault', { path, code: 200, data: { checkoutUrl, orderNo: 'F1' } })
  await openScreen({ 'fiat-deposit': FiatDepositScreen })
  // The amount is typed anew each time because a successful purchase empties the field.
  const buy = async () => {
    await fill('Amount', '1,000')
    await press('Buy USDT via Banxa')
  }
  // The order succeeds but its address is no web page, so an alert shows it and the browser isn't
  // called.
  answer('intent://pay.example/#Intent;end')
  await buy()
  await screen.findByText('Could not open link')
  await press('OK')
  expect(openURL).not.toHaveBeenCalled()
  answer('https://pay.example/F1')
  await buy()
  await waitFor(() => expect(openURL).toHaveBeenCalledTimes(1))
  expect(screen.getByLabelText('Amount')).toHaveProp('value', '')
  // Opens the address kept under F1. The second purchase has replaced the first one's there.
  await press('Continue')
  // One call came from the purchase itself and one from the list.
  await waitFor(() => expect(openURL.mock.calls).toEqual(Array(2).fill(['https://pay.example/F1'])))
  // The second purchase: the comma of '1,000' must be gone from what is sent.
  expect(sentTo(path)[1]).toEqual({
    fiatCurrency: 'USD',
    fiatAmount: '1000',
    cryptoCurrency: 'USDT',
    type: 'buy',
  })
})

test('who has left the form before the answer came can still pay', async () => {
  const path = '/uc/fiat/banxa/create-order'
  await openScreen({ 'fiat-deposit': FiatDepositScreen, wallet: () => null })
  await fill('Amount', '50')
  // Waits until the price is in, so that the press isn't lost on a disabled button.
  await waitFor(() => expect(screen.getByRole('button', { name: 'Buy USDT via Banxa' })).toBeEnabled())
  exchange.tell('fault', { path, held: true })
  await press('Buy USDT via Banxa')
  // The order must be on its way before the user leaves, or there would be no late answer to test.
  await waitFor(() => expect(sentTo(path)).toHaveLength(1))
  await act(async () => router.push('/wallet'))
  await act(async () => void exchange.tell('let-go'))
  await findToast(/^Buy USDT|^Order created/)
  // A page mustn't open over whatever the user is doing by then.
  expect(openURL).not.toHaveBeenCalled()
  await act(async () => router.back())
  // Works because the address was kept when the answer came, though the form was no longer in
  // front.
  await press('Continue')
  // This build opens no `http:` address, and shows it instead.
  await screen.findByText(/\/checkout\/F\d+$/)
})

test('no transfer is asked for once its order was cancelled elsewhere; the warning of a lost answer stays', async () => {
  partner({ enabled: false })
  await openScreen({ 'fiat-deposit': FiatDepositScreen })
  await fill('Amount', '50')
  await press('Buy USDT')
  await screen.findByText('Bank Transfer Details')
  // Goes straight to the server, past the screen's own cancel button, as if done on another
  // device.
  const cancel = () => apiPost('/uc/fiat/order/cancel', { orderNo: sentOrder() })
  // Takes the number from the transfer details, so it must be called while they are showing.
  const sentOrder = () => screen.getByText(/^F\d+$/).props.children as string
  await fill('Amount', '60')
  // The exchange takes the purchase but its answer is lost, so the form can't tell how it ended.
  exchange.tell('fault', { path: '/uc/fiat/buy', lose: 'answer' })
  await press('Buy USDT')
  await screen.findByText(/This may have gone through\./)
  await cancel()
  await press('Refresh')
  await screen.findByText('Cancelled')
  // The refreshed list says that the first order is cancelled, which closes its bank details.
  expect(screen.queryByText('Bank Transfer Details')).toBeNull()
  // `clearSuccess` clears only a success, so the warning about the second purchase survives.
  expect(screen.getByText(/This may have gone through\./)).toBeTruthy()
})

test('while nobody knows whether the account has an authenticator, no sale goes out without its code', async () => {
  partner({ enabled: false })
  exchange.tell('credit', { coin: 'USDT', amount: '500', email: careful })
  // With the account's details unread, the screen can't tell whether a code is needed.
  exchange.tell('fault', { path: '/uc/user-info', code: 500, times: 2 })
  await openScreen({ 'wallet/fiat-withdraw': FiatWithdrawScreen }, { signedIn: careful })
  await fill('I want to sell', '20')
  await screen.findByText('Iris Calder · ••••0395')
  await screen.findByText('Could not load. Please try again.')
  // The amount and the payout account are in place, so it's the unread account that holds the sale
  // back.
  expect(screen.getByRole('button', { name: 'Sell USDT' })).toBeDisabled()
  await press('Retry')
  await screen.findByLabelText('2FA Verification Code')
})

test('a sale without an answer is not sent again, and its outcome stands on the same page', async () => {
  partner({ enabled: false })
  exchange.tell('credit', { coin: 'USDT', amount: '500', email: careful })
  exchange.tell('fault', { path: '/uc/bankcard/detail', code: 500, message: 'Busy' })
  await openScreen({ 'wallet/fiat-withdraw': FiatWithdrawScreen }, { signedIn: careful })
  await fill('I want to sell', '12.345')
  await fill('2FA Verification Code', String(exchange.tell('authenticator-code')))
  await screen.findByText('Could not load. Please try again.')
  // A failed read mustn't pass for having no payout account.
  expect(screen.queryByText(/^No payout bank account/)).toBeNull()
  expect(screen.getByRole('button', { name: 'Sell USDT' })).toBeDisabled()
  await press('Retry')
  await screen.findByText('Iris Calder · ••••0395')

  exchange.tell('fault', { path: '/uc/fiat/sell', lose: 'answer' })
  await press('Sell USDT')
  await screen.findByText(/I want to sell: 12\.345 USDT You will receive: ≈ 12\.22 USD/)
  await press('Confirm')
  await screen.findByText(/This may have gone through\. Check your recent records/)
  // 500 − 12.345 = 487.655: the sale went through although its answer was lost.
  await screen.findByText('Spot Balance: 487.655000 USDT')
  // The list rounds a dollar coin to two decimals, so 12.345 shows as 12.35.
  await screen.findByText('12.35 USDT')
  // Comparing with a list of one also proves that the sale wasn't sent a second time.
  expect(sentTo('/uc/fiat/sell')).toEqual([
    expect.objectContaining({ cryptoAmount: '12.345', bankAccountId: '41', fiatCurrency: 'USD' }),
  ])
})

test('a refused sale tells from when the changed payout account can be used, and disables the button', async () => {
  partner({ enabled: false })
  exchange.tell('credit', { coin: 'USDT', amount: '500', email: careful })
  await openScreen({ 'wallet/fiat-withdraw': FiatWithdrawScreen }, { signedIn: careful })
  await screen.findByText('Iris Calder · ••••0395')
  // Set after the account is on the screen, so the form still lets the sale go and the refusal
  // comes from the exchange. 86,400,000 ms is one day.
  exchange.tell('payout-usable-from', { email: careful, usableFrom: Date.now() + 86_400_000 })
  await fill('I want to sell', '20')
  await fill('2FA Verification Code', String(exchange.tell('authenticator-code')))
  await press('Sell USDT')
  await press('Confirm')
  await screen.findByText(/^This payout account was changed recently and can receive payouts from \w+ \d/)
  // The refusal is one text and the page's own notice another; the notice shows that the account
  // was read again.
  await screen.findByText(/^For your security, this payout account can receive payouts from/)
  expect(screen.getByRole('button', { name: 'Sell USDT' })).toBeDisabled()
  // A refusal keeps the amount, unlike a success, which empties the field.
  expect(screen.getByLabelText('I want to sell')).toHaveProp('value', '20')
})
