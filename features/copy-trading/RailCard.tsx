/*
 * Wraps content in a card with a green or red strip down its left edge, chosen by `good`.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { colors, spacing } from '#/core/theme/theme'
import { Card } from '#/core/ui/layout'

/** A card that shows at its edge whether its result is good. */
export const RailCard = ({ good, children }: { good: boolean; children: ReactNode }) => (
  <Card style={styles.card}>
    <View style={[styles.rail, { backgroundColor: good ? colors.green : colors.red }]} />
    {children}
  </Card>
)

/**
 * The strip is 4 wide and lies outside the layout flow, so the left padding grows by the same 4 to
 * keep the content clear of it.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.md, paddingLeft: spacing.lg + 4, overflow: 'hidden' },
  rail: { position: 'absolute', top: 0, bottom: 0, left: 0, width: 4 },
})
