import { Redirect } from 'expo-router'
import { lazy, Suspense } from 'react'

// Decided when the app is built: a release holds nothing of the page, the export that is measured does.
const BookScreen =
  __DEV__ || process.env.EXPO_PUBLIC_DEV_PAGES
    ? lazy(async () => ({ default: (await import('#/features/dev/BookScreen')).BookScreen }))
    : () => <Redirect href="/" />

/** An order book of every kind, for developers and for `npm run bench`. */
export default function Book() {
  return (
    <Suspense>
      <BookScreen />
    </Suspense>
  )
}
