const HOST = /^[a-z][a-z0-9+.-]*:\/\/(?:[^/?#\\]*@)?([^/?#\\:@]+)/i

/** Whether an address leads to one of these domains, or to a part of one. A name before an "@" deceives nobody. */
export function isWithin(address: string, domains: readonly string[]): boolean {
  const host = HOST.exec(address)?.[1]?.toLowerCase()
  return domains.some((domain) => domain !== '' && (host === domain || host?.endsWith(`.${domain}`) === true))
}
