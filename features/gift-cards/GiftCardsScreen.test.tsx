/*
 * Drives the gift card screen against the simulated `exchange`, which is told to lose requests or
 * answers, to hold them back or to fail reads. Most tests are about doubtful outcomes: a card must
 * not be made, shared or refunded twice, and the user must learn how it ended. `createCard` and
 * `typeMailedCode` carry out the steps that several tests begin with. Faults have to be set before
 * the press or release whose requests they are meant for.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native'
import { exchange, fill, findToast, openScreen, press, sentTo, takeTime } from '#/core/testing/openScreen'
import { stateNow } from './giftCardQueries'
import { GiftCardsScreen } from './GiftCardsScreen'

/**
 * Jest lifts `jest.mock` above the imports and lets its factory use outer variables only if their
 * names begin with "mock". The arrow function around the call puts off reading this one until
 * something is shared.
 */
const mockShared = jest.fn(async (_text: string) => {})
jest.mock('#/core/platform/shareText', () => ({ shareText: (text: string) => mockShared(text) }))
beforeEach(() => mockShared.mockClear())

/** Types the latest mailed code into the form or dialog on top. */
async function typeMailedCode() {
  // The countdown on the resend button shows that a code is on its way, so the exchange is asked
  // for it only after that.
  await screen.findAllByRole('button', { name: /^Resend in/ })
  const code = String(exchange.tell('mailed-code', { email: exchange.demo.email }))
  // The form below a dialog can have such a field too. The last one belongs to whatever is on top.
  const fields = screen.getAllByLabelText('Email verification code')
  await fireEvent.changeText(fields.at(-1)!, code)
}

/** Creates a card of 20 USDT. After that, reading the sent cards fails `unread` times. */
async function createCard({ answer, unread }: { answer: 'lost' | 'comes'; unread: number }) {
  await screen.findByText('12,230.55 USDT')
  await fill(/^Amount/, '20')
  await press('Create gift card')
  await press('Create')
  await typeMailedCode()
  const lose = answer === 'lost' && { lose: 'answer' }
  exchange.tell('fault', { path: '/uc/giftcard/create', held: true, ...lose })
  await press('Create gift card')
  await press('Create')
  // The first round went out without a code and led to the request for one; the second carries it.
  // That makes two requests for one creation.
  await waitFor(() => expect(sentTo('/uc/giftcard/create')).toHaveLength(2))
  // Set while the creation is still held, so that the fault meets the reads that follow its
  // answer. After the release it could come too late.
  exchange.tell('fault', { path: '/uc/giftcard/my-sent', code: 500, times: unread })
  await act(async () => void exchange.tell('let-go'))
}

test('cards whose answer was lost are found, and not made again', async () => {
  await openScreen({ 'gift-cards': GiftCardsScreen })
  // Raises the quantity to 2, so the creation costs 2 × 20 USDT and the balance falls from
  // 12,230.55 to 12,190.55.
  await press('Increase')
  await createCard({ answer: 'lost', unread: 1 })
  await screen.findByText(/This may have gone through/)
  await screen.findByText('12,190.55 USDT')
  await press('Create gift card')
  await press('Create')
  await screen.findByText(/^Gift card created!/)
  // Still the two requests from `createCard`: the second try found the cards that exist and sent
  // nothing.
  expect(sentTo('/uc/giftcard/create')).toHaveLength(2)
  await press('Reveal')
  await screen.findByText(/^\d{12}$/)

  await press('Share')
  await typeMailedCode()
  exchange.tell('fault', { path: '/uc/giftcard/share', lose: 'answer' })
  await takeTime()
  await fireEvent.press(screen.getAllByRole('button', { name: 'Share' }).at(-1)!)
  await screen.findByText(/it can now be claimed/)
  expect(mockShared).toHaveBeenCalledTimes(1)

  // The first card's key must not pass for that of the next.
  exchange.tell('fault', { path: '/uc/giftcard/create', lose: 'request' })
  await fill('Amount', '30')
  await press('Create gift card')
  await press('Create')
  await screen.findByText(/This may have gone through/)
  // The button is enabled again once the search for the card is over. Checked earlier, the missing
  // success text would prove nothing.
  await waitFor(() => expect(screen.getByRole('button', { name: 'Create gift card' })).toBeEnabled())
  expect(screen.queryByText(/^Gift card created!/)).toBeNull()
})

