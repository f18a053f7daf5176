/*
 * Draws one option of a radio group: title and optional text on the left, and on the right a ring
 * that gets a dot when selected. It keeps no state: `selected` comes in through the props and a
 * press calls `onPress`, so whoever renders the cards decides which one is chosen.
 */
import { StyleSheet, View } from 'react-native'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { PressableRow } from '#/core/ui/PressableRow'
import { Label, Text } from '#/core/ui/text'

interface ChoiceCardProps {
  title: string
  /**
   * When left out, the title alone is the spoken name; otherwise both are joined, as in "Title.
   * Text".
   */
  text?: string
  selected: boolean
  /** For what can't be chosen now. A press still calls `onPress`, to say why. */
  dimmed?: boolean
  onPress: () => void
}

/** One of a few ways to do something, with what it means. */
export function ChoiceCard({ title, text, selected, dimmed = false, onPress }: ChoiceCardProps) {
  return (
    <PressableRow
      role="radio"
      aria-checked={selected}
      aria-label={text === undefined ? title : `${title}. ${text}`}
      onPress={onPress}
      style={[styles.card, selected && styles.selected, dimmed && styles.dimmed]}
      lit={colors.hover}
    >
      <View style={styles.words}>
        <Text style={[styles.title, selected && styles.selectedTitle]}>{title}</Text>
        {text !== undefined && <Label style={styles.text}>{text}</Label>}
      </View>
      <View style={[styles.ring, selected && styles.selectedRing]}>
        {selected && <View style={styles.dot} />}
      </View>
    </PressableRow>
  )
}

/**
 * `selected` holds only what differs from `card`, so it must come after it in the style array. The
 * ring's radius is half its width, which makes it a circle.
 */
const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    gap: spacing.md,
    padding: spacing.md,
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: colors.border,
  },
  selected: { borderColor: colors.brand, backgroundColor: colors.brandMuted },
  dimmed: { opacity: 0.4 },
  words: { flex: 1, gap: 4 },
  title: { color: colors.text, fontFamily: type.sansBold, fontSize: 14 },
  selectedTitle: { color: colors.brand },
  text: { letterSpacing: 0, lineHeight: 17 },
  ring: {
    width: 18,
    height: 18,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 9,
    borderWidth: 1.5,
    borderColor: colors.textMuted,
  },
  selectedRing: { borderColor: colors.brand },
  dot: { width: 9, height: 9, borderRadius: 5, backgroundColor: colors.brand },
})
