/*
 * Shows, in a bottom sheet, the appeals about one order. The summary handed in decides only
 * whether the sheet is open, what its title says and which order to ask about; the texts, pictures
 * and answers come from a second query, made by order. Each record found becomes a card, and the
 * fields of that record decide whether the card offers the answer form, a note that an answer was
 * sent, or a button for more evidence.
 */
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { phoneTime } from '#/core/format/time'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card, Divider, Row } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { SuccessBox } from '#/core/ui/states'
import { Body, Label, Pill, Title } from '#/core/ui/text'
import { orderAddress } from '#/features/p2p/room/orderKey'
import { appealsQuery } from '#/features/p2p/room/orderQueries'
import type { AppealSummary } from './appealQueries'
import { appealPill, isOpenAppeal, mayRespond, reasonText, type AppealDetail } from './appealRecord'
import { AppealResponse } from './AppealResponse'
import { AttachEvidence } from './AttachEvidence'
import { EvidencePictures } from './EvidenceField'

interface AppealDetailModalProps {
  /**
   * Undefined keeps the sheet closed, so the parent opens and closes it with this one value.
   */
  appeal: AppealSummary | undefined
  /**
   * Has to set `appeal` back to undefined; the sheet keeps no open state of its own.
   */
  onClose: () => void
}

/** The appeals about one order, with a way to answer them or to add evidence. */
export function AppealDetailModal({ appeal, onClose }: AppealDetailModalProps) {
  const { t } = useTranslation()
  // The content is mounted only with an appeal, so nothing is asked of the exchange while the
  // sheet is closed. An appeal without a number gets a title made from its id.
  return (
    <BottomSheet
      firm="cross"
      visible={appeal !== undefined}
      onClose={onClose}
      title={appeal && (appeal.appealNo || t('p2p.appeals.appealNumber', { id: appeal.id }))}
    >
      {appeal && <Appeals order={appeal.order} onLeave={onClose} />}
    </BottomSheet>
  )
}

/**
 * Asks by order and not by the id of the row that was pressed, so an order with two appeals shows
 * two cards, whichever of them was opened.
 */
function Appeals({ order, onLeave }: { order: string; onLeave: () => void }) {
  const { t } = useTranslation()
  const query = useAccountQuery(appealsQuery(order))
  return (
    <View style={styles.content}>
      <Button
        variant="outline"
        title={t('p2p.appeal.openOrder')}
        onPress={() => {
          // Closes the sheet before the order is pushed. Without this the parent would still hold
          // the appeal, and the sheet would stay open while the order's page comes up.
          onLeave()
          router.push(orderAddress(order))
        }}
      />
      <QueryView query={query} empty={t('p2p.appeal.noDetail')} failedText={t('p2p.appeal.detailFailed')}>
        {(appeals) => appeals.map((one) => <AppealCard key={one.id} appeal={one} order={order} />)}
      </QueryView>
    </View>
  )
}

function AppealCard({ appeal, order }: { appeal: AppealDetail; order: string }) {
  const { t } = useTranslation()
  // Texts that the record lacks are empty strings here, so each optional part below is tested
  // against ''. The date of the decision sits inside the part for `adminNote`: without a note, it
  // isn't shown either.
  const { isComplainant, content, createDate, respondentNote, adminNote, resolvedAt, status } = appeal
  // The last three parts shut one another out. The accused sees the form while the appeal is open
  // and unanswered, and the success box once `hasResponded` is set, even after the decision.
  // Whoever filed it sees the evidence button while it is open. An accused who never answered an
  // appeal now CLOSED sees none of them.
  return (
    <Card style={styles.card}>
      <Row between style={styles.line}>
        <Title style={styles.reason}>{reasonText(appeal.appealType, t)}</Title>
        <Pill {...appealPill(status)} />
      </Row>
      <Label>{t(isComplainant ? 'p2p.appeals.filedByYou' : 'p2p.appeals.filedAgainstYou')}</Label>
      {content !== '' && <Body>{content}</Body>}
      {createDate !== '' && <Label>{t('p2p.appeal.filedAt', { date: phoneTime(createDate) })}</Label>}
      <EvidencePictures appeal={appeal} size={76} />
      {respondentNote !== '' && (
        <>
          <Divider />
          <Label style={styles.response}>{t('p2p.appeal.counterpartyResponse')}</Label>
          <Body>{respondentNote}</Body>
        </>
      )}
      {adminNote !== '' && (
        <>
          <Divider />
          <Label style={styles.decision}>{t('p2p.appeal.adminDecision')}</Label>
          <Body>{adminNote}</Body>
          {resolvedAt !== '' && <Label>{phoneTime(resolvedAt)}</Label>}
        </>
      )}
      {mayRespond(appeal) && (
        <>
          <Divider />
          <AppealResponse appeal={appeal} />
        </>
      )}
      {!isComplainant && appeal.hasResponded && <SuccessBox text={t('p2p.appeal.responseSubmitted')} />}
      {isComplainant && isOpenAppeal(status) && (
        <>
          <Divider />
          <AttachEvidence order={order} />
        </>
      )}
    </Card>
  )
}

/**
 * The reason may shrink, so that a long one leaves room for the status pill beside it.
 */
const styles = StyleSheet.create({
  content: { gap: spacing.lg },
  card: { gap: spacing.md, backgroundColor: colors.bg },
  line: { gap: spacing.md },
  reason: { flexShrink: 1 },
  response: { color: colors.blue },
  decision: { color: colors.gold },
})
