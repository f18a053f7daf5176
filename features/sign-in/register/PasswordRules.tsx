import { StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Label } from '#/core/ui/text'
import { SegmentBar } from '#/features/sign-in/SegmentBar'
import { PASSWORD_RULES } from '#/features/sign-in/signInRules'

/** What a new account's password still lacks. */
export function PasswordRules({ password }: { password: string }) {
  const { t } = useTranslation()
  const met = PASSWORD_RULES.filter(({ holds }) => holds(password)).length
  const color = [colors.border, colors.red, colors.gold, colors.green][met]!
  return (
    <>
      {password !== '' && <SegmentBar count={PASSWORD_RULES.length} filled={met} color={color} />}
      <View style={styles.rules}>
        {PASSWORD_RULES.map(({ key, label, holds }) => {
          const held = holds(password)
          return (
            // Screen readers hear the tick only where the colour says the same.
            <Label
              key={key}
              aria-label={held ? undefined : t(label)}
              style={held ? styles.held : styles.open}
            >
              ✓ {t(label)}
            </Label>
          )
        })}
      </View>
    </>
  )
}

const styles = StyleSheet.create({
  rules: { flexDirection: 'row', flexWrap: 'wrap', columnGap: spacing.lg, rowGap: spacing.xs },
  held: { color: colors.green },
  open: { color: colors.textMuted },
})
