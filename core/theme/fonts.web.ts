import { HankenGrotesk_400Regular } from '@expo-google-fonts/hanken-grotesk/400Regular'
import { HankenGrotesk_500Medium } from '@expo-google-fonts/hanken-grotesk/500Medium'
import { HankenGrotesk_600SemiBold } from '@expo-google-fonts/hanken-grotesk/600SemiBold'
import { HankenGrotesk_700Bold } from '@expo-google-fonts/hanken-grotesk/700Bold'

// In a browser an imported file is its address.
const faces = {
  HankenGrotesk_400Regular,
  HankenGrotesk_500Medium,
  HankenGrotesk_600SemiBold,
  HankenGrotesk_700Bold,
}

/** Never fails: text whose face can't be loaded is drawn in the system's. */
export async function loadFonts(): Promise<void> {
  const loads = Object.entries(faces).map(async ([name, file]) => {
    document.fonts.add(await new FontFace(name, `url(${String(file)})`).load())
  })
  await Promise.allSettled(loads)
}
