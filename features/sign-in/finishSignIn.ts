import { router } from 'expo-router'
import { useSession } from '#/core/session/session'

/** Every way in ends here: the session begins, and the tabs take the place of the sign-in screens. */
export async function finishSignIn(token: string): Promise<void> {
  await useSession.getState().establish(token)
  if (router.canDismiss()) router.dismissAll()
  router.replace('/(tabs)')
}
