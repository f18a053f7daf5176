/*
 * Draws the form for a spot order: side, type, the fields that type needs, a percentage slider,
 * the resulting figures and the submit button. The entries live in `form.draft`, and every change
 * goes back through the methods of `form`, so nothing here holds state of its own. `Sizing` joins
 * the draft with balances and fees, turns a percentage into an amount and hands `LiveFigure`
 * functions that work out a figure from the latest price. Without a session the form can still be
 * filled in, but login takes the place of submitting.
 */
import { router } from 'expo-router'
import { useTranslation } from 'react-i18next'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { fmtAmount, fmtPrice, priceDp } from '#/core/format/numbers'
import { useSignedIn } from '#/core/session/session'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { PercentSlider } from '#/core/ui/PercentSlider'
import { ErrorBox, SuccessBox } from '#/core/ui/states'
import { Stepper } from '#/core/ui/Stepper'
import { Label, Num } from '#/core/ui/text'
import { sizeMobileSpotByPercent } from '#/features/futures/orderSizing'
import { latestPrice, usePair } from '#/market-data/spotPrices'
import { useFees, useSpotBalance } from './orderQueries'
import {
  effectivePrice,
  isMarketLike,
  maxOrder,
  orderTotal,
  reserveFeeRate,
  shownFeeRate,
  TIME_IN_FORCE_OPTIONS,
  type OrderSide,
  type TimeInForce,
} from './orderRules'
import { OrderTypeMenu } from './OrderTypeMenu'
import type { OrderFormState } from './useOrderForm'

interface Props {
  symbol: string
  form: OrderFormState
}

/** Figures that follow the market stand in components of their own: a price tick redraws no field. */
export function OrderForm({ symbol, form }: Props) {
  const { t } = useTranslation()
  const signedIn = useSignedIn()
  const { draft } = form
  // 'BTC/USDT' gives the base 'BTC', in which the amount is counted, and the quote 'USDT', in
  // which prices and totals are. The defaults keep the quote a string if there is no slash.
  const [base = '', quote = ''] = symbol.split('/')
  // Selects the number of digits and not the price, so the fields do not depend on each tick.
  // While the pair is unknown, the typed price decides; `|| 1` covers a price that is zero or no
  // number.
  const decimals = usePair(symbol, (pair) => priceDp(pair.close)) ?? priceDp(Number(draft.price) || 1)
  // One press of the stepper moves the last shown digit: 2 decimals give a step of 0.01.
  const priceStep = 10 ** -decimals
  const buying = draft.side === 'buy'

  // Only a limit order has a typed price and a time in force; the other types show the market
  // price instead. A stop-market order adds its stop price, and a trailing stop its callback rate,
  // counted in percent in steps of 0.1.
  return (
    <View style={styles.form}>
      <SideSwitch side={draft.side} onChoose={form.chooseSide} />
      <OrderTypeMenu value={draft.orderType} onChoose={form.chooseType} />
      {draft.orderType === 'limit' && (
        <TimeInForceChoice value={draft.timeInForce} onChoose={form.chooseTimeInForce} />
      )}
      {draft.orderType === 'limit' ? (
        <Stepper
          label={t('trading.orderForm.price')}
          value={draft.price}
          onChangeText={form.typePrice}
          step={priceStep}
          suffix={quote}
        />
      ) : (
        <MarketPrice symbol={symbol} quote={quote} />
      )}
      {draft.orderType === 'stop-market' && (
        <Stepper
          label={t('trading.orderForm.stopPrice')}
          value={draft.stopPrice}
          onChangeText={form.typeStopPrice}
          step={priceStep}
          suffix={quote}
        />
      )}
      {draft.orderType === 'trailing-stop' && (
        <Stepper
          label={t('trading.orderForm.callbackRate')}
          value={draft.callbackRate}
          onChangeText={form.typeCallbackRate}
          step={0.1}
          suffix="%"
        />
      )}
      <Stepper
        label={t('trading.orderForm.amount')}
        value={draft.amount}
        onChangeText={form.typeAmount}
        step={0.001}
        suffix={base}
      />
      <Sizing symbol={symbol} form={form} signedIn={signedIn} />
      {form.result &&
        (form.result.ok ? (
          <SuccessBox text={form.result.message} />
        ) : (
          <ErrorBox text={form.result.message} />
        ))}
      {signedIn ? (
        <Button
          size="sm"
          variant={buying ? 'success' : 'danger'}
          title={t(buying ? 'trading.orderForm.buyBase' : 'trading.orderForm.sellBase', { base })}
          loading={form.submitting}
          onPress={form.handleSubmit}
        />
      ) : (
        <>
          <Label style={styles.centred}>{t('trading.orderForm.loginPrompt')}</Label>
          <Button
            size="sm"
            title={t('trading.orderForm.login')}
            onPress={() => router.push('/(auth)/login')}
          />
        </>
      )}
    </View>
  )
}

