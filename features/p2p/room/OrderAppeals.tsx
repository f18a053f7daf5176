/*
 * Shows the appeals about an order, each with its status, its steps, its pictures and, where
 * allowed, a form to respond. The list comes from a query of its own, while `hasOpenAppeal` on the
 * order decides how often it is polled and when it is read at once. Until that list has an entry,
 * the short record on the order itself fills the gap. The status of an appeal drives both its pill
 * and the last step of its timeline.
 */
import { useEffect, useRef } from 'react'
import { StyleSheet } from 'react-native'
import { entryOf } from '#/core/answers/readAnswer'
import { untilAnswered } from '#/core/api/queryClient'
import { phoneTime } from '#/core/format/time'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation, type TFunction } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Card, Divider, Row } from '#/core/ui/layout'
import { Body, Label, Pill, Title, type NumTone } from '#/core/ui/text'
import { mayRespond, type AppealDetail } from '#/features/p2p/appeals/appealRecord'
import { AppealResponse } from '#/features/p2p/appeals/AppealResponse'
import { EvidencePictures } from '#/features/p2p/appeals/EvidenceField'
import { appealTypeText, APPEAL_STATUS_PILLS } from './appealWords'
import { EventLine, type LineEvent } from './EventLine'
import { appealsQuery } from './orderQueries'
import type { P2POrder } from './orderRecord'

const POLL_MS = 15_000

/** The appeals about this order, and how far each of them is. */
export function OrderAppeals({ reference, order }: { reference: string; order: P2POrder }) {
  const { hasOpenAppeal } = order
  // An open appeal is read every 15 seconds. Otherwise the interval is left to `untilAnswered`.
  const appeals = useAccountQuery({
    ...appealsQuery(reference),
    refetchInterval: hasOpenAppeal ? POLL_MS : untilAnswered,
  })
  // Reads the appeals at once when one is filed, and once more when it is closed, for the decision.
  const { refetch } = appeals
  // Starts at the current value, so the effect does nothing on mount and the query's first read is
  // not doubled.
  const before = useRef(hasOpenAppeal)
  useEffect(() => {
    // True in both directions: from false to true when an appeal is filed, and back when it is
    // decided. The second read matters because the polling stops at that moment.
    if (before.current !== hasOpenAppeal) void refetch()
    before.current = hasOpenAppeal
  }, [hasOpenAppeal, refetch])

  // An empty list counts like one not loaded yet, and both fall through to the order's own record.
  if (appeals.data?.length) return appeals.data.map((one) => <AppealCard key={one.id} appeal={one} />)
  return order.appeal ? <AppealSummary appeal={order.appeal} /> : null
}

function AppealCard({ appeal }: { appeal: AppealDetail }) {
  const { t } = useTranslation()
  const { isComplainant, hasResponded } = appeal
  return (
    <Card style={styles.card}>
      <Row between style={styles.row}>
        <Title style={styles.title}>{appeal.appealNo || t('p2p.orderDetail.appeal')}</Title>
        <Pill {...statusPill(appeal.status, t)} />
      </Row>
      <Row between style={styles.row}>
        <Body style={styles.title}>{appealTypeText(appeal.appealType, t)}</Body>
        <Label>{t(isComplainant ? 'p2p.appealSection.youFiled' : 'p2p.appealSection.filedAgainstYou')}</Label>
      </Row>
      <Divider />
      <Label>{t('p2p.appealSection.timeline')}</Label>
      <EventLine events={appealSteps(appeal, t)} />
      <EvidencePictures appeal={appeal} size={64} />
      {mayRespond(appeal) && (
        <>
          <Divider />
          <AppealResponse inRoom appeal={appeal} />
        </>
      )}
      {!isComplainant && hasResponded && (
        <Body style={styles.sent}>{t('p2p.appealSection.responseSubmitted')}</Body>
      )}
    </Card>
  )
}

function statusPill(status: string, t: TFunction): { text: string; tone: NumTone } {
  // A status without an entry in the table gets the pill for PENDING, so an unknown or empty one
  // does not break the card.
  const { name, tone } = entryOf(APPEAL_STATUS_PILLS, status) ?? APPEAL_STATUS_PILLS.PENDING!
  return { text: t(`p2p.appealSection.status.${name}`), tone }
}

/**
 * Builds the steps from oldest to newest: the filing, then a response if there is one, then at
 * most one step for the present status. REVIEWING with a response gives filed, answer, review. An
 * unknown status adds no last step.
 */
function appealSteps(appeal: AppealDetail, t: TFunction): LineEvent[] {
  const { status, createDate, content, resolvedAt, adminNote } = appeal
  const filed = { key: 'filed', title: t('p2p.appealSection.appealFiled') }
  const steps: LineEvent[] = [{ ...filed, lines: [phoneTime(createDate), content] }]
  if (appeal.hasResponded)
    steps.push({
      key: 'answer',
      title: t('p2p.appealSection.counterpartyResponded'),
      lines: [appeal.respondentNote],
      color: colors.blue,
    })
  if (status === 'RESOLVED' || status === 'REJECTED')
    steps.push({
      key: 'decision',
      title: t(`p2p.appealSection.${status === 'RESOLVED' ? 'resolvedByAdmin' : 'rejectedByAdmin'}`),
      lines: [phoneTime(resolvedAt), adminNote],
      color: colors.green,
    })
  if (status === 'REVIEWING')
    steps.push({ key: 'review', title: t('p2p.appealSection.adminReviewing'), color: colors.blue })
  // An empty status counts as waiting, in line with the pill's fallback.
  if (status === 'PENDING' || status === '')
    steps.push({ key: 'wait', title: t('p2p.appealSection.waitingReview'), color: colors.textMuted })
  return steps
}

/** What the order itself says of its appeal, for as long as no list of appeals has it. */
function AppealSummary({ appeal }: { appeal: NonNullable<P2POrder['appeal']> }) {
  const { t } = useTranslation()
  // These fields are shown nearly as they come, without the tables of words used above. The type
  // only has its underscores replaced: 'buyer_not_paid' reads 'buyer not paid'.
  const { status, type, content, adminNote } = appeal
  const tone = status === 'RESOLVED' ? 'up' : status === 'REJECTED' ? 'down' : 'gold'
  return (
    <Card style={styles.card}>
      <Row between style={styles.row}>
        <Title>{t('p2p.orderDetail.appeal')}</Title>
        <Pill text={status || 'PENDING'} tone={tone} />
      </Row>
      {type !== '' && <Label>{type.replaceAll('_', ' ')}</Label>}
      {content !== '' && <Body>{content}</Body>}
      {adminNote !== '' && <Body style={styles.note}>{t('p2p.order.adminNote', { note: adminNote })}</Body>}
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.md },
  row: { gap: spacing.md },
  title: { flexShrink: 1 },
  sent: { color: colors.green },
  note: { color: colors.gold },
})
