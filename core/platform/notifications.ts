import * as Device from 'expo-device'
import * as Notifications from 'expo-notifications'
import { openOutside } from './unlocked'

export interface NotificationPermission {
  granted: boolean
  /** False once the user has refused for good: only the system settings help then. */
  canAskAgain: boolean
}

export const isRealDevice = (): boolean => Device.isDevice

export async function readNotificationPermission(): Promise<NotificationPermission> {
  // The channel has a switch of its own, which leaves the permission as it is.
  const channel = await Notifications.getNotificationChannelAsync(CHANNEL)
  const isOff = channel?.importance === Notifications.AndroidImportance.NONE
  return isOff ? { granted: false, canAskAgain: false } : Notifications.getPermissionsAsync()
}

export async function askNotificationPermission(channel: string): Promise<NotificationPermission> {
  await openChannel(channel)
  await openOutside(() => Notifications.requestPermissionsAsync())
  return readNotificationPermission()
}

/** The device's own push token; empty when the platform gives none. */
export async function getPushToken(channel: string): Promise<string> {
  await openChannel(channel)
  const { data } = (await Notifications.getDevicePushTokenAsync()) as { data: unknown }
  return typeof data === 'string' ? data : ''
}

/** After signing out: no more notifications for that account arrive, and those that are shown go. */
export async function forgetPushToken(): Promise<void> {
  await Promise.allSettled([Notifications.unregisterForNotificationsAsync(), clearNotifications()])
}

export const clearNotifications = (): Promise<void> =>
  Notifications.dismissAllNotificationsAsync().catch(() => {})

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

/** Android shows no notification before the app has a channel, and never changes how an existing one rings. */
const openChannel = (name: string) =>
  Notifications.setNotificationChannelAsync(CHANNEL, {
    name,
    importance: Notifications.AndroidImportance.HIGH,
    enableVibrate: true,
    showBadge: false,
  })
