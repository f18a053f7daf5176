import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { useTotalBalance, type BalanceAccount } from '#/core/balances/balances'
import { fmtUsd, percentOfWhole, pnlTone } from '#/core/format/numbers'
import { IconDeposit, IconEye, IconTrade, IconTransfer } from '#/core/icons/icons'
import { ToggleButton } from '#/core/inputs/ToggleButton'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Card, Divider, Row } from '#/core/ui/layout'
import { isFirstRead } from '#/core/ui/QueryView'
import { Skeleton } from '#/core/ui/Skeleton'
import { Loading } from '#/core/ui/states'
import { Body, Label, Num } from '#/core/ui/text'
import { ActionTiles, type ActionTile } from '#/features/account/ActionTiles'
import { usePrices } from '#/market-data/spotPrices'
import { todayPnlQuery } from './dashboardQueries'
import { pnlText } from './dashboardRules'
import { SectionHeader } from './SectionHeader'

export const HIDDEN = '****'

const tiles: ActionTile[] = [
  { label: 'account.profile.deposit', icon: IconDeposit, open: () => router.push('/wallet/deposit') },
  { label: 'account.profile.transfer', icon: IconTransfer, open: () => router.push('/wallet/transfer') },
  { label: 'account.profile.trade', icon: IconTrade, open: () => router.push('/trade') },
]

export function BalanceCard({ hidden, onHide }: { hidden: boolean; onHide: () => void }) {
  const { t } = useTranslation()
  return (
    <Card style={styles.card}>
      <Row between>
        <Label>{t('account.profile.portfolio')}</Label>
        <ToggleButton
          label={t(hidden ? 'account.profile.showBalances' : 'account.profile.hideBalances')}
          on={hidden}
          onPress={onHide}
          hitSlop={14}
        >
          <IconEye size={20} off={hidden} color={colors.textSecondary} />
        </ToggleButton>
      </Row>
      <Total hidden={hidden} />
      <Today hidden={hidden} />
      <Divider />
      <ActionTiles tiles={tiles} />
    </Card>
  )
}

function Total({ hidden }: { hidden: boolean }) {
  const { t } = useTranslation()
  const { loading, known, approx, totalUsd } = useTotalBalance(usePrices().bySymbol)
  if (loading) return <Loading pad={spacing.sm} />
  const total = known ? `${approx ? '≈ ' : ''}${fmtUsd(totalUsd)}` : '--'
  return (
    <>
      <Num fits size={30}>
        {hidden ? HIDDEN : total}
      </Num>
      {approx && <Label>{t('account.profile.totalApproxNote')}</Label>}
    </>
  )
}

function Today({ hidden }: { hidden: boolean }) {
  const { t } = useTranslation()
  const query = useAccountQuery(todayPnlQuery)
  const today = query.data
  if (isFirstRead(query)) return <Skeleton width={140} height={19} />
  if (!today) return null
  return (
    <Row style={styles.today}>
      <Label>{t('account.pnl.todayLabel')}</Label>
      <Num size={13} tone={hidden ? 'plain' : pnlTone(today.usd)}>
        {hidden ? HIDDEN : pnlText(today)}
      </Num>
    </Row>
  )
}

const accounts: BalanceAccount[] = ['spot', 'funding', 'futures', 'margin', 'earn', 'options', 'forex']

export function PortfolioCard({ hidden }: { hidden: boolean }) {
  const { t } = useTranslation()
  return (
    <Card style={styles.card}>
      <SectionHeader
        title={t('account.profile.portfolio')}
        action={t('p2p.dashboard.viewAll')}
        onAction={() => router.push('/wallet')}
      />
      <Shares hidden={hidden} />
    </Card>
  )
}

function Shares({ hidden }: { hidden: boolean }) {
  const { t } = useTranslation()
  const { unread, byAccount, totalUsd } = useTotalBalance(usePrices().bySymbol)
  return accounts.map((account) => (
    <View key={account} style={styles.share}>
      <Row between style={styles.line}>
        <Body style={styles.account}>{t(`account.profile.${account}`)}</Body>
        <Num size={13}>{hidden ? HIDDEN : unread.includes(account) ? '--' : fmtUsd(byAccount[account])}</Num>
      </Row>
      <View style={styles.track}>
        <View style={[styles.fill, { width: `${percentOfWhole(byAccount[account], totalUsd)}%` }]} />
      </View>
    </View>
  ))
}

const styles = StyleSheet.create({
  card: { gap: spacing.md },
  today: { gap: spacing.sm, flexWrap: 'wrap' },
  share: { gap: 6 },
  line: { gap: spacing.md },
  account: { flex: 1, fontSize: 13, color: colors.textSecondary },
  track: { height: 4, borderRadius: 2, overflow: 'hidden', backgroundColor: colors.border },
  fill: { height: 4, borderRadius: 2, backgroundColor: colors.green },
})
