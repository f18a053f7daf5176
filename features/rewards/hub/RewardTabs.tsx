/*
 * Draws the bar that switches between the tabs of the rewards page. It is a controlled component:
 * the chosen tab comes in as `value`, a press goes out through `onChange`, and the bar changes
 * just when the owner passes the new value back. The content of the tabs is the owner's business.
 */
import { Pressable, StyleSheet, View } from 'react-native'
import { IconMedal } from '#/core/icons/icons'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Text } from '#/core/ui/text'
import { FilledClock, FilledMedal, FilledTarget, GlyphClock, GlyphTarget } from './glyphs'

/**
 * Shared with the owner of the bar, which compares against these same values to decide what to
 * show below.
 */
export type RewardTab = 'tasks' | 'badges' | 'history'

/**
 * Each tab has two drawings of its icon, an outline for when it is idle and a filled one for when
 * it is chosen.
 */
interface Tab {
  value: RewardTab
  key: TextKey
  Glyph: typeof IconMedal
  Filled: typeof IconMedal
}
const tabs: Tab[] = [
  { value: 'tasks', key: 'rewards.tabTasks', Glyph: GlyphTarget, Filled: FilledTarget },
  { value: 'badges', key: 'earn.rewards.tabBadges', Glyph: IconMedal, Filled: FilledMedal },
  { value: 'history', key: 'markets.forex.history', Glyph: GlyphClock, Filled: FilledClock },
]

interface RewardTabsProps {
  value: RewardTab
  onChange: (tab: RewardTab) => void
}

/**
 * `value` is renamed to `chosen` so that it does not collide with the `value` of each tab inside
 * the loop. Pressing the tab already chosen still calls `onChange`, with the same value.
 */
export function RewardTabs({ value: chosen, onChange }: RewardTabsProps) {
  const { t } = useTranslation()
  return (
    <View role="tablist" style={styles.tabs}>
      {tabs.map(({ value, key, Glyph, Filled }) => {
        // Decides the colour, the icon and the border together, and is passed on as
        // `aria-selected`, so what is seen and what is announced stay in step.
        const selected = value === chosen
        const ink = selected ? colors.gold : colors.textSecondary
        const Shown = selected ? Filled : Glyph
        return (
          <Pressable
            key={value}
            role="tab"
            aria-selected={selected}
            onPress={() => onChange(value)}
            style={fades([styles.tab, selected && styles.selected])}
          >
            <Shown size={18} color={ink} />
            <Text tight fits style={[styles.label, { color: ink }]}>
              {t(key)}
            </Text>
          </Pressable>
        )
      })}
    </View>
  )
}

/**
 * Equal `flex` gives the tabs the same width whatever their texts; the label may shrink within its
 * share.
 */
const styles = StyleSheet.create({
  tabs: { flexDirection: 'row', gap: spacing.sm },
  tab: {
    flex: 1,
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    paddingHorizontal: spacing.xs,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.card,
  },
  selected: { borderColor: colors.gold },
  label: { flexShrink: 1, fontFamily: type.sansBold, fontSize: 13 },
})
