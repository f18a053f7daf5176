/** The id of the log-in in a scanned QR code. */
export function parseSid(scanned: string): string | undefined {
  const inLink = /[?&]sid=([A-Za-z0-9]+)/.exec(scanned)?.[1]
  if (inLink !== undefined) return inLink
  const bare = scanned.trim()
  return /^[A-Za-z0-9]{16,}$/.test(bare) ? bare : undefined
}
