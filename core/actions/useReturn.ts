import { NavigationContext } from 'expo-router/react-navigation'
import { useContext, useEffect, useRef } from 'react'

/** Runs when this screen opens, and when the user comes back to it from another one. */
export function useReturn(act: () => void): void {
  const screen = useContext(NavigationContext)
  const latest = useRef(act)
  useEffect(() => {
    latest.current = act
  })
  useEffect(() => screen?.addListener('focus', () => latest.current()), [screen])
}
