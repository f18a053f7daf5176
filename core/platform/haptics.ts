import * as Haptics from 'expo-haptics'

/** Short pulses. They may fail, as on a device without a motor; nobody has to care. */
export const haptics = {
  success: () => Haptics.notificationAsync(Haptics.NotificationFeedbackType.Success),
  error: () => Haptics.notificationAsync(Haptics.NotificationFeedbackType.Error),
  /** A light tick. */
  selection: () => Haptics.selectionAsync(),
}
