/*
 * Fits the general options ticket to stocks and lists the chosen stock's orders below it. The
 * stock's code is the draft's `about`, and it selects the orders, the entry price and the symbol
 * on the ticket. Durations and their payout ratios come from the server, and the offer built from
 * them feeds both the ticket and the profit figure. The ticket hook is given `send` to post a
 * stake.
 */
import { StyleSheet } from 'react-native'
import { apiPost } from '#/core/api/client'
import { fmtExactPrice, fmtKnownPrice, fmtPrice } from '#/core/format/numbers'
import { FormFigure } from '#/core/order-form/FormFigure'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import i18n, { useTranslation } from '#/core/texts/i18n'
import { bothInReadingOrder } from '#/core/texts/readingOrder'
import { spacing } from '#/core/theme/theme'
import { Divider } from '#/core/ui/layout'
import { isFirstRead } from '#/core/ui/QueryView'
import { Num } from '#/core/ui/text'
import { OrderLine, TimeLeft } from '#/features/options/orders/OrderLine'
import { OrderLists } from '#/features/options/orders/OrderLists'
import { OptionTicket } from '#/features/options/ticket/OptionTicket'
import type { Stake } from '#/features/options/ticket/placeStake'
import { offerOf, profitOf } from '#/features/options/ticket/ticketRules'
import { useTicket, type StakeDraft } from '#/features/options/ticket/useTicket'
import { stockDurationsQuery, stockOrdersQuery, useStockMarket } from '#/features/stocks/stockQueries'
import type { StockOrder } from '#/features/stocks/stockRecords'

const STOCK_OPTION_PRESETS = [10, 50, 100, 500]
/** Seconds, shown while the exchange names none. Nothing can be ordered with them. */
const STOCK_OPTION_FALLBACK_DURATIONS = [30, 60, 120, 180]

/**
 * It stands outside the component, so it reads the language from i18n itself at the moment of
 * sending. Direction goes out as 1 for up and 0 for down, and orders are read back with 1 as up
 * too.
 */
const send = ({ symbol, isUp, seconds, amount }: Stake) =>
  apiPost('/tx/v2/options-stock/submit', {
    category: 1,
    currencyName: symbol,
    type: isUp ? 1 : 0,
    seconds,
    amount,
    code: symbol,
    lang: i18n.language,
  })

/** Stakes on whether a stock will stand higher or lower, and what became of them. */
export function StockOptions({ draft }: { draft: StakeDraft }) {
  const { t } = useTranslation()
  const code = draft.about
  const durations = useAccountQuery(stockDurationsQuery)
  const orders = useAccountQuery(stockOrdersQuery(code))
  // Before the durations arrive the list is empty, and the fallback gives the ticket something to
  // show.
  const offer = offerOf(durations.data ?? [], STOCK_OPTION_FALLBACK_DURATIONS, draft.seconds)
  // The ratio lies on the chosen duration, so another duration changes the profit as well. It is 0
  // while none is chosen.
  const payout = offer.chosen?.profitRatio ?? 0
  const ticket = useTicket({
    market: 'stock',
    draft,
    name: code,
    offer,
    onlyListed: true,
    retryDurations: durations.refetch,
    send,
    insufficient: t('pay.insufficient'),
    failureText: t('markets.futures.toasts.networkError'),
  })
  const profit = profitOf(ticket.stake, payout)
  return (
    <>
      <OptionTicket
        ticket={ticket}
        loading={isFirstRead(durations)}
        amountLabel={t('common.sum')}
        presets={STOCK_OPTION_PRESETS}
        payout={payout}
      >
        <FormFigure
          label={t('wallet.orders.col.payout')}
          value={profit ? `+${profit.toFixed(2)} USDT` : '--'}
          tone={profit ? 'up' : 'plain'}
        />
        <Entry code={code} />
      </OptionTicket>
      <Divider style={styles.divider} />
      <OrderLists query={orders} renderOrder={(order) => <StockOptionOrder order={order} />} />
    </>
  )
}

/**
 * A component of its own, so that its subscription to the polled price renders this one figure
 * again and not the whole of StockOptions.
 */
function Entry({ code }: { code: string }) {
  const { t } = useTranslation()
  return <FormFigure label={t('markets.margin.entry')} value={fmtKnownPrice(useStockMarket(code).price)} />
}

/**
 * A running order shows its time left and opening price; a completed one shows its outcome and
 * both prices.
 */
const StockOptionOrder = ({ order }: { order: StockOrder }) => (
  <OrderLine
    isUp={order.type === 1}
    name={order.code}
    stake={order.stake}
    seconds={order.seconds}
    end={
      order.completed ? (
        <Outcome order={order} />
      ) : (
        <TimeLeft order={{ seconds: order.seconds, createTime: order.createdAt }} />
      )
    }
    prices={
      <Num size={13} tone="muted">
        {order.completed
          ? bothInReadingOrder(fmtExactPrice(order.openPrice), fmtExactPrice(order.endPrice), '→')
          : fmtExactPrice(order.openPrice)}
      </Num>
    }
  />
)

/** A tie shows neither sign nor colour. */
function Outcome({ order: { factProfits, profitResult } }: { order: StockOrder }) {
  // The sign is taken off because only `profitResult` tells a win from a loss: a profit of 32 with
  // a result of -1 is a loss of 32.
  const sum = fmtPrice(Math.abs(factProfits), 2)
  if (profitResult === 1) return <Num tone="up">{`+${sum}`}</Num>
  // Whatever is neither 1 nor -1 ends up muted: a tie (11), but also a settled order whose result
  // couldn't be told (0).
  return profitResult === -1 ? <Num tone="down">{`-${sum}`}</Num> : <Num tone="muted">{sum}</Num>
}

const styles = StyleSheet.create({ divider: { marginVertical: spacing.md } })
