import { useEffect, useState } from 'react'
import { AppState } from 'react-native'
import { isApkUpdateSupported, isUpdateAvailable } from './appUpdate'
import { UpdateCard } from './UpdateCard'

/** Offers a newer build after the start and on each return to the app, until the user says "Later". */
export function UpdatePrompt() {
  const [dismissed, setDismissed] = useState(false)
  const [available, setAvailable] = useState(false)

  useEffect(() => {
    if (dismissed || !isApkUpdateSupported('android')) return
    let listening = true
    const check = async () => {
      const answer = await isUpdateAvailable()
      if (listening) setAvailable(answer)
    }
    // In a timeout, so that the first screen is rendered first.
    const soon = setTimeout(() => void check())
    const subscription = AppState.addEventListener('change', (state) => {
      if (state === 'active') void check()
    })
    return () => {
      listening = false
      clearTimeout(soon)
      subscription.remove()
    }
  }, [dismissed])

  return available && <UpdateCard visible={!dismissed} onLater={() => setDismissed(true)} />
}
