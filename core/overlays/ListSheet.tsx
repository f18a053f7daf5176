/*
 * Gives a self-scrolling list a bounded height inside a `BottomSheet`, and supplies the rows to
 * choose from. `ownScroll` keeps the sheet from wrapping the list in a scroll view of its own, so
 * the limit set here is what makes a long list scroll.
 */
import type { ReactNode } from 'react'
import { StyleSheet, useWindowDimensions, View } from 'react-native'
import { colors, spacing, type } from '#/core/theme/theme'
import { PressableRow } from '#/core/ui/PressableRow'
import { Text } from '#/core/ui/text'
import { BottomSheet } from './BottomSheet'

interface ListSheetProps {
  visible: boolean
  onClose: () => void
  title: string
  /** Above the list, and doesn't scroll with it. */
  above?: ReactNode
  /** Keeps its height while a search makes the list shorter. */
  steady?: boolean
  children: ReactNode
}

/** A sheet around a list that scrolls by itself. It leaves a quarter of the screen free. */
export function ListSheet({ visible, onClose, title, above, steady = false, children }: ListSheetProps) {
  // The sheet's head comes on top of this content, so it is taken off first: a window of 800
  // leaves 600 - 56 = 544 for the list and what stands above it.
  const room = useWindowDimensions().height * 0.75 - HEAD
  return (
    <BottomSheet ownScroll visible={visible} onClose={onClose} title={title}>
      <View style={[styles.content, steady ? { height: room } : { maxHeight: room }]}>
        {above && <View style={styles.above}>{above}</View>}
        {children}
      </View>
    </BottomSheet>
  )
}
const HEAD = 56

interface ChoiceProps {
  selected: boolean
  disabled?: boolean
  onPress: () => void
  children: ReactNode
}

/**
 * One row of a single choice. The tick is hidden from screen readers because `aria-checked`
 * already tells them. It follows the children, so one of them needs `flex: 1` to push it to the
 * far edge.
 */
export function Choice({ selected, disabled = false, onPress, children }: ChoiceProps) {
  return (
    <PressableRow
      role="radio"
      aria-checked={selected}
      disabled={disabled}
      onPress={onPress}
      style={[styles.choice, disabled && styles.dimmed]}
      lit={colors.hover}
    >
      {children}
      {selected && (
        <Text aria-hidden style={styles.tick}>
          ✓
        </Text>
      )}
    </PressableRow>
  )
}

const styles = StyleSheet.create({
  content: { flexShrink: 1, gap: spacing.sm },
  above: { paddingHorizontal: spacing.lg },
  choice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 56,
    paddingVertical: spacing.sm,
    paddingHorizontal: spacing.lg,
  },
  dimmed: { opacity: 0.4 },
  tick: { color: colors.green, fontFamily: type.sansBold, fontSize: 15 },
})
