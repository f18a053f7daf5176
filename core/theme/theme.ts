import { Appearance, type TextStyle } from 'react-native'
import { secureStore } from '#/core/platform/secureStore'

const MODE_KEY = 'norvanta.themeMode'
const COLORBLIND_KEY = 'norvanta.colorblind'

/** In the order in which the appearance menu lists them. */
export const THEME_MODES = ['system', 'light', 'dark'] as const
export type ThemeMode = (typeof THEME_MODES)[number]

const dark = {
  bg: '#0b0e11',
  card: '#15181d',
  surface: '#1b1f26',
  border: '#23272f',
  hover: '#22262e',
  muted: '#2a2f38',
  brand: '#00d68f',
  brandHover: '#00c181',
  brandMuted: 'rgba(0, 214, 143, 0.15)',
  green: '#00d68f',
  greenHover: '#00c181',
  greenMuted: 'rgba(0, 214, 143, 0.15)',
  red: '#f5475d',
  redMuted: 'rgba(245, 71, 93, 0.12)',
  gold: '#f0b90b',
  goldMuted: 'rgba(240, 185, 11, 0.15)',
  blue: '#6366f1',
  purple: '#a855f7',
  text: '#eaecef',
  textSecondary: '#9aa3af',
  textMuted: '#828c9a',
  white: '#ffffff',
  black: '#0a0a0a',
  /** Text on a brand, green or red fill. */
  onBrand: '#0a0a0a',
}
export type Palette = Readonly<typeof dark>

const light: Palette = {
  bg: '#f5f7fa',
  card: '#ffffff',
  surface: '#eef1f5',
  border: '#e2e6ea',
  hover: '#e8ebef',
  muted: '#dde2e8',
  brand: '#0a9d6e',
  brandHover: '#0b8c63',
  brandMuted: 'rgba(10, 157, 110, 0.14)',
  green: '#0a9d6e',
  greenHover: '#0b8c63',
  greenMuted: 'rgba(10, 157, 110, 0.14)',
  red: '#e0364b',
  redMuted: 'rgba(224, 54, 75, 0.12)',
  gold: '#a87900',
  goldMuted: 'rgba(168, 121, 0, 0.14)',
  blue: '#4f46e5',
  purple: '#9333ea',
  text: '#111418',
  textSecondary: '#4b5563',
  textMuted: '#5f6b7a',
  white: '#ffffff',
  black: '#0a0a0a',
  onBrand: '#ffffff',
}
export const palettes: Readonly<{ dark: Palette; light: Palette }> = { dark, light }

/** "Down" turns amber, which stays apart from the green of "up" for eyes that take red and green for one. */
const colorblindReds = {
  dark: { red: '#f5a623', redMuted: 'rgba(245, 166, 35, 0.16)' },
  light: { red: '#b45309', redMuted: 'rgba(180, 83, 9, 0.14)' },
}

/** A device that reports no preference gets the dark palette. */
export function modeIsDark(mode: ThemeMode): boolean {
  if (mode === 'dark') return true
  if (mode === 'light') return false
  return Appearance.getColorScheme() !== 'light'
}

// Read once: styles all over the app are built from these when it loads, so they hold for the whole run.
const storedMode = secureStore.readNow(MODE_KEY)
export const themeMode: ThemeMode = THEME_MODES.find((mode) => mode === storedMode) ?? 'system'
export const isDark = modeIsDark(themeMode)
export const isColorblind = secureStore.readNow(COLORBLIND_KEY) === '1'

const base = isDark ? dark : light
export const colors: Palette = isColorblind
  ? { ...base, ...(isDark ? colorblindReds.dark : colorblindReds.light) }
  : base

const channels = (color: string) => [1, 3, 5].map((at) => parseInt(color.slice(at, at + 2), 16))

/** A tint as it looks on a card, without letting through what it really lies on: its text reads the same everywhere. */
export function onCard(tint: string): string {
  const [red = 0, green = 0, blue = 0, share = 1] = (tint.match(/[\d.]+/g) ?? []).map(Number)
  const ground = channels(colors.card)
  const mixed = [red, green, blue].map((one, at) => Math.round(one * share + ground[at]! * (1 - share)))
  return `rgb(${mixed.join(', ')})`
}

/** Stores the mode; true when it can only be seen after a reload of the app, which is the caller's part. */
export function setThemeMode(mode: ThemeMode): boolean {
  secureStore.writeNow(MODE_KEY, mode)
  return modeIsDark(mode) !== isDark
}

/** Stores the choice, which shows after a reload of the app. */
export function setColorblind(on: boolean): void {
  secureStore.writeNow(COLORBLIND_KEY, on ? '1' : '0')
}

export const spacing = { xs: 4, sm: 8, md: 12, lg: 16, xl: 24, xxl: 32 } as const
export const radius = { sm: 6, md: 8, lg: 12, xl: 16, full: 999 } as const

/**
 * Faces of Hanken Grotesk. Each is a file of its own, so never add a `fontWeight` to one. Letters that they lack the
 * phone takes from its own fonts, in the weight of the face.
 */
export const type = {
  display: 'HankenGrotesk_700Bold',
  displayMedium: 'HankenGrotesk_600SemiBold',
  heading: 'HankenGrotesk_700Bold',
  sans: 'HankenGrotesk_500Medium',
  sansRegular: 'HankenGrotesk_400Regular',
  sansBold: 'HankenGrotesk_700Bold',
  mono: 'HankenGrotesk_500Medium',
  monoBold: 'HankenGrotesk_700Bold',
  monoRegular: 'HankenGrotesk_400Regular',
  tradingMono: 'HankenGrotesk_600SemiBold',
  tradingMonoBold: 'HankenGrotesk_700Bold',
} as const

/** Digits of one width, so that a changing number does not wobble. */
export const font: { readonly mono: TextStyle } = { mono: { fontVariant: ['tabular-nums'] } }
