/*
 * Gives each theme mode its text key; a missing mode fails to compile.
 */
import type { TextKey } from '#/core/texts/i18n'
import type { ThemeMode } from '#/core/theme/theme'

export const themeNames: Record<ThemeMode, TextKey> = {
  system: 'account.appearance.system',
  light: 'markets.forex.light',
  dark: 'account.appearance.dark',
}
