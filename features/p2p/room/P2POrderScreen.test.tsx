import { act, screen, waitFor } from '@testing-library/react-native'
import { queryClient } from '#/core/api/queryClient'
import { exchange, fill, openScreen, press, sentTo } from '#/core/testing/openScreen'
import { P2POrderScreen } from './P2POrderScreen'

const seller = 'secure@norvanta.example'
const merchant = 'harbour.desk@norvanta.example'

const openOrder = (number: string, signedIn: string | boolean) =>
  openScreen({ 'p2p/order/[id]': P2POrderScreen }, { at: `/p2p/order/${number}`, signedIn })
/** The next poll, without waiting for it. */
const poll = () => act(() => queryClient.refetchQueries({ queryKey: ['p2p', 'order'] }))

test('a release whose answer is lost closes its sheet as soon as the order is known to be complete', async () => {
  const order = String(exchange.tell('p2p-trade', { buyer: merchant, seller, status: 1 }))
  await openOrder(order, seller)
  await press('Release crypto')
  await press('Release')
  await screen.findByText('Confirm release')
  await fill('Authenticator (2FA) code', String(exchange.tell('authenticator-code')))

  exchange.tell('p2p-freeze', { order })
  await poll()
  await press('Confirm release')
  await screen.findAllByText(/^This order is frozen by an administrator/)
  exchange.tell('p2p-freeze', { order, on: false })
  await poll()
  await waitFor(() => expect(screen.queryByText(/^This order is frozen/)).toBeNull())

  exchange.tell('fault', { path: '/uc/p2p/confirm-receive-money', lose: 'answer' })
  await press('Confirm release')
  await screen.findByText(/^This trade has been completed/)
  await waitFor(() => expect(screen.queryByText('Confirm release')).toBeNull())
  expect(sentTo('/uc/p2p/confirm-receive-money')).toHaveLength(2)
}, 30_000)

test('no coins go to a buyer who has asked for the money back', async () => {
  const order = String(exchange.tell('p2p-trade', { buyer: merchant, seller, status: 1 }))
  await openOrder(order, seller)
  await press('Release crypto')
  await press('Release')
  await screen.findByText('Confirm release')
  exchange.tell('p2p-request', { order })
  await poll()
  await screen.findByText('Refund requested')
  await waitFor(() => expect(screen.queryByText('Confirm release')).toBeNull())
})

test('what the buyer pays to stays on screen while the line is dead', async () => {
  const order = String(exchange.tell('p2p-trade'))
  exchange.tell('fault', { path: '/uc/p2p/order-detail', code: 500, message: 'Busy' })
  await openOrder(order, true)
  await screen.findByText('Could not load order')
  await press('Retry')
  await screen.findByText('4401 7782 1903')
  exchange.tell('fault', { path: '/uc/p2p/order-detail', code: 500, message: 'Busy' })
  await poll()
  expect(screen.getByText('4401 7782 1903')).toBeOnTheScreen()
}, 30_000)

test('an appeal whose answer is lost is filed once, and its form closes', async () => {
  await openOrder(String(exchange.tell('p2p-trade', { status: 1 })), true)
  await press("Seller hasn't released")
  await fill('What happened?', 'Paid an hour ago')
  exchange.tell('fault', { path: '/uc/p2p/save-appeal', lose: 'answer' })
  await press('Submit appeal')
  await screen.findByText('Waiting for admin review…')
  await waitFor(() => expect(screen.queryByText('Submit appeal')).toBeNull())
  expect(screen.queryByText('Request refund')).toBeNull()
})

test('an order that nobody pays is cancelled by the exchange, and the room says so', async () => {
  const order = String(exchange.tell('p2p-trade'))
  exchange.tell('p2p-window', { order, minutes: 0 })
  await openOrder(order, true)
  await screen.findByText(/^Payment window expired/)
  exchange.tell('p2p-window', { order, minutes: -2 })
  exchange.tick()
  await poll()
  await screen.findByText('Order cancelled: Not paid in time')
  expect(screen.getByText('Expired')).toBeOnTheScreen()
})
