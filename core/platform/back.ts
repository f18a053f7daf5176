import { BackHandler } from 'react-native'

let holds = 0

/** Runs `handle` when the user presses the system's back, the latest one first. Returning true stops there. */
export function onBack(handle: () => boolean): () => void {
  const listener = BackHandler.addEventListener('hardwareBackPress', () => holds > 0 || handle())
  return () => listener.remove()
}

/** Until the returned function is called, back does nothing, also for listeners that come later. */
export function holdBack(): () => void {
  holds += 1
  const stopListening = onBack(() => false)
  return () => {
    holds -= 1
    stopListening()
  }
}
