import { Linking } from 'react-native'
import { unlocked } from './unlocked'

export async function openLink(address: string): Promise<void> {
  await unlocked.wait()
  await Linking.openURL(address)
}
/** This app's own page in the system settings. */
export const openSystemSettings = (): Promise<void> => Linking.openSettings()
