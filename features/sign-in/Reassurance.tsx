/*
 * Stacks a short note with a shield above the `TrustBand`; it takes no props and keeps no state,
 * so a screen can simply place it below its form.
 */
import { StyleSheet } from 'react-native'
import { IconShield } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Card } from '#/core/ui/layout'
import { Label } from '#/core/ui/text'
import { TrustBand } from '#/core/ui/TrustBand'

/** For below a password form: a warning of phishing, and reasons to trust the exchange. */
export function Reassurance() {
  const { t } = useTranslation()
  return (
    <>
      <Card style={styles.note}>
        <IconShield size={18} color={colors.green} />
        <Label style={styles.text}>{t('auth.antiPhishing')}</Label>
      </Card>
      <TrustBand />
    </>
  )
}

/**
 * The text takes the width the icon leaves, so a long translation wraps beside it.
 */
const styles = StyleSheet.create({
  note: { flexDirection: 'row', alignItems: 'center', gap: spacing.md, paddingVertical: spacing.md },
  text: { flex: 1, lineHeight: 17 },
})
