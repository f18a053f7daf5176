import type { ReactNode } from 'react'
import { Pressable, ScrollView, StyleSheet } from 'react-native'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Text } from '#/core/ui/text'
import { useChosenInSight } from '#/core/ui/useChosenInSight'
import { RadioGroup } from './RadioGroup'

interface ChipsProps<Value extends string> {
  options: readonly {
    value: Value
    label: string
    disabled?: boolean
    /** Follows the label, in its style unless it has its own: a live figure, say. */
    note?: ReactNode
    /** Writes the label in gold, for a choice that stands out from the others. */
    golden?: boolean
    /** Shown in a badge after the label, when above 0. */
    count?: number | undefined
  }[]
  value: Value
  onChange: (value: Value) => void
  /** 'strong' is for the row that decides what the whole page shows. With 'pale', only text and rim turn gold. */
  look?: keyof typeof looks
  /** For a few choices of a form: none may hide beyond the edge. */
  wraps?: boolean
}

/** One of a few, in a row that scrolls sideways when it has to. */
export function Chips<Value extends string>(props: ChipsProps<Value>) {
  const { options, value, onChange, look = 'tinted', wraps = false } = props
  const [chip, selectedChip, selectedLabel] = looks[look]
  const inSight = useChosenInSight(value)
  const chips = options.map((option) => {
    const selected = option.value === value
    return (
      <Pressable
        key={option.value}
        {...inSight.item(option.value)}
        role="radio"
        aria-checked={selected}
        disabled={option.disabled === true}
        hitSlop={{ top: 6, bottom: 6 }}
        onPress={() => onChange(option.value)}
        style={fades(
          [
            styles.chip,
            chip,
            wraps && styles.narrow,
            selected && selectedChip,
            option.disabled && styles.disabled,
          ],
          look === 'pale' ? 0.75 : 1,
        )}
      >
        <Text style={[styles.label, option.golden && styles.golden, selected && selectedLabel]}>
          {option.label}
          {option.note !== undefined && <> {option.note}</>}
        </Text>
        {(option.count ?? 0) > 0 && (
          <Text tight style={styles.count}>
            {option.count! > 99 ? '99+' : option.count}
          </Text>
        )}
      </Pressable>
    )
  })
  if (wraps) return <RadioGroup style={styles.wrapped}>{chips}</RadioGroup>
  return (
    <ScrollView
      {...inSight.row}
      horizontal
      // Otherwise the first touch would only close the phone's keyboard.
      keyboardShouldPersistTaps="handled"
      role="radiogroup"
      showsHorizontalScrollIndicator={false}
      style={styles.scroll}
      contentContainerStyle={styles.row}
    >
      {chips}
    </ScrollView>
  )
}

const styles = StyleSheet.create({
  // Touches count only inside the scroll view, so it is taller than the chips, without taking more room. It is also as
  // wide as the page or card, so that chips scroll out at its edge, not at the line where the text begins.
  scroll: { flexGrow: 0, marginVertical: -5, marginHorizontal: -spacing.lg },
  row: { gap: spacing.sm, paddingVertical: 5, paddingHorizontal: spacing.lg },
  // The lines are far enough apart that nobody hits the one above.
  wrapped: { flexDirection: 'row', flexWrap: 'wrap', columnGap: spacing.xs, rowGap: spacing.md },
  chip: { height: 34, flexDirection: 'row', alignItems: 'center', gap: 6, borderRadius: radius.full },
  label: { color: colors.textSecondary, fontFamily: type.displayMedium, fontSize: 13 },
  golden: { color: colors.gold },
  count: {
    minWidth: 20,
    paddingHorizontal: 5,
    paddingVertical: 1,
    borderRadius: radius.full,
    backgroundColor: colors.muted,
    color: colors.textSecondary,
    fontFamily: type.sansBold,
    fontSize: 11,
    textAlign: 'center',
  },
  disabled: { opacity: 0.4 },
  // Seven stakes fit into one line of a narrow phone.
  narrow: { paddingHorizontal: spacing.sm },
  outlined: { paddingHorizontal: spacing.md, borderWidth: 1, borderColor: colors.border },
  pale: {
    paddingHorizontal: spacing.md,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  selected: { borderColor: colors.green, backgroundColor: colors.greenMuted },
  selectedLabel: { color: colors.green },
  strong: { paddingHorizontal: spacing.lg, backgroundColor: colors.surface },
  selectedStrong: { backgroundColor: colors.brand },
  selectedGreen: { borderColor: colors.green, backgroundColor: colors.green },
  selectedGold: { borderColor: colors.gold, backgroundColor: colors.gold },
  selectedPale: { borderColor: colors.gold, backgroundColor: colors.goldMuted },
  selectedPaleLabel: { color: colors.gold },
  selectedStrongLabel: { color: colors.onBrand, fontFamily: type.sansBold },
})
const looks = {
  tinted: [styles.outlined, styles.selected, styles.selectedLabel],
  green: [styles.outlined, styles.selectedGreen, styles.selectedStrongLabel],
  gold: [styles.outlined, styles.selectedGold, styles.selectedStrongLabel],
  pale: [styles.pale, styles.selectedPale, styles.selectedPaleLabel],
  strong: [styles.strong, styles.selectedStrong, styles.selectedStrongLabel],
} as const
