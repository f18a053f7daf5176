/*
 * Draws the running orders as a strip of small cards that scrolls sideways, each showing whether
 * its order would win right now. The latest price of the order's pair goes through the winning
 * rule, and its answer sets the border colour and the word at the end of the card. Each card
 * follows its own price and countdown.
 */
import { ScrollView, StyleSheet } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { usdtPair } from '#/core/format/text'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Num, Span, Text } from '#/core/ui/text'
import type { OptionOrder } from '#/features/options/optionRecords'
import { TimeLeft } from '#/features/options/orders/OrderLine'
import { isWinning } from '#/features/options/ticket/ticketRules'
import { usePair } from '#/market-data/spotPrices'

/** Whether the order would win at the price of now; undefined while nobody knows the price. */
export const useWinning = (order: OptionOrder): boolean | undefined =>
  usePair(usdtPair(order.symbol), ({ close }) => isWinning(order, close))

/** The least height of one order. */
export const RUNNING_ORDER = 34

/** The running orders, side by side below the chart. */
export const RunningOrders = ({ orders }: { orders: readonly OptionOrder[] }) => (
  <ScrollView
    horizontal
    keyboardShouldPersistTaps="handled"
    showsHorizontalScrollIndicator={false}
    style={styles.bar}
    contentContainerStyle={styles.orders}
  >
    {orders.map((order, index) => (
      <RunningOrder key={order.id || index} order={order} />
    ))}
  </ScrollView>
)

/**
 * A component of its own because useWinning is a hook: called inside the map above, the number of
 * hooks would change with the number of orders.
 */
function RunningOrder({ order }: { order: OptionOrder }) {
  const { t } = useTranslation()
  const isUp = order.direction === 'BUY'
  const winning = useWinning(order)
  // Undefined is tested first, otherwise an unknown price would look like a loss. For a BUY opened
  // at 100, a price of 101 gives green, 100 or 99 gives red, and NaN or 0 leaves the plain border
  // and '--'.
  const ink = winning === undefined ? colors.border : winning ? colors.green : colors.red
  const standing = winning === undefined ? '--' : t(winning ? 'options.winning' : 'options.losing')
  return (
    <Row style={[styles.order, { borderColor: ink }]}>
      <Text tight style={styles.name}>
        <Span style={isUp ? styles.up : styles.down}>{isUp ? '▲' : '▼'}</Span> {order.symbol}
      </Text>
      <Num size={13}>{`${fmtAmount(order.amount, 2)}U`}</Num>
      <TimeLeft order={order} />
      <Text tight style={[styles.standing, winning !== undefined && { color: ink }]}>
        {standing}
      </Text>
    </Row>
  )
}

/**
 * A horizontal ScrollView grows into spare height by default; `flexGrow: 0` keeps the bar as low
 * as its cards. The cards have a least height, not a fixed one, so larger text can stretch them.
 */
const styles = StyleSheet.create({
  bar: { flexGrow: 0 },
  orders: { gap: spacing.sm },
  order: {
    gap: spacing.sm,
    minHeight: RUNNING_ORDER,
    paddingHorizontal: spacing.md,
    borderWidth: 1,
    borderRadius: radius.md,
    backgroundColor: colors.card,
  },
  name: { color: colors.text, fontFamily: type.sansBold, fontSize: 13 },
  up: { color: colors.green },
  down: { color: colors.red },
  standing: { color: colors.textSecondary, fontFamily: type.displayMedium, fontSize: 12 },
})
