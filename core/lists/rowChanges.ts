import { getToken } from '#/core/api/token'

/**
 * What the user has just done to rows of a list, such as reading them. An answer that was on its way meanwhile doesn't
 * know of it yet, and would turn it back on screen.
 */
export function openRowChanges() {
  const endedAt = new Map<string, number>()
  /** "All of them" is said by the next user, too. */
  const own = (id: string) => `${getToken()} ${id}`
  return {
    async tell(id: string, request: Promise<unknown>): Promise<void> {
      const key = own(id)
      endedAt.set(key, Infinity)
      try {
        await request
        endedAt.set(key, Date.now())
      } catch (failure) {
        endedAt.delete(key)
        throw failure
      }
    },
    /** Whether an answer that was asked for at this time may not know of it. */
    isNewer: (id: string, askedAt: number): boolean => (endedAt.get(own(id)) ?? 0) >= askedAt,
  }
}
