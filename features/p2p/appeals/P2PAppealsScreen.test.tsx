/*
 * Plays both sides of a dispute through the list, the sheet and the order's page, against the
 * exchange used for tests. The first test signs in as the accused and answers; the second signs in
 * as the one who filed and looks before and after the decision.
 */
import { screen } from '@testing-library/react-native'
import { exchange, fill, openScreen, press } from '#/core/testing/openScreen'
import { Body } from '#/core/ui/text'
import { P2PAppealsScreen } from './P2PAppealsScreen'

/**
 * Stands in for the real room: the test needs only to see that the route is reached.
 */
const OrderRoom = () => <Body>The order</Body>
const open = (signedIn: string | boolean) =>
  openScreen({ 'p2p/appeals': P2PAppealsScreen, 'p2p/order/[id]': OrderRoom }, { signedIn })

test('the accused answers from the list, once', async () => {
  const order = exchange.tell('p2p-trade', { status: 1 })
  exchange.tell('p2p-appeal', { order, content: 'Paid an hour ago' })
  // Makes the list fail, so that the error text and the retry are tried before anything else.
  exchange.tell('fault', { path: '/uc/p2p/my-appeals', code: 500, message: 'Busy' })
  await open('harbour.desk@norvanta.example')
  await screen.findByText('Busy')
  await press('Retry')
  await press('Filed by me', 'tab')
  await screen.findByText('No appeals')
  await press('Against me', 'tab')
  await press(/Seller has not released/)
  await screen.findByText('Paid an hour ago')

  await fill('Your response', ' The bank shows nothing ')
  // The reply to this request gets lost. The note must still turn up in the card and the form must
  // go, so what the screen shows has to come from the record.
  exchange.tell('fault', { path: '/uc/p2p/respond-appeal', lose: 'answer' })
  await press('Submit response')
  await screen.findByText('The bank shows nothing')
  expect(screen.queryByLabelText('Your response')).toBeNull()
  expect(screen.queryByText('Attach more evidence')).toBeNull()
  await press('Open order')
  await screen.findByText('The order')
})

test('whoever filed an appeal may add to it until it is decided', async () => {
  const order = exchange.tell('p2p-trade', { status: 1 })
  exchange.tell('p2p-appeal', { order })
  // An appeal under review still counts as open, so evidence may be added.
  exchange.tell('p2p-decide', { order, status: 'REVIEWING' })
  const { unmount } = await open(true)
  await press(/REVIEWING/)
  await screen.findByRole('button', { name: 'Attach more evidence' })
  exchange.tell('p2p-decide', { order, note: 'It has arrived', then: 'release' })
  // The screen is opened anew, so that it shows the appeal as it stands after the decision.
  await unmount()
  await open(true)
  await press(/RESOLVED/)
  await screen.findByText('It has arrived')
  expect(screen.queryByText('Attach more evidence')).toBeNull()
})
