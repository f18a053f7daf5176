import { Linking } from 'react-native'
import { openOutside } from './unlocked'

export async function openLink(address: string): Promise<void> {
  await openOutside(() => Linking.openURL(address))
}
/** This app's own page in the system settings. */
export const openSystemSettings = (): Promise<void> => Linking.openSettings()
