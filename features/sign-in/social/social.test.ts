/*
 * Tests the way through the browser and back, with the code's trade for a token, against a
 * simulated exchange. The phone's side is played by hand: `inBrowser` decides what the user does
 * with the page, then calls the listeners caught in `heard`, as the system would on the return to
 * the app. `approve` presses the button on the exchange's page and gives the link that leads back.
 */
import { AppState, Linking } from 'react-native'
import { useSession } from '#/core/session/session'
import { startExchange } from '#/exchange/testing'
import { base64ToBase64Url, challengeOf, createPkcePair, toBase64Url } from './pkce'
import { isValidCode, tokenFromExchangeAnswer, webBridgeLogin } from './social'

// Replaces only the native half of expo-web-browser.
const mockBrowser = jest.fn()
jest.mock('../../../node_modules/expo-web-browser/build/ExpoWebBrowser', () => ({
  // Jest lifts this mock above the `const`, so `mockBrowser` may only be read when a page is
  // opened. The factory may name it at all because it begins with "mock".
  openBrowserAsync: (page: string) => mockBrowser(page),
}))
jest.mock('expo-linking', () => ({
  ...jest.requireActual<object>('expo-linking'),
  createURL: (path: string) => `norvanta://${path}`,
}))

/**
 * Keyed by event: `url` comes from `Linking`, `change` from `AppState`. A later listener replaces
 * an earlier one of that name, and `remove` does nothing.
 */
const heard: Record<string, (event: unknown) => void> = {}
for (const source of [AppState, Linking])
  jest.spyOn(source as typeof Linking, 'addEventListener').mockImplementation((name, listener) => {
    heard[name] = listener as never
    return { remove() {} }
  })
let left: string | undefined

/**
 * What the user does in the phone's browser: a link leads back into the app and closes the page. Without one they
 * return by the app's icon, and Android shows the page again as they left it, whatever address it is given then.
 */
const inBrowser = (act: (page: string) => Promise<string | undefined>) =>
  mockBrowser.mockImplementation(async (asked: string) => {
    // A page left without a link stays, even into the next call, and `act` then gets that one and
    // not the one just asked for.
    left ??= asked
    const url = await act(left)
    if (url !== undefined) {
      left = undefined
      heard.url!({ url })
    }
    // Comes after the link, if there is one. When this is all the app hears, the sign-in ends as
    // cancelled.
    heard.change!('active')
    return { type: 'opened' }
  })

type Exchange = Awaited<ReturnType<typeof startExchange>>
let exchange: Exchange
beforeEach(async () => {
  exchange = await startExchange()
})

/** Presses the button of the exchange's page, as a person in the browser would. */
async function approve(page: string): Promise<string> {
  // `inject` is given the path and query only, so the host is cut off.
  const shown = await exchange.http.inject({ url: page.slice(page.indexOf('/login')) })
  expect(shown.body).toContain('Continue with Google')
  const { provider, challenge, return: back } = Object.fromEntries(new URL(page).searchParams)
  const pressed = await exchange.http.inject({
    method: 'POST',
    url: '/login',
    headers: { 'content-type': 'application/x-www-form-urlencoded' },
    payload: new URLSearchParams({ provider: provider!, challenge: challenge!, return: back! }).toString(),
  })
  return String(pressed.headers.location)
}

