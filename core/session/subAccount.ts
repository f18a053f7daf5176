import { decodeMasterId } from '#/core/api/token'
import { useSession } from './session'

/** Whether the app acts as one of the user's sub-accounts, as it does after "Switch" until they switch back. */
export const useActsAsSub = (): boolean => useSession(({ token }) => decodeMasterId(token) !== undefined)
