/*
 * Shows fixed safety advice for deposits, followed by a link to the screen for recovering a
 * deposit that hasn't appeared. The coin is used only for that link.
 */
import { router } from 'expo-router'
import { StyleSheet } from 'react-native'
import { IconShield } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Card, Divider, Row } from '#/core/ui/layout'
import { Label, Title } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'

/**
 * `as const` keeps these as literal keys rather than plain strings, so that `t` can check them.
 * Each key also serves as the React key, so none may appear twice.
 */
const tips = [
  'wallet.deposit.tip1',
  'wallet.deposit.tip2',
  'wallet.deposit.tip3',
  'wallet.deposit.tip4',
] as const

export function SecurityTips({ coin }: { coin: string }) {
  const { t } = useTranslation()
  // The coin is encoded because it goes into a query string, where a character such as & would
  // otherwise end the value early.
  return (
    <Card style={styles.card}>
      <Row style={styles.title}>
        <IconShield size={18} color={colors.green} />
        <Title style={styles.heading}>{t('wallet.deposit.securityTips')}</Title>
      </Row>
      {tips.map((key) => (
        <Label key={key}>• {t(key)}</Label>
      ))}
      <Divider style={styles.divider} />
      <TextLink
        title={t('wallet.deposit.depositNotShowing')}
        onPress={() => router.push(`/wallet/recover-deposit?coin=${encodeURIComponent(coin)}`)}
        style={styles.recover}
      />
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.sm },
  title: { gap: spacing.sm },
  heading: { fontSize: 15 },
  divider: { marginTop: spacing.sm },
  // High enough for a finger, without taking more room.
  recover: { minHeight: 44, justifyContent: 'center', marginVertical: -spacing.sm },
})
