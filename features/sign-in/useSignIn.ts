import { router } from 'expo-router'
import { NavigationContext, NavigationRouteContext } from 'expo-router/react-navigation'
import { useContext } from 'react'
import { useTask } from '#/core/actions/useTask'
import { getToken } from '#/core/api/token'
import { useSession } from '#/core/session/session'

/** Every way in, one press at a time. */
export function useSignIn() {
  const { busy, run } = useTask()
  const screen = useContext(NavigationContext)
  const route = useContext(NavigationRouteContext)
  const routes = () => screen?.getState().routes ?? []
  /** Whether the screen that was pressed on is still there. */
  const isAwaited = () => routes().some(({ key }) => key === route?.key)
  /** Waits while the user reads something else above it, such as the terms. False when it has gone. */
  async function comesBack(): Promise<boolean> {
    if (isAwaited() && !routes().at(-1)?.name.startsWith('(auth)/'))
      await new Promise<unknown>((resolve) => screen?.addListener('focus', resolve))
    return isAwaited()
  }
  const isAnotherOpen = () => !isAwaited() && routes().some(({ name }) => name.startsWith('(auth)/'))

  return {
    busy,
    comesBack,
    /**
     * `ask` brings the session's token, or says on the screen why there is none. Then the session begins, and the tabs take
     * the place of the sign-in screens. Whoever has left those meanwhile stays where they are.
     */
    signIn: (ask: () => Promise<string | undefined>) =>
      void run(async () => {
        const before = getToken()
        const token = await ask()
        // Somebody else has the phone by now: they have signed in, or are about to.
        if (!token || getToken() !== before || isAnotherOpen()) return
        await useSession.getState().establish(token)
        if (!(await comesBack()) || !getToken()) return
        if (router.canDismiss()) router.dismissAll()
        router.replace('/(tabs)')
      }),
  }
}
