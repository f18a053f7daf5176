import { createElement } from 'react'
import type { AlertButton } from 'react-native'
import { AlertCard } from './AlertCard'
import { openOverlay } from './Overlay'

/**
 * A question or a piece of information over all screens, below the update card and the lock. The system's own dialog
 * would not do: its window lies above the lock screen, where anyone holding the phone could read and answer it. What
 * asks before acting goes through `useQuestion`.
 */
export function showAlert(title: string, message?: string, buttons?: readonly AlertButton[]): void {
  openAlert(title, message, buttons)
}

/** Like `showAlert`; returns a function that closes the alert. */
export function openAlert(
  title: string,
  message?: string,
  buttons: readonly AlertButton[] = [{}],
  // A double tap may ask twice. Under one name the second question replaces the first, or both could be answered.
  name = buttons.length > 1 ? title : undefined,
): () => void {
  const press = (button: AlertButton | undefined, close: () => void) => {
    close()
    button?.onPress?.()
  }
  return openOverlay({
    name,
    label: title,
    onBack: (close) => {
      // The only button, or one that does nothing but close: Back never agrees to anything.
      const isHarmless = ({ style, onPress }: AlertButton) =>
        buttons.length === 1 || style === 'cancel' || !onPress
      const harmless = buttons.find(isHarmless)
      if (harmless) press(harmless, close)
    },
    children: (close) =>
      createElement(AlertCard, { title, message, buttons, onPress: (button) => press(button, close) }),
  })
}
