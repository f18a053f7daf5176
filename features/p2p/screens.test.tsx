/*
 * Runs the screens of P2P trading against a simulated exchange and checks what the user reads and
 * which requests go out. `exchange.tell` prepares the data or the next fault, `openScreen`
 * renders, `fill` and `press` act as the user, and `sentTo` lists the requests that reached a
 * path. Many tests lose, hold back or refuse an answer at one exact moment, so the order of their
 * steps matters: a fault set too early would hit the loading of the screen instead of the press.
 * The recurring rule is that an uncertain outcome must not lead to a second order, bond or payment
 * method.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native'
import { useState } from 'react'
import { queryClient } from '#/core/api/queryClient'
import { useSession } from '#/core/session/session'
import { exchange, fill, openScreen, press, sentTo } from '#/core/testing/openScreen'
import { P2PAdDetailScreen } from './ad-detail/P2PAdDetailScreen'
import { P2PMarketScreen } from './market/P2PMarketScreen'
import { MerchantApplyScreen } from './merchant/MerchantApplyScreen'
import { MerchantDashboardScreen } from './merchant/MerchantDashboardScreen'
import { P2PMyOrdersScreen } from './my-orders/P2PMyOrdersScreen'
import { P2PNewOrderScreen } from './new-order/P2PNewOrderScreen'
import { P2PPaymentMethodsScreen } from './payment-methods/P2PPaymentMethodsScreen'
import { CountryField } from './post-ad/CountryField'
import { PostAdScreen } from './post-ad/PostAdScreen'

/**
 * Without `times` the fault is used up by one request; the tests count on that when they press
 * 'Retry' and expect success.
 */
const refuse = (path: string) => exchange.tell('fault', { path, code: 500, message: 'Busy' })
/**
 * Gives the id of a trader's ad. With `sells` false the trader buys, so the visitor's button reads
 * 'Sell USDT'.
 */
const adOf = (trader: string, sells = true) => String(exchange.tell('p2p-ad', { trader, sells }))

test('nobody sells before it is known where the money can arrive', async () => {
  // The account exists from the start. Only reading it fails, so the form must not treat the
  // failure as an empty list.
  exchange.tell('add-method', {})
  refuse('/uc/p2p/payment-methods')
  await openScreen(
    { 'p2p/order/new': P2PNewOrderScreen },
    { at: `/p2p/order/new?adId=${adOf('Kite & Sons', false)}` },
  )
  await fill('Amount', '50')
  await press(/^I have read and agree/, 'checkbox')
  await screen.findByText('Failed to load data')
  // Amount and consent are filled in already, which leaves the unread accounts as the reason why
  // the button is disabled.
  expect(screen.getByRole('button', { name: 'Sell USDT' })).toBeDisabled()
  await press('Retry')
  await press(/Bank Transfer/, 'radio')
  expect(screen.getByRole('button', { name: 'Sell USDT' })).toBeEnabled()
})

test('nothing is ordered in the name of whoever signs in while the price is compared', async () => {
  await openScreen(
    { 'p2p/order/new': P2PNewOrderScreen },
    { at: `/p2p/order/new?adId=${adOf('Harbour Desk')}` },
  )
  await fill('Amount', '50')
  await press(/PayPal/, 'radio')
  await press(/^I have read and agree/, 'checkbox')
  // Set after the form has loaded, so that it holds the second reading of the ad, the one that
  // follows the press.
  exchange.tell('fault', { path: '/uc/p2p/advertisement-detail', held: true })
  const reads = () => exchange.requests.filter(({ url }) => url.startsWith('/uc/p2p/advertisement-detail'))
  // Opening the screen has read the ad as well, so only a rise above this count shows that the
  // comparison has begun.
  const before = reads().length
  await press('Buy USDT')
  await waitFor(() => expect(reads().length).toBeGreaterThan(before))
  const next = String(exchange.tell('sign-in', { email: 'kite.sons@norvanta.example' }))
  // The session changes while the price is still on its way. The order belongs to the previous
  // user and must be dropped when the answer comes.
  await act(() => useSession.getState().establish(next))
  exchange.tell('let-go')
  // That nothing is sent cannot be waited for, so the test gives a late order half a second to
  // show up.
  await act(() => new Promise((wake) => setTimeout(wake, 500)))
  expect(sentTo('/uc/p2p/submit-buy-order')).toEqual([])
})

