/*
 * Lists the wallets with funds in the chosen margin mode, each with its net worth in its own coin
 * and the holdings, loan and interest behind it. Cross wallets form one plain list, while isolated
 * ones are grouped under a heading for their pair. Both ways draw their rows through
 * `renderPositionRow`. Below the list stands a count of the wallets with funds in the other mode.
 */
import { StyleSheet } from 'react-native'
import { fmtCoins } from '#/core/format/numbers'
import { FirstRows } from '#/core/lists/FirstRows'
import { useTranslation } from '#/core/texts/i18n'
import { colors } from '#/core/theme/theme'
import { Cell, Cells } from '#/core/ui/Cells'
import { QueryView, withData } from '#/core/ui/QueryView'
import { Label, Num, Pill } from '#/core/ui/text'
import { useMargin } from '#/features/margin/marginState'
import { Entry, Line, Name, OtherMode } from '#/features/margin/RowParts'
import type { MarginWallet } from '#/features/margin/rules/records'
import { hasFunds, sortedByPair } from '#/features/margin/rules/wallets'
import { useOtherMode, useWallets, useWalletsIn } from '#/features/margin/selection'

export function HoldingsList() {
  const { t } = useTranslation()
  const isCross = useMargin((margin) => margin.walletType === 'cross')
  const wallets = useWallets()
  // Counts as none until the other mode's wallets have been read. The same `hasFunds` filter as
  // for the list itself keeps empty wallets out of the count.
  const elsewhere = (useWalletsIn(useOtherMode()).data ?? []).filter(hasFunds)
  // `flatMap` puts headings and rows side by side in one array, so the keys of both must differ
  // from each other: a heading uses the pair's name, a row the coin and the pair.
  return (
    <>
      <QueryView
        query={withData(wallets, wallets.data?.filter(hasFunds))}
        empty={t('margin.noHoldings')}
        failedText={t('copyTrading.profile.loadFailedBody')}
      >
        {(held) =>
          isCross ? (
            <FirstRows items={held}>{renderPositionRow}</FirstRows>
          ) : (
            sortedByPair(held).flatMap((group) => [
              <PairName key={group.name}>{group.name}</PairName>,
              ...group.wallets.map(renderPositionRow),
            ])
          )
        }
      </QueryView>
      <OtherMode count={elsewhere.length} />
    </>
  )
}

/** The heading above the wallets of one isolated pair. */
export const PairName = ({ children }: { children: string }) => <Label style={styles.pair}>{children}</Label>

/**
 * A coin can be held in several isolated pairs at once, so the coin alone would give duplicate
 * keys.
 */
export const renderPositionRow = (wallet: MarginWallet) => (
  <Holding key={`${wallet.coin} ${wallet.pairSymbol}`} wallet={wallet} />
)

function Holding({ wallet }: { wallet: MarginWallet }) {
  const { t } = useTranslation()
  const { coin, pairSymbol, held, borrowed, interest } = wallet
  // What would be left after paying back the loan with its interest: 0.3 held, 0.1 borrowed and
  // 0.02 interest leave 0.18. Below zero more is owed than held, and the figure takes the 'down'
  // tone.
  const net = held - borrowed - interest
  return (
    <Entry>
      <Line
        start={
          <>
            <Name>{coin}</Name>
            {pairSymbol ? <Pill tone="gold" text={pairSymbol} /> : null}
          </>
        }
        end={
          <Num size={13} tone={net < 0 ? 'down' : 'plain'}>
            {t('markets.margin.net')} {fmtCoins(net, 6)}
          </Num>
        }
      />
      <Cells>
        <Cell label={t('margin.holdings')}>{fmtCoins(held, 6)}</Cell>
        <Cell label={t('markets.margin.borrowedAt')} tone={borrowed > 0 ? 'down' : 'plain'}>
          {fmtCoins(borrowed, 6)}
        </Cell>
        <Cell label={t('earn.page.interest')} color={colors.gold}>
          {fmtCoins(interest, 6)}
        </Cell>
      </Cells>
    </Entry>
  )
}

const styles = StyleSheet.create({
  pair: { color: colors.gold, fontWeight: '700', textTransform: 'uppercase' },
})
