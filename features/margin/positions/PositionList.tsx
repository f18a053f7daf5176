/*
 * Lists the open positions of the chosen margin mode, with a count of those in the other mode
 * below. The size, side, entry and price levels come from the wallet itself, while the last price,
 * liquidation price and profit are read from the position's metrics through `usePosition`.
 * Pressing the button of a row stores its wallet as `managing`, which opens the sheet for it.
 */
import { StyleSheet, View } from 'react-native'
import { fmtAmount, fmtExactPrice, fmtPct, pnlTone } from '#/core/format/numbers'
import { FirstRows } from '#/core/lists/FirstRows'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Cell, Cells } from '#/core/ui/Cells'
import { QueryView, withData } from '#/core/ui/QueryView'
import { Label, Num, Pill } from '#/core/ui/text'
import { changeMargin } from '#/features/margin/marginState'
import { Entry, Line, Name, OtherMode } from '#/features/margin/RowParts'
import type { MarginWallet } from '#/features/margin/rules/records'
import { netTradedQty, positionsIn, type PositionMetrics } from '#/features/margin/rules/wallets'
import { useOtherMode, useWallets, useWalletsIn } from '#/features/margin/selection'
import { usePosition } from './usePosition'

export function PositionList() {
  const { t } = useTranslation()
  const wallets = useWallets()
  // Empty until the other mode's wallets have been read, so the count starts at 0.
  const elsewhere = positionsIn(useWalletsIn(useOtherMode()).data ?? [])
  return (
    <>
      <QueryView
        query={withData(wallets, wallets.data && positionsIn(wallets.data))}
        empty={t('margin.noPositions')}
        failedText={t('copyTrading.profile.loadFailedBody')}
      >
        {(positions) => (
          <FirstRows items={positions}>
            {(wallet) => <Position key={`${wallet.coin} ${wallet.pairSymbol}`} wallet={wallet} />}
          </FirstRows>
        )}
      </QueryView>
      <OtherMode count={elsewhere.length} />
    </>
  )
}

/**
 * The sign of the net quantity decides the side; sizes elsewhere are shown without it, so this
 * pill is what tells a short from a long. Exactly zero would read as long.
 */
export function SidePill({ wallet }: { wallet: MarginWallet }) {
  const { t } = useTranslation()
  return netTradedQty(wallet) < 0 ? (
    <Pill tone="down" text={t('markets.stocks.short')} />
  ) : (
    <Pill tone="up" text={t('markets.margin.long')} />
  )
}

/** Without a price, only what the exchange itself tells is known. */
function profitText({ cp, ep, pnl, pnlPct }: PositionMetrics): string {
  // The percentage needs both prices, the amount doesn't: with `cp` at 0 and a `pnl` of 12, the
  // amount is shown with a plus sign and the percentage as '--'. A `pnl` of 0 without prices
  // counts as unknown, not as break-even.
  const isPriced = cp > 0 && ep > 0
  const profit = isPriced || pnl !== 0 ? `${pnl >= 0 ? '+' : ''}${fmtAmount(pnl, 2)}` : '--'
  return `${profit} (${isPriced ? fmtPct(pnlPct) : '--'})`
}
/**
 * A level of 0 means that none is set.
 */
const levelText = (price: number) => (price > 0 ? fmtExactPrice(price) : '—')

/**
 * The `usePosition` calls inside the cells are hooks, so they must not move into a conditional
 * part such as the take-profit row. For liquidation, '--' means that there is no last price yet,
 * and '—' that the price is known but there is no liquidation level.
 */
function Position({ wallet }: { wallet: MarginWallet }) {
  const { t } = useTranslation()
  // Either level alone is enough to show the row for both; the one not set gets a dash.
  const { coin, pairSymbol, takeProfit, stopLoss, avgEntryPrice } = wallet
  // The button's label names the coin and pair, since its title is the same in each row. `trim`
  // drops the space left over when there is no pair.
  return (
    <Entry>
      <Line
        start={
          <>
            <Name>{coin}/USDT</Name>
            <SidePill wallet={wallet} />
            {pairSymbol ? <Pill tone="gold" text={pairSymbol} /> : null}
          </>
        }
        end={
          <View style={styles.profit}>
            <Label style={styles.small}>{t('markets.margin.unrealizedPnl')}</Label>
            <Profit wallet={wallet} />
          </View>
        }
      />
      <Cells>
        <Cell label={t('markets.margin.size')}>{fmtAmount(Math.abs(netTradedQty(wallet)), 6)}</Cell>
        <Cell label={t('markets.margin.entry')}>{fmtExactPrice(avgEntryPrice)}</Cell>
        <Cell label={t('trading.marketStats.lastPrice')}>
          {usePosition(wallet, ({ cp }) => fmtExactPrice(cp))}
        </Cell>
        <Cell label={t('markets.futures.liq')} tone="down">
          {usePosition(wallet, ({ cp, liq }) => (cp > 0 ? levelText(liq ?? 0) : '--'))}
        </Cell>
      </Cells>
      {(takeProfit > 0 || stopLoss > 0) && (
        <Cells>
          <Cell label={t('markets.forex.columns.tp')} tone="up">
            {levelText(takeProfit)}
          </Cell>
          <Cell label={t('markets.forex.columns.sl')} tone="down">
            {levelText(stopLoss)}
          </Cell>
        </Cells>
      )}
      <Button
        variant="outline"
        size="sm"
        title={t('margin.managePosition')}
        label={`${t('margin.managePosition')} ${coin} ${pairSymbol ?? ''}`.trim()}
        onPress={() => changeMargin({ managing: wallet })}
      />
    </Entry>
  )
}

/**
 * The tone follows the number, not the text, and falls back to 'plain' when `pnlTone` gives none.
 */
function Profit({ wallet }: { wallet: MarginWallet }) {
  const text = usePosition(wallet, profitText)
  const tone = usePosition(wallet, ({ pnl }) => pnlTone(pnl) ?? 'plain')
  return <Num tone={tone}>{text}</Num>
}

/**
 * The automatic start margin pushes the profit to the far end of the line, in right-to-left
 * layouts too.
 */
const styles = StyleSheet.create({
  profit: { marginStart: 'auto', alignItems: 'flex-end', gap: spacing.xs / 2 },
  small: { fontSize: 11 },
})
