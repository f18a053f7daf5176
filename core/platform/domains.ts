/**
 * Whether a URL leads to one of these domains or to a subdomain. Browsers have the last word on where it leads, so it
 * is read as they do: neither a name before an "@" nor a backslash can fake a domain.
 */
export function isWithin(address: string, domains: readonly string[]): boolean {
  if (!URL.canParse(address)) return false
  const { hostname } = new URL(address)
  return domains.some((domain) => domain !== '' && (hostname === domain || hostname.endsWith(`.${domain}`)))
}
