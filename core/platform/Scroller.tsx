import { useLayoutEffect, useRef, type ReactElement, type ReactNode } from 'react'
import { ScrollView, StyleSheet, type RefreshControlProps, type ScrollViewInstance } from 'react-native'

interface ScrollerProps {
  children: ReactNode
  onMove: (offset: number) => void
  onHeight: (height: number) => void
  refreshControl: ReactElement<RefreshControlProps>
  /** Begins at the top again when this changes. */
  content: string
}

/** For long lists, which follow each movement. */
export function Scroller({ onMove, onHeight, content, ...props }: ScrollerProps) {
  const list = useRef<ScrollViewInstance>(null)
  const shown = useRef(content)
  useLayoutEffect(() => {
    // Not when a tab only comes back into sight.
    if (shown.current !== content) list.current?.scrollTo({ y: 0, animated: false })
    shown.current = content
  }, [content])
  return (
    <ScrollView
      ref={list}
      onLayout={({ nativeEvent }) => onHeight(nativeEvent.layout.height)}
      onScroll={({ nativeEvent }) => onMove(nativeEvent.contentOffset.y)}
      scrollEventThrottle={1}
      keyboardShouldPersistTaps="handled"
      style={styles.fill}
      {...props}
    />
  )
}

const styles = StyleSheet.create({ fill: { flex: 1 } })
