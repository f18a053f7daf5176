import { router } from 'expo-router'
import { NavigationContext, NavigationRouteContext } from 'expo-router/react-navigation'
import { useContext } from 'react'
import { useTask } from '#/core/actions/useTask'
import { getToken } from '#/core/api/token'
import { useSession } from '#/core/session/session'

/** For every way to sign in. While `signIn` is busy, another press starts nothing. */
export function useSignIn() {
  const { busy, run } = useTask()
  const screen = useContext(NavigationContext)
  const route = useContext(NavigationRouteContext)
  const routes = () => screen?.getState().routes ?? []
  /** Whether the screen that was pressed on is still there. */
  const isAwaited = () => routes().some(({ key }) => key === route?.key)
  /** Waits while another screen, such as the terms, covers the sign-in screen. False if the latter was closed. */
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
     * `ask` brings the session's token, or says on the screen why there is none. Then the session begins, and the tabs
     * take the place of the sign-in screens. Whoever has left those meanwhile stays where they are.
     */
    signIn: (ask: () => Promise<string | undefined>) =>
      void run(async () => {
        const before = getToken()
        const token = await ask()
        // Meanwhile somebody has signed in another way, or is about to on another sign-in screen.
        if (!token || getToken() !== before || isAnotherOpen()) return
        await useSession.getState().establish(token)
        if (!(await comesBack()) || !getToken()) return
        router.push('/')
      }),
  }
}
