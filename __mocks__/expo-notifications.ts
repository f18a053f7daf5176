// A phone whose user has not been asked yet and says no.
const refused = { granted: false, canAskAgain: true }

export const AndroidImportance = { NONE: 2, HIGH: 6 }
export const setNotificationHandler = (): void => {}
export const setNotificationChannelAsync = async (): Promise<null> => null
export const getNotificationChannelAsync = async (): Promise<null> => null
export const getPermissionsAsync = async () => refused
export const requestPermissionsAsync = async () => refused
export const unregisterForNotificationsAsync = async (): Promise<void> => {}
export const dismissAllNotificationsAsync = async (): Promise<void> => {}
export const getDevicePushTokenAsync = async () => ({ type: 'android', data: 'phone-1' })
