import { Redirect } from 'expo-router'
import { lazy, Suspense } from 'react'

// The condition is decided when the app is built: a release holds nothing of the page.
const KitScreen = __DEV__
  ? lazy(async () => ({ default: (await import('#/features/dev/KitScreen')).KitScreen }))
  : () => <Redirect href="/" />

/** The whole kit in every state, for developers. */
export default function Kit() {
  return (
    <Suspense>
      <KitScreen />
    </Suspense>
  )
}