function SideSwitch({ side, onChoose }: { side: OrderSide; onChoose: (side: OrderSide) => void }) {
  const { t } = useTranslation()
  // 36 high with 4 more on either side makes 44 to touch.
  return (
    <View role="radiogroup" style={styles.sides}>
      {(['buy', 'sell'] as const).map((one) => {
        const chosen = one === side
        const fill = one === 'buy' ? colors.green : colors.red
        // The colour belongs to the side, not to the choice, and is filled in only when that side
        // is chosen.
        return (
          <Pressable
            key={one}
            onPress={() => onChoose(one)}
            hitSlop={{ top: 4, bottom: 4 }}
            role="radio"
            aria-checked={chosen}
            style={[styles.side, chosen && { backgroundColor: fill }]}
          >
            <Text maxFontSizeMultiplier={1.2} style={[styles.sideLabel, chosen && styles.chosenSide]}>
              {t(`trading.orderForm.${one}`)}
            </Text>
          </Pressable>
        )
      })}
    </View>
  )
}

interface TimeInForceProps {
  value: TimeInForce
  onChoose: (value: TimeInForce) => void
}

function TimeInForceChoice({ value, onChoose }: TimeInForceProps) {
  const { t } = useTranslation()
  // The row is just 26 high, so 9 above and below bring it to 44 to touch.
  return (
    <View role="radiogroup" style={styles.forces}>
      {TIME_IN_FORCE_OPTIONS.map((option) => {
        const chosen = option === value
        // 'POST_ONLY' is translated; the other options are shown by their own value.
        return (
          <Pressable
            key={option}
            onPress={() => onChoose(option)}
            hitSlop={{ top: 9, bottom: 9 }}
            role="radio"
            aria-checked={chosen}
            style={[styles.force, chosen && styles.chosenForce]}
          >
            <Text
              numberOfLines={1}
              maxFontSizeMultiplier={1.1}
              style={[styles.forceLabel, chosen && styles.chosenLabel]}
            >
              {option === 'POST_ONLY' ? t('trading.orderForm.tif.postOnly') : option}
            </Text>
          </Pressable>
        )
      })}
    </View>
  )
}

function MarketPrice({ symbol, quote }: { symbol: string; quote: string }) {
  const { t } = useTranslation()
  // The dashes stand for two cases: a pair whose price is not above zero, and a pair that is not
  // known yet.
  const price =
    usePair(symbol, (pair) => (pair.close > 0 ? `${fmtPrice(pair.close)} ${quote}` : '--')) ?? '--'
  return (
    <View style={styles.marketPrice}>
      <Label style={styles.caption}>{t('trading.orderForm.marketPrice')}</Label>
      <Num fits size={13}>
        {price}
      </Num>
    </View>
  )
}

/**
 * Must be given the same `form` as the fields: it reads the draft they change and writes the
 * amount back with `form.size`. It does not subscribe to the price itself, so a tick reaches just
 * the live figures.
 */
