/*
 * Draws the fields of a spot order and passes each change straight to the form object that its
 * parent supplies; the draft in that object is the one source of what is shown. The order type
 * decides which fields exist: a limit order has a price and a time in force, the others show the
 * market price instead, with a stop price or a callback rate where the type needs one. OrderSizing
 * gets the same form object and wraps the submit button, so that balance, total and fee stand
 * between the amount and the button.
 */
import { router } from 'expo-router'
import { Pressable, StyleSheet, View } from 'react-native'
import { RadioGroup } from '#/core/inputs/RadioGroup'
import { Stepper } from '#/core/inputs/Stepper'
import { OrderTypeMenu } from '#/core/order-form/OrderTypeMenu'
import { PriceStepper } from '#/core/order-form/PriceStepper'
import { SideSwitch } from '#/core/order-form/SideSwitch'
import { useSignedIn } from '#/core/session/session'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Label, Text } from '#/core/ui/text'
import { MarketPrice } from '#/market-data/orderFigures'
import { latestPrices } from '#/market-data/spotPrices'
import { orderTypes, TIME_IN_FORCE_OPTIONS, type OrderType, type TimeInForce } from './orderRules'
import { OrderSizing } from './OrderSizing'
import type { OrderFormState } from './useOrderForm'

/**
 * Typed as a full Record, so a new order type doesn't compile until it has a text here.
 */
const typeKeys: Record<OrderType, TextKey> = {
  limit: 'trading.orderForm.orderTypes.limit',
  market: 'trading.orderForm.orderTypes.market',
  'stop-market': 'trading.orderForm.orderTypes.stopMarket',
  'trailing-stop': 'trading.orderForm.orderTypes.trailing',
}

interface OrderFormProps {
  symbol: string
  /**
   * Draft, handlers and submitting state belong to the caller. This component keeps no copy, so
   * whatever clears or changes the draft there shows at once in the fields.
   */
  form: OrderFormState
}

/** Figures that follow the market stand in components of their own: a price tick redraws no field. */
export function OrderForm({ symbol, form }: OrderFormProps) {
  const { t } = useTranslation()
  // Signed-out users can still fill in the fields; only the button gives way to a prompt and a way
  // to the login screen.
  const signedIn = useSignedIn()
  const { draft } = form
  // 'BTC/USDT' gives base 'BTC' for the amount and the button, and quote 'USDT' for the prices. A
  // symbol without a slash leaves the quote empty instead of undefined.
  const [base = '', quote = ''] = symbol.split('/')
  // Handed on as a function, so the prices are read when a stepper asks for them. Passing the
  // values themselves would leave the steppers with prices as old as the last render.
  const marketPrices = () => latestPrices(symbol)
  // Picks both the colour and the text of the submit button, which therefore can't disagree about
  // the side.
  const buying = draft.side === 'buy'

  return (
    <View style={styles.form}>
      <SideSwitch side={draft.side} onChange={form.chooseSide} />
      <OrderTypeMenu
        options={orderTypes.map((value) => ({ value, label: t(typeKeys[value]) }))}
        value={draft.orderType}
        onChange={form.chooseType}
      />
      {draft.orderType === 'limit' && (
        <TimeInForceChoice value={draft.timeInForce} onChange={form.chooseTimeInForce} />
      )}
      {draft.orderType === 'limit' ? (
        <PriceStepper
          label={t('trading.orderForm.price')}
          value={draft.price}
          onChangeText={form.typePrice}
          marketPrices={marketPrices}
          suffix={quote}
        />
      ) : (
        <MarketPrice symbol={symbol} label={t('trading.orderForm.marketPrice')} />
      )}
      {draft.orderType === 'stop-market' && (
        <PriceStepper
          label={t('trading.orderForm.stopPrice')}
          value={draft.stopPrice}
          onChangeText={form.typeStopPrice}
          marketPrices={marketPrices}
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
        isSent={form.submitting}
      />
      <OrderSizing symbol={symbol} form={form} signedIn={signedIn}>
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
      </OrderSizing>
    </View>
  )
}

interface TimeInForceProps {
  value: TimeInForce
  onChange: (value: TimeInForce) => void
}

/**
 * Keeps no choice of its own: a tap calls onChange, and the mark moves only when the parent passes
 * the new value back. POST_ONLY has a translated text, while the other options, such as GTC, are
 * shown as the codes they are.
 */
function TimeInForceChoice({ value, onChange }: TimeInForceProps) {
  const { t } = useTranslation()
  return (
    <RadioGroup style={styles.forces}>
      {TIME_IN_FORCE_OPTIONS.map((option) => {
        // One flag sets the spoken state and both styles, so a screen reader hears the same choice
        // that the colours show.
        const selected = option === value
        return (
          <Pressable
            key={option}
            onPress={() => onChange(option)}
            hitSlop={{ top: 8, bottom: 8 }}
            role="radio"
            aria-checked={selected}
            style={[styles.force, selected && styles.selectedForce]}
          >
            <Text numberOfLines={1} tight style={[styles.forceLabel, selected && styles.selectedLabel]}>
              {option === 'POST_ONLY' ? t('trading.orderForm.tif.postOnly') : option}
            </Text>
          </Pressable>
        )
      })}
    </RadioGroup>
  )
}

const styles = StyleSheet.create({
  form: { gap: spacing.sm },
  forces: { flexDirection: 'row', gap: 3 },
  // Each choice is as wide as its text needs: a small phone has no width to spare.
  force: {
    flexGrow: 1,
    flexShrink: 1,
    height: 26,
    borderRadius: radius.sm,
    backgroundColor: colors.surface,
    alignItems: 'center',
    justifyContent: 'center',
  },
  selectedForce: { backgroundColor: colors.greenMuted },
  forceLabel: { fontFamily: type.displayMedium, fontSize: 10, color: colors.textSecondary },
  selectedLabel: { color: colors.green },
  centred: { textAlign: 'center' },
})
