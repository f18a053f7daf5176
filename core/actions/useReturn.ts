import { NavigationContext } from 'expo-router/react-navigation'
import { useContext, useEffect, useRef } from 'react'

/** Acts when somebody comes back to this screen from another one, and when it first opens. */
export function useReturn(act: () => void): void {
  const screen = useContext(NavigationContext)
  const latest = useRef(act)
  useEffect(() => {
    latest.current = act
  })
  useEffect(() => screen?.addListener('focus', () => latest.current()), [screen])
}
