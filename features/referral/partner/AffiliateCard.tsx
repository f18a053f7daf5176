/*
 * Lists the partner tiers with their shares and, under them, one of three panels: the active
 * partnership, a pending application, or a button that opens the application sheet. The tiers and
 * the account's status are separate queries, so either can be on screen before the other. A sent
 * application makes usePartnerForm invalidate the status query, and the refetched status then
 * moves the panel from the button to the pending text.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { IconChevronRight } from '#/core/icons/icons'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Card, Row } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { Body, Label, Num, Title } from '#/core/ui/text'
import { affiliateStatusQuery, affiliateTiersQuery } from '#/features/referral/referralQueries'
import { writeShare } from '#/features/referral/referralText'
import { PartnerModal } from './PartnerModal'

/** The higher shares that partners get, and the way to become one. */
export function AffiliateCard() {
  const { t } = useTranslation()
  // With no answer the card keeps its title and shows no tier rows.
  const tiers = useQuery(affiliateTiersQuery).data ?? []
  // Undefined until it is known, which the checks below treat like a user who hasn't applied: the
  // button shows. Partnership is tested before the application, so an active partner sees the
  // partner panel even if an application is pending.
  const status = useAccountQuery(affiliateStatusQuery).data
  // The sheet hangs on this flag alone and sits outside the three panels, so its success page
  // stays open when the refetched status replaces the button beneath it.
  const [applying, setApplying] = useState(false)
  return (
    <Card style={styles.card}>
      <Title style={styles.title}>{t('affiliate.tiersTitle')}</Title>
      {tiers.map(({ tierName, rate }, index) => (
        <Row key={`${tierName} ${index}`} between>
          <Body>{tierName}</Body>
          <Num weight="700">{writeShare(rate)}</Num>
        </Row>
      ))}
      {status?.isPartner ? (
        <View style={[styles.panel, styles.partner]}>
          <Body style={styles.partnerText}>
            {t('social.partnership.status.active', {
              tier: status.tierName,
              rate: status.rate === undefined ? '' : writeShare(status.rate),
            })}
          </Body>
        </View>
      ) : status?.hasApplied ? (
        <View style={styles.panel}>
          <Body style={styles.text}>{t('affiliate.statusPending')}</Body>
        </View>
      ) : (
        <PressableRow role="button" onPress={() => setApplying(true)} style={[styles.panel, styles.apply]}>
          <View style={styles.words}>
            <Body style={styles.name}>{t('referral.becomePartner')}</Body>
            <Label>{t('referral.partnerDesc')}</Label>
          </View>
          <IconChevronRight />
        </PressableRow>
      )}
      <PartnerModal visible={applying} onClose={() => setApplying(false)} />
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.md },
  title: { fontSize: 15 },
  panel: { padding: spacing.md, borderRadius: radius.md, borderWidth: 1, borderColor: colors.border },
  partner: { borderColor: colors.green, backgroundColor: colors.greenMuted },
  partnerText: { color: colors.green, lineHeight: 20 },
  text: { lineHeight: 20 },
  apply: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  words: { flex: 1, gap: 2 },
  name: { fontFamily: type.sansBold },
})
