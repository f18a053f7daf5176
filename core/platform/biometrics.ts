import * as LocalAuthentication from 'expo-local-authentication'

/** Fingerprint or face, when the phone has the sensor and its owner has set it up. */
export async function hasBiometrics(): Promise<boolean> {
  const [hardware, enrolled] = await Promise.all([
    LocalAuthentication.hasHardwareAsync(),
    LocalAuthentication.isEnrolledAsync(),
  ])
  return hardware && enrolled
}

/** True only when the phone's owner was recognised; the phone's own passcode does not count. */
export async function askBiometrics(message: string, cancelLabel: string): Promise<boolean> {
  const result = await LocalAuthentication.authenticateAsync({
    promptMessage: message,
    cancelLabel,
    disableDeviceFallback: true,
  })
  return result.success
}
