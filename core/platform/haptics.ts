import * as Haptics from 'expo-haptics'

export const haptics = {
  success: () => Haptics.notificationAsync(Haptics.NotificationFeedbackType.Success),
  error: () => Haptics.notificationAsync(Haptics.NotificationFeedbackType.Error),
  /** A light tick. */
  selection: () => Haptics.selectionAsync(),
}
