import * as SecureStore from 'expo-secure-store'

let last: Promise<unknown> = Promise.resolve()
/** The native calls run side by side; an entry removed right after it was written must stay removed. */
function inOrder(work: () => Promise<void>): Promise<void> {
  const done = last.then(work)
  last = done.catch(() => undefined)
  return done
}

/** The phone's encrypted store. The app keeps everything here but files, which are in `cacheFolder`. */
export const secureStore = {
  read: (key: string): Promise<string | null> => SecureStore.getItemAsync(key),
  /** For settings: one that can't be read counts as never made. */
  readNow(key: string): string | null {
    try {
      return SecureStore.getItem(key)
    } catch {
      return null
    }
  },
  /** Android ignores `deviceOnly`. On iOS: readable only while the phone is unlocked, and never part of a backup. */
  write: (key: string, value: string, { deviceOnly = false } = {}): Promise<void> =>
    inOrder(() =>
      SecureStore.setItemAsync(
        key,
        value,
        deviceOnly ? { keychainAccessible: SecureStore.WHEN_UNLOCKED_THIS_DEVICE_ONLY } : {},
      ),
    ),
  writeNow: (key: string, value: string): void => SecureStore.setItem(key, value),
  remove: (key: string): Promise<void> => inOrder(() => SecureStore.deleteItemAsync(key)),
}
