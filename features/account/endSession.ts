import { ApiError } from '#/core/api/client'
import { mayHaveBeenDone } from '#/core/api/failure'
import { getToken } from '#/core/api/token'
import { registerForPush, unregisterPush } from '#/core/session/push'
import { useSession } from '#/core/session/session'
import type { TFunction } from '#/core/texts/i18n'

const LONGEST_CHECK_MS = 5000

/**
 * Makes a change with which the exchange ends this phone's session, such as a new password. The caller signs out in
 * the app, too, in the `onSuccess` of its action.
 */
export async function endSessionWith(change: () => Promise<unknown>, t: TFunction): Promise<void> {
  // Unregisters first: without a session it can't, and the next user of this phone would get this one's notifications.
  await unregisterPush()
  try {
    await change()
  } catch (failure) {
    // The session may also have been ended for another reason, with nothing changed.
    if (mayHaveBeenDone(failure) && (await hasEnded()))
      throw new ApiError(t('account.security.signedOutUnsure'), SESSION_OVER)
    void registerForPush()
    throw failure
  }
}

const SESSION_OVER = 4000

async function hasEnded(): Promise<boolean> {
  const { refreshUser } = useSession.getState()
  await Promise.race([refreshUser(), new Promise((wake) => setTimeout(wake, LONGEST_CHECK_MS))])
  return getToken() === null
}
