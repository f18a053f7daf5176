/*
 * Draws one open position as a full card: side, size, leverage and profit on top, four prices in
 * the middle, and buttons for its levels and for closing it below. Closing runs through
 * useClosePosition, whose busy flag comes back to the button, while changing the levels just
 * writes the position to the terminal state for another part to pick up.
 */
import { StyleSheet, View } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import type { ForexPosition } from '#/features/forex/forexRecords'
import { fmtProfit } from '#/features/forex/forexRules'
import { useClosePosition } from '#/features/forex/positionActions'
import { ink } from '#/features/forex/terminal/ink'
import { InkButton, Words } from '#/features/forex/terminal/InkParts'
import type { Terminal } from '#/features/forex/terminal/terminalState'
import { usePriceText } from '#/features/forex/usePriceText'
import { CardLine, Cells, InkCard, SideBadge, signColor } from './CardParts'

/**
 * The terminal is needed for one thing here, which is setting modifyTarget; what the card shows
 * comes from the position.
 */
interface PositionCardProps {
  terminal: Terminal
  position: ForexPosition
}

export function PositionCard({ terminal, position }: PositionCardProps) {
  const { t } = useTranslation()
  const { symbol, side, volume, leverage, openPrice, currentPrice, stopLoss, takeProfit } = position
  const price = usePriceText(symbol)
  // Formatted once, so that the text and the colour rest on the same result. The colour goes
  // through signColor directly, so a profit of 0 is neutral here, while the floating card over the
  // chart uses profitColor and shows 0 as a gain.
  const profit = fmtProfit(position.unrealizedPnl)
  // The hook is bound to this one position, so closing one card doesn't make the buttons of the
  // others busy through this card's props.
  const closing = useClosePosition(position)
  // Both levels are passed to the price formatter even when unset, which keeps four equal columns;
  // the floating card leaves an unset level out instead.
  return (
    <InkCard>
      <CardLine>
        <SideBadge side={side} />
        <Words bold size={14}>
          {symbol}
        </Words>
        <Words color={ink.textSecondary}>{t('markets.forex.lots', { volume: fmtAmount(volume) })}</Words>
        <Words color={ink.amber}>{leverage}x</Words>
        <Words bold size={15} color={signColor(profit.sign)} style={styles.end}>
          {profit.text}
        </Words>
      </CardLine>
      <Cells
        cells={[
          { name: t('trading.common.openPrice'), value: price(openPrice) },
          { name: t('markets.forex.current'), value: price(currentPrice) },
          { name: t('markets.forex.columns.sl'), value: price(stopLoss), muted: true },
          { name: t('markets.forex.columns.tp'), value: price(takeProfit), muted: true },
        ]}
      />
      <View style={styles.buttons}>
        <InkButton
          title={t('markets.forex.levels')}
          label={ofSubject(t('markets.forex.levels'), symbol, t)}
          onPress={() => terminal.setState({ modifyTarget: position })}
          style={styles.button}
        />
        <InkButton
          title={closing.busy ? t('markets.forex.closing') : t('markets.futures.form.close')}
          label={ofSubject(t('markets.futures.form.close'), symbol, t)}
          color={ink.down}
          disabled={closing.busy}
          onPress={closing.ask}
          style={styles.button}
        />
      </View>
    </InkCard>
  )
}

/**
 * With flex 1 the two buttons share the width equally, so they don't change size when the close
 * button switches to its longer or shorter busy title.
 */
const styles = StyleSheet.create({
  end: { marginStart: 'auto' },
  buttons: { flexDirection: 'row', gap: 8 },
  button: { flex: 1, minHeight: 40 },
})
