import { HankenGrotesk_400Regular } from '@expo-google-fonts/hanken-grotesk/400Regular'
import { HankenGrotesk_500Medium } from '@expo-google-fonts/hanken-grotesk/500Medium'
import { HankenGrotesk_600SemiBold } from '@expo-google-fonts/hanken-grotesk/600SemiBold'
import { HankenGrotesk_700Bold } from '@expo-google-fonts/hanken-grotesk/700Bold'
import { loadAsync } from 'expo-font'

const faces = {
  HankenGrotesk_400Regular,
  HankenGrotesk_500Medium,
  HankenGrotesk_600SemiBold,
  HankenGrotesk_700Bold,
}

/** Never fails: text whose face can't be loaded is drawn in the system's. */
export async function loadFonts(): Promise<void> {
  await Promise.allSettled(Object.entries(faces).map(([name, face]) => loadAsync({ [name]: face })))
}
