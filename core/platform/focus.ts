import { Keyboard } from 'react-native'

/**
 * TalkBack moves on by itself when everything behind is hidden from it. But what opens over a field in use doesn't know
 * of the keyboard that is already there, and would lie half behind it.
 */
export function takeFocus(_view: unknown): () => void {
  Keyboard.dismiss()
  return () => {}
}
