import { Redirect, useLocalSearchParams } from 'expo-router'
import { lazy, Suspense, type ComponentType } from 'react'

/** Pages for developers. Decided when the app is built: a release holds nothing of them, the export that is measured does. */
const pages: Record<string, ComponentType> =
  __DEV__ || process.env.EXPO_PUBLIC_DEV_PAGES
    ? {
        /** The app's building blocks in every state. */
        kit: lazy(async () => ({ default: (await import('#/features/dev/KitScreen')).KitScreen })),
        /** An order book of every kind, also for `npm run bench`. */
        book: lazy(async () => ({ default: (await import('#/features/dev/BookScreen')).BookScreen })),
        /** Uploads and private files, also for `e2e/files.journey.ts`. */
        files: lazy(async () => ({ default: (await import('#/features/dev/FilesScreen')).FilesScreen })),
      }
    : {}

export default function DevPage() {
  const Page = pages[String(useLocalSearchParams().page)]
  if (!Page) return <Redirect href="/" />
  return (
    <Suspense>
      <Page />
    </Suspense>
  )
}
