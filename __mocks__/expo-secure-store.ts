/**
 * The phone's encrypted store, of this test file's own, as rude as Android's: an entry whose key can't be found counts as
 * absent, and is deleted. Removing needs no key.
 */
const entries = new Map<string, string>()

/** What is wrong with the key of this name, or with "all". */
export const keyTrouble = new Map<string, 'broken' | 'missing'>()

type Options = { keychainService?: string }
const place = (entry: string, { keychainService = 'first' }: Options = {}) => `${keychainService}-${entry}`
const troubleWith = ({ keychainService = 'first' }: Options = {}) =>
  keyTrouble.get('all') ?? keyTrouble.get(keychainService)

export const WHEN_UNLOCKED_THIS_DEVICE_ONLY = 6
export function getItem(entry: string, options?: Options): string | null {
  const at = place(entry, options)
  if (!entries.has(at)) return null
  const trouble = troubleWith(options)
  if (trouble === 'broken') throw new Error('Keystore operation failed')
  if (trouble === 'missing') entries.delete(at)
  return entries.get(at) ?? null
}
export function setItem(entry: string, value: string, options?: Options): void {
  if (troubleWith(options)) throw new Error('Keystore operation failed')
  entries.set(place(entry, options), value)
}
export const getItemAsync = async (entry: string, options?: Options) => getItem(entry, options)
export const setItemAsync = async (entry: string, value: string, options?: Options) =>
  setItem(entry, value, options)
export const deleteItemAsync = async (entry: string, options?: Options) =>
  void entries.delete(place(entry, options))
