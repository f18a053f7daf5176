import { router } from 'expo-router'
import { useEffect, useRef } from 'react'
import { usePrefs } from '#/core/session/prefs'
import { useSignedIn } from '#/core/session/session'

/** Sends a newcomer to the welcome pages, once in a run. */
export function FirstRunGate() {
  const newcomer = usePrefs((prefs) => prefs.ready && !prefs.onboarded)
  const signedIn = useSignedIn()
  const fired = useRef(false)
  useEffect(() => {
    if (fired.current || !newcomer || signedIn) return
    fired.current = true
    router.replace('/onboarding')
  }, [newcomer, signedIn])
  return null
}
