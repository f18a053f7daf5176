import { StatusBar } from 'expo-status-bar'
import { use } from 'react'
import { isDark } from '#/core/theme/theme'
import { ScreenInFront } from './Overlay'

/**
 * Colours the status bar's icons for a page that fills the screen: as the theme has them, or for a page that is dark in
 * both themes. The one mounted last counts, so it gives way while another screen lies above.
 */
export function StatusIcons({ onDark = false }: { onDark?: boolean }) {
  return use(ScreenInFront) && <StatusBar style={onDark || isDark ? 'light' : 'dark'} />
}
