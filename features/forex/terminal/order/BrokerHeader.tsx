/*
 * Draws the bar above the chart: a way back, the chosen instrument, a dot for the market's state,
 * the bid and ask, the one-tap switch and the leverage. Quotes and leverage come from
 * useInstrument, while the interval and the switch are read from the terminal state. Presses write
 * to that state, mostly by naming a sheet to open, and the bar itself renders none of those
 * sheets. The leverage button is exported because the toolbar below the chart shows it as well.
 */
import { Pressable, StyleSheet, View } from 'react-native'
import { IconArrowBack, IconBolt, IconChevronDown } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Row } from '#/core/ui/layout'
import { leaveScreen } from '#/core/ui/leaveScreen'
import { fmtFx } from '#/features/forex/forexRules'
import { ink } from '#/features/forex/terminal/ink'
import { InkButton, Words } from '#/features/forex/terminal/InkParts'
import { useTerminal, type Terminal } from '#/features/forex/terminal/terminalState'
import { useInstrument, useMarketOpen } from '#/features/forex/terminal/useInstrument'

/** What is traded, at which price, and how: by one tap or after a question. */
export function BrokerHeader({ terminal }: { terminal: Terminal }) {
  const { t } = useTranslation()
  // Follows the instrument chosen in the terminal, so symbol, quotes and number of digits change
  // together.
  const { symbol, digits, bid, ask, spreadPips } = useInstrument(terminal)
  const interval = useTerminal(terminal, (state) => state.interval)
  // A setting of the whole terminal, not of this header, so flipping it here changes it for
  // whatever else reads the same state.
  const oneTap = useTerminal(terminal, (state) => state.oneTap)
  const marketOpen = useMarketOpen()
  // The dot tells open from closed by colour alone, so these words serve as its label for screen
  // readers.
  const marketState = t(marketOpen ? 'markets.forex.marketOpen' : 'markets.forex.marketClosed')
  // The spread is tested against undefined, so 0 still shows as 0.0p and 2 as 2.0p, while an
  // unknown spread leaves just the two prices. The switch keeps one fixed label and reports its
  // state through pressed; its visible title changes instead. With oneTap false it reads as
  // confirm in the grey colour, and a press stores true.
  return (
    <Row style={styles.header}>
      <Pressable
        role="button"
        aria-label={t('common.back')}
        hitSlop={4}
        onPress={leaveScreen}
        style={fades(styles.back)}
      >
        <IconArrowBack color={ink.text} />
      </Pressable>
      <Pressable
        role="button"
        aria-label={`${t('markets.forex.selectSymbol')}: ${symbol}`}
        hitSlop={4}
        onPress={() => terminal.setState({ sheet: 'instrument' })}
        style={fades(styles.instrument)}
      >
        <View style={styles.name}>
          <Words bold size={15} numberOfLines={1}>
            {symbol}
          </Words>
          <Words size={10} color={ink.textSecondary}>
            {interval}
          </Words>
        </View>
        <IconChevronDown size={14} color={ink.textSecondary} />
      </Pressable>
      <View
        role="img"
        aria-label={marketState}
        style={[styles.dot, { backgroundColor: marketOpen ? ink.up : ink.gold }]}
      />
      <View style={styles.quote}>
        <Words bold size={12} color={ink.bid}>
          {fmtFx(bid, digits)}
        </Words>
        {spreadPips !== undefined && (
          <Words size={10} color={ink.textSecondary}>
            {spreadPips.toFixed(1)}p
          </Words>
        )}
        <Words bold size={12} color={ink.ask}>
          {fmtFx(ask, digits)}
        </Words>
      </View>
      <InkButton
        title={oneTap ? t('markets.forex.oneTap') : t('markets.forex.confirm')}
        label={t('markets.forex.oneTap')}
        pressed={oneTap}
        color={oneTap ? ink.amber : ink.textSecondary}
        icon={<IconBolt size={14} color={oneTap ? ink.amber : ink.textSecondary} />}
        onPress={() => terminal.setState({ oneTap: !oneTap })}
        style={[styles.toggle, oneTap && styles.oneTap]}
      />
      <LeverageButton terminal={terminal} />
    </Row>
  )
}

/** Shows the leverage, and opens the sheet for choosing another. */
export function LeverageButton({ terminal }: { terminal: Terminal }) {
  // Both copies of this button read the same instrument, so the header and the toolbar show the
  // same leverage.
  const { t } = useTranslation()
  const { leverage } = useInstrument(terminal)
  // The label leaves out the ▾ of the title and puts the word for leverage before the number,
  // since a number with an x says little when read aloud.
  return (
    <InkButton
      title={`${leverage}x ▾`}
      label={`${t('markets.forex.leverage')} ${leverage}x`}
      color={ink.amber}
      onPress={() => terminal.setState({ sheet: 'leverage' })}
      style={styles.leverage}
    />
  )
}

/**
 * When room is short, instrument and name may shrink and the symbol is cut to one line, while
 * quote grows into what is left over. The instrument button is at least 40 high and its hitSlop
 * adds 4 above and below, which makes 48 to touch.
 */
const styles = StyleSheet.create({
  header: {
    gap: 4,
    minHeight: 52,
    paddingEnd: spacing.sm,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: ink.line,
  },
  back: { width: 40, height: 44, alignItems: 'center', justifyContent: 'center' },
  instrument: { flexDirection: 'row', alignItems: 'center', gap: 4, flexShrink: 1, minHeight: 40 },
  name: { flexShrink: 1 },
  dot: { width: 7, height: 7, borderRadius: 4 },
  quote: { flexGrow: 1, alignItems: 'flex-end' },
  toggle: { paddingHorizontal: 7 },
  oneTap: { backgroundColor: 'rgba(255, 184, 0, 0.14)' },
  leverage: { paddingHorizontal: 8 },
})
