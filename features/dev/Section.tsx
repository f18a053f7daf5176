/*
 * Puts a small heading in capitals above a block of content and spaces everything in it evenly;
 * the capitals come from the style, so the name itself is passed in normal case.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { colors, spacing } from '#/core/theme/theme'
import { Text } from '#/core/ui/text'

export function Section({ name, children }: { name: string; children: ReactNode }) {
  return (
    <View style={styles.section}>
      <Text role="heading" style={styles.sectionName}>
        {name}
      </Text>
      {children}
    </View>
  )
}

const styles = StyleSheet.create({
  section: { gap: spacing.md },
  sectionName: {
    color: colors.textMuted,
    fontSize: 11,
    fontWeight: '700',
    textTransform: 'uppercase',
    letterSpacing: 1,
  },
})
