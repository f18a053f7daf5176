import type { ReactElement, ReactNode } from 'react'
import { ScrollView, StyleSheet, type RefreshControlProps } from 'react-native'

interface ScrollerProps {
  children: ReactNode
  onMove: (offset: number) => void
  onHeight: (height: number) => void
  refreshControl: ReactElement<RefreshControlProps>
}

/** For long lists, which follow each movement. */
export const Scroller = ({ onMove, onHeight, ...props }: ScrollerProps) => (
  <ScrollView
    onLayout={({ nativeEvent }) => onHeight(nativeEvent.layout.height)}
    onScroll={({ nativeEvent }) => onMove(nativeEvent.contentOffset.y)}
    scrollEventThrottle={1}
    keyboardShouldPersistTaps="handled"
    style={styles.fill}
    {...props}
  />
)

const styles = StyleSheet.create({ fill: { flex: 1 } })
