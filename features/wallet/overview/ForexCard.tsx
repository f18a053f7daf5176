/*
 * Shows a forex account as a table of figures above a button that opens the forex pages. The state
 * of the query is settled first, so the rows are built from an account that has really been read.
 * Amounts that may be absent pass through one helper, which keeps a missing figure apart from a
 * zero.
 */
import type { UseQueryResult } from '@tanstack/react-query'
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { fmtAmount, fmtSignedPnl, pnlTone } from '#/core/format/numbers'
import type { TFunction } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { LabelValueTable } from '#/core/ui/LabelValueTable'
import { Card } from '#/core/ui/layout'
import { isFirstRead } from '#/core/ui/QueryView'
import { Empty, Loading } from '#/core/ui/states'
import type { ForexWalletSummary } from './walletRules'

/**
 * Tests for undefined and not for falsiness, so a balance of 0 is still written as an amount.
 */
const dollars = (value: number | undefined) => (value === undefined ? '—' : `$${fmtAmount(value, 2)}`)

export function ForexCard({ q, t }: { q: UseQueryResult<ForexWalletSummary | null>; t: TFunction }) {
  // Has to come before the check of `q.data`, which is also undefined during a first read and
  // would announce the account as unavailable too early.
  if (isFirstRead(q)) return <Empty icon={<Loading pad={0} />} text={t('common.loading')} />
  // Catches both null, for a user without a forex account, and undefined, when no data came.
  if (!q.data) return <Empty text={t('wallet.overview.forexUnavailable')} />
  const account = q.data
  // Frozen and total are shown just for the state 'ok'. In the state 'legacy' both rows get a dash
  // even if numbers are present, while the available amount is shown whenever it is defined.
  const whole = account.breakdownState === 'ok'
  const rows = [
    { label: t('wallet.overview.colAvailable'), value: dollars(account.availableBalance) },
    { label: t('wallet.overview.colLocked'), value: dollars(whole ? account.frozenBalance : undefined) },
    { label: t('wallet.overview.colBalance'), value: dollars(whole ? account.totalBalance : undefined) },
    { label: t('common.balance'), value: dollars(account.balance) },
    { label: t('markets.forex.equity'), value: dollars(account.equity) },
    { label: t('markets.forexAccount.freeMargin'), value: dollars(account.freeMargin) },
    { label: t('markets.forexAccount.usedMarginShort'), value: dollars(account.usedMargin) },
    { label: t('markets.forex.marginLevel'), value: `${fmtAmount(account.marginLevel, 2)}%` },
    { label: t('markets.gold.leverage'), value: `${account.leverage}x` },
    {
      label: t('bots.monitor.unrealized'),
      value: fmtSignedPnl(account.unrealizedPnl).text,
      tone: pnlTone(account.unrealizedPnl),
    },
  ]
  return (
    <View style={styles.column}>
      <Card>
        <LabelValueTable rows={rows} />
      </Card>
      <Button variant="outline" title={t('wallet.forex.manage')} onPress={() => router.push('/forex')} />
    </View>
  )
}

const styles = StyleSheet.create({ column: { padding: spacing.lg, gap: spacing.md } })
