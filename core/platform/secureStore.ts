import * as SecureStore from 'expo-secure-store'

/** The phone's encrypted store: the only place where the app keeps anything. */
export const secureStore = {
  read: (key: string): Promise<string | null> => SecureStore.getItemAsync(key),
  readNow: (key: string): string | null => SecureStore.getItem(key),
  /** deviceOnly: readable only while the phone is unlocked, and never part of a backup. */
  write: (key: string, value: string, { deviceOnly = false } = {}): Promise<void> =>
    SecureStore.setItemAsync(
      key,
      value,
      deviceOnly ? { keychainAccessible: SecureStore.WHEN_UNLOCKED_THIS_DEVICE_ONLY } : {},
    ),
  writeNow: (key: string, value: string): void => SecureStore.setItem(key, value),
  remove: (key: string): Promise<void> => SecureStore.deleteItemAsync(key),
}
