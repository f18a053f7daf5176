/*
 * Draws a card with a line for each wallet: its name, its balance in dollars and a bar for its
 * part of the total. The balances come from `useTotalBalance`, fed with the current prices, and
 * are read in `Shares`, so the header and its link depend on none of them. Whether amounts are
 * masked is the caller's choice, passed down as `hidden`.
 */
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { useTotalBalance, type BalanceAccount } from '#/core/balances/balances'
import { fmtUsd, percentOfWhole } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Card, Row } from '#/core/ui/layout'
import { Body, Num } from '#/core/ui/text'
import { usePrices } from '#/market-data/spotPrices'
import { SectionHeader } from './SectionHeader'

/** Stands in place of a balance while the user hides them. */
export const HIDDEN = '****'

/**
 * The order of the lines. Each name is also the key into `byAccount` and the end of a text key,
 * such as `account.profile.spot`, so a new wallet needs a text too.
 */
const accounts: BalanceAccount[] = ['spot', 'funding', 'futures', 'margin', 'earn', 'options', 'forex']

/** How the user's money is spread over the wallets. */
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
  // A wallet listed in `unread` shows "--", so that it isn't taken for an empty one. The mask is
  // tested first and covers that sign as well.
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
  share: { gap: 6 },
  line: { gap: spacing.md },
  account: { flex: 1, fontSize: 13, color: colors.textSecondary },
  track: { height: 4, borderRadius: 2, overflow: 'hidden', backgroundColor: colors.border },
  fill: { height: 4, borderRadius: 2, backgroundColor: colors.green },
})
