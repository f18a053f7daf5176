/*
 * Collects a limit or stop order in a bottom sheet and sends it through `placeForexOrder`. The
 * form keeps its own draft, apart from the lot size and levels in the terminal state; only symbol,
 * digits, leverage and quotes come from the instrument. Pressing the button checks login, volume,
 * target price and levels in that order, then runs the action. Once the order is placed, clearing
 * the form closes the sheet, and the draft goes with it.
 */
import { router } from 'expo-router'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { useAction } from '#/core/actions/useAction'
import { getToken } from '#/core/api/token'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { plain, positive } from '#/core/format/amount'
import { AmountField } from '#/core/inputs/AmountField'
import { amountReason } from '#/core/inputs/amountReason'
import { Form } from '#/core/inputs/Form'
import { Segmented } from '#/core/inputs/Segmented'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Label, Pill } from '#/core/ui/text'
import { notifySuccess } from '#/core/ui/toast'
import type { ForexPending } from '#/features/forex/forexQueries'
import { fmtFx, readLevels } from '#/features/forex/forexRules'
import { orderTypeText, sideText } from '#/features/forex/forexWords'
import { noticeTimes } from '#/features/forex/noticeTimes'
import { placeForexOrder } from '#/features/forex/terminal/placeOrder'
import type { Instrument } from '#/features/forex/terminal/terminalRules'
import { closeSheet, useTerminal, type Terminal } from '#/features/forex/terminal/terminalState'
import { useInstrument } from '#/features/forex/terminal/useInstrument'

/** An order that the exchange keeps until the market comes to its price. It can be placed at any hour. */
export function PendingOrderModal({ terminal }: { terminal: Terminal }) {
  const { t } = useTranslation()
  const visible = useTerminal(terminal, (state) => state.sheet === 'pending')
  const instrument = useInstrument(terminal)
  const close = closeSheet(terminal)
  // The form is mounted only while the sheet is open, so each opening starts from fresh defaults.
  // The key does the same when the symbol changes: a target price typed for one instrument must
  // not carry over to another.
  return (
    <BottomSheet
      visible={visible}
      onClose={close}
      title={t('markets.forex.newPending')}
      kicker={<Label>{instrument.symbol}</Label>}
    >
      {visible && <PendingForm key={instrument.symbol} instrument={instrument} onPlaced={close} />}
    </BottomSheet>
  )
}

