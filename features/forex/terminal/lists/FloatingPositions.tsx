/*
 * Lays compact cards for open positions over the foot of the chart, or a load error with a retry
 * button in the same place. The caller decides which of the two to show and passes in positions
 * already narrowed to one instrument. Each card can ask to close its position, or put it into the
 * terminal state as modifyTarget for its levels to be changed.
 */
import { ScrollView, StyleSheet, View } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { ownKeys } from '#/core/lists/ownKeys'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { radius } from '#/core/theme/theme'
import { Announced } from '#/core/ui/Announced'
import type { Reading } from '#/core/ui/QueryView'
import type { ForexPosition } from '#/features/forex/forexRecords'
import { fmtProfit } from '#/features/forex/forexRules'
import { useClosePosition } from '#/features/forex/positionActions'
import { ink } from '#/features/forex/terminal/ink'
import { InkButton, Words } from '#/features/forex/terminal/InkParts'
import type { Terminal } from '#/features/forex/terminal/terminalState'
import { usePriceText } from '#/features/forex/usePriceText'
import { SideBadge, profitColor } from './CardParts'

/**
 * The positions are drawn in the order given and cut after the first 50, so a caller who wants
 * certain ones in sight must put them first.
 */
interface FloatingPositionsProps {
  terminal: Terminal
  positions: readonly ForexPosition[]
}

/** Positions in the instrument, over the foot of its chart. Many of them scroll, so that the chart stays in sight. */
export function FloatingPositions({ terminal, positions }: FloatingPositionsProps) {
  // The trade tab lists all positions.
  const shown = positions.slice(0, 50)
  // The keys are looked up by index below, so they must be built from the same cut array that is
  // mapped. With 60 positions, both run from 0 to 49.
  const keys = ownKeys(shown, ({ id }) => id)
  // With box-none the wrapper takes no touches itself, while the cards inside still do. Without
  // it, the strip around them would block the chart beneath.
  return (
    <View pointerEvents="box-none" style={styles.place}>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        style={styles.scroll}
        contentContainerStyle={styles.column}
      >
        {shown.map((position, index) => (
          <FloatingCard key={keys[index]} terminal={terminal} position={position} />
        ))}
      </ScrollView>
    </View>
  )
}

/** Stands in for positions that can't be read: with nothing there, they would seem to be closed. */
export function PositionsUnread({ query }: { query: Pick<Reading<unknown>, 'isFetching' | 'refetch'> }) {
  const { t } = useTranslation()
  // Retry is disabled while a read is under way, so repeated taps don't start more of them. The
  // promise of refetch is dropped on purpose with void, as the result comes back through the
  // query.
  return (
    <View pointerEvents="box-none" style={styles.place}>
      <Announced role="alert" style={styles.card}>
        <Words style={styles.words}>{t('common.loadError')}</Words>
        <InkButton
          title={t('common.retry')}
          disabled={query.isFetching}
          onPress={() => void query.refetch()}
        />
      </Announced>
    </View>
  )
}

/**
 * Setting modifyTarget has an effect beyond this card: DirectTradingBar treats a target like an
 * open sheet when it guards its buttons against late taps.
 */
function FloatingCard({ terminal, position }: { terminal: Terminal; position: ForexPosition }) {
  const { t } = useTranslation()
  const { symbol, side, volume, openPrice, stopLoss, takeProfit } = position
  const price = usePriceText(symbol)
  const closing = useClosePosition(position)
  // A level that is not set yields false and is filtered out, so a position with a take profit
  // alone gives one entry, and one with neither gives an empty array and no second line. The test
  // is against undefined, so a level of 0 would still be shown.
  const levels = [
    stopLoss !== undefined && `${t('markets.forex.columns.sl')}:${price(stopLoss)}`,
    takeProfit !== undefined && `${t('markets.forex.columns.tp')}:${price(takeProfit)}`,
  ].filter(Boolean)
  // While closing is busy, the visible title shrinks to '…' but the label keeps naming the action
  // and the symbol, so a screen reader still hears what the button is for.
  return (
    <View style={styles.card}>
      <SideBadge side={side} />
      <View style={styles.words}>
        <Words fits size={12}>
          {fmtAmount(volume)}L @{price(openPrice)}
        </Words>
        {levels.length > 0 && (
          <Words fits size={10} color={ink.textSecondary}>
            {levels.join(' ')}
          </Words>
        )}
      </View>
      <Words bold color={profitColor(position.unrealizedPnl)}>
        {fmtProfit(position.unrealizedPnl).text}
      </Words>
      <InkButton
        title={t('markets.forex.levels')}
        label={ofSubject(t('markets.forex.levels'), symbol, t)}
        onPress={() => terminal.setState({ modifyTarget: position })}
      />
      <InkButton
        title={closing.busy ? '…' : t('markets.futures.form.close')}
        label={ofSubject(t('markets.futures.form.close'), symbol, t)}
        color={ink.down}
        disabled={closing.busy}
        onPress={closing.ask}
      />
    </View>
  )
}

/**
 * The 45% limit on the wrapper is what makes a long list scroll. flexGrow 0 undoes the
 * ScrollView's habit of filling its parent, so a single card takes no more height than it needs.
 */
const styles = StyleSheet.create({
  place: { position: 'absolute', left: 8, right: 8, bottom: 8, maxHeight: '45%' },
  scroll: { flexGrow: 0 },
  column: { gap: 6 },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    padding: 8,
    borderWidth: 1,
    borderColor: ink.border,
    borderRadius: radius.md,
    backgroundColor: ink.panel,
  },
  words: { flex: 1 },
})
