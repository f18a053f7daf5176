import type { NotificationPermission } from './notifications'

/** A browser counts as an emulator: nothing is asked and nothing registered. */
export const isRealDevice = (): boolean => false
export const readNotificationPermission = async (): Promise<NotificationPermission> => ({
  granted: false,
  canAskAgain: false,
})
export const askNotificationPermission = readNotificationPermission
export const getPushToken = async (): Promise<string> => ''
export const forgetPushToken = async (): Promise<void> => {}
export const clearNotifications = forgetPushToken
export const presentNotificationsInFront = (): void => {}
