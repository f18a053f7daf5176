import { NavigationBar } from 'expo-navigation-bar'
import { StatusBar } from 'expo-status-bar'
import { use } from 'react'
import { isDark } from '#/core/theme/theme'
import { ScreenInFront } from './Overlay'

/**
 * Colours the icons of the phone's own bars for a page that fills the screen: as the theme has them, or for a page that is
 * dark in both themes. The one mounted last counts, so it gives way while another screen lies above.
 */
export function StatusIcons({ onDark = false }: { onDark?: boolean }) {
  const style = onDark || isDark ? 'light' : 'dark'
  return (
    use(ScreenInFront) && (
      <>
        <StatusBar style={style} />
        {/* Below the app, a phone with three buttons draws a strip in the contrasting colour. */}
        <NavigationBar style={style} />
      </>
    )
  )
}
