import { Keyboard } from 'react-native'

/**
 * Only closes the keyboard: an overlay that opens over a field in use doesn't know of it, and would lie half behind it.
 * TalkBack moves into the overlay by itself, since everything behind is hidden from it.
 */
export function takeFocus(_view: unknown): () => void {
  Keyboard.dismiss()
  return () => {}
}
