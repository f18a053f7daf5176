import { isWithin } from '#/core/platform/domains'
import { API_BASE } from './config'

// Plain http only for a developer's machine, which has no certificate.
const SCHEMES = API_BASE.startsWith('http:') ? ['https:', 'http:'] : ['https:']

/** The address of a web page, normalized, so that every program reads the same host in it; else undefined. */
export function webPage(address: string): string | undefined {
  if (!URL.canParse(address)) return undefined
  const { protocol, href } = new URL(address)
  return SCHEMES.includes(protocol) ? href : undefined
}

/** Like `webPage`, but only for pages at one of these domains. */
export const outsidePage = (address: string, domains: readonly string[]): string | undefined =>
  isWithin(address, domains) ? webPage(address) : undefined
