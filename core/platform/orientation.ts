import { lockAsync, OrientationLock } from 'expo-screen-orientation'

/** The app stands upright; only the full-screen chart lies down. */
export const lockPortrait = (): Promise<void> => lockAsync(OrientationLock.PORTRAIT_UP)
export const lockLandscape = (): Promise<void> => lockAsync(OrientationLock.LANDSCAPE)
