import { useFocusEffect } from 'expo-router'
import { useCallback, useRef, useState, type ReactNode } from 'react'
import {
  I18nManager,
  Keyboard,
  StyleSheet,
  View,
  type HostInstance,
  type StyleProp,
  type ViewStyle,
} from 'react-native'
import { colors, spacing } from '#/core/theme/theme'
import { useInsets } from './useInsets'

type Edge = 'top' | 'right' | 'bottom' | 'left'

interface ScreenProps {
  children?: ReactNode
  style?: StyleProp<ViewStyle>
  /** Where the content keeps clear of system bars and cut-outs. */
  edges?: readonly Edge[]
  /** A bar with the screen's title stands above. */
  belowBar?: boolean
}

/** The root of a screen. Its content ends above the keyboard, so that a form can be scrolled to its last field. */
export function Screen(props: ScreenProps) {
  const { children, style, edges = ['top'] } = props
  const belowBar = props.belowBar ?? (edges.includes('bottom') && !edges.includes('top'))
  const insets = useInsets()
  const room = (edge: Edge) => (edges.includes(edge) ? insets[edge] : 0)
  const [start, end] = I18nManager.isRTL ? (['right', 'left'] as const) : (['left', 'right'] as const)
  // Not `SafeAreaView`: on a phone it would draw a new screen once without this padding.
  const padding = {
    paddingTop: room('top'),
    paddingBottom: room('bottom'),
    paddingStart: room(start),
    paddingEnd: room(end),
  }
  return (
    <View style={[styles.screen, padding]}>
      <View style={[styles.content, belowBar && styles.belowBar, style]}>{children}</View>
      <KeyboardRoom />
    </View>
  )
}

/**
 * As high as the keyboard reaches into the screen. The app draws behind the system's bars, and there Android no longer
 * makes the window smaller by itself.
 */
function KeyboardRoom() {
  const view = useRef<HostInstance>(null)
  const [height, setHeight] = useState(0)

  // Only the focused screen makes room; covered screens and other tabs keep their layout.
  useFocusEffect(
    useCallback(() => {
      const shown = Keyboard.addListener('keyboardDidShow', ({ endCoordinates }) => {
        view.current?.measureInWindow((_x, top, _width, taken) =>
          setHeight(Math.max(0, top + taken - endCoordinates.screenY)),
        )
      })
      const hidden = Keyboard.addListener('keyboardDidHide', () => setHeight(0))
      return () => {
        shown.remove()
        hidden.remove()
        setHeight(0)
      }
    }, []),
  )

  return <View ref={view} collapsable={false} style={{ height }} />
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.bg },
  content: { flex: 1 },
  // The bar has room of its own below the title. With the content's whole margin it would be an empty strip.
  belowBar: { marginTop: -spacing.sm },
})
