import { Linking } from 'react-native'

export const openLink = (address: string): Promise<void> => Linking.openURL(address)
/** This app's own page in the system settings. */
export const openSystemSettings = (): Promise<void> => Linking.openSettings()
