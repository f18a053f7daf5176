import { isWithin } from '#/core/platform/domains'
import { API_BASE } from './config'

// A developer's machine has no certificate.
const SCHEMES = API_BASE.startsWith('http:') ? ['https:', 'http:'] : ['https:']

/** The address of a page at one of these domains, in the form that leaves no doubt where it leads; undefined for others. */
export function outsidePage(address: string, domains: readonly string[]): string | undefined {
  if (!isWithin(address, domains)) return undefined
  const { protocol, href } = new URL(address)
  return SCHEMES.includes(protocol) ? href : undefined
}
