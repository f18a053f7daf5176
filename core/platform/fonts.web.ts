import { HankenGrotesk_400Regular } from '@expo-google-fonts/hanken-grotesk/400Regular'
import { HankenGrotesk_500Medium } from '@expo-google-fonts/hanken-grotesk/500Medium'
import { HankenGrotesk_600SemiBold } from '@expo-google-fonts/hanken-grotesk/600SemiBold'
import { HankenGrotesk_700Bold } from '@expo-google-fonts/hanken-grotesk/700Bold'

/** In a browser, importing a file gives its URL. `phone` is Android's own font of about the same weight. */
export const faces = [
  { name: 'HankenGrotesk_400Regular', file: HankenGrotesk_400Regular, weight: '400', phone: 'Roboto' },
  { name: 'HankenGrotesk_500Medium', file: HankenGrotesk_500Medium, weight: '500', phone: 'Roboto Medium' },
  {
    name: 'HankenGrotesk_600SemiBold',
    file: HankenGrotesk_600SemiBold,
    weight: '600',
    phone: 'Roboto Medium',
  },
  { name: 'HankenGrotesk_700Bold', file: HankenGrotesk_700Bold, weight: '700', phone: 'Roboto Bold' },
]

/** Letters that the faces lack. A phone takes them from these fonts of its own, as thin or bold as the face. */
const otherLetters = {
  Roboto: 'U+400-52F',
  'Noto Sans Hebrew': 'U+590-5FF',
  'Noto Sans Arabic': 'U+600-6FF',
  'Noto Sans Devanagari': 'U+900-97F',
  'Noto Sans Thai': 'U+E00-E7F',
  'Noto Sans CJK SC': 'U+1100-11FF, U+3000-9FFF, U+AC00-D7FF, U+FF00-FFEF',
}

/** Never fails: text whose face can't be loaded is drawn in the system's. */
export async function loadFonts(): Promise<void> {
  const load = async (name: string, source: string, look?: FontFaceDescriptors) =>
    void document.fonts.add(await new FontFace(name, source, look).load())
  await Promise.allSettled(
    faces.flatMap(({ name, file, weight, phone }) => {
      const source = `url(${String(file)})`
      return [
        load(name, source),
        // Android draws texts without a `fontFamily` in Roboto. A computer without it would take any font of its own.
        load('Roboto', `local("${phone}"), ${source}`, { weight }),
        ...Object.entries(otherLetters).map(([font, unicodeRange]) =>
          load(name, `local("${font}${Number(weight) < 600 ? '' : ' Bold'}")`, { unicodeRange }),
        ),
      ]
    }),
  )
}
