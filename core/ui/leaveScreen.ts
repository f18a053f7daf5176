import { router } from 'expo-router'

/** Back to the screen below, or home for whoever came by a link and has none. */
export const leaveScreen = (): void => (router.canGoBack() ? router.back() : router.replace('/'))