function PendingForm({ instrument, onPlaced }: { instrument: Instrument; onPlaced: () => void }) {
  const { t } = useTranslation()
  const { symbol, digits, leverage, bid, ask } = instrument
  // An unknown price becomes an empty text, which suits an input; the label below turns it into
  // --.
  const priceText = (price: number | undefined) => (price === undefined ? '' : fmtFx(price, digits))
  const [side, setSide] = useState<ForexPending['side']>('BUY')
  const [orderType, setOrderType] = useState<ForexPending['orderType']>('LIMIT')
  // The initialiser runs once, so later quotes don't overwrite the user's target. It starts from
  // the ask because the side starts as BUY, and falls back to the bid. With neither known the
  // field is empty.
  const [target, setTarget] = useState(() => priceText(ask ?? bid))
  const [volume, setVolume] = useState('0.10')
  const [stopLoss, setStopLoss] = useState('')
  const [takeProfit, setTakeProfit] = useState('')
  // A buyer pays the ask and a seller gets the bid. This one follows the market and is shown in
  // the label of the target field, while the target itself stays put.
  const quote = side === 'BUY' ? ask : bid
  // Takes the order as an argument, so it serves both the form's current choice and an order
  // already handed to the action.
  const wordsOf = (order: Pick<ForexPending, 'side' | 'orderType'>) => ({
    side: sideText(order.side, t),
    type: orderTypeText(order, t),
  })
  const words = wordsOf({ side, orderType })
  const placing = useAction({
    name: 'forex-pending',
    about: symbol,
    typed: [side, orderType, target, volume, stopLoss, takeProfit],
    // The order's `targetPrice` makes `placeForexOrder` treat it as pending. After a lost answer,
    // that function also accepts a position as its result, since the order may have been filled by
    // then.
    send: (order: ForexPending, press) => placeForexOrder(order, press),
    refresh: moneyMoved,
    failureText: t('markets.forex.pendingFailed'),
    // Built from the order and not from the form, so it names what was sent even if the fields
    // have changed since. The joined words rely on the key order in `wordsOf`: side first, then
    // type, followed by volume and symbol.
    title: (order) => `${Object.values(wordsOf(order)).join(' ')} ${order.volume} ${order.symbol}`,
    successText: () => t('markets.forex.pendingPlaced'),
    moveOn: () => notifySuccess(t('markets.forex.pendingPlaced'), noticeTimes.successMs),
    clearForm: onPlaced,
  })

  // Choosing a side also replaces the target, even one typed by hand. With a bid of 1.0850 and an
  // ask of 1.0852, switching to SELL puts the bid in the field.
  function chooseSide(chosen: ForexPending['side']) {
    setSide(chosen)
    // Worked out from `chosen`, because `side` and `quote` still hold the old side during this
    // call. Without a quote the target is left as it was.
    const price = chosen === 'BUY' ? ask : bid
    if (price !== undefined) setTarget(priceText(price))
  }

  function handlePlaceOrder() {
    // A signed-out user goes straight to the login page, without the question that a market order
    // asks first.
    if (!getToken()) return router.push('/(auth)/login')
    // Parsed once here; the checks below and the order use these amounts, not the typed text.
    const [lots, price] = [positive(volume), positive(target)]
    if (!lots) return placing.refuse(amountReason(volume, t('markets.forex.enterLots'), t))
    if (!price) return placing.refuse(amountReason(target, t('markets.forex.enterTarget'), t))
    // Both levels are optional. A string in return means that one of them can't be used, and is
    // passed on to explain why.
    const levels = readLevels(stopLoss, takeProfit)
    if (typeof levels === 'string')
      return placing.refuse(amountReason(levels, t('markets.margin.toasts.enterValidPrice'), t))
    // Amounts travel as plain text. `placeForexOrder` turns volume and target back into numbers to
    // compare them with listed rows, so they must stay readable by `Number`.
    return placing.run({
      symbol,
      side,
      orderType,
      leverage,
      volume: plain(lots),
      targetPrice: plain(price),
      sl: levels.sl,
      tp: levels.tp,
    })
  }

  // The button names the chosen side and type, so the user sees what will be placed without a
  // further question.
  return (
    <Form
      inWords
      of={{ busy: placing.busy, problem: placing.problem }}
      button={placing.busy ? t('markets.forex.placing') : t('markets.forex.placePending', words)}
      variant={side === 'BUY' ? 'blue' : 'danger'}
      onSubmit={handlePlaceOrder}
    >
      <Segmented
        options={[
          { value: 'BUY', label: t('markets.forex.buy') },
          { value: 'SELL', label: t('markets.forex.sell') },
        ]}
        value={side}
        onChange={chooseSide}
        toneFor={(one) => (one === 'BUY' ? 'blue' : 'down')}
      />
      <Segmented
        options={[
          { value: 'LIMIT', label: t('markets.forex.limit') },
          { value: 'STOP', label: t('markets.forex.stop') },
        ]}
        value={orderType}
        onChange={setOrderType}
      />
      <AmountField
        label={t('markets.forex.pendingPrice', { ...words, quote: priceText(quote) || '--' })}
        value={target}
        onChangeText={setTarget}
      />
      <AmountField
        label={t('markets.forex.volumeInLots')}
        placeholder="1.00"
        value={volume}
        onChangeText={setVolume}
      />
      <Row style={styles.levels}>
        <View style={styles.level}>
          <AmountField
            label={t('markets.futures.stopLoss')}
            note={<Pill tone="down" text={t('markets.forex.columns.sl')} />}
            placeholder={t('common.optional')}
            value={stopLoss}
            onChangeText={setStopLoss}
          />
        </View>
        <View style={styles.level}>
          <AmountField
            label={t('markets.futures.takeProfit')}
            note={<Pill tone="up" text={t('markets.forex.columns.tp')} />}
            placeholder={t('common.optional')}
            value={takeProfit}
            onChangeText={setTakeProfit}
          />
        </View>
      </Row>
    </Form>
  )
}

/**
 * Aligned to the top, so that the two level fields stay level with each other when one grows
 * taller.
 */
const styles = StyleSheet.create({
  levels: { alignItems: 'flex-start', gap: spacing.md },
  level: { flex: 1 },
})
