/*
 * Lists the option orders of one coin, running and settled. Whether an order has a `result`
 * decides how its line looks: a settled one shows its outcome and both prices, a running one the
 * time left and a price that moves. The live parts are components of their own, because they call
 * hooks for a single order.
 */
import { ScrollView, StyleSheet } from 'react-native'
import { fmtExactPrice, fmtSignedPnl } from '#/core/format/numbers'
import { usdtPair } from '#/core/format/text'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { bothInReadingOrder } from '#/core/texts/readingOrder'
import { spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Num } from '#/core/ui/text'
import { coinOrdersQuery } from '#/features/options/optionQueries'
import type { OptionOrder } from '#/features/options/optionRecords'
import { OrderLine, TimeLeft } from '#/features/options/orders/OrderLine'
import { OrderLists } from '#/features/options/orders/OrderLists'
import { usePair } from '#/market-data/spotPrices'
import { useWinning } from './RunningOrders'

export const CoinOrders = ({ coin }: { coin: string }) => (
  <ScrollView contentContainerStyle={styles.page}>
    <OrderLists
      query={useAccountQuery(coinOrdersQuery(coin))}
      renderOrder={(order) => <CoinOrder order={order} />}
    />
  </ScrollView>
)

/**
 * The same test of `result` picks both `end` and `prices`; keep the two in step, or a line could
 * show an outcome beside a live price.
 */
const CoinOrder = ({ order }: { order: OptionOrder }) => (
  <OrderLine
    isUp={order.direction === 'BUY'}
    name={usdtPair(order.symbol)}
    stake={order.amount}
    seconds={order.seconds}
    end={order.result ? <Outcome order={order} /> : <TimeLeft order={order} />}
    prices={
      order.result ? (
        <Num size={13} tone="muted">
          {bothInReadingOrder(fmtExactPrice(order.openPrice), fmtExactPrice(order.closePrice), '→')}
        </Num>
      ) : (
        <Row style={styles.prices}>
          <Num size={13}>{fmtExactPrice(order.openPrice)}</Num>
          <Num size={13}>→</Num>
          <PriceNow order={order} />
        </Row>
      )
    }
  />
)

function Outcome({ order: { result, pnl } }: { order: OptionOrder }) {
  const { t } = useTranslation()
  // A tie has to be handled first, since whatever isn't a win is shown as a loss below.
  if (result === 'TIE') return <Num tone="muted">{t('options.tie')}</Num>
  return <Num tone={result === 'WIN' ? 'up' : 'down'}>{fmtSignedPnl(pnl).text}</Num>
}

function PriceNow({ order }: { order: OptionOrder }) {
  const price = usePair(usdtPair(order.symbol), ({ close }) => fmtExactPrice(close)) ?? '--'
  // Undefined means that neither side is ahead or that it can't be told; it must stay apart from
  // false, which colours the price as losing.
  const winning = useWinning(order)
  return (
    <Num size={13} tone={winning === undefined ? 'muted' : winning ? 'up' : 'down'}>
      {price}
    </Num>
  )
}

const styles = StyleSheet.create({
  page: { padding: spacing.lg },
  prices: { gap: 4 },
})