test('a price that has risen since the form was opened is told before anything is ordered', async () => {
  await openScreen(
    { 'p2p/order/new': P2PNewOrderScreen },
    { at: `/p2p/order/new?adId=${adOf('Harbour Desk')}` },
  )
  await fill('Amount', '100')
  await press(/PayPal/, 'radio')
  await press(/^I have read and agree/, 'checkbox')
  // The ad becomes 10 percent dearer, and the refetch brings the new price to the screen before
  // the press. The user must still be told, since the form was opened with the old one.
  exchange.tell('p2p-ad', { trader: 'Harbour Desk', percent: 10 })
  await act(() => queryClient.refetchQueries())
  await press('Buy USDT')
  await screen.findByText(/^The price updated since you opened this order/)
  expect(sentTo('/uc/p2p/submit-buy-order')).toEqual([])
})

// Each row gives the state of the ad, the reason shown for another amount, and a fault for later
// readings of the ad. 99 times means for the rest of the test.
test.each([
  ['holds nearly nothing', /^Merchant only has/, undefined],
  [
    'is gone',
    'Advertisement not found',
    { status: 200, body: JSON.stringify({ code: 0, data: null }), times: 99 },
  ],
])(
  'an order that lost its answer is found by the next press, though its ad %s by now',
  async (_how, reason, gone) => {
    // A surplus of 60 is enough for the first order, which then leaves too little for a second.
    const ad = exchange.tell('p2p-ad', { trader: 'Harbour Desk', surplus: 60 })
    await openScreen({ 'p2p/order/new': P2PNewOrderScreen }, { at: `/p2p/order/new?adId=${String(ad)}` })
    await fill('Amount', '50')
    await press(/PayPal/, 'radio')
    await press(/^I have read and agree/, 'checkbox')
    // Another quantity is sent than was shown, and has to be looked for.
    exchange.tell('p2p-ad', { ad, percent: -0.3 })
    // The order does reach the exchange; just its answer is lost, and not before 'let-go'. That
    // leaves time to prepare the next faults.
    exchange.tell('fault', { path: '/uc/p2p/submit-buy-order', held: true, lose: 'answer' })
    await press('Buy USDT')
    await waitFor(() => expect(sentTo('/uc/p2p/submit-buy-order')).toHaveLength(1))
    // The list of orders cannot be read either, so the app cannot find out by itself and has to
    // say that the outcome is open.
    refuse('/uc/p2p/order-list')
    if (gone) exchange.tell('fault', { path: '/uc/p2p/advertisement-detail', ...gone })
    await act(async () => void exchange.tell('let-go'))
    await screen.findByText(/This may have gone through/)
    await waitFor(() => expect(screen.getByRole('button', { name: 'Buy USDT' })).toBeEnabled())
    // 55 would be another order and is judged by the ad as it is now. Back at 50 it is the
    // uncertain order again, which has to be looked for whatever the ad says.
    await fill('Amount', '55')
    await screen.findByText(reason)
    await fill('Amount', '50')
    await press('Buy USDT')
    // The form goes away because the earlier order was found. The count below proves that no
    // second one was sent.
    await waitFor(() => expect(screen.queryByLabelText('Amount')).toBeNull())
    expect(sentTo('/uc/p2p/submit-buy-order')).toHaveLength(1)
  },
)

test('who orders more than an ad still holds reads how much that is', async () => {
  const ad = adOf('Harbour Desk')
  await openScreen({ 'p2p/order/new': P2PNewOrderScreen }, { at: `/p2p/order/new?adId=${ad}` })
  await fill('Amount', '100')
  await press(/PayPal/, 'radio')
  await press(/^I have read and agree/, 'checkbox')
  // The ad shrinks after the form has read it, so the shortage comes to light only with the press.
  exchange.tell('p2p-ad', { ad, surplus: 50 })
  await press('Buy USDT')
  await screen.findByText('The ad has not enough left')
  await screen.findByText(/^Merchant only has 50 USDT remaining/)
})

