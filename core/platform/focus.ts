import { AppState, Keyboard, type TextInputInstance } from 'react-native'

const isClosedHere = () => AppState.currentState === 'active' && !Keyboard.isVisible()
// Back closes the keyboard, but leaves the field in use: on return to the app the keyboard would open again. It also
// closes for a moment between two fields, and when another app comes to the front, from which people return to typing.
Keyboard.addListener('keyboardDidHide', () => {
  if (isClosedHere()) setTimeout(() => isClosedHere() && Keyboard.dismiss(), 500)
})

/**
 * Only closes the keyboard: an overlay that opens over a field in use doesn't know of it, and would lie half behind it.
 * TalkBack moves into the overlay by itself, since everything behind is hidden from it.
 */
export function takeFocus(_view: unknown): () => void {
  Keyboard.dismiss()
  return () => {}
}

/**
 * Selects text of a field in use, or sets its caret. True if that takes a moment: Android does it in another thread,
 * and not at all if a key came first.
 */
export function select(field: TextInputInstance | null, start: number, end: number): boolean {
  if (!field?.isFocused()) return false
  field.setSelection(start, end)
  return true
}
