import { Keyboard, Pressable, StyleSheet } from 'react-native'

interface ShadeProps {
  /** Left out where a slip of the finger must close nothing. */
  onPress?: (() => void) | undefined
  deep?: boolean
}

/**
 * Darkens what lies behind something open. A tap on it closes that; but while people type, the first one only puts the
 * keyboard away, and takes nothing of what stands in the fields.
 */
export const Shade = ({ onPress, deep = false }: ShadeProps) => (
  <Pressable
    aria-hidden
    tabIndex={-1}
    style={[StyleSheet.absoluteFill, deep ? styles.deep : styles.shade]}
    onPress={() => (Keyboard.isVisible() ? Keyboard.dismiss() : onPress?.())}
  />
)

const styles = StyleSheet.create({
  shade: { backgroundColor: 'rgba(0, 0, 0, 0.6)' },
  deep: { backgroundColor: 'rgba(0, 0, 0, 0.75)' },
})
