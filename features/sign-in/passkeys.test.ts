/*
 * Checks what the user is told when a passkey fails, and what the exchange receives when one is
 * added or removed. The first two tables run failures through the same path as the app, down to
 * the final English sentence. The last test replaces the phone's prompt with a mock and talks to a
 * test exchange that records its requests.
 */
import { setToken } from '#/core/api/token'
import { readPasskeyFailure } from '#/core/platform/passkeyFailure'
import i18n, { initI18n } from '#/core/texts/i18n'
import { startExchange } from '#/exchange/testing'
import { deletePasskey, isPasskeyCancellation, passkeyErrorMessage, registerPasskey } from './passkeys'

// The phone's prompt; what it answers is nonsense to the exchange, which refuses it.
jest.mock('react-native-passkeys', () => ({
  isSupported: () => true,
  create: async () => ({
    rawId: 'new-key',
    response: { attestationObject: 'a', clientDataJSON: 'c', transports: ['internal', 'hybrid'] },
  }),
}))

initI18n()
/**
 * Asks about cancellation first, as a screen does: a cancelled prompt has no message, and
 * "silence" stands for that here.
 */
const say = (failure: unknown) =>
  isPasskeyCancellation(failure) ? 'silence' : passkeyErrorMessage(failure, i18n.t, 'It failed.')

const NO_PROVIDER =
  'No passkey provider is set up on this phone. Set a screen lock and turn on a password manager (for example Google Password Manager), then try again.'
const DOMAIN =
  'This app could not be verified for passkeys on our website. Please update the app, or contact support with code BadConfiguration.'

// What phones and browsers say, and what the user is told.
test.each([
  ['UserCancelled', 'silence'],
  ['NotAllowedError: The operation either timed out or was not allowed.', 'silence'],
  ['AbortError: signal is aborted without reason', 'silence'],
  ['NoCredentials', 'No saved passkey for this account was found on this phone.'],
  ['NotConfigured', NO_PROVIDER],
  ['androidx.credentials.exceptions.CreateCredentialNoCreateOptionException: none', NO_PROVIDER],
  ['DomError: InvalidStateError - already there', 'This phone already has a passkey for your account.'],
  [
    'NotSupported',
    'This device does not support passkeys. Update your OS or use a device with a screen lock and try again.',
  ],
  ['TimeoutError: too slow', 'The passkey request timed out. Please try again.'],
  ['SecurityError: not this domain', DOMAIN],
  ['DomError: DataError - RP ID cannot be validated.', DOMAIN],
  ['DomError: DataError - Malformed', 'It failed. (DataError)'],
  ['UnknownError', 'It failed. (UnknownError)'],
  ['Something odd happened', 'It failed.'],
])('the system says "%s"', (words, expected) => {
  // Goes through both steps: the system's words become a failure, and the failure becomes a
  // sentence.
  expect(say(readPasskeyFailure(words))).toBe(expected)
})

// Failures that arrive as objects. A known name wins over the message, a text code such as "E7" is
// added in brackets, and the number 500 is not. "constructor" is a name every plain object
// inherits, so a careless lookup in a table of messages would find something for it.
test.each([
  [
    { error: 'NoCredentials', message: 'whatever' },
    'No saved passkey for this account was found on this phone.',
  ],
  [{ error: 'Odd', message: ' Odd thing ' }, 'Odd thing'],
  [{ code: 'E7', message: 'Broken' }, 'Broken (E7)'],
  [{ message: 'The RP ID is wrong' }, DOMAIN],
  [{ code: 500, message: 'This passkey is not known here' }, 'This passkey is not known here'],
  [{ message: '', code: 'USER_CANCELED' }, 'silence'],
  [{ error: 'constructor' }, 'It failed. (constructor)'],
  [{}, 'It failed.'],
  [null, 'It failed.'],
])('the failure %j is told as "%s"', (failure, expected) => {
  expect(say(failure)).toBe(expected)
})

test('a new passkey is handed to the exchange, and any id reaches it whole when one is removed', async () => {
  const exchange = await startExchange()
  // Both calls below act on an account, so a token from the test exchange is set first.
  setToken(String(exchange.tell('sign-in')))
  // The refusal is expected, because the mocked key is nonsense. What counts is the recorded
  // request: the transports are joined by a comma, and the body is form-encoded, with the label's
  // space as a plus.
  await expect(registerPasskey('My phone')).rejects.toThrow('could not be verified')
  expect(exchange.requests.at(-1)?.body).toBe(
    'credentialId=new-key&attestationObject=a&clientDataJSON=c&transports=internal%2Chybrid&label=My+phone',
  )
  // Unescaped, the slash would split the path and the question mark would begin a query, so the
  // exchange would see another id.
  await expect(deletePasskey('a/b+c?d')).rejects.toThrow('No such passkey')
  expect(exchange.requests.at(-1)).toMatchObject({
    method: 'DELETE',
    url: '/uc/webauthn/delete/a%2Fb%2Bc%3Fd',
  })
})
