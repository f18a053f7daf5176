import { router } from 'expo-router'
import { NavigationContext } from 'expo-router/react-navigation'
import { useContext } from 'react'
import { useSession } from '#/core/session/session'

/**
 * Every way in ends here: the session begins, and the tabs take the place of the sign-in screens. Whoever has left those
 * meanwhile stays where they are.
 */
export function useFinishSignIn(): (token: string) => Promise<void> {
  const screen = useContext(NavigationContext)
  return async (token) => {
    await useSession.getState().establish(token)
    const screens = screen?.getState().routes ?? []
    if (!screens.some(({ name }) => name.startsWith('(auth)/'))) return
    if (router.canDismiss()) router.dismissAll()
    router.replace('/(tabs)')
  }
}
