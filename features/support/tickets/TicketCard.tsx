/*
 * Draws one ticket as a row that leads to its conversation, along with the status pill that the
 * detail screen uses too. Both take plain ticket values and leave wording and colour to the ticket
 * rules.
 */
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { writeDay } from '#/core/format/time'
import { IconChevronRight } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { spacing, type } from '#/core/theme/theme'
import { Card } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { Body, Label, Pill } from '#/core/ui/text'
import type { TicketSummary } from './ticketRecords'
import { readable, ticketStatusBadge } from './ticketRules'

export function TicketCard({ ticket }: { ticket: TicketSummary }) {
  // The route's id parameter carries ticketNo, not the ticket's id, because the detail screen asks
  // the server by that number. In the line below the subject, an empty category or date is
  // filtered out, so no stray dot remains.
  const { ticketNo, subject, category, status, createdAt } = ticket
  return (
    <PressableRow
      role="link"
      onPress={() => router.push({ pathname: '/support/[id]', params: { id: ticketNo } })}
      style={styles.ticket}
    >
      <Card style={styles.card}>
        <View style={styles.words}>
          <Body numberOfLines={1} style={styles.subject}>
            {subject}
          </Body>
          <Label>
            {[ticketNo, readable(category), createdAt !== '' && writeDay(createdAt)]
              .filter(Boolean)
              .join(' · ')}
          </Label>
        </View>
        <TicketStatus status={status} />
        <IconChevronRight />
      </Card>
    </PressableRow>
  )
}

export function TicketStatus({ status }: { status: string }) {
  const { t } = useTranslation()
  // The status in readable form is the fallback when the key has no translation.
  const { tone, textKey } = ticketStatusBadge(status)
  return <Pill text={t(textKey, readable(status))} tone={tone} style={styles.status} />
}

const styles = StyleSheet.create({
  ticket: { paddingBottom: spacing.md },
  card: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  words: { flex: 1, gap: 4 },
  subject: { fontFamily: type.displayMedium },
  status: { alignSelf: 'center' },
})