test('a draft that was shared counts as shared, and a card without a status as unknown', async () => {
  await openScreen(<></>)
  const rows = [{ id: 1, status: 'draft', isShared: 1 }, { id: 2, status: 'draft' }, { id: 3 }]
  const body = JSON.stringify({ code: 0, data: rows })
  // Each of the three calls to `stateNow` reads the list for itself, so the answer has to be given
  // three times.
  exchange.tell('fault', { path: '/uc/giftcard/my-sent', status: 200, body, times: 3 })
  expect(await Promise.all(['1', '2', '3'].map(stateNow))).toEqual(['shared', 'draft', undefined])
})

test('an outcome is told also when another tab was opened meanwhile', async () => {
  exchange.tell('gift-card')
  await openScreen({ 'gift-cards': GiftCardsScreen })
  await press('My cards', 'tab')
  await press('Cash out 10 USDT')
  exchange.tell('fault', { path: '/uc/giftcard/refund', held: true })
  await press('Cash out')
  // Closing the dialog does not end the refund, which is still held by the exchange.
  await press('Close')
  // Only one card at a time.
  expect(screen.getByRole('button', { name: 'Cash out 10 USDT' })).toBeDisabled()
  await press('Create', 'tab')
  await act(async () => void exchange.tell('let-go'))
  await findToast('10 USDT refunded to your Spot wallet.')
  expect(sentTo('/uc/giftcard/refund')).toHaveLength(1)
})

test('a warning does not stand in a dialog opened anew, nor hide the next outcome', async () => {
  exchange.tell('gift-card')
  await openScreen({ 'gift-cards': GiftCardsScreen })
  await press('My cards', 'tab')
  // Each path loses one request. The second cash-out below therefore gets through, and its outcome
  // has to replace the warning left by sharing.
  for (const path of ['share', 'refund'])
    exchange.tell('fault', { path: `/uc/giftcard/${path}`, lose: 'request' })
  await press('Cash out 10 USDT')
  await press('Cash out')
  await screen.findAllByText(/This may have gone through/)
  await waitFor(() => expect(screen.getByRole('button', { name: 'Cash out' })).toBeEnabled())
  await press('Cancel')
  await press('Cash out 10 USDT')
  expect(screen.queryAllByText(/This may have gone through/)).toEqual([])
  await press('Cancel')

  await press('Share 10 USDT')
  await screen.findByText(/This may have gone through/)
  await press('Cash out 10 USDT')
  await press('Cash out')
  await screen.findByText('10 USDT refunded to your Spot wallet.')
})

test('a new card that was not found is looked for again before anybody gets its key', async () => {
  await openScreen({ 'gift-cards': GiftCardsScreen })
  // Two failed reads cover the look after the creation and the one at the first press on Share.
  // Only the next press finds the card.
  await createCard({ answer: 'comes', unread: 2 })
  await screen.findByText(/^Gift card created!/)
  await press('Share')
  await screen.findByText('Could not share')
  expect(sentTo('/uc/giftcard/share')).toHaveLength(0)
  expect(mockShared).not.toHaveBeenCalled()

  await press('Share')
  await typeMailedCode()
  const buttons = await screen.findAllByRole('button', { name: 'Share' })
  await takeTime()
  await fireEvent.press(buttons.at(-1)!)
  // The second press comes at once, before the first can be answered, and must not send anything.
  // The two requests counted below are the one without a code and the one with it.
  await fireEvent.press(buttons.at(-1)!)
  await waitFor(() => expect(mockShared).toHaveBeenCalledTimes(1))
  expect(sentTo('/uc/giftcard/share')).toHaveLength(2)
  expect(mockShared.mock.calls[0]![0]).toMatch(/20 USDT gift card .* key \d{12}\. https:.*#k=\d{12}$/)
  // Sharing again hands over the text once more without asking the server.
  await press('Share again')
  expect(mockShared).toHaveBeenCalledTimes(2)
  expect(sentTo('/uc/giftcard/share')).toHaveLength(2)
})

test('a guest looks a card up, and is asked to log in for the rest', async () => {
  await openScreen({ 'gift-cards': GiftCardsScreen, '(auth)/login': () => null }, { signedIn: false })
  await screen.findByText('Log in to create a gift card.')
  await press('My cards', 'tab')
  await screen.findByText('Log in to view your gift cards.')
  await press('Claim', 'tab')
  // 32 characters are a full code, which starts the lookup by itself, without a key and without a
  // login.
  await fill('Card code (optional)', '0'.repeat(32))
  await waitFor(() => expect(sentTo('/uc/giftcard/lookup')).toHaveLength(1))
  await press('Log In')
  expect(screen).toHavePathname('/login')
})
