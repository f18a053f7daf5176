/*
 * Lists the wallets that hold something, one row per coin, under a heading with the current mode.
 * Cross wallets form one flat list, while isolated ones are sorted into groups, each led by the
 * name of its pair. Both ways draw their rows through renderBalance.
 */
import { StyleSheet, View } from 'react-native'
import { fmtSpendable } from '#/core/format/amount'
import { fmtCoins } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Body, Label, Num, Pill, Title } from '#/core/ui/text'
import { useMargin } from '#/features/margin/marginState'
import { PairName } from '#/features/margin/positions/HoldingsList'
import type { MarginWallet } from '#/features/margin/rules/records'
import { hasFunds, sortedByPair } from '#/features/margin/rules/wallets'
import { useWallets } from '#/features/margin/selection'

/** A short list of the balances in the chosen mode. */
export function Balances() {
  const { t } = useTranslation()
  const isCross = useMargin((margin) => margin.walletType === 'cross')
  // Wallets that are not read yet count as none, so the heading never appears without rows under
  // it.
  const held = useWallets().data?.filter(hasFunds) ?? []
  if (held.length === 0) return null
  // flatMap puts pair names and rows into a single array of siblings, so their keys must differ
  // from each other across all groups.
  return (
    <View style={styles.balances}>
      <Row style={styles.head}>
        <Title style={styles.title}>{t('subaccount.colBalances')}</Title>
        <Pill
          tone={isCross ? 'up' : 'gold'}
          text={t(isCross ? 'markets.futures.cross' : 'markets.futures.isolated')}
        />
      </Row>
      {isCross
        ? held.map(renderBalance)
        : sortedByPair(held).flatMap((group) => [
            <PairName key={group.name}>{group.name}</PairName>,
            ...group.wallets.map(renderBalance),
          ])}
    </View>
  )
}

/**
 * The coin alone would not do as a key: in isolated mode USDT can be in the wallet of BTC/USDT and
 * of ETH/USDT at once.
 */
const renderBalance = (wallet: MarginWallet) => (
  <Balance key={`${wallet.coin} ${wallet.pairSymbol}`} wallet={wallet} />
)

/**
 * A balance can be negative and then takes a different formatter from one of zero or more. The
 * borrowed amount gets a line only when it is above zero.
 */
function Balance({ wallet: { coin, held, borrowed } }: { wallet: MarginWallet }) {
  const { t } = useTranslation()
  return (
    <Row between>
      <Body>{coin}</Body>
      <View style={styles.sums}>
        <Num size={13}>{held < 0 ? fmtCoins(held, 6) : fmtSpendable(held, 6)}</Num>
        {borrowed > 0 && (
          <Label style={styles.debt}>
            {t('markets.margin.borrowedAt')}: {fmtCoins(borrowed, 4)}
          </Label>
        )}
      </View>
    </Row>
  )
}

const styles = StyleSheet.create({
  balances: { gap: spacing.sm, padding: spacing.md, paddingTop: 0 },
  head: { gap: spacing.sm },
  title: { fontSize: 14 },
  sums: { alignItems: 'flex-end' },
  debt: { color: colors.red, fontSize: 11 },
})
