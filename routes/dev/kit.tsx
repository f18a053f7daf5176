import { Redirect } from 'expo-router'
import { lazy, Suspense } from 'react'

// Decided when the app is built: a release holds nothing of the page.
const KitScreen =
  __DEV__ || process.env.EXPO_PUBLIC_DEV_PAGES
    ? lazy(async () => ({ default: (await import('#/features/dev/KitScreen')).KitScreen }))
    : () => <Redirect href="/" />

/** The app's building blocks in every state, for developers. */
export default function Kit() {
  return (
    <Suspense>
      <KitScreen />
    </Suspense>
  )
}
