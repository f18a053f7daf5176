/*
 * Draws an order as two rows: direction and name with the time or result at the right, then stake
 * and duration with the prices. The right-hand parts come as finished nodes, so one layout serves
 * both running and settled orders. The countdown and the direction pill also stand alone for use
 * elsewhere.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { fmtPrice } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { spacing, type } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Body, Label, Num, Pill } from '#/core/ui/text'
import { useClock } from '#/core/ui/useClock'
import { fmtDuration, secondsLeft } from '#/features/options/ticket/ticketRules'

export function DirectionPill({ isUp }: { isUp: boolean }) {
  const { t } = useTranslation()
  return (
    <Pill
      tone={isUp ? 'up' : 'down'}
      text={t(isUp ? 'wallet.orders.side.up' : 'wallet.orders.side.down')}
      style={styles.pill}
    />
  )
}

interface OrderLineProps {
  isUp: boolean
  name: string
  stake: number
  seconds: number
  /** The time left, or the result. */
  end: ReactNode
  /** The opening price, and mostly the current or closing one. */
  prices: ReactNode
}

export function OrderLine({ isUp, name, stake, seconds, end, prices }: OrderLineProps) {
  const { t } = useTranslation()
  return (
    <View style={styles.order}>
      <Row between style={styles.line}>
        <Row style={styles.name}>
          <DirectionPill isUp={isUp} />
          <Body style={styles.bold}>{name}</Body>
        </Row>
        {end}
      </Row>
      <Row between style={styles.line}>
        <Label>{`${fmtPrice(stake, 2)} USDT · ${fmtDuration(seconds, t)}`}</Label>
        {prices}
      </Row>
    </View>
  )
}

/**
 * From this many seconds on the countdown takes the 'down' tone. Zero is included, so the text for
 * settling has it too.
 */
const HURRY = 10

/** Counts down by itself: only this text is drawn anew. */
export function TimeLeft({ order }: { order: { seconds: number; createTime: number } }) {
  const { t } = useTranslation()
  // The value stays between 0 and the order's full length. A 30-second order created at 100,000
  // has 10 left at 119,500, which is when the tone changes.
  const left = useClock((now) => secondsLeft(order, now))
  return (
    <Num size={13} tone={left <= HURRY ? 'down' : 'plain'}>
      {left > 0 ? t('common.duration.seconds', { seconds: left }) : t('options.settling')}
    </Num>
  )
}

/**
 * Rows wrap, so with large text or a long name the right-hand part moves below instead of being
 * squeezed.
 */
const styles = StyleSheet.create({
  order: { gap: 6, paddingVertical: spacing.md },
  line: { flexWrap: 'wrap', columnGap: spacing.md },
  name: { gap: spacing.sm },
  bold: { fontFamily: type.sansBold },
  pill: { alignSelf: 'center' },
})
