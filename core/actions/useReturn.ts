import { NavigationContext } from 'expo-router/react-navigation'
import { useContext, useEffect, useEffectEvent } from 'react'

/** Runs when this screen opens, and when the user comes back to it from another one. */
export function useReturn(act: () => void): void {
  const screen = useContext(NavigationContext)
  const run = useEffectEvent(act)
  useEffect(() => screen?.addListener('focus', () => run()), [screen])
}
