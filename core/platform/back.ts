import { BackHandler } from 'react-native'

let covers = 0

/** Runs `handle` when the user presses the system's back, the latest one first. Returning true stops there. */
export function onBack(handle: () => boolean): () => void {
  const listener = BackHandler.addEventListener('hardwareBackPress', () => {
    if (covers === 0) return handle()
    BackHandler.exitApp()
    return true
  })
  return () => listener.remove()
}

/** Until the returned function is called, back leaves the app, whatever lies behind, also what comes later. */
export function leaveOnBack(): () => void {
  covers += 1
  const stopListening = onBack(() => false)
  return () => {
    covers -= 1
    stopListening()
  }
}
