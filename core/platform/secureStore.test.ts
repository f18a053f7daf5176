/** A phone's entries, each with the key that encrypted it. An update of the system may break the first key. */
const mockPhone = { entries: new Map<string, string>(), isBroken: false }

jest.mock('expo-secure-store', () => {
  function place(entry: string, { keychainService = 'first' } = {}) {
    if (mockPhone.isBroken && keychainService === 'first') throw new Error('Keystore operation failed')
    return `${keychainService}-${entry}`
  }
  const getItem = (...where: Parameters<typeof place>) => {
    const [entry, { keychainService = 'first' } = {}] = where
    // Without an entry no key is needed.
    return mockPhone.entries.has(`${keychainService}-${entry}`)
      ? mockPhone.entries.get(place(...where))
      : null
  }
  return {
    getItem,
    getItemAsync: async (...where: Parameters<typeof place>) => getItem(...where),
    setItemAsync: async (entry: string, value: string, options: object) =>
      void mockPhone.entries.set(place(entry, options), value),
    deleteItemAsync: async (entry: string, { keychainService = 'first' } = {}) =>
      void mockPhone.entries.delete(`${keychainService}-${entry}`),
  }
})

function start() {
  jest.resetModules()
  return (require('./secureStore') as typeof import('./secureStore')).secureStore
}

test('after an update that has broken the key, what is stored from then on outlasts every restart', async () => {
  let store = start()
  for (const entry of ['language', 'token', 'seen']) await store.write(entry, 'old')
  mockPhone.isBroken = true
  store = start()
  await expect(store.read('token')).rejects.toThrow('Keystore')
  await store.write('token', 'new')
  await store.write('language', 'new')

  // Whether the first key stays broken or comes back, the newer entry counts.
  for (const isBroken of [true, false]) {
    mockPhone.isBroken = isBroken
    store = start()
    expect([await store.read('token'), store.readNow('language')]).toEqual(['new', 'new'])
    expect([await store.read('seen'), store.readNow('seen')]).toEqual(Array(2).fill(isBroken ? null : 'old'))
  }
  await store.remove('token')
  expect(await start().read('token')).toBeNull()
})
