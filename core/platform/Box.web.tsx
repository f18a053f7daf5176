import { useRef } from 'react'
import { StyleSheet } from 'react-native'
import type {
  Box as NativeBox,
  Layer as NativeLayer,
  PressBox as NativePressBox,
  Slot as NativeSlot,
} from './Box'
import { looksOver } from './webLooks'

/**
 * Without the measuring and the press handling that each view has in the browser, and without a drawing layer of its
 * own: they cost more than what is in it.
 */
export const Box: typeof NativeBox = ({ children, style }) => <div {...boxLook(style)}>{children}</div>

/** `contain` tells the browser that it need not look at the other rows when one changes. */
export const Slot: typeof NativeSlot = ({ children, top, height }) => (
  <div style={{ position: 'absolute', left: 0, right: 0, contain: 'strict', top, height }}>{children}</div>
)

/**
 * The browser keeps a picture of it, apart from the rest of the list. And it paints what says that it will move long
 * before it comes into sight, not during a fling.
 */
export const Layer: typeof NativeLayer = ({ children, top, height }) => (
  <div
    style={{
      position: 'absolute',
      left: 0,
      right: 0,
      contain: 'strict',
      willChange: 'transform',
      top,
      height,
    }}
  >
    {children}
  </div>
)

export const PressBox: typeof NativePressBox = ({
  children,
  hitSlop: _hitSlop,
  onPress,
  pressedColor,
  style,
  ...props
}) => {
  const look = pressLook(style)
  const touched = useRef(onPress)
  return (
    <button
      {...props}
      role="button"
      type="button"
      onPointerDown={() => {
        touched.current = onPress
      }}
      // A key presses without a finger.
      onClick={({ detail }) => (detail > 0 ? touched.current : onPress)()}
      className={look.className}
      style={pressedColor ? { ...look.style, WebkitTapHighlightColor: pressedColor } : look.style}
    >
      {children}
    </button>
  )
}

const styles = StyleSheet.create({
  box: { display: 'flex', flexDirection: 'column', minWidth: 0, boxSizing: 'border-box' },
  press: {
    margin: 0,
    padding: 0,
    borderWidth: 0,
    backgroundColor: 'transparent',
    cursor: 'pointer',
    textAlign: 'start',
    touchAction: 'manipulation',
    userSelect: 'none',
  } as object,
})
const boxLook = looksOver(styles.box)
const pressLook = looksOver([styles.box, styles.press])
