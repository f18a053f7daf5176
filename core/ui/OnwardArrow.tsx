import { I18nManager, type StyleProp, type TextStyle } from 'react-native'
import { Label } from './text'

/**
 * Between what is given and where it goes, when both stand beside it as texts of their own: there it leads on also where
 * people read from the right.
 */
export const OnwardArrow = ({ style }: { style?: StyleProp<TextStyle> }) => (
  <Label style={style}>{I18nManager.isRTL ? '←' : '→'}</Label>
)
