/*
 * Drives the order screen against a simulated exchange, mostly through lost answers, refused reads
 * and changes made by the other side. A test sets up a trade with `exchange.tell`, opens its room
 * as buyer or seller, and presses what a user would press. Changes on the exchange reach the
 * screen through `poll`, so a test calls it after each change it wants shown. Where the order of
 * steps matters, it is usually because a fault has to be in place before the request it is meant
 * to hit.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native'
import { AppState } from 'react-native'
import { queryClient } from '#/core/api/queryClient'
import { walletQuery } from '#/core/balances/wallets'
import { secureStore } from '#/core/platform/secureStore'
import { keptFields } from '#/core/session/keptForm'
import { exchange, fill, openScreen, press, sentTo } from '#/core/testing/openScreen'
import { P2POrderScreen } from './P2POrderScreen'

const seller = 'secure@norvanta.example'
const merchant = 'harbour.desk@norvanta.example'

/**
 * `true` signs in the default user, who is the buyer in these trades; a string signs in that
 * account.
 */
const openOrder = (number: string, signedIn: string | boolean) =>
  openScreen({ 'p2p/order/[id]': P2POrderScreen }, { at: `/p2p/order/${number}`, signedIn })
/**
 * Makes the next requests to a path fail with a message. With the default of 1 the request after
 * that works again; tests that need a lasting failure pass 99.
 */
const refuse = (path: string, message: string, times = 1) =>
  exchange.tell('fault', { path: `/uc/p2p/${path}`, code: 500, message, times })
/** The next poll, without waiting for it. */
const poll = () => act(() => queryClient.refetchQueries({ queryKey: ['p2p', 'order'] }))

test('a release whose answer is lost closes its sheet as soon as the order is known to be complete', async () => {
  const order = String(exchange.tell('p2p-trade', { buyer: merchant, seller, status: 1 }))
  await openOrder(order, seller)
  await press('Release crypto')
  await press('Release')
  await screen.findByText('Confirm release')
  await fill('Authenticator (2FA) code', String(exchange.tell('authenticator-code')))

  // The sheet is already open when the freeze arrives, so the first press on "Confirm release"
  // meets a frozen order and the sheet has to survive that.
  exchange.tell('p2p-freeze', { order })
  await poll()
  await screen.findAllByText(/^This order is frozen by an administrator/)
  await press('Confirm release')
  exchange.tell('p2p-freeze', { order, on: false })
  await poll()
  await waitFor(() => expect(screen.queryByText(/^This order is frozen/)).toBeNull())

  // The request is carried out and only its answer is lost. The sheet therefore has to learn from
  // the order itself that the trade is complete.
  exchange.tell('fault', { path: '/uc/p2p/confirm-receive-money', lose: 'answer' })
  await press('Confirm release')
  await screen.findByText(/^This trade has been completed/)
  await waitFor(() => expect(screen.queryByText('Confirm release')).toBeNull())
  // Two presses, two requests: one while the order was frozen and one whose answer was lost. The
  // latter was not sent a second time.
  expect(sentTo('/uc/p2p/confirm-receive-money')).toHaveLength(2)
}, 30_000)

test('no coins go to a buyer who has asked for the money back', async () => {
  const order = String(exchange.tell('p2p-trade', { buyer: merchant, seller, status: 1 }))
  await openOrder(order, seller)
  await press('Release crypto')
  // Two buyers may owe the same sum.
  const which = `Counterparty: Harbour Desk · ${order}`
  await screen.findByText(new RegExp(`cannot be undone. ${which}$`))
  await press('Release')
  await screen.findByText('Confirm release')
  await screen.findByText(which)
  // The refund request comes in while the sheet for the release is open, the last moment at which
  // the seller can still be stopped.
  exchange.tell('p2p-request', { order })
  await poll()
  await screen.findByText('Refund requested')
  await waitFor(() => expect(screen.queryByText('Confirm release')).toBeNull())
})

test('a buyer who asks for a refund, or is offered one, reads who gets the coins', async () => {
  const order = String(exchange.tell('p2p-trade', { status: 1 }))
  await openOrder(order, true)
  await press('Request refund')
  await screen.findByText(/^As soon as the seller accepts, the coins go back to them/)
  // Leaves the dialog without asking, so the request that follows is the seller's and the buyer
  // can accept it.
  await press('Back')
  exchange.tell('p2p-request', { order, by: 'seller' })
  await poll()
  await press('Accept')
  await screen.findByText(/^The coins go back to the seller.*only once the money is back in your account/)
})

