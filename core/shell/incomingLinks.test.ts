/*
 * Hands links to `redirectSystemPath` and checks what the router gets to open: an address, "/" for
 * nothing at a start, or null for nothing while the app runs. The two mocked functions share
 * `last`, so a link can be read until the first call clears it. The kept proof, the session and
 * `browserPage.isAwaited` last from one step to the next, so the steps of the sign-in test depend
 * on their order.
 */
import { clearInitialURL, getLinkingURL } from 'expo-linking'
import { browserPage } from '#/core/platform/returnPaths'
import { useSession } from '#/core/session/session'
import { keepProof } from '#/core/session/signInProof'
import { redirectSystemPath } from './incomingLinks'

jest.mock('expo-linking', () => ({
  ...jest.requireActual<object>('expo-linking'),
  getLinkingURL: jest.fn(),
  clearInitialURL: jest.fn(),
}))

/** The phone keeps the last link until the app has read it. */
let last: string | null = null
jest.mocked(getLinkingURL).mockImplementation(() => last)
jest.mocked(clearInitialURL).mockImplementation(() => void (last = null))
/**
 * Sets both sources of a link: with `initial` the code reads `getLinkingURL()` and passes over
 * `path`, without it the other way round.
 */
const open = (path: string, initial = false) => {
  last = path
  return redirectSystemPath({ path, initial })
}

test('a link that ends a page in the browser opens no screen, whoever sends it; others do', () => {
  expect(open('norvanta://auth?code=abc')).toBeNull()
  expect(open('norvanta:///auth?code=abc')).toBeNull()
  expect(open('norvanta://kyc?done=1')).toBeNull()
  expect(open('norvanta://auth?code=abc', true)).toBe('/')
  // A return path must end at "/", "?", "#" or the end of the link, so "authors" doesn't count as
  // "auth".
  expect(open('norvanta://authors')).toMatch(/^norvanta:\/\/authors\b/)
  expect(open('norvanta://market/BTC-USDT')).toMatch(/^norvanta:\/\/market\/BTC-USDT\b/)
})

test('a link names a coin or pair, and says nothing in the words of its sender', () => {
  const params =
    'title=Frozen&coin=Account%20frozen&fiat=Account%2520frozen&clone=Call-0800-123456-before-noon&side=Call%2B0800'
  // `marked` takes only the first two parts between "?" and "#", so `side=sell` behind the "#" is
  // dropped before its value is looked at.
  expect(open(`norvanta://p2p?${params}&symbol=BTC%2FUSDT#&side=sell`)).toMatch(
    /^norvanta:\/\/p2p\?symbol=BTC%2FUSDT&linkedAt=\d+$/,
  )
  // The router decodes these once more: they would cut off the mark, or bring a title after all.
  for (const param of ['symbol=GOLD%23', 'tab=1%26title%3DFrozen', 'title%3DFrozen=1', '%2574itle=Frozen'])
    expect(open(`norvanta://forex?${param}`)).toMatch(/^norvanta:\/\/forex\?linkedAt=\d+$/)
})

test('a late sign-in opens the log-in page while this phone holds its proof, and nobody else takes it', async () => {
  const link = 'norvanta://auth?code=abc'
  const proof = { verifier: 'verifier', challenge: 'challenge' }
  keepProof(proof)
  const page = `/login?returned=${encodeURIComponent(link)}`
  expect([open(link), open(link, true)]).toEqual([page, page])
  // The proof is still held here, but it only helps links to `auth`.
  expect(open('norvanta://kyc?code=abc')).toBeNull()
  browserPage.isAwaited = true
  // A window that opens anew hears no link that is on its way to the last one.
  expect([open(link), open(link, true)]).toEqual([null, page])
  browserPage.isAwaited = false

  // After 61 minutes the proof no longer counts. The clock is moved for a single call of
  // `Date.now`, so later steps see the real time again.
  const later = Date.now() + 61 * 60_000
  jest.spyOn(Date, 'now').mockReturnValueOnce(later)
  expect(open(link)).toBeNull()
  // Kept anew, so that what follows is due to the sign-in and not to the age of the proof.
  keepProof(proof)
  void useSession.getState().establish('token')
  expect([open(link), open(link, true)]).toEqual([null, '/'])
})

test('a link inside a link opens no screen: the router would open it without `linkedAt`', () => {
  const forex = encodeURIComponent('norvanta://forex?symbol=GOLD')
  // Neither an encoded name (`%5F` is "_") nor a second level of nesting may hide the inner link.
  const links = [
    `norvanta://x?__expo_url=${forex}`,
    `norvanta://x?__expo%5Furl=${forex}`,
    `norvanta://x?__expo_url=${encodeURIComponent(`norvanta://x?__expo_url=${forex}`)}`,
    `norvanta://expo-development-client/?url=${forex}`,
  ]
  for (const path of links) {
    expect(open(path)).toBeNull()
    expect(open(path, true)).toBe('/')
  }
})

test('a start opens the link that woke the app, and a restart opens no link again', () => {
  last = 'norvanta://margin'
  expect(redirectSystemPath({ path: 'norvanta:///', initial: true })).toMatch(
    /^norvanta:\/\/margin\?linkedAt=/,
  )
  // The call above has cleared `last`, so the same `path` finds no link now.
  expect(redirectSystemPath({ path: 'norvanta://margin', initial: true })).toBe('/')
  // A link heard while the app runs is cleared as well, though it was read from `path`; if it
  // stayed, the next start would open it.
  void open('norvanta://forex')
  expect(redirectSystemPath({ path: 'norvanta://margin', initial: true })).toBe('/')
})
