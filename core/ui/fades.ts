import type { StyleProp, ViewStyle } from 'react-native'

/** The style of a control that fades while it is pressed, on top of its own style. */
export const fades =
  (style?: StyleProp<ViewStyle>, opacity = 0.7) =>
  ({ pressed }: { pressed: boolean }): StyleProp<ViewStyle> => [style, pressed && { opacity }]
