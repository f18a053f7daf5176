import { Redirect } from 'expo-router'
import { lazy, Suspense } from 'react'

// Decided when the app is built: a release holds nothing of the page, the export that is measured does.
const ChartScreen =
  __DEV__ || process.env.EXPO_PUBLIC_DEV_PAGES
    ? lazy(async () => ({ default: (await import('#/features/dev/ChartScreen')).ChartScreen }))
    : () => <Redirect href="/" />

/** Every kind of chart, for developers. */
export default function Chart() {
  return (
    <Suspense>
      <ChartScreen />
    </Suspense>
  )
}
