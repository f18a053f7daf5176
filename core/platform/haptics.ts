import * as Haptics from 'expo-haptics'

/** Short vibrations. Failures are ignored, as on a device without a motor. */
export const haptics = {
  success: () => Haptics.notificationAsync(Haptics.NotificationFeedbackType.Success),
  error: () => Haptics.notificationAsync(Haptics.NotificationFeedbackType.Error),
  /** A light tick. */
  selection: () => Haptics.selectionAsync(),
}
