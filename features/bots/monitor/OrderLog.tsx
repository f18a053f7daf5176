/*
 * Lists a bot's orders as a small table under a tab that counts them, or shows an empty sign when
 * there are none. The heading and the order rows use the same column styles, and each figure
 * passes through orderFigure, so missing values appear as dashes and unreadable ones as they came.
 */
import { StyleSheet, View } from 'react-native'
import { FirstRows } from '#/core/lists/FirstRows'
import { useTranslation } from '#/core/texts/i18n'
import { Row } from '#/core/ui/layout'
import type { BotOrder } from '#/features/bots/botRecords'
import { cc, ccRadius, ccSpace, tint } from '#/features/bots/console/palette'
import { BracketPanel } from '#/features/bots/console/panels'
import { MicroLabel, Mono, Prose } from '#/features/bots/console/texts'
import { orderFigure } from './monitorRules'

/**
 * The tab counts the whole list, however many rows FirstRows draws. An order without an id takes
 * its place in the list as its key, and places 1, 3, 5 and so on are shaded, which is every second
 * row starting with the second.
 */
export function OrderLog({ orders }: { orders: readonly BotOrder[] }) {
  const { t } = useTranslation()
  return (
    <BracketPanel tabLabel={t('bots.monitor.orders', { count: orders.length })}>
      {orders.length === 0 ? (
        <View style={styles.nothing}>
          <Mono aria-hidden size={20} color={cc.faint}>
            ∅
          </Mono>
          <Prose color={cc.dim}>{t('bots.monitor.noOrders')}</Prose>
        </View>
      ) : (
        <View>
          <Row style={styles.row}>
            {(['side', 'price', 'qty', 'filled'] as const).map((name) => (
              <View key={name} style={name === 'side' ? styles.side : styles.figure}>
                <MicroLabel>{t(`bots.monitor.${name}`)}</MicroLabel>
              </View>
            ))}
          </Row>
          <FirstRows items={orders}>
            {(order, place) => <OrderRow key={order.id || place} order={order} isOdd={place % 2 === 1} />}
          </FirstRows>
        </View>
      )}
    </BracketPanel>
  )
}

/**
 * Whatever isn't exactly BUY is drawn in red, an empty side included, which then reads as --. The
 * state gets a line of its own below the figures and leaves no gap when it is empty.
 */
function OrderRow({ order, isOdd }: { order: BotOrder; isOdd: boolean }) {
  const { side, price, qty, filledQty, state } = order
  const color = side === 'BUY' ? cc.lime : cc.red
  return (
    <View style={[styles.order, isOdd && styles.odd]}>
      <Row style={styles.row}>
        <View style={styles.side}>
          <View style={[styles.tag, { backgroundColor: tint(color, 0x14) }]}>
            <Mono size={11} weight="bold" color={color}>
              {side || '--'}
            </Mono>
          </View>
        </View>
        {[price, qty, filledQty].map((value, place) => (
          <View key={place} style={styles.figure}>
            <Mono size={12} numberOfLines={1} fits>
              {orderFigure(value)}
            </Mono>
          </View>
        ))}
      </Row>
      {state !== '' && <MicroLabel style={styles.state}>{state}</MicroLabel>}
    </View>
  )
}

/**
 * The padding of 6 and the margin of -6 in an order cancel out: the shading reaches past the text,
 * while the figures stay in line with the heading above. The fixed side width and the equal shares
 * of the rest keep the columns together.
 */
const styles = StyleSheet.create({
  nothing: { alignItems: 'center', gap: 4, paddingVertical: ccSpace.sm },
  row: { gap: ccSpace.sm },
  order: { gap: 2, padding: 6, marginHorizontal: -6 },
  odd: { borderRadius: ccRadius.sm, backgroundColor: cc.raisedAlt },
  side: { width: 46 },
  tag: { alignSelf: 'flex-start', paddingHorizontal: 6, paddingVertical: 2, borderRadius: 4 },
  figure: { flex: 1, alignItems: 'flex-end' },
  state: { fontSize: 10 },
})
