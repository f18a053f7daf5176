/*
 * Builds the margin order form: side, order type, leverage, price, amount and share of the
 * balance, with the figures that follow from them. Its inputs write to the margin store through
 * changeMargin and get their values back through useMargin. usePlaceOrder supplies the steps that
 * go beyond a single field: applying the slider's percent and confirming the order. Typing an
 * amount or a price clears the percent, as the two might no longer match.
 */
import { Pressable, StyleSheet, View } from 'react-native'
import { useFeeRate } from '#/core/balances/accountFees'
import { fmtSpendable } from '#/core/format/amount'
import { fmtAmount } from '#/core/format/numbers'
import { sumDecimals } from '#/core/format/text'
import { PercentSlider } from '#/core/inputs/PercentSlider'
import { RadioGroup } from '#/core/inputs/RadioGroup'
import { Segmented } from '#/core/inputs/Segmented'
import { Stepper } from '#/core/inputs/Stepper'
import { FormFigure } from '#/core/order-form/FormFigure'
import { PriceStepper } from '#/core/order-form/PriceStepper'
import { SideSwitch } from '#/core/order-form/SideSwitch'
import { showLiquidationInfo } from '#/core/overlays/explainers'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { fades } from '#/core/ui/fades'
import { Label, Text } from '#/core/ui/text'
import { changeMargin, useMargin } from '#/features/margin/marginState'
import type { MarginPair } from '#/features/margin/rules/records'
import { balanceIn, walletOf } from '#/features/margin/rules/wallets'
import { useAccount } from '#/features/margin/selection'
import { LiveFigure, MarketPrice } from '#/market-data/orderFigures'
import { latestPrices } from '#/market-data/spotPrices'
import { allowedLeverages, mayBorrow, notionalOf } from './orderRules'
import { usePlaceOrder } from './usePlaceOrder'

/** Figures that follow the market are components of their own, so that a price tick renders no field. */
export function OrderForm({ pair }: { pair: MarginPair }) {
  const { t } = useTranslation()
  const { busy, confirmPlaceOrder, handlePercent } = usePlaceOrder(pair)
  const side = useMargin((margin) => margin.side)
  const orderType = useMargin((margin) => margin.orderType)
  const amount = useMargin((margin) => margin.amount)
  // Undefined once an amount or a price has been typed or the side changed; the slider then stands
  // at 0.
  const percent = useMargin((margin) => margin.percent)
  // The store writes sides in capitals and the switch in small letters, so they are converted both
  // ways. A change of side clears the percent, which was a share of the other coin's balance, and
  // the loan fields, whose coin follows the side until one is chosen. changeMargin also empties an
  // amount that the slider had sized, while a typed one stays.
  const buys = side === 'BUY'
  return (
    <View style={styles.form}>
      <SideSwitch
        side={buys ? 'buy' : 'sell'}
        onChange={(chosen) =>
          changeMargin({
            side: chosen === 'buy' ? 'BUY' : 'SELL',
            loanCoin: undefined,
            loanAmount: '',
            percent: undefined,
          })
        }
      />
      <Segmented
        compact
        tinted
        options={[
          { value: 'limit', label: t('markets.gold.limit') },
          { value: 'market', label: t('markets.gold.market') },
        ]}
        value={orderType}
        onChange={(chosen) => {
          // Has to come before the resizing: when the type changes, changeMargin empties an amount
          // that the slider had sized, and in the reverse order that would be the new one.
          changeMargin({ orderType: chosen })
          // `percent` is the value from this render, so it is still at hand after changeMargin has
          // cleared it in the store. With 50 chosen, handlePercent runs again with 50 for the new
          // order type; 0 or undefined leaves the amount alone.
          if (percent) handlePercent(percent)
        }}
      />
      <LeverageChoice pair={pair} />
      {orderType === 'limit' ? (
        <PriceField pair={pair} />
      ) : (
        <MarketPrice symbol={pair.symbol} label={t('trading.common.marketSuffix')} />
      )}
      <Stepper
        label={t('trading.orders.cols.amount')}
        value={amount}
        onChangeText={(typed) => changeMargin({ amount: typed, percent: undefined })}
        step={0.001}
        suffix={pair.baseCoin}
        isSent={busy}
      />
      <PercentSlider value={percent ?? 0} onChange={handlePercent} tone={buys ? 'up' : 'down'} />
      <Figures pair={pair} />
      <Button
        size="sm"
        variant={buys ? 'primary' : 'danger'}
        title={t(buys ? 'margin.buyCoin' : 'margin.sellCoin', { coin: pair.baseCoin })}
        loading={busy}
        onPress={confirmPlaceOrder}
      />
    </View>
  )
}

/**
 * The choices depend on the pair. Above 1x a link to the explanation of liquidation appears; at 1x
 * it is left out. A button is 30 high and hitSlop adds 7 above and 7 below, which makes 44 to
 * touch.
 */
