/*
 * Lists the conditions for becoming a merchant, each with a mark for met or unmet and, where one
 * exists, a link to the screen that settles it. The query comes from the caller, so this component
 * starts no request itself. The card and its title stand from the start, while QueryView fills in
 * the lines once the eligibility data is there. The bond sums stay Big values until they are
 * formatted.
 */
import Big from 'big.js'
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { fmtSpendable, notBelowZero } from '#/core/format/amount'
import { fmtAmount } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Card, Row } from '#/core/ui/layout'
import { QueryView, type Reading } from '#/core/ui/QueryView'
import { Body, Label, Pill, Title } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { isReady, type MerchantEligibility } from './merchantQueries'
import { StatusCard } from './StatusCard'

/** What it takes to become a merchant, and what of that is still missing. */
export function Requirements({ query }: { query: Reading<MerchantEligibility> }) {
  const { t } = useTranslation()
  // False without data as well, but the pill is drawn only with data, so it does not claim that
  // action is needed before the answer is known.
  const ready = query.data !== undefined && isReady(query.data)
  return (
    <>
      <StatusCard tone="up" title={t('p2p.merchant.apply.whyTitle')} text={t('p2p.merchant.apply.whyBody')} />
      <Card style={styles.card}>
        <Row between>
          <Title style={styles.title}>{t('p2p.postAd.step.rules')}</Title>
          {query.data && (
            <Pill
              text={t(ready ? 'p2p.merchantApply.ready' : 'p2p.merchantApply.actionNeeded')}
              tone={ready ? 'up' : 'gold'}
            />
          )}
        </Row>
        <QueryView query={query}>{(data) => <Lines requirements={data} />}</QueryView>
      </Card>
    </>
  )
}

/**
 * Whether the bond suffices is taken from marginEnough in the data and not worked out again from
 * the two sums.
 */
function Lines({ requirements }: { requirements: MerchantEligibility }) {
  const { t } = useTranslation()
  const { marginRequired, marginAvailable, marginEnough, hasPaymentMethod, kycVerified } = requirements
  // Rounded up: whoever transfers this sum must have enough afterwards.
  const sum = (amount: Big) => ({ amount: fmtAmount(amount.round(2, Big.roundUp).toFixed(), 2) })
  // With 500 required and 620 available the difference is -120 and becomes 0. The link text is
  // built even when the condition is met, so the sum has to make sense then too. With 499.995
  // available 0.005 is missing, and sum rounds that up to 0.01.
  const missing = notBelowZero(marginRequired.minus(marginAvailable))
  return (
    <>
      <Requirement
        met={marginEnough}
        label={t('p2p.merchant.apply.reqBond', sum(marginRequired))}
        hint={t('p2p.merchant.apply.reqBondHint', { amount: fmtSpendable(marginAvailable, 2) })}
        action={{
          title: t('p2p.merchant.apply.transferBond', sum(missing)),
          // The query parameters name the direction of the transfer, from spot to funding.
          onPress: () => router.push('/wallet/transfer?from=spot&to=funding'),
        }}
      />
      <Requirement
        met={hasPaymentMethod}
        label={t('p2p.merchantApply.atLeastOnePaymentMethod')}
        hint={t('p2p.merchant.apply.reqPaymentHint')}
      />
      <Requirement
        met={kycVerified}
        label={t('p2p.merchant.apply.reqKyc')}
        action={{ title: t('p2p.merchantApply.completeKyc'), onPress: () => router.push('/profile/kyc') }}
      />
    </>
  )
}

/**
 * Hint and action are optional: the payment method line has no link, and the identity line has no
 * hint.
 */
interface RequirementProps {
  met: boolean
  label: string
  hint?: string
  /** The way to what is missing. */
  action?: { title: string; onPress: () => void }
}

/**
 * The hint stays visible once a condition is met, whereas the link goes away. Spreading action
 * hands its title and onPress to the TextLink, so its field names must match that component's
 * props.
 */
function Requirement({ met, label, hint, action }: RequirementProps) {
  return (
    <Row style={styles.row}>
      <Body style={[styles.mark, met && styles.met]}>{met ? '✓' : '!'}</Body>
      <View style={styles.words}>
        <Body>{label}</Body>
        {hint !== undefined && <Label style={styles.hint}>{hint}</Label>}
        {!met && action && <TextLink gold {...action} style={styles.link} />}
      </View>
    </Row>
  )
}

/**
 * The fixed width of the mark keeps the labels aligned, whichever of the two signs is shown.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.lg },
  title: { fontSize: 15 },
  row: { alignItems: 'flex-start', gap: spacing.md },
  mark: { width: 16, color: colors.gold, fontFamily: type.sansBold, textAlign: 'center' },
  met: { color: colors.green },
  words: { flex: 1, gap: 4 },
  hint: { lineHeight: 17, letterSpacing: 0 },
  link: { alignSelf: 'flex-start', paddingVertical: 4 },
})
