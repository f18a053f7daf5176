import { router, type Href } from 'expo-router'

export { RootLayout as default } from '#/core/shell/RootLayout'

/** Whatever screen a link opens first, back leads from there to the tabs. */
export const unstable_settings = { anchor: '(tabs)' }

// On a phone a link may open a screen above the one in front. In a browser `npm run soak` calls this instead.
if (__DEV__ || process.env.EXPO_PUBLIC_DEV_PAGES)
  Object.assign(globalThis, { openAbove: (address: Href) => router.push(address) })
