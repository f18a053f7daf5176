/** The number of the log-in that a scanned code stands for. */
export function parseSid(scanned: string): string | undefined {
  const inLink = /[?&]sid=([A-Za-z0-9]+)/.exec(scanned)?.[1]
  if (inLink !== undefined) return inLink
  const bare = scanned.trim()
  return /^[A-Za-z0-9]{16,}$/.test(bare) ? bare : undefined
}
