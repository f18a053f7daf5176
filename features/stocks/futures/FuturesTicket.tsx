/*
 * Draws the order form for a leveraged stock position. `useFuturesTicket` joins the stock with the
 * draft state owned by the caller, and the resulting `ticket` is handed down whole, so the
 * notional field, the estimates and the submit button work on the same draft. Inputs report just
 * the fields they change through `change`. Estimates and the lit percentage are computed anew on
 * each render and stored nowhere, so they can't lag behind the draft.
 */
import Big from 'big.js'
import { StyleSheet, View } from 'react-native'
import { useFeeRate } from '#/core/balances/accountFees'
import { futuresWalletQuery } from '#/core/balances/wallets'
import { fmtSpendable, positive } from '#/core/format/amount'
import { AmountField } from '#/core/inputs/AmountField'
import { Chips } from '#/core/inputs/Chips'
import { Segmented } from '#/core/inputs/Segmented'
import { FormFigure } from '#/core/order-form/FormFigure'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { FloatingOutcome } from '#/core/ui/FloatingOutcome'
import { Row } from '#/core/ui/layout'
import { Label } from '#/core/ui/text'
import { useStockMarket } from '#/features/stocks/stockQueries'
import { notionalFor, PERCENTS, referencePrice, sharesFor, STOCK_LEVERAGES } from './futuresRules'
import { useFuturesTicket, type FuturesDraftState, type FuturesTicketForm } from './useFuturesTicket'

/**
 * Asks for no more of the stock than id and code, so a full list item fits as well.
 */
interface FuturesTicketProps {
  stock: { id: number; code: string }
  state: FuturesDraftState
}

/** Long or short on a stock, with leverage. */
export function FuturesTicket({ stock, state }: FuturesTicketProps) {
  const { t } = useTranslation()
  // The draft comes in from outside, so unmounting this form does not by itself discard what was
  // typed.
  const ticket = useFuturesTicket(stock, state)
  const { draft, change } = ticket
  // Decides the button's colour and wording together, so that the two can't contradict each other.
  const isLong = draft.side === 'long'
  return (
    <View style={styles.ticket}>
      <Segmented
        options={[
          { value: 'long', label: t('markets.futures.long') },
          { value: 'short', label: t('markets.futures.short') },
        ]}
        value={draft.side}
        onChange={(side) => change({ side })}
        toneFor={(side) => (side === 'long' ? 'up' : 'down')}
      />
      <Segmented
        compact
        options={[
          { value: 'market', label: t('markets.futures.market') },
          { value: 'limit', label: t('markets.futures.limit') },
        ]}
        value={draft.orderType}
        onChange={(orderType) => change({ orderType })}
      />
      <Label>{t('markets.forex.leverage')}</Label>
      <Chips
        look="gold"
        options={STOCK_LEVERAGES.map((one) => ({ value: String(one), label: `${one}x` }))}
        value={String(draft.leverage)}
        onChange={(leverage) => change({ leverage: Number(leverage) })}
      />
      {draft.orderType === 'limit' && (
        <Price
          name={t('common.price')}
          value={draft.limitPrice}
          onChange={(limitPrice) => change({ limitPrice })}
        />
      )}
      <Notional ticket={ticket} />
      <Row style={styles.levels}>
        <View style={styles.level}>
          <Price
            name={t('stocks.takeProfit')}
            value={draft.takeProfit}
            onChange={(takeProfit) => change({ takeProfit })}
          />
        </View>
        <View style={styles.level}>
          <Price
            name={t('stocks.stopLoss')}
            value={draft.stopLoss}
            onChange={(stopLoss) => change({ stopLoss })}
          />
        </View>
      </Row>
      <Figures ticket={ticket} code={stock.code} />
      <FloatingOutcome problem={ticket.problem} success={ticket.success} onClose={ticket.clear}>
        <Button
          variant={isLong ? 'primary' : 'danger'}
          title={t(isLong ? 'stocks.openLong' : 'stocks.openShort', { code: stock.code })}
          loading={ticket.busy}
          onPress={ticket.onFuturesPress}
        />
      </FloatingOutcome>
    </View>
  )
}

interface PriceProps {
  name: string
  value: string
  onChange: (typed: string) => void
}

/**
 * Limit price, take profit and stop loss share this field. The value stays text, so a half-typed
 * number is kept as it was written.
 */
const Price = ({ name, value, onChange }: PriceProps) => (
  <AmountField label={name} unit="USDT" value={value} onChangeText={onChange} />
)

/**
 * The amount field and percentage chips write the same `notional`, so either can overwrite the
 * other.
 */
function Notional({ ticket: { draft, change, busy } }: { ticket: FuturesTicketForm }) {
  const { t } = useTranslation()
  const available = useAccountQuery(futuresWalletQuery).data
  // Stays undefined while the wallet is unread, which keeps an unknown balance apart from one of
  // 0. The chips are hidden in both cases, as neither gives anything to take a part of.
  const balance = available === undefined ? undefined : new Big(available)
  const feeRate = useFeeRate('futures')
  // The notional, as text, for a percentage of the balance, with leverage and fee rate taken into
  // account. Undefined as long as the balance is.
  const partOf = (percent: number) => balance && notionalFor(percent, balance, draft.leverage, feeRate)
  // No chosen percentage is stored: a chip is lit while its freshly computed text equals the
  // draft. Typing another amount puts it out, and so does a new leverage, balance or fee rate that
  // alters the result. When none matches, `String` yields the word undefined, which is no chip's
  // value.
  return (
    <>
      <AmountField
        label={t('stocks.notional')}
        note={`${t('common.available')}: ${fmtSpendable(balance, 2)} USDT`}
        unit="USDT"
        value={draft.notional}
        onChangeText={(notional) => change({ notional })}
        isSent={busy}
      />
      {balance?.gt(0) && (
        <Chips
          options={PERCENTS.map((percent) => ({ value: String(percent), label: `${percent}%` }))}
          value={String(PERCENTS.find((percent) => partOf(percent) === draft.notional))}
          onChange={(percent) => change({ notional: partOf(Number(percent)) ?? '' })}
        />
      )}
    </>
  )
}

function Figures({ ticket: { draft }, code }: { ticket: FuturesTicketForm; code: string }) {
  const { t } = useTranslation()
  // An amount that does not count as positive leaves this undefined; the margin below then is
  // undefined too and shows as dashes.
  const notional = positive(draft.notional)
  // `useStockMarket` is a hook inside an argument list, so this line must run on every render and
  // can't move behind a condition. Its price goes in beside the draft, which carries the order
  // type and limit price.
  const shares = sharesFor(notional, referencePrice(draft, useStockMarket(code).price))
  // The notional already includes the leverage, so dividing gives the trader's own share: 1000 at
  // a leverage of 5 shows 200.00 USDT. Fees are not part of this figure.
  const margin = notional?.div(draft.leverage)
  return (
    <View style={styles.figures}>
      <FormFigure label={t('stocks.estimatedShares')} value={shares?.toFixed(4) ?? '--'} />
      <FormFigure
        label={t('markets.futures.form.margin')}
        value={margin ? `${margin.toFixed(2)} USDT` : '--'}
      />
      <FormFigure label={t('markets.forex.leverage')} value={`${draft.leverage}x`} tone="muted" />
    </View>
  )
}

const styles = StyleSheet.create({
  ticket: { gap: spacing.sm },
  levels: { gap: spacing.sm },
  level: { flex: 1 },
  figures: { gap: 4, padding: spacing.sm, borderRadius: radius.md, backgroundColor: colors.surface },
})
