/** The phone's encrypted store, as a map of this test file's own. */
const entries = new Map<string, string>()

export const WHEN_UNLOCKED_THIS_DEVICE_ONLY = 6
export const getItem = (key: string): string | null => entries.get(key) ?? null
export const setItem = (key: string, value: string): void => void entries.set(key, value)
export const getItemAsync = async (key: string): Promise<string | null> => getItem(key)
export const setItemAsync = async (key: string, value: string): Promise<void> => setItem(key, value)
export const deleteItemAsync = async (key: string): Promise<void> => void entries.delete(key)
