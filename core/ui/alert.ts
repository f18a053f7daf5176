import { Alert, type AlertButton } from 'react-native'
import { useAppLock } from '#/core/session/appLock'

/** The system's own dialog. Without buttons it has one that only closes it. */
export function showAlert(title: string, message?: string, buttons?: readonly AlertButton[]): void {
  Alert.alert(title, message, buttons?.map(whileUnlocked))
}

/**
 * The system draws this window above everything, also above our lock screen. There its buttons must not act:
 * whoever holds the phone then need not be its owner.
 */
function whileUnlocked(button: AlertButton): AlertButton {
  const { onPress, style } = button
  if (!onPress || style === 'cancel') return button
  return {
    ...button,
    onPress: (value) => {
      const { enabled, locked } = useAppLock.getState()
      if (!(enabled && locked)) onPress(value)
    },
  }
}
