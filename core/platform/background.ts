import { NavigationBar } from 'expo-navigation-bar'
import { setBackgroundColorAsync } from 'expo-system-ui'

/**
 * For each new window: what shows for a moment where the app has drawn nothing yet, such as behind a closing keyboard.
 */
export function setBackground(color: string): Promise<void> {
  // expo-navigation-bar sends no style twice, though a new window knows nothing of the last one's. After this change
  // back and forth, it sends the style that `StatusIcons` asks for.
  NavigationBar.setStyle('dark')
  NavigationBar.setStyle('light')
  return setBackgroundColorAsync(color)
}
