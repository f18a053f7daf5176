/*
 * Shows the part of the futures order form where the order type and its price are chosen. The pair
 * and its contract come from the tab, while the type, price and trigger come from the shared order
 * draft. What the user picks or types goes straight back through `changeDraft`, so nothing is kept
 * here, and the new draft decides which field is drawn next. Typed text is stored as it stands;
 * `checkOrder` judges it later.
 */
import { StyleSheet } from 'react-native'
import { fmtPrice } from '#/core/format/numbers'
import { MarketPriceBox } from '#/core/order-form/MarketPriceBox'
import { OrderTypeMenu } from '#/core/order-form/OrderTypeMenu'
import { PriceStepper } from '#/core/order-form/PriceStepper'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { colors } from '#/core/theme/theme'
import { Label } from '#/core/ui/text'
import { allowedOrderTypes, type FuturesOrderType } from '#/features/futures/rules/contracts'
import { quoteOf, streamSymbol } from '#/features/futures/rules/pairs'
import { useTabContract } from '#/features/futures/tabQueries'
import { useFuturesTab } from '#/features/futures/tabState'
import { useContractTicker } from '#/market-data/futures/useFuturesStream'
import { changeDraft, lastPriceOf, useOrderDraft } from './draft'

/**
 * The `Record` makes the compiler ask for texts here as soon as `FuturesOrderType` gains a member.
 */
const typeKeys: Record<FuturesOrderType, { name: TextKey; text: TextKey }> = {
  market: { name: 'markets.futures.market', text: 'mobile.futures.marketDesc' },
  limit: { name: 'markets.futures.limit', text: 'mobile.futures.limitDesc' },
  'stop-market': { name: 'mobile.futures.stopMarket', text: 'mobile.futures.stopMarketDesc' },
}

export function PriceArea() {
  const { t } = useTranslation()
  const pair = useFuturesTab((tab) => tab.pair)
  const quote = quoteOf(pair)
  const contract = useTabContract()
  // Closing takes place at the market, so it hides the menu and wins over `orderType`. The chosen
  // type stays in the draft and shows again when closing ends.
  const closing = useOrderDraft((draft) => draft.closing)
  const orderType = useOrderDraft((draft) => draft.orderType)
  const price = useOrderDraft((draft) => draft.price)
  const trigger = useOrderDraft((draft) => draft.trigger)
  // A function, so that the stepper gets the last price as of the moment it asks. It gives 0 while
  // no ticker is known, because `Number('')` is 0.
  const marketPrices = () => [Number(lastPriceOf(pair))]
  return (
    <>
      {!closing && (
        <OrderTypeMenu
          options={allowedOrderTypes(contract).map((value) => ({
            value,
            label: t(typeKeys[value].name),
            text: t(typeKeys[value].text),
          }))}
          value={orderType}
          onChange={(chosen) => changeDraft({ orderType: chosen })}
        />
      )}
      {closing || orderType === 'market' ? (
        <MarketPrice quote={quote} />
      ) : orderType === 'limit' ? (
        <PriceStepper
          label={t('markets.futures.form.price')}
          value={price}
          onChangeText={(typed) => changeDraft({ price: typed })}
          marketPrices={marketPrices}
          suffix={quote}
        />
      ) : (
        <>
          <PriceStepper
            label={t('markets.futures.form.triggerPrice')}
            value={trigger}
            onChangeText={(typed) => changeDraft({ trigger: typed })}
            marketPrices={marketPrices}
            suffix={quote}
          />
          <Label style={styles.hint}>{t('markets.futures.form.triggerHint')}</Label>
        </>
      )}
    </>
  )
}

function MarketPrice({ quote }: { quote: string }) {
  const { t } = useTranslation()
  const symbol = useFuturesTab((tab) => streamSymbol(tab.pair))
  // Until a ticker has arrived the box shows two dashes, without the quote coin.
  const price = useContractTicker(symbol, (ticker) => (ticker ? `${fmtPrice(ticker.close)} ${quote}` : '--'))
  return <MarketPriceBox label={t('markets.futures.market')} price={price} />
}

const styles = StyleSheet.create({
  hint: { fontSize: 10, letterSpacing: 0, color: colors.textMuted },
})
