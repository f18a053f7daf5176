import { View, type ViewStyle } from 'react-native'

interface BarProps {
  /** Of its full length, from 0 to 1. */
  share: number
  style: ViewStyle
}

/** A bar whose length changes all the time: scaled instead of resized, so that a new length moves nothing else. */
export const Bar = ({ share, style }: BarProps) => (
  <View style={[style, { transform: [{ scaleX: share }] }]} />
)
