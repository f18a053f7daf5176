import type { ReactNode } from 'react'
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'
import { colors, radius } from '#/core/theme/theme'

interface ChartFrameProps {
  /** When left out, the chart fills the space it is given. */
  height?: number | undefined
  /** Dark in both palettes. */
  dark?: boolean
  style?: StyleProp<ViewStyle>
  children: ReactNode
}

export const DARK_GROUND = '#0D0F12'

export const ChartFrame = ({ height, dark = false, style, children }: ChartFrameProps) => (
  <View style={[styles.frame, dark && styles.dark, height === undefined ? styles.fill : { height }, style]}>
    {children}
  </View>
)

interface ChartCoverProps {
  dark?: boolean
  children: ReactNode
}

/** Covers the frame while there is no chart to see: with a spinner, or the reason. */
export const ChartCover = ({ dark = false, children }: ChartCoverProps) => (
  <View style={[styles.cover, dark && styles.dark]}>{children}</View>
)

const styles = StyleSheet.create({
  frame: {
    overflow: 'hidden',
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: colors.border,
    borderRadius: radius.md,
    backgroundColor: colors.bg,
  },
  fill: { flex: 1 },
  cover: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 10,
    backgroundColor: colors.bg,
  },
  dark: { borderColor: '#1E2329', backgroundColor: DARK_GROUND },
})