test('what the buyer pays to stays on screen while the order cannot be read', async () => {
  const order = String(exchange.tell('p2p-trade'))
  // Fails once, for the first load, so that "Retry" succeeds. The user info and the chat below
  // keep failing, and the account number must appear all the same.
  refuse('order-detail', 'Busy')
  for (const path of ['/uc/user-info', '/uc/p2p/chat/messages'])
    exchange.tell('fault', { path, code: 500, times: 99 })
  await openOrder(order, true)
  await screen.findByText('Busy')
  await press('Retry')
  await screen.findByText('4401 7782 1903')
  await screen.findByText('Could not load. Please try again.')
  // A chat that could not be read must not be shown as an empty one.
  expect(screen.queryByText(/^No messages yet/)).toBeNull()
  // Now a poll fails after a good read: what was loaded has to stay.
  refuse('order-detail', 'Busy')
  await poll()
  expect(screen.getByText('4401 7782 1903')).toBeOnTheScreen()
}, 30_000)

// `unread` names the reads that fail along with the lost answer. With none, the appeal is found at
// once; with both, nobody can tell until the faults are cleared.
test.each([
  ['at once', []],
  ['once the line returns', ['order-detail', 'appeal-by-order']],
])('an appeal whose answer is lost is filed once, and its form closes %s', async (_when, unread) => {
  const order = String(exchange.tell('p2p-trade', { status: 1 }))
  await openOrder(order, true)
  await press("Seller hasn't released")
  await fill('What happened?', 'Paid an hour ago')
  exchange.tell('fault', { path: '/uc/p2p/save-appeal', lose: 'answer' })
  for (const path of unread) refuse(path, 'Busy', 99)
  await press('Submit appeal')
  if (unread.length > 0) {
    await screen.findByText(/This may have gone through/)
    exchange.faults.clear()
    await poll()
  }
  await screen.findByText('Waiting for admin review…')
  await waitFor(() => expect(screen.queryByText('Submit appeal')).toBeNull())
  // An open appeal takes the place of the ordinary buttons.
  expect(screen.queryByText('Request refund')).toBeNull()

  exchange.tell('p2p-decide', { order, status: 'REJECTED' })
  await poll()
  await screen.findByText('Request refund')
  // The rejection brings the buttons back but not the form. Its field is empty below because the
  // draft was cleared when the appeal was found.
  expect(screen.queryByText('Submit appeal')).toBeNull()
  await press('Other issues')
  expect(await screen.findByLabelText('What happened?')).toHaveProp('value', '')
})

test('the form for an appeal makes way for the news that the order has ended, and keeps what was typed', async () => {
  const order = String(exchange.tell('p2p-trade', { buyer: merchant, seller, status: 1 }))
  await openOrder(order, seller)
  await press("I didn't receive the payment")
  await fill('What happened?', 'Nothing came')
  // This appeal is the buyer's, so it does not count as the seller's own and leaves the seller's
  // draft alone. The sheet closes because the status changes.
  exchange.tell('p2p-appeal', { order })
  exchange.tell('p2p-decide', { order, then: 'release' })
  await poll()
  await screen.findByText(/^This trade has been completed/)
  await waitFor(() => expect(screen.queryByText('Submit appeal')).toBeNull())
  await press('Appeal')
  expect(await screen.findByLabelText('What happened?')).toHaveProp('value', 'Nothing came')
})