function LeverageChoice({ pair }: { pair: MarginPair }) {
  const { t } = useTranslation()
  const leverage = useMargin((margin) => margin.leverage)
  return (
    <>
      <RadioGroup label={t('markets.forex.leverage')} style={styles.leverages}>
        {allowedLeverages(pair).map((one) => {
          const selected = one === leverage
          return (
            <Pressable
              key={one}
              role="radio"
              aria-checked={selected}
              hitSlop={{ top: 7, bottom: 7 }}
              onPress={() => changeMargin({ leverage: one })}
              style={fades([styles.leverage, selected && styles.selected])}
            >
              <Text tight style={[styles.times, selected && styles.selectedTimes]}>
                {one}x
              </Text>
            </Pressable>
          )
        })}
      </RadioGroup>
      {leverage > 1 && (
        <Pressable role="button" hitSlop={6} onPress={() => showLiquidationInfo(t)} style={fades()}>
          <Label style={styles.risk}>{t('margin.liqHintLink')}</Label>
        </Pressable>
      )}
    </>
  )
}

/**
 * A typed price clears the percent but leaves the amount. The store still knows that amount as
 * `sized`, so a later change of side, order type or wallet can empty it. `marketPrices` is a
 * function, so prices are looked up when PriceStepper calls it and not whenever this field
 * renders.
 */
function PriceField({ pair }: { pair: MarginPair }) {
  const { t } = useTranslation()
  const price = useMargin((margin) => margin.price)
  return (
    <PriceStepper
      label={t('common.price')}
      value={price}
      onChangeText={(typed) => changeMargin({ price: typed, percent: undefined })}
      marketPrices={() => latestPrices(pair.symbol)}
      suffix={pair.quoteCoin}
    />
  )
}

function Figures({ pair }: { pair: MarginPair }) {
  const { t } = useTranslation()
  const { symbol, baseCoin, quoteCoin } = pair
  // Takes the whole store, where the other components here pick single fields, because notionalOf
  // and mayBorrow are given the full draft. A change to any field therefore renders this block
  // again.
  const draft = useMargin()
  const account = useAccount().data
  const feeRate = useFeeRate('spot')
  // A purchase is paid in the quote coin and a sale in the base coin: for BTC/USDT, buying shows
  // the USDT available and selling the BTC.
  const coin = draft.side === 'BUY' ? quoteCoin : baseCoin
  // Dashes mean that there is no account data yet, which is not the same as a balance of 0.
  const available = account ? fmtSpendable(balanceIn(account.wallets, coin), 6) : '--'
  // `decimals` is a minimum: the fee asks for 4 and gets 6 if sumDecimals gives 6 for the quote
  // coin. A sum that is not above zero shows dashes.
  const money = (sum: number, decimals: number) =>
    sum > 0 ? `${fmtAmount(sum, Math.max(decimals, sumDecimals(quoteCoin)))} ${quoteCoin}` : '--'
  // A fee rate of 0.001 is labelled 0.100, as a percentage, and a notional of 250 then gives a fee
  // of 0.25. LiveFigure passes the price to `read`, so these two figures can follow the market
  // without a render of the whole block. The borrowing hint looks at the base coin's wallet for
  // both sides.
  return (
    <View style={styles.figures}>
      <FormFigure label={t('margin.availCoin', { coin })} value={available} />
      <LiveFigure
        symbol={symbol}
        label={t('markets.futures.notional')}
        read={(last) => money(notionalOf(draft, last), 2)}
      />
      <LiveFigure
        symbol={symbol}
        label={t('margin.estFee', { rate: (feeRate * 100).toFixed(3) })}
        read={(last) => money(notionalOf(draft, last) * feeRate, 4)}
      />
      {mayBorrow(draft, walletOf(account?.wallets, baseCoin)) && (
        <Label style={styles.hint}>{t('margin.autoBorrowHint')}</Label>
      )}
    </View>
  )
}

/**
 * The selected styles change only colours, so the row of choices keeps its size when another
 * leverage is picked.
 */
const styles = StyleSheet.create({
  form: { gap: spacing.sm },
  leverages: { flexDirection: 'row', gap: 4 },
  leverage: {
    flex: 1,
    height: 30,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.sm,
    borderWidth: 1,
    borderColor: colors.border,
  },
  selected: { borderColor: colors.gold },
  times: { color: colors.textSecondary, fontFamily: type.displayMedium, fontSize: 12 },
  selectedTimes: { color: colors.gold },
  risk: { color: colors.gold, fontSize: 11, letterSpacing: 0, textDecorationLine: 'underline' },
  figures: { gap: 5, padding: spacing.sm, borderRadius: radius.sm, backgroundColor: colors.surface },
  hint: { color: colors.gold, fontSize: 11, letterSpacing: 0 },
})
