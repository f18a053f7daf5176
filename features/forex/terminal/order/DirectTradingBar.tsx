import Big from 'big.js'
import { useRef } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { readAmount } from '#/core/format/amount'
import { TouchRest } from '#/core/overlays/TouchRest'
import { useTranslation } from '#/core/texts/i18n'
import { radius, spacing } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Row } from '#/core/ui/layout'
import { fmtFx } from '#/features/forex/forexRules'
import { ink } from '#/features/forex/terminal/ink'
import { Words } from '#/features/forex/terminal/InkParts'
import { stepLots } from '#/features/forex/terminal/terminalRules'
import { useTerminal, type Terminal } from '#/features/forex/terminal/terminalState'
import { useInstrument } from '#/features/forex/terminal/useInstrument'
import { usePlaceOrder } from './usePlaceOrder'

export const stepLotText = (terminal: Terminal, direction: 1 | -1): void =>
  terminal.setState(({ lotText }) => ({ lotText: stepLots(readAmount(lotText) ?? new Big(0), direction) }))

/** How far a finger may move sideways in a tap. Beyond that, it may have been a slow swipe back to the last page. */
const STILL = 20

/** The sell and buy buttons, with the lot size between them. */
export function DirectTradingBar({ terminal }: { terminal: Terminal }) {
  const { t } = useTranslation()
  const instrument = useInstrument(terminal)
  const lotText = useTerminal(terminal, (state) => state.lotText)
  const sheet = useTerminal(terminal, (state) => state.sheet ?? state.modifyTarget?.id)
  const { executeMarketOrder, placingOrder } = usePlaceOrder(terminal, instrument)
  /** Where the finger came down; infinity once it has moved too far. A browser doesn't tell. */
  const downAt = useRef(NaN)
  // Never true for a screen reader or a keyboard: their presses have no `pageX`.
  const isSwipe = (pageX: number) => Math.abs(pageX - downAt.current) > STILL
  const trade = (side: 'BUY' | 'SELL', name: string, price: number | undefined, color: string) => (
    <Pressable
      role="button"
      aria-label={`${name} ${fmtFx(price, instrument.digits)}`}
      aria-busy={placingOrder}
      disabled={placingOrder}
      onTouchStart={({ nativeEvent: { pageX } }) => (downAt.current = pageX)}
      onTouchMove={({ nativeEvent: { pageX } }) => {
        if (isSwipe(pageX)) downAt.current = Infinity
      }}
      onPress={({ nativeEvent: { pageX } }) => {
        if (!isSwipe(pageX)) executeMarketOrder(side)
      }}
      style={fades([styles.trade, { backgroundColor: color }, placingOrder && styles.busy])}
    >
      <Words bold size={12} color={ink.white}>
        {name}
      </Words>
      <Words bold fits size={17} color={ink.white}>
        {fmtFx(price, instrument.digits)}
      </Words>
    </Pressable>
  )
  const step = (direction: 1 | -1, sign: string, name: string) => (
    <Pressable
      role="button"
      aria-label={name}
      onPress={() => stepLotText(terminal, direction)}
      style={fades(styles.step)}
    >
      <Words size={20}>{sign}</Words>
    </Pressable>
  )
  return (
    <View style={styles.bar}>
      {trade('SELL', t('markets.forex.sell'), instrument.bid, ink.sell)}
      <Row style={styles.stepper}>
        {step(-1, '−', t('common.decrease'))}
        <Pressable
          role="button"
          aria-label={`${t('markets.forex.selectLotSize')}: ${lotText}`}
          onPress={() => terminal.setState({ sheet: 'lots' })}
          style={fades(styles.lots)}
        >
          <Words bold fits size={16}>
            {lotText || '0'}
          </Words>
          <Words size={10} color={ink.textSecondary} style={styles.capitals}>
            {t('markets.forex.lot')}
          </Words>
        </Pressable>
        {step(1, '+', t('common.increase'))}
      </Row>
      {trade('BUY', t('markets.forex.buy'), instrument.ask, ink.buy)}
      {/* Without this, a late second tap on what led here, or on a choice in a sheet, could place an order. */}
      <TouchRest top={sheet} arrivals={sheet ? 0 : 1} />
    </View>
  )
}

const styles = StyleSheet.create({
  // Far enough apart that nobody who steps the lots quickly slips onto a trade.
  bar: { flexDirection: 'row', gap: spacing.lg, padding: spacing.sm, backgroundColor: ink.panel },
  trade: {
    flex: 1,
    height: 54,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 4,
    borderRadius: radius.md,
  },
  busy: { opacity: 0.6 },
  stepper: { borderRadius: radius.md, backgroundColor: ink.line },
  step: { width: 34, height: 54, alignItems: 'center', justifyContent: 'center' },
  lots: { width: 52, height: 54, alignItems: 'center', justifyContent: 'center' },
  capitals: { textTransform: 'uppercase' },
})
