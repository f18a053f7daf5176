/*
 * Draws one order as a card that opens the order's own page when pressed. The contents come from
 * `row`, except for the number of unread messages, which the caller passes in. Wording and colour
 * follow the user's side of the trade, and missing details get a substitute so that no gap is
 * left.
 */
import { router } from 'expo-router'
import { StyleSheet } from 'react-native'
import { fmtAmount, fmtExactPrice } from '#/core/format/numbers'
import { phoneTime } from '#/core/format/time'
import { IconChat } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Card, Row } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { Body, Label, Num, Pill } from '#/core/ui/text'
import { orderAddress } from '#/features/p2p/room/orderKey'
import { orderBadge, type MyOrderRow } from './myOrders'

/** One order with another person, and what it waits for. */
export function OrderCard({ row, unread }: { row: MyOrderRow; unread: number }) {
  const { t } = useTranslation()
  const { isBuyer, coin, fiat, counterparty } = row
  // Tries the name, then a text with the uid, then a general word. With `||` an empty name falls
  // through too, which `??` would let stand.
  const trader =
    counterparty.name ||
    (counterparty.uid ? t('p2p.myOrders.traderNumber', { uid: counterparty.uid }) : t('p2p.myOrders.trader'))
  // No unread mark appears at 0, and 100 or more show as '99+'. The order number is cut to its
  // last ten characters: '202601011234567890' shows as '1234567890', and an empty one gives way to
  // the id.
  return (
    <PressableRow role="link" onPress={() => router.push(orderAddress(row.reference))} style={styles.entry}>
      <Card style={styles.card}>
        <Row style={styles.line}>
          <Body style={[styles.bold, { color: isBuyer ? colors.green : colors.red }]}>
            {t(isBuyer ? 'p2p.buy' : 'p2p.sell')}
          </Body>
          <Body style={[styles.bold, styles.coin]}>{coin}</Body>
          {unread > 0 && (
            <Row style={styles.unread}>
              <IconChat size={16} color={colors.green} />
              <Num size={12} tone="up">
                {unread > 99 ? '99+' : unread}
              </Num>
            </Row>
          )}
          <Pill {...orderBadge(row, t)} style={styles.badge} />
        </Row>
        <Row between style={styles.line}>
          <Num fits size={20} style={styles.rest}>
            {fmtAmount(row.fiatAmount, 2)} <Label>{fiat}</Label>
          </Num>
          <Label>{`${fmtAmount(row.amount)} ${coin}`}</Label>
        </Row>
        <Row between style={styles.line}>
          <Label>{`${t('common.price')} ${fmtExactPrice(row.price)} ${fiat}`}</Label>
          <Label numberOfLines={1} style={styles.trader}>
            {trader}
          </Label>
        </Row>
        <Row between style={styles.line}>
          <Label>{phoneTime(row.createDate) || '--'}</Label>
          <Label style={styles.muted}>#{row.orderNo.slice(-10) || row.id}</Label>
        </Row>
      </Card>
    </PressableRow>
  )
}

/**
 * `minWidth: 0` lets the large amount shrink beside the coin amount. The trader's single line ends
 * at half the width, so a long name leaves room for the price.
 */
const styles = StyleSheet.create({
  entry: { marginBottom: spacing.md },
  card: { gap: 6 },
  line: { gap: spacing.sm },
  bold: { fontFamily: type.sansBold },
  // The coin's name never breaks: the badge takes another line instead.
  coin: { flexGrow: 1 },
  badge: { flexShrink: 1 },
  rest: { flex: 1, minWidth: 0 },
  unread: { gap: 4 },
  trader: { maxWidth: '50%' },
  muted: { color: colors.textMuted },
})
