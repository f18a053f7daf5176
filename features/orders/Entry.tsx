/*
 * Sets the gaps, the side margins and the hairline below that part one order from the next, and
 * leaves the content to its children.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { colors, spacing } from '#/core/theme/theme'

/** Frames one order of any market. */
export const Entry = ({ children }: { children: ReactNode }) => <View style={styles.entry}>{children}</View>

const styles = StyleSheet.create({
  entry: {
    gap: spacing.sm,
    marginHorizontal: spacing.lg,
    paddingVertical: spacing.md,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
})
