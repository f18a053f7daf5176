import { Redirect } from 'expo-router'
import { lazy, Suspense } from 'react'

// Decided when the app is built: a release holds nothing of the page.
const FilesScreen =
  __DEV__ || process.env.EXPO_PUBLIC_DEV_PAGES
    ? lazy(async () => ({ default: (await import('#/features/dev/FilesScreen')).FilesScreen }))
    : () => <Redirect href="/" />

/** Uploads and private files, for developers and for `e2e/files.journey.ts`. */
export default function Files() {
  return (
    <Suspense>
      <FilesScreen />
    </Suspense>
  )
}
