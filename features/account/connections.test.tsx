/*
 * Drives the device, linked-account, Telegram and passkey screens against a simulated exchange,
 * mostly along paths where something goes wrong. A test first tells the exchange which path to
 * disturb, then presses buttons as a user would, and at last checks the screen, the toast and
 * sometimes the exchange's own records. The order matters: a fault has to be in place before the
 * press, or the opening of the screen, that sends the request.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native'
import { create } from 'react-native-passkeys'
import { useSession } from '#/core/session/session'
import { exchange, fill, findToast, openScreen, press, takeTime } from '#/core/testing/openScreen'
import { useToast } from '#/core/ui/toast'
import { DevicesScreen } from './devices/DevicesScreen'
import { ConnectedAccountsScreen } from './linked/ConnectedAccountsScreen'
import { PasskeysScreen } from './passkeys/PasskeysScreen'
import { TelegramLinkScreen } from './telegram/TelegramLinkScreen'

// The native module is replaced, so no real prompt opens. `create` has no outcome of its own; a
// test queues one before each press.
jest.mock('react-native-passkeys', () => ({ isSupported: () => true, create: jest.fn() }))

const fault = (path: string, more: object) => exchange.tell('fault', { path, ...more })
/**
 * Takes the last button of that name, because the page below can have one with the same name: on
 * the Telegram page both are called "Unlink".
 */
const pressInDialog = (name: string) => fireEvent.press(screen.getAllByRole('button', { name }).at(-1)!)
/**
 * An empty page for the route "/", which the first test needs as the place to land after logging
 * out.
 */
const Tabs = () => null

test('a device is logged out for good; without an answer the list tells whether it is', async () => {
  await openScreen({ '(tabs)/index': Tabs, devices: DevicesScreen }, { at: '/devices' })
  // Noted before the logout, so that this very session can be looked up afterwards and found gone.
  const other = exchange.people.sessionsOf(exchange.demo)[0]!
  // The answer is lost but not the request: the exchange does revoke the session. The app can't
  // know that, hence the cautious toast, and the row disappears once the list is read again.
  fault('/uc/account/sessions/revoke', { lose: 'answer' })
  await press('Log out: Desktop · Firefox')
  await screen.findByText('Log out this device?')
  await pressInDialog('Log out')
  await findToast(/^This may have gone through/)
  await waitFor(() => expect(screen.queryByText('Desktop · Firefox')).toBeNull())
  expect(exchange.people.bySession(other)).toBeUndefined()

  // With Firefox already gone, one other device is left, which is the 1 in the toast.
  await press('Log out all other devices')
  await screen.findByText(/^Log out of all other devices/)
  await pressInDialog('Log out')
  await findToast('Logged out of 1 other device(s)')
  await screen.findByText('No other active sessions')

  // The remaining row is the device in use, so logging it out must also drop the local token and
  // leave the signed-in pages.
  await press('Log out: Mobile · Android')
  await pressInDialog('Log out')
  await waitFor(() => expect(screen).toHavePathname('/'))
  expect([useSession.getState().token, exchange.people.sessionsOf(exchange.demo)]).toEqual([null, []])
})

test.each([
  {
    page: ConnectedAccountsScreen,
    list: '/uc/social/linked-accounts',
    data: { telegram: { linked: true } },
    button: 'Unlink: Telegram',
    deed: '/uc/social/telegram/unlink',
    outcome: 'Link via bot',
  },
  {
    page: TelegramLinkScreen,
    list: '/uc/telegram/link-status',
    data: { linked: true },
    button: 'Unlink',
    deed: '/uc/telegram/unlink',
    outcome: 'Generate Link Code',
  },
  {
    page: PasskeysScreen,
    list: '/uc/webauthn/list',
    data: [{ id: '1', label: 'My phone' }],
    button: 'Remove: My phone',
    deed: '/uc/webauthn/delete/1',
    outcome: 'No passkeys yet',
  },
])('without an answer from $deed, $list tells what came of it', async (row) => {
  // Listed only once: the exchange has it no more.
  fault(row.list, { code: 0, data: row.data })
  // Here the request itself is lost, so the deed is not carried out. The outcome can appear only
  // because the second reading of the list no longer has the entry, which proves that the page
  // trusts the list.
  fault(row.deed, { lose: 'request' })
  await openScreen({ page: row.page })
  await press(row.button)
  // The dialog's button bears the part before the colon: "Remove: My phone" gives "Remove", and
  // "Unlink" stays whole.
  await pressInDialog(row.button.split(':')[0]!)
  await screen.findByText(row.outcome)
  expect(useToast.getState().current?.message ?? '').not.toMatch(/may have gone through/)
  expect(screen.queryByText(/may have gone through/)).toBeNull()
})

test('a Telegram notification that could not be turned off is shown as on again', async () => {
  await openScreen({ telegram: TelegramLinkScreen })
  await press('Generate Link Code')
  // The command is read off the screen, and without "/start " it is the code that the simulated
  // bot is told, as if the user had sent it.
  const command = (await screen.findByText(/^\/start /)).props.children as string
  exchange.tell('telegram-bot', { code: command.replace('/start ', '') })
  await press("I've sent it — check status")
  await screen.findByText('Linked to @demo_trader')
  const notice = () => screen.getByLabelText('Deposits')
  // `held` keeps the answer back until "let-go", which gives the test time to see the state in
  // between: this switch already off and the other one disabled.
  fault('/uc/telegram/notifications', { held: true, code: 500, message: 'Busy' })
  await fireEvent(notice(), 'valueChange', false)
  await waitFor(() => expect(notice()).toHaveProp('on', false))
  expect(screen.getByLabelText('Price alerts')).toBeDisabled()
  await act(async () => exchange.tell('let-go'))
  await findToast('Busy')
  expect(notice()).toHaveProp('on', true)
  await takeTime()
  // A second try must work after the failed one, so the switch was not left stuck or disabled.
  await fireEvent(notice(), 'valueChange', false)
  await waitFor(() => expect(notice()).toHaveProp('on', false))
})

test('closing the phone’s prompt for a passkey is no error, and hides none', async () => {
  // Queues a single rejection, so each press of "Add passkey" needs its own call beforehand.
  const prompt = (words: string) => jest.mocked(create).mockRejectedValueOnce(new Error(words))
  await openScreen({ passkeys: PasskeysScreen })
  await fill('Name (optional)', 'My phone')
  prompt('UserCancelled')
  await press('Add passkey')
  // Waiting for the enabled button means the attempt has ended; checked earlier, the absence of an
  // error would prove nothing.
  await screen.findByRole('button', { name: 'Add passkey', disabled: false })
  expect(screen.queryByText(/UserCancelled/)).toBeNull()
  // The first round brings up the advice about a missing provider. The second is a mere cancel,
  // which must leave that advice standing.
  for (const words of ['NoCreateOption', 'UserCancelled']) {
    prompt(words)
    await press('Add passkey')
    await screen.findByText(/^No passkey provider is set up/)
  }
  expect(screen.getByLabelText('Name (optional)')).toHaveProp('value', 'My phone')
})

test('a Telegram status that could not be read again is told', async () => {
  await openScreen({ telegram: TelegramLinkScreen })
  await press('Generate Link Code')
  // `times: 5` makes the failure outlast a single reading. The link command must still be there
  // afterwards, so the user can try again without a new code.
  exchange.tell('fault', { path: '/uc/telegram/link-status', code: 500, message: 'Busy', times: 5 })
  await press("I've sent it — check status")
  await findToast('Could not load. Please try again.')
  await screen.findByText(/^\/start /)
})
