import * as SecureStore from 'expo-secure-store'

/**
 * Android encrypts the entries with keys of its own, and updates of the system have broken these on some phones. So an
 * entry is kept twice, under the first two keys that work. The third is made only when another has failed.
 */
const KEYS = [{}, { keychainService: 'second' }, { keychainService: 'third' }]

const PAUSES_MS = [30, 100, 300]
/** Tries again, since the phone's key store can be busy or away for a moment after a restart. */
async function insist(work: (attempt: number) => Promise<unknown>): Promise<void> {
  for (const [attempt, pause] of PAUSES_MS.entries())
    try {
      await work(attempt)
      return
    } catch {
      await new Promise((wake) => setTimeout(wake, pause))
    }
  await work(PAUSES_MS.length)
}

let last: Promise<unknown> = Promise.resolve()
/** The native calls run side by side; an entry removed right after it was written must stay removed. */
function inOrder(work: () => Promise<unknown>): Promise<void> {
  const done = last.then(() => insist(work))
  last = done.catch(() => undefined)
  return done
}

let proof: Promise<void> | undefined
/** Waits until the key store can handle a test entry. Each attempt has its own key, as one may be broken. */
const untilKeysWork = () =>
  (proof ??= insist(async (attempt) => {
    const entry = 'norvanta.proof'
    const key = { keychainService: `proof${attempt}` }
    return (await SecureStore.getItemAsync(entry, key)) ?? SecureStore.setItemAsync(entry, '1', key)
  }).finally(() => (proof = undefined)))

const removeFrom = (keys: typeof KEYS, entry: string) =>
  Promise.all(keys.map((key) => SecureStore.deleteItemAsync(entry, key)))

/** For reading and writing without a promise: takes the first key that works and, when reading, has the entry. */
function withFirst<Found>(work: (key: (typeof KEYS)[number]) => Found | null): Found | null {
  for (const key of KEYS)
    try {
      const found = work(key)
      if (found !== null) return found
    } catch {
      // The next key may work.
    }
  return null
}

/** The phone's encrypted store. The app keeps everything here but files, which are in `cacheFolder`. */
export const secureStore = {
  /** Fails when the key store can't tell whether there is such an entry. */
  async read(entry: string): Promise<string | null> {
    const stored = await SecureStore.getItemAsync(entry).catch(() => null)
    if (stored !== null) return stored
    // A key store that is away finds nothing either, and `expo-secure-store` then deletes what it was asked for.
    await untilKeysWork()
    for (const key of KEYS) {
      // What a broken key has encrypted is lost, and counts as absent.
      const copy = await SecureStore.getItemAsync(entry, key).catch(() => null)
      if (copy !== null) return copy
    }
    return null
  },
  /** One that can't be read counts as never made. */
  readNow: (entry: string): string | null => withFirst((key) => SecureStore.getItem(entry, key)),
  /**
   * An entry that can't be written stays as it was. Android ignores `deviceOnly`. On iOS: readable only while the phone is
   * unlocked, and never part of a backup.
   */
  write: (entry: string, value: string, { deviceOnly = false } = {}): Promise<void> =>
    inOrder(async () => {
      const options = deviceOnly ? { keychainAccessible: SecureStore.WHEN_UNLOCKED_THIS_DEVICE_ONLY } : {}
      const written: typeof KEYS = []
      for (const key of KEYS)
        if (written.length < 2)
          await SecureStore.setItemAsync(entry, value, { ...options, ...key }).then(
            () => written.push(key),
            () => undefined,
          )
      if (written.length === 0) throw new Error(`"${entry}" could not be stored`)
      // An older copy must never outlive what replaces it: it may be another account's session.
      const outdated = KEYS.filter((key) => !written.includes(key))
      await removeFrom(outdated, entry)
    }),
  writeNow: (entry: string, value: string): void =>
    void withFirst((key) => SecureStore.setItem(entry, value, key)),
  remove: (entry: string): Promise<void> => inOrder(() => removeFrom(KEYS, entry)),
}
