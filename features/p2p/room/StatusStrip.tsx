/*
 * Sums up the order in one card: side, status and, while payment is due, the remaining time. The
 * deadline is a fixed moment from the order record, and the parts that count down compare it with
 * the clock through timeToPay, so they go on between two polls.
 */
import { StyleSheet } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Announced } from '#/core/ui/Announced'
import { Card, Row } from '#/core/ui/layout'
import { Label, Num, Pill } from '#/core/ui/text'
import { useClock } from '#/core/ui/useClock'
import type { P2POrder } from './orderRecord'
import { statusPill, timeToPay } from './orderRules'

/** Which side the user is on, how far the order is, and how long the buyer has to pay. */
export function StatusStrip({ order }: { order: P2POrder }) {
  const { t } = useTranslation()
  const { isBuyer, coin, status, payUntil } = order
  // The countdown and its hint need both status 0 and a known deadline. If the answer said 900
  // seconds were left, payUntil is the time of that answer plus 900,000 milliseconds.
  return (
    <Card style={styles.strip}>
      <Row style={styles.line}>
        <Pill
          text={t(isBuyer ? 'p2p.postAd.buyCoin' : 'p2p.postAd.sellCoin', { coin })}
          tone={isBuyer ? 'up' : 'down'}
        />
        <Announced style={styles.status}>
          <Pill {...statusPill(order, t)} />
        </Announced>
        {status === 0 && payUntil !== undefined && <TimeLeft payUntil={payUntil} />}
      </Row>
      {status === 0 && payUntil !== undefined && <TimeHint payUntil={payUntil} isBuyer={isBuyer} />}
    </Card>
  )
}

function TimeLeft({ payUntil }: { payUntil: number }) {
  const text = useClock((now) => timeToPay(payUntil, now).text)
  // Hurry changes only the colour, from gold to the tone used for down; the text comes from the
  // same calculation.
  const hurry = useClock((now) => timeToPay(payUntil, now).hurry)
  return (
    <Num size={18} tone={hurry ? 'down' : 'gold'} style={styles.time}>
      {text}
    </Num>
  )
}

function TimeHint({ payUntil, isBuyer }: { payUntil: number; isBuyer: boolean }) {
  const { t } = useTranslation()
  const isOver = useClock((now) => timeToPay(payUntil, now).isOver)
  // Once time is up, buyer and seller get the same alert. Before that, the buyer is told to
  // complete the payment and the seller that it is awaited.
  if (isOver)
    return (
      <Announced role="alert">
        <Label style={styles.over}>{t('p2p.order.expiredHint')}</Label>
      </Announced>
    )
  return (
    <Label>
      {t(isBuyer ? 'p2p.orderDetail.completePaymentWithin' : 'p2p.orderDetail.waitingBuyerPayment')}
    </Label>
  )
}

const styles = StyleSheet.create({
  strip: { gap: spacing.sm },
  line: { gap: spacing.sm, flexWrap: 'wrap' },
  status: { alignSelf: 'flex-start' },
  time: { marginStart: 'auto' },
  over: { color: colors.red },
})
