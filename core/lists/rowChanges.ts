/**
 * What the user has just done to rows of a list, such as reading them. An answer that was on its way meanwhile doesn't
 * know of it yet, and would turn it back on screen.
 */
export function openRowChanges() {
  const endedAt = new Map<string, number>()
  return {
    async tell(id: string, request: Promise<unknown>): Promise<void> {
      endedAt.set(id, Infinity)
      try {
        await request
        endedAt.set(id, Date.now())
      } catch (failure) {
        endedAt.delete(id)
        throw failure
      }
    },
    /** Whether an answer that was asked for at this time may not know of it. */
    isNewer: (id: string, askedAt: number): boolean => (endedAt.get(id) ?? 0) >= askedAt,
  }
}
