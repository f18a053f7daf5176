/** A developer's browser has no encrypted store; the app is not shipped for the web. */
export const secureStore = {
  read: async (key: string): Promise<string | null> => localStorage.getItem(key),
  readNow: (key: string): string | null => localStorage.getItem(key),
  write: async (key: string, value: string, _options?: { deviceOnly?: boolean }): Promise<void> =>
    localStorage.setItem(key, value),
  writeNow: (key: string, value: string): void => localStorage.setItem(key, value),
  remove: async (key: string): Promise<void> => localStorage.removeItem(key),
}
