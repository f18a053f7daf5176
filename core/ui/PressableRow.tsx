import { Pressable, type ColorValue, type PressableProps, type StyleProp, type ViewStyle } from 'react-native'
import { fades } from './fades'

interface PressableRowProps extends Omit<PressableProps, 'style'> {
  style?: StyleProp<ViewStyle>
  /** Its background while it is pressed; without this it fades. */
  lit?: ColorValue
}

/**
 * For what fills the width of a list or page. A press shows only after a moment, and not whenever a scroll begins on it:
 * browsers wait by themselves, phones don't. A quick tap acts at once all the same.
 */
export const PressableRow = ({ style, lit, ...row }: PressableRowProps) => (
  <Pressable
    unstable_pressDelay={100}
    style={lit ? ({ pressed }) => [style, pressed && { backgroundColor: lit }] : fades(style)}
    {...row}
  />
)
