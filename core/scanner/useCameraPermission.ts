import { useEffect, useRef, useState } from 'react'
import { AppState } from 'react-native'
import { openSystemSettings } from '#/core/platform/links'
import { askCameraPermission, readCameraPermission, type CameraPermission } from '#/core/platform/QrCamera'

const isRefused = ({ granted, canAskAgain }: CameraPermission) => !granted && !canAskAgain

/** Asks until the camera may be used, or the system asks no more. */
function openQuestion(tell: (permission: CameraPermission) => void) {
  let open = true
  let asking = false
  async function ask(mayLeave: boolean) {
    // The system's own question sends the app to the background and back.
    if (asking) return
    asking = true
    try {
      let answer = await readCameraPermission()
      if (mayLeave && isRefused(answer)) {
        // Leaving the question with Back counts as a refusal for good. The system may ask once more all the same.
        answer = await askCameraPermission()
        if (isRefused(answer)) await openSystemSettings()
      }
      while (open && !answer.granted && answer.canAskAgain) {
        tell(answer)
        answer = await askCameraPermission()
      }
      if (open) tell(answer)
    } catch {
      // The scanner has a button that asks again.
    } finally {
      asking = false
    }
  }
  return {
    ask: () => void ask(false),
    /** Also opens the system's settings, once the user has refused for good. */
    askOrOpenSettings: () => void ask(true),
    close: () => void (open = false),
  }
}

/** The permission is undefined until the system has answered. `ask` is for a button. */
export function useCameraPermission(): { permission: CameraPermission | undefined; ask: () => void } {
  const [permission, setPermission] = useState<CameraPermission>()
  const question = useRef<ReturnType<typeof openQuestion>>(undefined)
  useEffect(() => {
    const { ask, close } = (question.current = openQuestion(setPermission))
    ask()
    // The user may have changed the permission in the system settings.
    const subscription = AppState.addEventListener('change', (state) => {
      if (state === 'active') ask()
    })
    return () => {
      close()
      subscription.remove()
    }
  }, [])
  return { permission, ask: () => question.current?.askOrOpenSettings() }
}
