import type { ReactNode } from 'react'
import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native'
import { SafeAreaView, type Edge } from 'react-native-safe-area-context'
import { colors } from '#/core/theme/theme'

interface ScreenProps {
  children?: ReactNode
  style?: StyleProp<ViewStyle>
  /** Where the content keeps clear of system bars and cut-outs. */
  edges?: readonly Edge[]
}

export function Screen({ children, style, edges = ['top'] }: ScreenProps) {
  return (
    <SafeAreaView edges={edges} style={[styles.screen, style]}>
      {children}
    </SafeAreaView>
  )
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: colors.bg } })
