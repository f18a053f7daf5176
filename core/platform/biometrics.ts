import * as LocalAuthentication from 'expo-local-authentication'
import { AppState } from 'react-native'

/** Fingerprint or face, when the phone has the sensor and its owner has set it up. */
export async function hasBiometrics(): Promise<boolean> {
  const [hardware, enrolled] = await Promise.all([
    LocalAuthentication.hasHardwareAsync(),
    LocalAuthentication.isEnrolledAsync(),
  ])
  return hardware && enrolled
}

/**
 * True only for a finger or face that the phone knows. Its passcode alone is not enough, though whoever has that can
 * teach the phone another finger.
 */
export async function askBiometrics(message: string, cancelLabel: string): Promise<boolean> {
  await inFront()
  const result = await LocalAuthentication.authenticateAsync({
    promptMessage: message,
    cancelLabel,
    disableDeviceFallback: true,
    // A face that is known needs no tap on "Confirm".
    requireConfirmation: false,
  })
  return result.success
}

/** Asked while the app is in the background, Android shows nothing, never answers, and refuses later questions. */
const inFront = () =>
  new Promise<void>((go) => {
    if (AppState.currentState !== 'background') return go()
    const returning = AppState.addEventListener('change', (state) => {
      if (state !== 'active') return
      returning.remove()
      go()
    })
  })