// Rejecting the seller's request has to bring back the button with which the buyer reports the
// payment.
test('a buyer who has paid while the seller asks to cancel reads how to say so', async () => {
  const order = String(exchange.tell('p2p-trade'))
  exchange.tell('p2p-request', { order, by: 'seller' })
  await openOrder(order, true)
  await screen.findByText(/^If you have paid, don't cancel: tap "Reject"/)
  await press('Reject')
  await press('Confirm')
  await screen.findByRole('button', { name: 'I have paid' })
})

// Each row holds the button on the page, the button that confirms it, the trade's settings and
// what must show afterwards.
test.each([
  ['I have paid', 'I have paid', {}, /^Payment marked/],
  ['Cancel order', 'Confirm', {}, 'Withdraw request'],
  ['Release crypto', 'Release', { buyer: merchant, seller, status: 1 }, /^This trade has been completed/],
])(
  '"%s" shows as done once it is accepted, also when the order cannot be read again',
  async (deed, yes, trade, result) => {
    await openOrder(String(exchange.tell('p2p-trade', trade)), 'seller' in trade ? seller : true)
    await press(deed)
    // Set after the room has loaded, so the result can come only from the accepted answer and not
    // from another read of the order.
    refuse('order-detail', 'Busy', 99)
    await fireEvent.press((await screen.findAllByRole('button', { name: yes })).at(-1)!)
    if ('seller' in trade) {
      await fill('Authenticator (2FA) code', String(exchange.tell('authenticator-code')))
      await press('Confirm release')
    }
    await screen.findByText(result)
    await waitFor(() => expect(screen.queryByRole('button', { name: deed })).toBeNull())
  },
)

test('"I have paid" goes out again while nobody can tell whether it has arrived', async () => {
  await openOrder(String(exchange.tell('p2p-trade')), true)
  const pay = async () => {
    await press('I have paid')
    await screen.findByText(/^Only confirm after/)
    await fireEvent.press(screen.getAllByRole('button', { name: 'I have paid' }).at(-1)!)
  }
  await screen.findByText('I have paid')
  // Here the request itself is lost, so the exchange never hears of the payment, and the refused
  // reads keep the screen from finding that out.
  exchange.tell('fault', { path: '/uc/p2p/pay', lose: 'request' })
  refuse('order-detail', 'Busy', 99)
  await pay()
  await screen.findByText(/This may have gone through/)
  // The second attempt has to wait until the button is released again.
  await waitFor(() => expect(screen.getByRole('button', { name: 'I have paid' })).toBeEnabled())
  await pay()
  await screen.findByText(/^Payment marked/)
}, 30_000)

test('an accepted answer to an appeal leaves nothing to send again, also when the appeals cannot be read', async () => {
  const order = String(exchange.tell('p2p-trade', { buyer: merchant, seller, status: 1 }))
  exchange.tell('p2p-appeal', { order })
  await openOrder(order, seller)
  await fill(/^Your response/, 'No money came')
  // The appeal was read before this, so the form is on screen. With further reads refused, only
  // the accepted answer can empty the field.
  refuse('appeal-by-order', 'Busy', 99)
  await press('Submit response')
  await waitFor(() => expect(screen.getByLabelText(/^Your response/)).toHaveProp('value', ''))
})

// Two different deeds fail in turn, a lost request to cancel and then a refused release. The
// second message has to replace the first.
test('the error on the page is that of the last press', async () => {
  await openOrder(String(exchange.tell('p2p-trade', { buyer: merchant, seller, status: 1 })), seller)
  exchange.tell('fault', { path: '/uc/p2p/cancel-order', lose: 'request' })
  await press('Offer refund')
  await press('Confirm')
  await screen.findByText(/may have gone through/)
  await waitFor(() => expect(screen.getByRole('button', { name: 'Release crypto' })).toBeEnabled())
  refuse('confirm-receive-money', 'No release now')
  await press('Release crypto')
  await press('Release')
  await screen.findByText('No release now')
  expect(screen.queryByText(/may have gone through/)).toBeNull()
})

test('a double tap leaves the reason of a quick refusal', async () => {
  await openOrder(String(exchange.tell('p2p-trade')), true)
  refuse('mark-paying', 'Not now')
  const paying = await screen.findByRole('button', { name: "I'm paying now" })
  // Taken before the press, so the clock can later be set to 100 ms after it, however long the
  // refusal took to appear.
  const at = performance.now()
  await fireEvent.press(paying)
  await screen.findByText('Not now')
  const clock = jest.spyOn(performance, 'now').mockReturnValue(at + 100)
  // The refusal was good for one request. Had this press gone out, its outcome would have replaced
  // the message.
  await fireEvent.press(paying)
  clock.mockRestore()
  expect(screen.getByText('Not now')).toBeOnTheScreen()
})

test('an order that nobody pays is cancelled by the exchange, the room says so, and balances are read again', async () => {
  const order = String(exchange.tell('p2p-trade'))
  // The window is over, but the exchange has not cancelled yet. That happens further down, with
  // the window two minutes past and a tick.
  exchange.tell('p2p-window', { order, minutes: 0 })
  await openOrder(order, true)
  await screen.findByText(/^Payment window expired/)
  // Whoever is paying still needs the account.
  expect(screen.getByText('Account number')).toBeOnTheScreen()
  const funding = walletQuery('funding')
  // Gives the wallet its first read, which makes the count 1. The 2 expected at the end is then
  // the read that follows the cancellation.
  await queryClient.fetchQuery(funding)
  exchange.tell('p2p-window', { order, minutes: -2 })
  exchange.tick()
  await poll()
  await screen.findByText('Order cancelled: Not paid in time')
  // At its head and at the end of its timeline.
  await waitFor(() => expect(screen.getAllByText('Expired')).toHaveLength(2))
  await waitFor(() => expect(queryClient.getQueryState(funding.queryKey)?.dataUpdateCount).toBe(2))
})

// A buyer and a seller each leave with one minute left in the window. The order has to be kept for
// both, before the payment and after it.
test.each([
  ['to pay, and comes back late', {}, true],
  ['to look for the money', { buyer: merchant, seller, status: 1 }, seller],
])('whoever leaves for the app of a bank %s, finds the order again', async (_why, trade, signedIn) => {
  const order = String(exchange.tell('p2p-trade', trade))
  exchange.tell('p2p-window', { order, minutes: 1 })
  const { unmount } = await openOrder(order, signedIn)
  await screen.findByText(order)
  AppState.currentState = 'background'
  await poll()
  await waitFor(() => expect(secureStore.readNow('norvanta.keptForm')).toContain(order))
  // What was kept must outlast the screen. The clock then jumps 50 minutes, far beyond the window,
  // and the fields still have to be there.
  await unmount()
  jest.useFakeTimers({ now: Date.now() + 50 * 60_000, advanceTimers: true })
  expect(keptFields(`/p2p/order/${order}`)).toBeDefined()
})
