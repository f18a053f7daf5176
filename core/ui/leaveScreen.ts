import { router } from 'expo-router'

/** Back to the previous screen, or home when the user came by a link and there is none. */
export const leaveScreen = (): void => (router.canGoBack() ? router.back() : router.replace('/'))