function Sizing({ symbol, form, signedIn }: Props & { signedIn: boolean }) {
  const { t } = useTranslation()
  const [base = '', quote = ''] = symbol.split('/')
  const { draft } = form
  const { side, orderType } = draft
  const fees = useFees(base, quote)
  // A balance counts as 0 until it has loaded. The figures that depend on it show dashes when
  // signed out, so that 0 is not taken for a real balance.
  const quoteBalance = useSpotBalance(quote, signedIn).data ?? 0
  const baseBalance = useSpotBalance(base, signedIn).data ?? 0
  // Two rates with separate uses: this one is for the fee line and its label.
  const shownRate = shownFeeRate(fees, orderType)
  // This one goes into both the sizing by percentage and the maximum, which must agree on it, or
  // 100% would not lead to the amount shown as the maximum.
  const reserveRate = reserveFeeRate(fees)

  // Called by the slider and, with 100, by a press on the available balance.
  function sizeBy(pct: number) {
    // Without a session both balances are 0 and there is nothing to take a share of, so the draft
    // stays as it is.
    if (!signedIn) return
    // The price is read once, at the moment of the press. The amount therefore does not move with
    // later ticks; it stays until it is sized or typed anew.
    const { amount, pctActive } = sizeMobileSpotByPercent({
      pct,
      side,
      quoteBalance,
      baseBalance,
      effectivePrice: effectivePrice(draft, latestPrice(symbol)),
      reserveFeeRate: reserveRate,
    })
    form.size(amount, pctActive)
  }

  // Takes the price as an argument, so that `LiveFigure` can work it out again on each tick.
  const most = (last: number) =>
    maxOrder(side, { quote: quoteBalance, base: baseBalance }, effectivePrice(draft, last), reserveRate)
  // The test also catches NaN, since no comparison with it holds, so a total that cannot be worked
  // out shows dashes.
  const money = (value: number, decimals: number) =>
    value > 0 ? `${fmtAmount(value, decimals)} ${quote}` : '--'
  // Without separate maker and taker rates the label speaks of an estimated fee; otherwise
  // market-like orders count as taker and the rest as maker. The label shows the rate in percent:
  // 0.001 becomes '0.100'. On a total of 250 the fee is then 0.25.
  const feeKey = !fees.makerTaker ? 'estFee' : isMarketLike(orderType) ? 'takerFee' : 'makerFee'
  // A buy spends the quote and a sell the base, so side decides both the balance and its decimals.
  const available =
    side === 'buy' ? `${fmtAmount(quoteBalance, 2)} ${quote}` : `${fmtAmount(baseBalance, 6)} ${base}`

  return (
    <>
      <PercentSlider value={form.percent ?? 0} onChange={sizeBy} tone={side === 'buy' ? 'up' : 'down'} />
      <View style={styles.figures}>
        <Pressable
          onPress={() => sizeBy(100)}
          disabled={!signedIn}
          hitSlop={{ top: 12, bottom: 6 }}
          role="button"
        >
          <Figure label={t('common.available')} value={signedIn ? available : '--'} />
        </Pressable>
        <LiveFigure
          symbol={symbol}
          label={t(side === 'buy' ? 'mobile.trade.maxBuy' : 'mobile.trade.maxSell')}
          read={(last) => (signedIn ? `${fmtAmount(most(last), 4)} ${base}` : '--')}
        />
        <LiveFigure
          symbol={symbol}
          label={t('trading.orderForm.total')}
          read={(last) => money(orderTotal(draft, last), 2)}
        />
        <LiveFigure
          symbol={symbol}
          label={t(`trading.orderForm.${feeKey}`, { pct: (shownRate * 100).toFixed(3) })}
          read={(last) => money(orderTotal(draft, last) * shownRate, 4)}
        />
      </View>
    </>
  )
}

function LiveFigure(props: { symbol: string; label: string; read: (lastPrice: number) => string }) {
  // While the pair is unknown, `read` runs with a price of 0 and still has to return text. The
  // functions passed in do: `money` turns a result of 0 into dashes.
  const value = usePair(props.symbol, (pair) => props.read(pair.close)) ?? props.read(0)
  return <Figure label={props.label} value={value} />
}

function Figure({ label, value }: { label: string; value: string }) {
  return (
    <View style={styles.figure}>
      <Label style={styles.small}>{label}</Label>
      <Num fits size={11} weight="500" style={styles.value}>
        {value}
      </Num>
    </View>
  )
}

/**
 * A long value may shrink and stays aligned to the right, so the figures line up at the edge.
 */
const styles = StyleSheet.create({
  form: { gap: spacing.sm },
  sides: { flexDirection: 'row', borderRadius: radius.sm, backgroundColor: colors.surface },
  side: { flex: 1, height: 36, borderRadius: radius.sm, alignItems: 'center', justifyContent: 'center' },
  sideLabel: { fontFamily: type.sansBold, fontSize: 14, color: colors.textSecondary },
  chosenSide: { color: colors.onBrand },
  forces: { flexDirection: 'row', gap: 3 },
  force: {
    flex: 1,
    height: 26,
    borderRadius: radius.sm,
    backgroundColor: colors.surface,
    alignItems: 'center',
    justifyContent: 'center',
  },
  chosenForce: { backgroundColor: colors.greenMuted },
  forceLabel: { fontFamily: type.displayMedium, fontSize: 10, color: colors.textSecondary },
  chosenLabel: { color: colors.green },
  marketPrice: {
    minHeight: 36,
    justifyContent: 'center',
    paddingHorizontal: spacing.md,
    borderRadius: radius.sm,
    backgroundColor: colors.surface,
  },
  caption: { fontSize: 9, lineHeight: 12, color: colors.textMuted },
  figures: { gap: 5 },
  figure: { flexDirection: 'row', justifyContent: 'space-between', gap: spacing.sm },
  small: { fontSize: 11 },
  value: { flexShrink: 1, textAlign: 'right' },
  centred: { textAlign: 'center' },
})