test('a merchant whose record cannot be read is asked for no second bond, and changes the profile without one', async () => {
  exchange.tell('review-merchant')
  // A record that cannot be read must not look like a missing one, or a merchant would be offered
  // the application and its bond again.
  refuse('/uc/p2p/merchant-info')
  await openScreen({ 'p2p/merchant/apply': MerchantApplyScreen })
  await screen.findByText('Could not load. Please try again.')
  expect(screen.queryByText('Submit application')).toBeNull()
  await press('Retry')
  await fill('Merchant name', 'Moreau Desk')
  await press('Update profile')
  await screen.findByText('Moreau Desk')
})

test('an application is sent even if the app cannot read whether there is one already', async () => {
  exchange.tell('user', { realNameStatus: 2 })
  exchange.tell('add-method', {})
  await openScreen({ 'p2p/merchant/apply': MerchantApplyScreen })
  await fill('Merchant name', 'Dana Desk')
  await press(/^I accept/, 'checkbox')
  await waitFor(() => expect(screen.getByRole('button', { name: 'Submit application' })).toBeEnabled())
  // These requests never arrive, unlike those with a lost answer. Not knowing of an earlier
  // application must not block a first one.
  exchange.tell('fault', { path: '/uc/p2p/merchant-info', lose: 'request', times: 3 })
  await press('Submit application')
  await screen.findByText('Application under review')
  expect(sentTo('/uc/p2p/save-merchant')).toHaveLength(1)
})

test('whoever has become a merchant on another device pays no second bond', async () => {
  exchange.tell('user', { realNameStatus: 2 })
  exchange.tell('add-method', {})
  await openScreen({ 'p2p/merchant/apply': MerchantApplyScreen })
  await fill('Merchant name', 'Dana Desk')
  await press(/^I accept/, 'checkbox')
  await waitFor(() => expect(screen.getByRole('button', { name: 'Submit application' })).toBeEnabled())
  // The form was opened by somebody who was no merchant yet. The press has to notice the change,
  // and the screen turns to the profile without sending anything.
  exchange.tell('review-merchant')
  await press('Submit application')
  await screen.findByRole('button', { name: 'Update profile' })
  expect(sentTo('/uc/p2p/save-merchant')).toEqual([])
})

test('an answer that tells nothing of the merchant leads to no second bond', async () => {
  exchange.tell('user', { realNameStatus: 2 })
  exchange.tell('add-method', {})
  await openScreen({ 'p2p/merchant/apply': MerchantApplyScreen })
  await fill('Merchant name', 'Dana Desk')
  await press(/^I accept/, 'checkbox')
  const submit = () => screen.getByRole('button', { name: 'Submit application' })
  await waitFor(() => expect(submit()).toBeEnabled())
  // The application arrives, but the app doesn't learn of it.
  exchange.tell('fault', { path: '/uc/p2p/save-merchant', lose: 'answer' })
  // Looks like a success by its code, yet carries a text where the record should be. It must count
  // neither as a merchant nor as proof that there is none.
  const body = JSON.stringify({ code: 0, data: 'Busy' })
  exchange.tell('fault', { path: '/uc/p2p/merchant-info', status: 200, body, times: 99 })
  await press('Submit application')
  await screen.findByText(/This may have gone through/)
  await waitFor(() => expect(submit()).toBeEnabled())
  // The second press still cannot settle the matter, so it ends at 'Continue' and not in another
  // application.
  await press('Submit application')
  await screen.findByRole('button', { name: 'Continue' })
  expect(sentTo('/uc/p2p/save-merchant')).toHaveLength(1)
})

