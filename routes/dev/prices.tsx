import { Redirect } from 'expo-router'
import { lazy, Suspense } from 'react'

// Decided when the app is built: a release holds nothing of the page, the export that is measured does.
const PricesScreen =
  __DEV__ || process.env.EXPO_PUBLIC_DEV_PAGES
    ? lazy(async () => ({ default: (await import('#/features/dev/PricesScreen')).PricesScreen }))
    : () => <Redirect href="/" />

/** All spot markets and an order book, live, for developers. */
export default function Prices() {
  return (
    <Suspense>
      <PricesScreen />
    </Suspense>
  )
}
