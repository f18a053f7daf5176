import { outcomeUnknown } from '#/core/api/failure'
import { getToken } from '#/core/api/token'
import { registerForPush, unregisterPush } from '#/core/session/push'
import { useSession } from '#/core/session/session'

const LONGEST_CHECK_MS = 5000

/**
 * For a change after which the exchange ends all sessions of the account: makes it, then ends this one, too. Raises when
 * nothing was changed.
 */
export async function endSessionWith(change: () => Promise<unknown>): Promise<void> {
  const token = getToken()
  // The next person on this phone must get none of this one's notifications, and afterwards nobody could say so.
  await unregisterPush()
  try {
    await change()
  } catch (failure) {
    if (!(outcomeUnknown(failure) && (await hasEnded()))) {
      void registerForPush()
      throw failure
    }
  }
  // One that somebody has begun meanwhile goes on.
  if (token && getToken() === token) useSession.getState().expire()
}

/** Without an answer: when the session is gone, the change was made. */
async function hasEnded(): Promise<boolean> {
  const { refreshUser } = useSession.getState()
  await Promise.race([refreshUser(), new Promise((wake) => setTimeout(wake, LONGEST_CHECK_MS))])
  return getToken() === null
}
