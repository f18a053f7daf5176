/*
 * Draws a trader's badges as a row of small square chips, with a `+n` square at the end when some
 * don't fit. `badgeChips` decides which chips there are and how many are left out; the code here
 * only gives them colours and sizes.
 */
import { StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Text } from '#/core/ui/text'
import { badgeChips, type BadgeFields, type BadgeTone } from './badgeFields'

/**
 * `ink` colours a chip's icon and border, `ground` fills it. The `Record` type makes a new tone
 * fail to compile until it has its colours here.
 */
export const BADGE_TONES: Record<BadgeTone, { ink: string; ground: string }> = {
  gold: { ink: colors.gold, ground: colors.goldMuted },
  purple: { ink: colors.purple, ground: colors.muted },
  blue: { ink: colors.blue, ground: colors.muted },
  green: { ink: colors.green, ground: colors.greenMuted },
}

interface MerchantBadgeProps {
  fields: BadgeFields
  size?: number
  /**
   * Caps the further badges but not the chip for the kind of merchant, so the default of 3 can
   * give four chips and the counter.
   */
  maxOverlays?: number
}

/** The small signs beside a trader's name. */
export function MerchantBadge({ fields, size = 16, maxOverlays = 3 }: MerchantBadgeProps) {
  const { t } = useTranslation()
  const { chips, hidden } = badgeChips(fields, maxOverlays, t)
  // A limit of 0 can leave no chips but a count above zero, so both are checked before the row is
  // dropped.
  if (chips.length === 0 && hidden === 0) return null
  // Shared by the chips and the counter, so that they line up. The font sizes scale with `size`
  // too.
  const square = { width: size, height: size }
  return (
    <Row style={styles.row}>
      {chips.map(({ key, icon, label, tone }) => {
        const { ink, ground } = BADGE_TONES[tone]
        return (
          <View
            key={key}
            accessible
            role="img"
            aria-label={label}
            style={[styles.chip, square, { backgroundColor: ground, borderColor: ink }]}
          >
            <Text fixed style={[styles.icon, { color: ink, fontSize: size * 0.62, lineHeight: size * 0.9 }]}>
              {icon}
            </Text>
          </View>
        )
      })}
      {hidden > 0 && (
        <View style={[styles.chip, styles.rest, square]}>
          <Text fixed style={[styles.count, { fontSize: size * 0.55 }]}>
            +{hidden}
          </Text>
        </View>
      )}
    </Row>
  )
}

const styles = StyleSheet.create({
  row: { gap: 3 },
  chip: {
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderRadius: radius.sm,
    borderWidth: StyleSheet.hairlineWidth,
  },
  icon: { fontWeight: '800' },
  rest: { backgroundColor: colors.muted, borderColor: colors.border },
  count: { color: colors.textSecondary, fontWeight: '700' },
})
