/*
 * Shows in a bottom sheet what happened to one loan. The id of the loan both opens the sheet and
 * selects the events to read. Each event gets a label, a day and its figures, and a repayment also
 * gets a table of how the payment was split. Which figures appear, and what counts as a repayment,
 * is decided in `historyRules`.
 */
import { StyleSheet, View } from 'react-native'
import { fmtUsd } from '#/core/format/numbers'
import { writeDay } from '#/core/format/time'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { colors, radius, spacing } from '#/core/theme/theme'
import { LabelValueTable } from '#/core/ui/LabelValueTable'
import { Row } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { Label, Num, Pill } from '#/core/ui/text'
import { loanEventsQuery } from './historyQueries'
import { eventFigures, eventLabel, isRepayment, type LoanEvent } from './historyRules'

interface LoanHistorySheetProps {
  /** Undefined while the sheet is closed. */
  orderId: number | undefined
  onClose: () => void
}

/**
 * `Events` is mounted only while there is an id, so a closed sheet requests nothing. The test is
 * against undefined, so an id of 0 would open it too.
 */
export function LoanHistorySheet({ orderId, onClose }: LoanHistorySheetProps) {
  const { t } = useTranslation()
  return (
    <BottomSheet visible={orderId !== undefined} onClose={onClose} title={t('earn.loans.loanHistory')}>
      {orderId !== undefined && <Events orderId={orderId} />}
    </BottomSheet>
  )
}

function Events({ orderId }: { orderId: number }) {
  const { t } = useTranslation()
  // The rows carry no id, so the index serves as key; that works because `Event` holds no state.
  // The note on older payments stands once below the list, as soon as one repayment has no
  // `debtBefore`.
  const events = useAccountQuery(loanEventsQuery(orderId))
  return (
    <QueryView query={events} empty={t('dust.noHistory')} failedText={t('loans.historyLoadError')}>
      {(rows) => (
        <View style={styles.events}>
          {rows.map((event, index) => (
            <Event key={index} event={event} />
          ))}
          {rows.some((event) => isRepayment(event) && event.debtBefore === undefined) && (
            <Label style={styles.note}>{t('earn.loans.breakdownLegacyNote')}</Label>
          )}
        </View>
      )}
    </QueryView>
  )
}

function Event({ event }: { event: LoanEvent }) {
  return (
    <View style={styles.event}>
      <Row between style={styles.figures}>
        <Pill text={eventLabel(event.eventType)} />
        <Label>{writeDay(event.createdAt)}</Label>
      </Row>
      <Row style={styles.figures}>
        {eventFigures(event).map(({ text, muted }) => (
          <Num key={text} size={13} tone={muted ? 'muted' : 'plain'}>
            {text}
          </Num>
        ))}
      </Row>
      {isRepayment(event) && <Breakdown event={event} />}
      {event.note !== '' && <Label style={styles.note}>{event.note}</Label>}
    </View>
  )
}

/** How much of a payment was interest, and how much principal. */
function Breakdown({ event }: { event: LoanEvent }) {
  const { t } = useTranslation()
  const { eventType, debtBefore, usdtAmount, interestPaid, principalPaid, debtAfter } = event
  // The split sums may be undefined, and `row` shows those as a dash. A sum of 0 is a real value
  // and is written as money.
  const row = (key: TextKey, value: number | undefined) => ({
    label: t(key),
    value: value === undefined ? '—' : fmtUsd(value),
  })
  // `Breakdown` is drawn only for repayments, so anything other than REPAID is a partial one here.
  const isFull = eventType === 'REPAID'
  return (
    <>
      <LabelValueTable
        rows={[
          row('earn.loans.debtBefore', debtBefore),
          row('earn.loans.repaymentAmount', usdtAmount),
          row('earn.loans.interestPaid', interestPaid),
          row('earn.loans.principalPaid', principalPaid),
          row('earn.loans.debtAfter', debtAfter),
        ]}
      />
      <Label style={isFull && styles.full}>
        {t(isFull ? 'earn.loans.repayFull' : 'earn.loans.repayPartial')}
      </Label>
    </>
  )
}

const styles = StyleSheet.create({
  events: { gap: spacing.md },
  event: { gap: spacing.md, padding: spacing.md, borderRadius: radius.md, backgroundColor: colors.surface },
  figures: { flexWrap: 'wrap', columnGap: spacing.md, rowGap: 4 },
  note: { lineHeight: 17 },
  full: { color: colors.green },
})
