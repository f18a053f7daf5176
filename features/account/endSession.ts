import { ApiError } from '#/core/api/client'
import { outcomeUnknown } from '#/core/api/failure'
import { getToken } from '#/core/api/token'
import { registerForPush, unregisterPush } from '#/core/session/push'
import { useSession } from '#/core/session/session'
import type { TFunction } from '#/core/texts/i18n'

const LONGEST_CHECK_MS = 5000

/**
 * Makes a change after which the exchange ends all sessions of the account. Whoever asked for it signs out here, too, in
 * the `onSuccess` of its action.
 */
export async function endSessionWith(change: () => Promise<unknown>, t: TFunction): Promise<void> {
  // The next person on this phone must get none of this one's notifications, and afterwards nobody could say so.
  await unregisterPush()
  try {
    await change()
  } catch (failure) {
    // The session may also have been ended for another reason, with nothing changed.
    if (outcomeUnknown(failure) && (await hasEnded()))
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
