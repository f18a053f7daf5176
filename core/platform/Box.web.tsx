import { StyleSheet } from 'react-native'
import { unstable_createElement } from 'react-native-web'
import type { Box as NativeBox, PressBox as NativePressBox } from './Box'

/**
 * Without the measuring and the press handling that each view has in the browser, and without a drawing layer of its
 * own: they cost more than what is in it.
 */
export const Box: typeof NativeBox = ({ children, style }) =>
  unstable_createElement('div', { children, style: [styles.box, style] })

export const PressBox: typeof NativePressBox = ({
  hitSlop: _hitSlop,
  onPress,
  pressedColor,
  style,
  ...props
}) =>
  unstable_createElement('div', {
    ...props,
    role: 'button',
    onClick: onPress,
    style: [styles.box, styles.press, style, { WebkitTapHighlightColor: pressedColor }],
  })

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
