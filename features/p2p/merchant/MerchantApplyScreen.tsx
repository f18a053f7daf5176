/*
 * Lets a signed-in user apply as a P2P merchant, or see and edit what they already have as one.
 * Control runs from the sign-out gate to the merchant info query and only then to Application,
 * which combines the info, the requirements and the form state. applicationGate turns the info
 * into flags that decide which notices appear and whether the form is open. A merchant also gets
 * the profile card and a button to the dashboard.
 */
import { router } from 'expo-router'
import { ScrollView, StyleSheet } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { QueryView } from '#/core/ui/QueryView'
import { SuccessBox } from '#/core/ui/states'
import { P2PPage } from '#/features/p2p/P2PPage'
import { ApplicationForm } from './ApplicationForm'
import { MerchantCard } from './MerchantCard'
import { merchantInfoQuery, type MerchantInfo } from './merchantInfo'
import { requirementsQuery } from './merchantQueries'
import { applicationGate, type Restriction } from './merchantRules'
import { Requirements } from './Requirements'
import { StatusCard } from './StatusCard'
import { useMerchantForm } from './useMerchantForm'

/**
 * The query hook sits in the child MerchantApply, so it runs only when the gate renders its
 * children.
 */
export function MerchantApplyScreen() {
  const { t } = useTranslation()
  const title = t('p2p.merchant.apply.title')
  return (
    <SignedOutGate variant="p2p" headerTitle={title} title={t('p2p.merchant.apply.loginTitle')}>
      <MerchantApply title={title} />
    </SignedOutGate>
  )
}

function MerchantApply({ title }: { title: string }) {
  const query = useAccountQuery(merchantInfoQuery)
  return (
    <P2PPage title={title}>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
        {/* Whoever is a merchant already must never be asked for a second bond: no form before that is known. */}
        <QueryView query={query}>{(info) => <Application info={info} />}</QueryView>
      </ScrollView>
    </P2PPage>
  )
}

function Application({ info }: { info: MerchantInfo }) {
  const { t } = useTranslation()
  // The second argument is false for a merchant, who is past the entry requirements; the
  // Requirements block below is left out for them as well.
  const requirements = useAccountQuery(requirementsQuery, !info.isMerchant)
  const form = useMerchantForm(info)
  const { isInReview, restriction, isFormClosed, wasRejected } = applicationGate(info)
  // Uses the bond recorded in the info, else the required margin, else 0. The || also skips a
  // recorded 0: with info.bond 0 and a requirement of 500 the result is 500. A result of 0 leaves
  // the detail line off the review notice.
  const bond = info.bond || requirements.data?.marginRequired.toNumber() || 0
  // The notices are independent of each other, but form and success box exclude one another: once
  // isFormClosed is true, the box with form.success takes the form's place and the requirements
  // disappear too.
  return (
    <>
      {info.isMerchant && <MerchantCard info={info} />}
      {isInReview && (
        <StatusCard
          tone="gold"
          title={t('social.copyTrading.cta.pendingTitle')}
          text={t('p2p.merchant.apply.pendingDesc')}
          {...(bond > 0 && { detail: `${t('p2p.merchant.apply.bondHeld')}: ${fmtAmount(bond, 2)} USDT` })}
        />
      )}
      {restriction && <RestrictionCard restriction={restriction} />}
      {!info.isMerchant && !isFormClosed && <Requirements query={requirements} />}
      {isFormClosed ? (
        <SuccessBox text={form.success} />
      ) : (
        <ApplicationForm
          isMerchant={info.isMerchant}
          requirements={requirements.data}
          wasRejected={wasRejected}
          form={form}
        />
      )}
      {info.isMerchant && (
        <Button
          variant="outline"
          title={t('p2p.merchant.apply.goDashboard')}
          onPress={() => router.push('/p2p/merchant/dashboard')}
        />
      )}
    </>
  )
}

/**
 * Closed and Closing have texts of their own. The remaining restrictions share one body and build
 * the title key from their name, so a new Restriction value needs a matching status text.
 */
function RestrictionCard({ restriction }: { restriction: Restriction }) {
  const { t } = useTranslation()
  if (restriction === 'Closed')
    return (
      <StatusCard
        tone="muted"
        title={t('p2p.merchantApply.statusClosed')}
        text={t('p2p.merchantApply.closedBodyReapply')}
      />
    )
  if (restriction === 'Closing')
    return (
      <StatusCard
        tone="gold"
        title={t('p2p.merchantApply.releasePendingTitle')}
        text={t('p2p.merchantApply.releasePendingBody')}
      />
    )
  return (
    <StatusCard
      tone="down"
      title={t(`p2p.merchantApply.status${restriction}`)}
      text={t('p2p.merchantApply.restrictedBody')}
    />
  )
}

const styles = StyleSheet.create({ content: { padding: spacing.lg, gap: spacing.md } })
