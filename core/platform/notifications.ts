import * as Device from 'expo-device'
import * as Notifications from 'expo-notifications'
import { openOutside } from './unlocked'

export interface NotificationPermission {
  granted: boolean
  /** False once the user has refused for good: only the system settings help then. */
  canAskAgain: boolean
}

export const isRealDevice = (): boolean => Device.isDevice

export const readNotificationPermission = (): Promise<NotificationPermission> =>
  Notifications.getPermissionsAsync()

export async function askNotificationPermission(channel: string): Promise<NotificationPermission> {
  await openChannel(channel)
  return openOutside(() => Notifications.requestPermissionsAsync())
}

/** The device's own push token; empty when the platform gives none. */
export async function getPushToken(channel: string): Promise<string> {
  await openChannel(channel)
  const { data } = (await Notifications.getDevicePushTokenAsync()) as { data: unknown }
  return typeof data === 'string' ? data : ''
}

/** After signing out: no more notifications for that account arrive, and those that are shown go. */
export async function forgetPushToken(): Promise<void> {
  await Promise.allSettled([
    Notifications.unregisterForNotificationsAsync(),
    Notifications.dismissAllNotificationsAsync(),
  ])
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

/** expo-notifications puts what comes while the app is open into this channel, and would call it "Miscellaneous". */
const CHANNEL = 'expo_notifications_fallback_notification_channel'

/** Android shows no notification before the app has a channel. */
const openChannel = (name: string) =>
  Notifications.setNotificationChannelAsync(CHANNEL, {
    name,
    importance: Notifications.AndroidImportance.HIGH,
    showBadge: false,
  })
