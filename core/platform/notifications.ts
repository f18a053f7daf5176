import * as Device from 'expo-device'
import * as Notifications from 'expo-notifications'
import { BRAND } from '#/core/api/config'

export interface NotificationPermission {
  granted: boolean
  /** False once the user has refused for good: only the system settings help then. */
  canAskAgain: boolean
}

export const isRealDevice = (): boolean => Device.isDevice

export const readNotificationPermission = (): Promise<NotificationPermission> =>
  Notifications.getPermissionsAsync()

export async function askNotificationPermission(): Promise<NotificationPermission> {
  await openChannel()
  return Notifications.requestPermissionsAsync()
}

/** The device's own push token; empty when the platform gives none. */
export async function getPushToken(): Promise<string> {
  await openChannel()
  const { data } = (await Notifications.getDevicePushTokenAsync()) as { data: unknown }
  return typeof data === 'string' ? data : ''
}

export const presentNotificationsInFront = (): void =>
  Notifications.setNotificationHandler({
    handleNotification: async () => ({
      shouldShowBanner: true,
      shouldShowList: true,
      shouldPlaySound: true,
      shouldSetBadge: false,
    }),
  })

/** Android shows neither a notification nor its question before the app has a channel. */
const openChannel = () =>
  Notifications.setNotificationChannelAsync('default', {
    name: BRAND,
    importance: Notifications.AndroidImportance.HIGH,
    showBadge: false,
  })
