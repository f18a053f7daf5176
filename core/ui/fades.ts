import type { StyleProp, ViewStyle } from 'react-native'

/** The style of a control that answers a finger by fading, with what it looks like otherwise. */
export const fades =
  (style?: StyleProp<ViewStyle>) =>
  ({ pressed }: { pressed: boolean }): StyleProp<ViewStyle> => [style, pressed && { opacity: 0.7 }]