test('no ad can be changed before it has been read', async () => {
  exchange.tell('review-merchant')
  refuse('/uc/p2p/advertisement-detail')
  await openScreen({ 'p2p/post-ad': PostAdScreen }, { at: `/p2p/post-ad?id=${adOf('Kite & Sons')}` })
  await screen.findByText('Could not load. Please try again.')
  // An empty form in place of the unread ad could overwrite the real one with blanks.
  expect(screen.queryByLabelText('Fixed Price')).toBeNull()
  await press('Retry')
  await screen.findByRole('button', { name: 'Update advertisement' })
})

test('of two accounts ticked before the next render, both go into the ad', async () => {
  exchange.tell('review-merchant')
  for (const methodType of ['PayPal', 'Wise']) exchange.tell('add-method', { methodType })
  await openScreen({ 'p2p/post-ad': PostAdScreen })
  const accounts = await screen.findAllByRole('checkbox')
  // Both presses share one `act`, so the second handler may still see the selection from before
  // the first. A list built from the rendered state would keep only one account.
  await act(async () => {
    for (const account of accounts) await fireEvent.press(account)
  })
  expect(screen.getAllByRole('checkbox', { checked: true })).toHaveLength(2)
})

test('the market begins each visit anew', async () => {
  await openScreen({ 'p2p/index': P2PMarketScreen, 'p2p/my-orders': P2PMyOrdersScreen })
  await press('Sell', 'tab')
  await fill('Amount (USD)', '200')
  await fill('Search trader...', 'kite')
  // Goes to another tab and back, after which side, amount and search must all be at their start
  // again.
  await press('Orders', 'tab')
  await press('Market', 'tab')
  expect(await screen.findByRole('tab', { name: 'Buy' })).toBeSelected()
  expect(screen.getByLabelText('Amount (USD)')).toHaveProp('value', '')
  expect(screen.getByLabelText('Search trader...')).toHaveProp('value', '')
})

test('figures that cannot be read are not 0', async () => {
  exchange.tell('review-merchant')
  refuse('/uc/p2p/user-stats')
  await openScreen({ 'p2p/merchant/dashboard': MerchantDashboardScreen })
  // One dash for each of the five figures: a 0 would claim something that nobody has read.
  await waitFor(() => expect(screen.getAllByText('—')).toHaveLength(5))
})

test('what became of the bond is told, though every answer gets lost', async () => {
  exchange.tell('review-merchant')
  // 'release' is needed twice below, since the account is closed, reopened and closed again.
  for (const deed of ['release', 'cancel', 'finalize'])
    exchange.tell('fault', { path: `/uc/p2p/${deed}-merchant`, lose: 'answer', times: 2 })
  await openScreen({ 'p2p/merchant/dashboard': MerchantDashboardScreen })
  // Waits until the button can be pressed, because the previous deed may still be refreshing the
  // screen.
  const choose = async (name: string) => {
    await waitFor(() => expect(screen.getByRole('button', { name })).toBeEnabled())
    await press(name)
  }
  // `as const` keeps the pair as a tuple, so that the loop gets a name and a pattern instead of a
  // mixture of both.
  const close = ['Close merchant account & refund bond', /^Bond release requested/] as const
  for (const [name, news] of [close, ['Cancel closure', /^Closure cancelled/] as const, close]) {
    await choose(name)
    await press('Confirm')
    await screen.findByText(news)
    await press('OK')
  }
  exchange.tell('bond-waited')
  // The screen knows nothing of the elapsed wait until it reads again, and the claim can be
  // pressed only then.
  await act(() => queryClient.refetchQueries())
  await choose('Claim bond refund')
  await screen.findByText(/^Merchant account closed/)
})

test('the market says when it could not be read, and tries again', async () => {
  refuse('/uc/p2p/advertisement-list')
  // Opened without a session, so the offers have to load for visitors too.
  await openScreen({ 'p2p/index': P2PMarketScreen }, { signedIn: false })
  await screen.findByText('Could not load offers. Pull to retry.')
  await press('Retry')
  await screen.findAllByText('Blue Heron OTC')
})

