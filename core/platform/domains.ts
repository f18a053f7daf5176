/**
 * Whether an address leads to one of these domains, or to a part of one. Browsers have the last word on where it leads, so
 * it is read as they do: neither a name before an "@" nor a backslash can fake a domain.
 */
export function isWithin(address: string, domains: readonly string[]): boolean {
  const host = hostOf(address)
  return domains.some((domain) => domain !== '' && (host === domain || host?.endsWith(`.${domain}`) === true))
}

function hostOf(address: string): string | undefined {
  try {
    return new URL(address).hostname
  } catch {
    return undefined
  }
}
