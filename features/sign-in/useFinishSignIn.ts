import { useRouter } from 'expo-router'
import { useSession } from '#/core/session/session'

/** Every way in ends here: the session begins, and the tabs take the place of the sign-in screens. */
export function useFinishSignIn(): (token: string) => Promise<void> {
  const router = useRouter()
  return async (token) => {
    await useSession.getState().establish(token)
    if (router.canDismiss()) router.dismissAll()
    router.replace('/(tabs)')
  }
}