test('the PKCE proof matches the example of RFC 7636, and is new each time', async () => {
  const bytes = [116, 24, 223, 180, 151, 153, 224, 37, 79, 250, 96, 125, 216, 173, 187, 186]
  bytes.push(22, 212, 37, 77, 105, 214, 191, 240, 91, 88, 5, 88, 83, 132, 141, 121)
  const verifier = toBase64Url(new Uint8Array(bytes))
  expect(verifier).toBe('dBjftJeZ4CVP-mB92K27uhbUJU1p1r_wW1gFWFOEjXk')
  expect(await challengeOf(verifier)).toBe('E9Melhoa2OwvFrEMTJguCHaoeK1t8URWbuGJSstw-cM')

  const [first, second] = [await createPkcePair(), await createPkcePair()]
  // 32 bytes make ten groups of three, with 40 characters, and two bytes over, with 3 more: 43
  // without padding.
  expect(first.verifier).toMatch(/^[\w-]{43}$/)
  expect(first.verifier).not.toBe(second.verifier)
  // One byte gives two characters: 255 splits into 111111 and 110000, which are 63, "_", and 48,
  // "w".
  expect([[], [255], [255, 239]].map((few) => toBase64Url(new Uint8Array(few)))).toEqual(['', '_w', '_-8'])
  expect(base64ToBase64Url('+/+/Zg==')).toBe('-_-_Zg')
})

test('a provider signs in; a code that comes again, or was meant for another phone, does nothing', async () => {
  let link = ''
  inBrowser(async (page) => (link = await approve(page)))
  const { token } = await webBridgeLogin('google')
  expect(exchange.people.bySession(token)?.email).toBe('demo@norvanta.example')

  // This code has been traded once already, so the exchange refuses it.
  inBrowser(async () => link)
  await expect(webBridgeLogin('google')).rejects.toThrow('This sign-in has expired')

  // The challenge has the usual length of 43 but belongs to no verifier that this app holds.
  const stolen = await approve(
    `https://exchange.test/login?app=1&provider=google&return=norvanta%3A%2F%2Fauth&challenge=${'x'.repeat(43)}`,
  )
  inBrowser(async () => stolen)
  await expect(webBridgeLogin('google')).rejects.toThrow('This sign-in has expired')

  exchange.tell('fault', { path: '/uc/app-auth/exchange', code: 0, message: 'SUCCESS' })
  inBrowser(approve)
  await expect(webBridgeLogin('google')).rejects.toThrow('Could not complete sign-in handoff')

  // Five characters are below the minimum of 16, so `finishLogin` throws before it sends anything.
  inBrowser(async () => 'norvanta://auth?code=short')
  await expect(webBridgeLogin('google')).rejects.toThrow('No valid authorization code returned')
})

test('a page that was left for another app signs in when it is shown again, and its proof serves one session', async () => {
  const pages: string[] = []
  const leave = async (page: string) => void pages.push(page)
  // `push` returns the new length, so the index less one is the page just added: it is noted and
  // approved in one go.
  const finish = (page: string) => approve(pages[pages.push(page) - 1]!)
  inBrowser(leave)
  await expect(webBridgeLogin('google')).rejects.toThrow('Login cancelled')
  inBrowser(finish)
  // Telegram is asked for, but the browser still shows the first page with its old challenge. The
  // trade succeeds only because `webBridgeLogin` uses the kept proof again, whose verifier fits
  // that challenge.
  const { token } = await webBridgeLogin('telegram')
  // The session that begins here ends the proof's use, so the next sign-in must bring a new
  // challenge.
  await useSession.getState().establish(token)
  await webBridgeLogin('google')
  const [first, again, next] = pages.map((page) => new URL(page).searchParams.get('challenge'))
  expect(again).toBe(first)
  expect(next).not.toBe(first)
})

test('what counts as a code, and where the token stands', () => {
  const accepted = [
    'a'.repeat(16),
    'a'.repeat(128),
    'a'.repeat(15),
    'a'.repeat(129),
    'a'.repeat(20) + '=',
    null,
  ]
  // The limits of 16 and 128 are included; one character less or more, a "=" or no code at all is
  // refused.
  expect(accepted.map(isValidCode)).toEqual([true, true, false, false, false, false])
  const token = (data: unknown, code = 0) => tokenFromExchangeAnswer({ code, message: '', data })
  // The data may be the token itself or a record holding it. A failed answer gives none even with
  // a token in it, nor does a text of blanks.
  expect([
    token(' abc '),
    token({ Authorization: null, token: 'abc' }),
    token('abc', 500),
    token(' '),
  ]).toEqual(['abc', 'abc', undefined, undefined])
})
