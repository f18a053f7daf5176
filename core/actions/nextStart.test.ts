const mockEntries = new Map<string, string>()
jest.mock('#/core/platform/secureStore', () => ({
  secureStore: {
    readNow: (entry: string) => mockEntries.get(entry) ?? null,
    write: async (entry: string, text: string) => void mockEntries.set(entry, text),
    remove: async (entry: string) => void mockEntries.delete(entry),
  },
}))

const HOUR_MS = 3_600_000

/** The app as Android starts it again, in the background: what it knows is stored at once. */
function start(token: string) {
  jest.resetModules()
  const { AppState } = require('react-native') as typeof import('react-native')
  Object.assign(AppState, { currentState: 'background' })
  const { setToken } = require('#/core/api/token') as typeof import('#/core/api/token')
  setToken(token)
  const { noteOpen, noteTold, recallOperations } = require('./nextStart') as typeof import('./nextStart')
  const { unconfirmedOperations } = require('./unconfirmed') as typeof import('./unconfirmed')
  recallOperations()
  const known = () => [...unconfirmedOperations.keys()]
  return { setToken, noteOpen, noteTold, unconfirmedOperations, known }
}

test('what is unconfirmed outlasts the app for a day, however often that starts, and only for its own session', () => {
  jest.useFakeTimers()
  const first = start('mine')
  first.unconfirmedOperations.set('Pay 5', { since: Date.now() })
  first.noteOpen('Pay 7')
  first.noteTold('Pay 7')
  expect(start("another's").known()).toEqual([])

  for (const known of [['Pay 5'], ['Pay 5'], []]) {
    jest.setSystemTime(Date.now() + 10 * HOUR_MS)
    const next = start('mine')
    expect(next.known()).toEqual(known)
    next.noteTold('Pay 8')
  }
})

test('what is on its way is unconfirmed once a sub-account is looked into, and unknown to the next person', () => {
  const { setToken, noteOpen, known } = start('mine')
  noteOpen('Pay 5')
  setToken("my sub-account's")
  expect(known()).toEqual(['Pay 5'])
  noteOpen('Pay 7')
  for (const token of [null, "another's", "another's sub-account's"]) setToken(token)
  expect(known()).toEqual([])
})
