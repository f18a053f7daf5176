/*
 * Shows a merchant where the security bond stands and lets them act on it. The card argument picks
 * one of three views: a suspension notice without buttons, a pending closure with finalize and
 * cancel, or otherwise the bond amount with a button that asks for its release. The button
 * handlers come from a single useBond(info) result, which the closure view receives as a prop.
 */
import { StyleSheet } from 'react-native'
import { mediumMoment, writeMoment } from '#/core/format/time'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card, Row } from '#/core/ui/layout'
import { Body, Num, Title } from '#/core/ui/text'
import { useClock } from '#/core/ui/useClock'
import type { MerchantInfo } from './merchantInfo'
import type { BondCard } from './merchantRules'
import { useBond } from './useBond'

export function BondCards({ info, card }: { info: MerchantInfo; card: BondCard }) {
  const { t } = useTranslation()
  // Called before the branches because hooks must run in the same order on each render, and card
  // can change between renders.
  const bond = useBond(info)
  if (card === 'suspended')
    return (
      <Card style={[styles.card, styles.suspended]}>
        <Title style={[styles.title, { color: colors.red }]}>{t('p2p.dashboard.suspendedTitle')}</Title>
        <Body style={styles.text}>{t('p2p.dashboard.suspendedDesc')}</Body>
      </Card>
    )
  // Handing bond down, instead of calling useBond again in Closing, keeps one busy state for both
  // views.
  if (card === 'closing') return <Closing info={info} bond={bond} />
  return (
    <Card style={styles.card}>
      <Row between>
        <Title style={styles.title}>{t('p2p.dashboard.securityBond')}</Title>
        <Num>{info.bond} USDT</Num>
      </Row>
      <Body style={styles.text}>{t('p2p.dashboard.securityBondDesc')}</Body>
      <Button
        variant="outline"
        title={t('p2p.dashboard.closeAccount')}
        loading={bond.busy}
        onPress={bond.requestRelease}
      />
    </Card>
  )
}

function Closing({ info: { claimableAt }, bond }: { info: MerchantInfo; bond: ReturnType<typeof useBond> }) {
  const { t } = useTranslation()
  // An undefined claimableAt counts as not due, so finalizing stays disabled and the text names no
  // date. With a claimableAt of 1000 the check is false at 999 and true at 1000.
  const isDue = useClock((now) => claimableAt !== undefined && now >= claimableAt)
  return (
    <Card style={styles.card}>
      <Title style={[styles.title, { color: colors.gold }]}>{t('p2p.dashboard.releasePendingTitle')}</Title>
      <Body style={styles.text}>
        {claimableAt === undefined
          ? t('p2p.dashboard.releasePendingDesc')
          : t('p2p.dashboard.releaseClaimableAt', { date: writeMoment(claimableAt, mediumMoment) })}
      </Body>
      <Button
        title={t(bond.busy ? 'p2p.dashboard.finalizing' : 'p2p.dashboard.finalizeRelease')}
        disabled={bond.busy || !isDue}
        onPress={bond.finalizeRelease}
      />
      <Button
        variant="outline"
        title={t('p2p.dashboard.cancelClosure')}
        disabled={bond.busy}
        onPress={bond.cancelClosure}
      />
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.md },
  suspended: { borderColor: colors.red, borderWidth: 1 },
  title: { fontSize: 15 },
  text: { color: colors.textSecondary, fontSize: 13, lineHeight: 19 },
})
