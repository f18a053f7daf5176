/*
 * Shows what has happened to an order as a line of events, in the order in which the query gives
 * them. The query is polled for as long as the timeline is on screen, and `active` sets the pace.
 */
import { StyleSheet, View } from 'react-native'
import { phoneTime } from '#/core/format/time'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Card } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { Body, Label, Title } from '#/core/ui/text'
import { EventLine } from './EventLine'
import { eventActor, eventName } from './eventNames'
import { eventsQuery } from './orderQueries'
import type { P2POrder } from './orderRecord'

interface OrderTimelineProps {
  reference: string
  myUid: string
  counterparty: P2POrder['counterparty']
  /** Something may still happen. */
  active: boolean
}

const POLL_MS = 10_000
/**
 * An order that has ended is still read, at a third of the pace, so a late event turns up without
 * reopening the screen.
 */
const SLOW_POLL_MS = 30_000

/**
 * `parties` gathers the remaining props, `myUid` and `counterparty`, which `eventActor` needs to
 * name who acted.
 */
export function OrderTimeline({ reference, active, ...parties }: OrderTimelineProps) {
  const { t } = useTranslation()
  const events = useAccountQuery({
    ...eventsQuery(reference),
    refetchInterval: active ? POLL_MS : SLOW_POLL_MS,
  })
  const nothing = (
    <View style={styles.empty}>
      <Body>{t('p2p.orderDetail.timelineEmpty')}</Body>
      <Label style={styles.centred}>{t('p2p.orderDetail.timelineEmptyHint')}</Label>
    </View>
  )
  // An event without an id falls back to its position as key. The note drops a missing time or
  // actor, so the dot stands only between two parts. The last event is the filled one.
  return (
    <Card style={styles.card}>
      <Title>{t('p2p.orderDetail.timeline')}</Title>
      <QueryView query={events} empty={nothing}>
        {(list) => (
          <EventLine
            events={list.map((event, index) => ({
              key: event.id || String(index),
              title: eventName(event.type, t),
              lines: [event.detail],
              note: [phoneTime(event.createdAt), eventActor(event, parties, t)].filter(Boolean).join('  ·  '),
              filled: index === list.length - 1,
            }))}
          />
        )}
      </QueryView>
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.md },
  empty: { alignItems: 'center', gap: 4, paddingVertical: spacing.md },
  centred: { textAlign: 'center' },
})
