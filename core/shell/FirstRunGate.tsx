import { router, usePathname } from 'expo-router'
import { useEffect, useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { usePrefs } from '#/core/session/prefs'
import { useSignedIn } from '#/core/session/session'
import { colors } from '#/core/theme/theme'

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

  // At a first start the home tab would flash up before the welcome pages.
  const [covering, setCovering] = useState(newcomer && !signedIn)
  const arrived = usePathname() === '/onboarding'
  if (covering && arrived) setCovering(false)
  return covering && <View style={styles.cover} />
}

const styles = StyleSheet.create({ cover: { ...StyleSheet.absoluteFill, backgroundColor: colors.bg } })