test('a method that staff have refused says why, and stays when it could not be deleted', async () => {
  exchange.tell('add-method', {})
  exchange.tell('review-method', { status: 'REJECTED', reason: 'The name differs' })
  await openScreen({ 'p2p/payment-methods': P2PPaymentMethodsScreen })
  await screen.findByText('Reason: The name differs')
  // The first press hits the button of the method, whose label only begins with 'Delete'. The
  // exact name further down is the confirmation.
  await press(/^Delete/)
  // Only the deletion is refused, so the method and its reason must still be in the list once the
  // error is closed.
  refuse('/uc/p2p/payment-methods/delete')
  await press('Delete')
  await screen.findByText('Busy')
  await press('OK')
  await screen.findByText('Reason: The name differs')
})

// The same button tells why an offer cannot be taken up, or what pressing it does. The last row
// changes nothing and is the ordinary case.
test.each([
  ['Sold out', { surplus: 0 }],
  ['Offline', { isOnline: false }],
  ['Buy USDT', {}],
])('an offer reads "%s"', async (words, changes) => {
  const ad = adOf('Kite & Sons')
  exchange.tell('p2p-ad', { ad, ...changes })
  await openScreen({ 'p2p/ad/[id]': P2PAdDetailScreen }, { at: `/p2p/ad/${ad}` })
  await screen.findByRole('button', { name: words })
})

test("nobody takes up an offer of one's own", async () => {
  const ad = adOf('Kite & Sons')
  // Signed in as the trader who placed the ad.
  await openScreen(
    { 'p2p/ad/[id]': P2PAdDetailScreen },
    { at: `/p2p/ad/${ad}`, signedIn: 'kite.sons@norvanta.example' },
  )
  await screen.findByText('This is your own ad.')
})

test('a payment method is saved only once, even if the answer is lost', async () => {
  await openScreen({ 'p2p/payment-methods': P2PPaymentMethodsScreen })
  await press('Add')
  await fill('Account Name', 'Dana Moreau')
  await fill('Account Number', '5502 1180 4471')
  await fill('Bank Name', 'Northgate Bank')
  exchange.tell('fault', { path: '/uc/p2p/payment-methods/save', lose: 'answer' })
  // The list fails as well, so a lost save cannot be confirmed at once and the warning about an
  // open outcome appears.
  exchange.tell('fault', { path: '/uc/p2p/payment-methods', code: 500, message: 'Busy', times: 2 })
  const save = () => press('Add Payment Method')
  await save()
  await screen.findByText(/This may have gone through/)
  // The same fields are sent off again, but this press finds the saved method. The single request
  // below shows that it wasn't stored twice.
  await save()
  await screen.findByText('Dana Moreau')
  expect(sentTo('/uc/p2p/payment-methods/save')).toHaveLength(1)
})

test('a slow save of a method leaves the next sheet as it is', async () => {
  exchange.tell('add-method', {})
  await openScreen({ 'p2p/payment-methods': P2PPaymentMethodsScreen })
  await press(/^Edit/)
  await fill(/^Label/, 'Savings')
  // Holds the save open while the user closes the sheet and opens another.
  exchange.tell('fault', { path: '/uc/p2p/payment-methods/save', held: true })
  await press('Save')
  await waitFor(() => expect(sentTo('/uc/p2p/payment-methods/save')).toHaveLength(1))
  await fireEvent.press(screen.getByRole('button', { name: 'Close' }))
  await press(/^Edit/)
  exchange.tell('let-go')
  // The list lies behind the open sheet and counts as hidden, hence the option. Its new label
  // shows that the held save has arrived.
  await screen.findByText('Savings', { includeHiddenElements: true })
  // The late success belongs to the first sheet and must not close this one.
  await screen.findByLabelText(/^Label/)
})

test('a country may begin like a listed one', async () => {
  function Form() {
    // Starts one letter short, so that the change below completes the name as typing would. The
    // free field must stay and keep the whole text.
    const [country, setCountry] = useState('United State')
    return <CountryField value={country} onChange={setCountry} />
  }
  await openScreen(<Form />)
  await fill(/^Other/, 'United States')
  expect(screen.getByLabelText(/^Other/)).toHaveProp('value', 'United States')
})
