import { useRef, type ReactNode } from 'react'
import { Pressable, View, type ViewStyle } from 'react-native'

interface BoxProps {
  children: ReactNode
  style: ViewStyle | (ViewStyle | undefined)[]
}
interface PressBoxProps extends BoxProps {
  onPress: () => void
  /** Its ground while a finger is on it. */
  pressedColor?: string
  hitSlop?: number
  'aria-label'?: string
  'aria-pressed'?: boolean
  'aria-selected'?: boolean
}

/** A `View` for rows of which many pass by in a second. */
export const Box = (props: BoxProps) => <View {...props} />

interface SlotProps {
  children: ReactNode
  top: number
  height: number
}

/** Holds such a row at its place in the list. */
export const Slot = ({ children, top, height }: SlotProps) => (
  <View style={{ position: 'absolute', left: 0, right: 0, top, height }}>{children}</View>
)

/** The same for many rows that stand one after the other. */
export const Layer = Slot

/**
 * A `Pressable` for such rows. Live prices may give its row to another coin while a finger is on it: what was touched
 * counts.
 */
export function PressBox({ pressedColor, style, onPress, ...props }: PressBoxProps) {
  const touched = useRef<() => void>(undefined)
  return (
    <Pressable
      role="button"
      {...props}
      onPressIn={() => {
        touched.current = onPress
      }}
      onPress={() => {
        // A screen reader presses without a finger.
        const act = touched.current ?? onPress
        touched.current = undefined
        act()
      }}
      style={({ pressed }) => [
        style,
        pressed && pressedColor ? { backgroundColor: pressedColor } : undefined,
      ]}
    />
  )
}
