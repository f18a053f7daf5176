/*
 * Tells a rejected applicant the reason and links to the application form. It only shows what it
 * is given; the caller decides when a rejection applies.
 */
import { router } from 'expo-router'
import { StyleSheet } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { colors, type } from '#/core/theme/theme'
import { Card } from '#/core/ui/layout'
import { Body } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'

/** Why somebody did not become a lead trader, and the way to try again. */
export function RejectedCard({ reason }: { reason: string }) {
  const { t } = useTranslation()
  // An empty `reason` would leave a bare prefix, so a general explanation takes its place. The
  // link pushes the form onto the stack, which lets the user come back to this card.
  return (
    <Card style={styles.card}>
      <Body style={styles.title}>{t('social.copyTrading.cta.rejectedTitle')}</Body>
      <Body style={styles.text}>
        {reason ? t('p2p.orderDetail.reasonPrefix', { reason }) : t('social.copyTrading.cta.rejectedDesc')}
      </Body>
      <TextLink
        size="md"
        title={t('social.copyTrading.cta.reApply')}
        onPress={() => router.push('/copy-trading/apply')}
      />
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { gap: 4, borderWidth: 1, borderColor: colors.red, paddingBottom: 4 },
  title: { color: colors.red, fontFamily: type.sansBold, fontSize: 15 },
  text: { color: colors.textSecondary, fontSize: 13, lineHeight: 19 },
})
