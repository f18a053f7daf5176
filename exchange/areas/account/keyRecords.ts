import type { Person } from '../../people.ts'

export interface ApiKey {
  id: number
  label: string
  apiKey: string
  permissions: string
  ipWhitelist: string
  enabled: number
  createdAt: number | string
}

const rings = new WeakMap<Person, ApiKey[]>()

/** A person's keys for programs. The master of a sub-account sees them, too. */
export function apiKeysOf(person: Person): ApiKey[] {
  const keys = rings.get(person) ?? []
  rings.set(person, keys)
  return keys
}
