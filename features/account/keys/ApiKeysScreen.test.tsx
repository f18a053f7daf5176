/*
 * Drives the whole API keys screen against a simulated exchange: each test presses and types as a
 * user would, then looks at the screen or at the requests that were sent. A fault must be set
 * before the press that is to meet it. A fault with `held` keeps the answer back until 'let-go',
 * which gives a test time to act while a request is under way.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native'
import { router } from 'expo-router'
import { View } from 'react-native'
import { exchange, fill, openScreen, press, sentTo } from '#/core/testing/openScreen'
import { ApiKeysScreen } from './ApiKeysScreen'

const careful = 'secure@norvanta.example'
const totp = () => String(exchange.tell('authenticator-code', { email: careful }))
const fault = (path: string, more: object) =>
  exchange.tell('fault', { path: `/uc/api-keys/${path}`, ...more })
const sent = (path: string) => sentTo(`/uc/api-keys/${path}`)

test('only what widens a key asks for a code, and one typed for a change that was undone is not sent', async () => {
  await openScreen({ keys: ApiKeysScreen }, { signedIn: careful })
  await fireEvent.press((await screen.findAllByRole('button', { name: 'Create API Key' })).at(-1)!)
  await fill('Label', ' Bot ')
  await fill('IP Whitelist', '203.0.113.5\n\n 198.51.100.7 ')
  // With the sheet open, the button of the empty list bears the same name as the submit button, so
  // the last match is taken.
  const submit = (name: string) => fireEvent.press(screen.getAllByRole('button', { name }).at(-1)!)
  // This press only brings up the code field. The single request expected below proves that
  // nothing was sent yet.
  await submit('Create API Key')
  await screen.findByText('Enter 6-digit code from Google Authenticator')
  const code = totp()
  await fill('2FA Code', code)
  await submit('Create API Key')
  await press('I have saved my secret')
  // The label is trimmed, and the blank line and the spaces around the addresses are gone.
  expect(sent('create')).toEqual([
    { label: 'Bot', permissions: 'Read', ipWhitelist: '203.0.113.5,198.51.100.7', totpCode: code },
  ])

  await press('Edit: Bot')
  expect(screen.queryByLabelText('2FA Code')).toBeNull()
  await press('Trade')
  await fill('2FA Code', '000000')
  // The second press takes the added permission back. The key is no longer widened, so the code
  // field must go.
  await press('Trade')
  await waitFor(() => expect(screen.queryByLabelText('2FA Code')).toBeNull())
  await fill('IP Whitelist', '203.0.113.5')
  await press('Save Changes')
  await screen.findByText('IP Whitelist: 203.0.113.5')
  expect(sent('update')).toMatchObject([{ permissions: 'Read', ipWhitelist: '203.0.113.5' }])
  // `toMatchObject` lets extra fields pass, so the absence of the code needs a check of its own.
  expect(sent('update')[0]).not.toHaveProperty('totpCode')
})

test('keys that could not be read are neither missing nor made anew', async () => {
  fault('list', { lose: 'request' })
  await openScreen({ keys: ApiKeysScreen })
  await screen.findByText('Could not load. Please try again.')
  expect(screen.queryByText('No API keys yet')).toBeNull()

  fault('list', { code: 500, message: 'Off' })
  await press('Retry')
  await screen.findByText('API keys are unavailable')
  // The pattern also matches the link with a plus sign in the card's header, so neither way to
  // create a key may be left.
  expect(screen.queryByRole('button', { name: /Create API Key/ })).toBeNull()
  await press('Retry')
  await screen.findByText('Portfolio tracker')
})

test('a refused switch says why, and the key stays as it was', async () => {
  await openScreen({ keys: ApiKeysScreen })
  fault('toggle', { code: 500, message: 'Not now' })
  await press('Disable: Portfolio tracker')
  await screen.findByText('Not now')
  await press('OK')
  // Finding the button under its old name shows that the key is still enabled; this time the
  // switch goes through.
  await press('Disable: Portfolio tracker')
  await screen.findByRole('button', { name: 'Enable: Portfolio tracker' })
})

test('the secret of a new key waits while another screen lies above', async () => {
  await openScreen({ keys: ApiKeysScreen, help: View })
  await press('+ Create API Key')
  await fill('Label', 'Bot')
  fault('create', { held: true })
  await press('Create API Key')
  // The request must be out before the other screen is pushed, so that the answer arrives while
  // that screen is on top.
  await waitFor(() => expect(sent('create')).toHaveLength(1))
  await act(async () => router.push('/help'))
  await act(async () => void exchange.tell('let-go'))
  await act(async () => router.back())
  await screen.findByText('API Secret')
  await press('I have saved my secret')
  expect(screen.queryByLabelText('Label')).toBeNull()
})

test('two keys are deleted one right after the other', async () => {
  await openScreen({ keys: ApiKeysScreen })
  await press('+ Create API Key')
  await fill('Label', 'Bot')
  await press('Create API Key')
  await press('I have saved my secret')
  // The first delete is still unanswered when the second is confirmed; neither may block the other
  // or get lost.
  fault('delete', { held: true })
  for (const key of ['Portfolio tracker', 'Bot']) {
    await press(`Delete: ${key}`)
    await press('Delete')
  }
  exchange.tell('let-go')
  await waitFor(() => expect(sent('delete')).toHaveLength(2))
})

test('a key that was disabled shows it, also when the list cannot be read again', async () => {
  await openScreen({ keys: ApiKeysScreen })
  await screen.findByText('Portfolio tracker')
  // Repeated often enough that reading the list again does not help: the new state has to come
  // from the switch itself.
  fault('list', { code: 503, message: 'Busy', times: 9 })
  await press('Disable: Portfolio tracker')
  await screen.findByRole('button', { name: 'Enable: Portfolio tracker' })
})
