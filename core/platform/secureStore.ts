import * as SecureStore from 'expo-secure-store'

/**
 * Android keeps the key that encrypts the entries, and updates of the system have broken it on some phones. From the
 * first write that fails, entries are written with a second key. Those that only the first has are still read.
 */
const SECOND_KEY = { keychainService: 'second' }
const SWITCHED = 'norvanta.secondKey'
let key: { keychainService?: string } = readOrNothing(SWITCHED, SECOND_KEY) ? SECOND_KEY : {}

function readOrNothing(entry: string, options?: SecureStore.SecureStoreOptions): string | null {
  try {
    return SecureStore.getItem(entry, options)
  } catch {
    return null
  }
}

let last: Promise<unknown> = Promise.resolve()
/** The native calls run side by side; an entry removed right after it was written must stay removed. */
function inOrder(work: () => Promise<void>): Promise<void> {
  const done = last.then(work)
  last = done.catch(() => undefined)
  return done
}

/** The phone's encrypted store. The app keeps everything here but files, which are in `cacheFolder`. */
export const secureStore = {
  async read(entry: string): Promise<string | null> {
    if (key !== SECOND_KEY) return SecureStore.getItemAsync(entry)
    return (await SecureStore.getItemAsync(entry, SECOND_KEY)) ?? readOrNothing(entry)
  },
  /** For settings: one that can't be read counts as never made. */
  readNow: (entry: string): string | null => readOrNothing(entry, key) ?? readOrNothing(entry),
  /** Android ignores `deviceOnly`. On iOS: readable only while the phone is unlocked, and never part of a backup. */
  write: (entry: string, value: string, { deviceOnly = false } = {}): Promise<void> =>
    inOrder(async () => {
      const options = deviceOnly ? { keychainAccessible: SecureStore.WHEN_UNLOCKED_THIS_DEVICE_ONLY } : {}
      const store = () => SecureStore.setItemAsync(entry, value, { ...options, ...key })
      try {
        await store()
      } catch (failure) {
        if (key === SECOND_KEY) throw failure
        await SecureStore.setItemAsync(SWITCHED, '1', SECOND_KEY)
        key = SECOND_KEY
        await store()
      }
    }),
  writeNow: (entry: string, value: string): void => SecureStore.setItem(entry, value, key),
  remove: (entry: string): Promise<void> =>
    inOrder(async () => {
      await SecureStore.deleteItemAsync(entry, SECOND_KEY)
      await SecureStore.deleteItemAsync(entry)
    }),
}
