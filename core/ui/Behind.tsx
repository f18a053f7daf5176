import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

/** While `covered`, nothing in here can be touched, reached by keyboard or read out, though it is still drawn. */
export function Behind({ covered, children }: { covered: boolean; children: ReactNode }) {
  // `inert` says all of it to a browser; React Native's types don't know it.
  const inert = { inert: covered }
  return (
    <View
      style={styles.fill}
      pointerEvents={covered ? 'none' : 'auto'}
      importantForAccessibility={covered ? 'no-hide-descendants' : 'auto'}
      {...inert}
    >
      {children}
    </View>
  )
}

const styles = StyleSheet.create({ fill: { flex: 1 } })
