/*
 * Shows how far a typed password satisfies PASSWORD_RULES: a bar with one segment per rule, and
 * below it a ticked label for each. Both are worked out afresh from the password on each render,
 * and an empty password hides only the bar.
 */
import { StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Label } from '#/core/ui/text'
import { SegmentBar } from '#/features/sign-in/SegmentBar'
import { PASSWORD_RULES } from '#/features/sign-in/signInRules'

/** What a new account's password still lacks. */
export function PasswordRules({ password }: { password: string }) {
  const { t } = useTranslation()
  const met = PASSWORD_RULES.filter(({ holds }) => holds(password)).length
  // Indexed by the number of rules met: 0 gives the border colour, 2 gives gold, 3 gives green.
  // The list must stay one longer than PASSWORD_RULES, as the `!` keeps the compiler from noticing
  // a gap.
  const color = [colors.border, colors.red, colors.gold, colors.green][met]!
  return (
    <>
      {password !== '' && <SegmentBar count={PASSWORD_RULES.length} filled={met} color={color} />}
      <View style={styles.rules}>
        {PASSWORD_RULES.map(({ key, label, holds }) => {
          const held = holds(password)
          const style = { color: held ? colors.green : colors.textMuted }
          return (
            <Row key={key}>
              {/* Screen readers hear the tick only where the colour says the same. */}
              <Label aria-hidden={!held} style={style}>
                {'✓ '}
              </Label>
              <Label style={style}>{t(label)}</Label>
            </Row>
          )
        })}
      </View>
    </>
  )
}

const styles = StyleSheet.create({
  rules: { flexDirection: 'row', flexWrap: 'wrap', columnGap: spacing.lg, rowGap: spacing.xs },
})
