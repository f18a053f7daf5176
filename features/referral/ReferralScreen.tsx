/*
 * Lays out the referral page: the programme's promise, the user's figures and code, bonuses,
 * network, commission tiers, activity tabs and the steps to follow. `ReferralScreen` puts the gate
 * around `Referral`, which runs the queries shared by several cards and hands their results down.
 * Cards that get no props here have to find their own data. The rates feed the blurb, the figures,
 * the bonuses, the tiers and the tabs, so those show the same numbers.
 */
import { useQuery } from '@tanstack/react-query'
import { ScrollView, StyleSheet } from 'react-native'
import { BRAND } from '#/core/api/config'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Gathered } from '#/core/ui/Gathered'
import { Card } from '#/core/ui/layout'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { Screen } from '#/core/ui/Screen'
import { Steps } from '#/core/ui/Steps'
import { Body, Title } from '#/core/ui/text'
import { ReferralActivityTabs } from './activity/ReferralActivityTabs'
import { AffiliateCard } from './partner/AffiliateCard'
import { BonusesCard } from './programme/BonusesCard'
import { CodeCard } from './programme/CodeCard'
import { CommissionTiers } from './programme/CommissionTiers'
import { NetworkCards } from './programme/NetworkCards'
import { ReferralFigures } from './programme/ReferralFigures'
import {
  codeQuery,
  commissionsQuery,
  inviteeCountQuery,
  inviteesQuery,
  networkQuery,
  ratesQuery,
} from './referralQueries'
import { usualRates } from './referralRecords'
import { writeShare } from './referralText'

/**
 * The queries sit in `Referral` and not here, because a component's hooks run only once it is
 * rendered. They start when the gate renders its children.
 */
export function ReferralScreen() {
  const { t } = useTranslation()
  return (
    <SignedOutGate
      variant="rewards"
      headerTitle={t('referral.title')}
      title={t('referral.loginTitle')}
      message={t('referral.loginSubtitle')}
    >
      <Referral />
    </SignedOutGate>
  )
}

function Referral() {
  const { t } = useTranslation()
  // Until the rates have arrived, or if they can't be read, `usualRates` stands in, so the cards
  // below can rely on a full set of rates.
  const rates = useQuery(ratesQuery).data ?? usualRates
  // The activity tabs get the whole query result and can tell loading from failure.
  // `ReferralFigures` gets just the data, which is undefined until there is some.
  const commissions = useAccountQuery(commissionsQuery)
  const network = useAccountQuery(networkQuery)
  const invitees = useAccountQuery(inviteesQuery)
  const refreshControl = usePullToRefresh([codeQuery, inviteeCountQuery, commissionsQuery, inviteesQuery])
  const brand = BRAND
  return (
    <Screen edges={['bottom']}>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        refreshControl={refreshControl}
        contentContainerStyle={styles.content}
      >
        {/* This text promises both bonuses. */}
        {rates.signupEnabled && rates.kycEnabled && (
          <Card>
            <Body style={styles.text}>
              {t('referral.programBlurb', {
                brand,
                signup: rates.signupBonus,
                kyc: rates.kycBonus,
                rate: writeShare(rates.l1Share),
              })}
            </Body>
          </Card>
        )}
        <ReferralFigures commissions={commissions.data} share={rates.l1Share} />
        <CodeCard />
        <BonusesCard rates={rates} />
        <Gathered queries={[network, invitees]}>
          <NetworkCards />
          <CommissionTiers tiers={rates.spotTiers} />
          <ReferralActivityTabs commissions={commissions} l1Share={rates.l1Share} />
          <Card style={styles.steps}>
            <Title style={styles.title}>{t('social.referral.howItWorks.title')}</Title>
            <Steps
              steps={([1, 2, 3] as const).map((step) => ({ text: t(`referral.step${step}`, { brand }) }))}
            />
          </Card>
          <AffiliateCard />
        </Gathered>
      </ScrollView>
    </Screen>
  )
}

const styles = StyleSheet.create({
  content: { padding: spacing.lg, gap: spacing.md },
  text: { lineHeight: 21 },
  steps: { gap: spacing.lg },
  title: { fontSize: 15 },
})
