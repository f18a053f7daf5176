/*
 * Closes a completed trade with a message and lets the user rate the other party. `Rating` sends
 * the choice through `useAction` and on success writes the rated mark into the query cache. Once
 * `order.isRated` is set, thanks replace the buttons.
 */
import { useQueryClient } from '@tanstack/react-query'
import { StyleSheet, View } from 'react-native'
import { useAction } from '#/core/actions/useAction'
import { apiPost } from '#/core/api/client'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card, Row } from '#/core/ui/layout'
import { Body, Label, Title } from '#/core/ui/text'
import { tapFeedback } from '#/core/ui/toast'
import { orderKey } from './orderKey'
import { isAccepted, showAccepted } from './orderQueries'
import type { P2POrder } from './orderRecord'

interface CompletedProps {
  order: P2POrder
  reference: string
}

/** For a completed trade: each party may rate the other once. */
export function Completed(props: CompletedProps) {
  const { t } = useTranslation()
  return (
    <Card style={styles.card}>
      <Title style={styles.done}>{t('p2p.orderDetail.tradeCompleted')}</Title>
      <Body>{t('p2p.orderDetail.tradeCompletedBody')}</Body>
      <Rating {...props} />
    </Card>
  )
}

/**
 * Shared by the lookup and the cache update, so both speak of the same field that `Rating` tests
 * to hide its buttons.
 */
const RATED = { isRated: true }

function Rating({ order, reference }: CompletedProps) {
  const { t } = useTranslation()
  const cache = useQueryClient()
  const rate = useAction({
    name: `p2p-rate ${reference}`,
    send: (isPositive: boolean) =>
      apiPost('/uc/p2p/rate-order', { ...orderKey(reference), rating: isPositive ? 1 : 0 }),
    // Asks whether the order already carries the mark. It tells that a rating exists, not which of
    // the two it was.
    lookUp: () => isAccepted(reference, RATED),
    refresh: moneyMoved,
    asToast: true,
    title: () => `${t('p2p.orderDetail.rateCounterparty')} · ${order.number}`,
    failureText: t('p2p.orderDetail.ratingFailed'),
    // The cache is written first, so the card need not wait for the order to be fetched again
    // before it shows the thanks.
    onSuccess: () => {
      showAccepted(cache, reference, order, RATED)
      tapFeedback()
    },
  })
  // This return has to stay below the hooks: React needs the same hooks in each render, and
  // `isRated` can change while the card is shown.
  if (order.isRated) return <Body style={styles.done}>{t('p2p.orderDetail.thankYouFeedback')}</Body>
  // Both buttons are locked while a rating is under way, but only the one whose value is being
  // sent shows as loading. The label leaves out the emoji, so that screen readers get the plain
  // word.
  const button = (isPositive: boolean) => {
    const name = t(isPositive ? 'p2p.orderDetail.positive' : 'p2p.orderDetail.negative')
    return (
      <Button
        variant={isPositive ? 'success' : 'danger'}
        title={`${isPositive ? '👍' : '👎'} ${name}`}
        label={name}
        loading={rate.busy && rate.sending() === isPositive}
        disabled={rate.busy}
        onPress={() => rate.run(isPositive)}
        style={styles.button}
      />
    )
  }
  return (
    <View style={styles.rating}>
      <Title>{t('p2p.orderDetail.rateCounterparty')}</Title>
      <Label>{t('p2p.orderDetail.rateCounterpartyHint')}</Label>
      <Row style={styles.buttons}>
        {button(true)}
        {button(false)}
      </Row>
    </View>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.md },
  done: { color: colors.green },
  rating: { gap: spacing.sm },
  buttons: { gap: spacing.md, marginTop: spacing.sm },
  button: { flex: 1 },
})
