/*
 * Shows the total balance and today's result on one card, with a button that hides the sums and
 * tiles that lead to deposit, transfer and trade. Whether sums are hidden is the caller's state:
 * the card passes `hidden` on to both parts and reports a press through `onHide`. The total is
 * worked out from balances and spot prices, while today's result has its own query, so one can
 * load or be missing without holding up the other.
 */
import { router } from 'expo-router'
import { StyleSheet } from 'react-native'
import { useTotalBalance } from '#/core/balances/balances'
import { fmtUsd, pnlTone } from '#/core/format/numbers'
import { IconDeposit, IconEye, IconTrade, IconTransfer } from '#/core/icons/icons'
import { ToggleButton } from '#/core/inputs/ToggleButton'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Card, Divider, Row } from '#/core/ui/layout'
import { isFirstRead } from '#/core/ui/QueryView'
import { Skeleton } from '#/core/ui/Skeleton'
import { Loading } from '#/core/ui/states'
import { Label, Num } from '#/core/ui/text'
import { ActionTiles, type ActionTile } from '#/features/account/ActionTiles'
import { HIDDEN } from '#/features/account/PortfolioCard'
import { usePrices } from '#/market-data/spotPrices'
import { todayPnlQuery } from './dashboardQueries'
import { pnlText } from './dashboardRules'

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
  // An unknown total reads `--` instead of a zero sum. An approximate one is marked: 1234.5
  // becomes `≈ $1,234.50`.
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

/**
 * Hiding replaces the tone as well as the text, because the colour alone would still tell a gain
 * from a loss.
 */
function Today({ hidden }: { hidden: boolean }) {
  const { t } = useTranslation()
  const query = useAccountQuery(todayPnlQuery)
  const today = query.data
  // The first read has to be checked before the data: there is no data then either, and the line
  // would be left out instead of holding its place.
  if (isFirstRead(query)) return <Skeleton width={140} height={19} />
  // `readTodayPnl` gives null when the exchange has no result for today. The line is then left
  // out, since a zero would look like a real result.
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

const styles = StyleSheet.create({
  card: { gap: spacing.md },
  today: { gap: spacing.sm, flexWrap: 'wrap' },
})
