/*
 * Shows one feedback record in a bottom sheet, with the passed item acting both as the content and
 * as the switch that opens the sheet. The sheet component hands the item to a details view, which
 * lays out heading, dates, text and screenshot, and a last part picks what to show as the answer.
 * No state is held here: closing goes back to the caller through onClose.
 */
import { StyleSheet, View } from 'react-native'
import { PrivateAttachment } from '#/core/files/PrivateAttachment'
import { feedbackScreenshotRef } from '#/core/files/uploadRules'
import { writeDay } from '#/core/format/time'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Card, Labelled, Row } from '#/core/ui/layout'
import { Body, Label, Pill, Title } from '#/core/ui/text'
import { FeedbackStatus, Reply } from './FeedbackList'
import type { FeedbackItem } from './feedbackRecords'
import { categoryLabel } from './feedbackRules'

interface FeedbackSheetProps {
  /**
   * Undefined hides the sheet, so the caller closes it by clearing the item.
   */
  item: FeedbackItem | undefined
  onClose: () => void
}

export function FeedbackSheet({ item, onClose }: FeedbackSheetProps) {
  const { t } = useTranslation()
  return (
    <BottomSheet visible={item !== undefined} onClose={onClose} title={t('feedback.detailTitle')}>
      {item && <Details item={item} />}
    </BottomSheet>
  )
}

/**
 * Mounted just while there is an item, so the fields are read without checks. An empty string
 * means the value is absent: an empty subject gets the default title and an empty category no
 * pill. The submitted row stays with a blank value when its date is empty, while the updated row
 * is left out.
 */
function Details({ item }: { item: FeedbackItem }) {
  const { t } = useTranslation()
  const { subject, category, content, createdAt, updatedAt } = item
  const screenshot = feedbackScreenshotRef(item)
  return (
    <View style={styles.details}>
      <View style={styles.head}>
        <Title>{subject || t('account.feedback.feedbackDefault')}</Title>
        <Row style={styles.pills}>
          <FeedbackStatus item={item} />
          {category !== '' && <Pill text={categoryLabel(category, t)} />}
        </Row>
      </View>
      <Card style={styles.times}>
        <Row between>
          <Label>{t('feedback.detailSubmitted')}</Label>
          <Body>{createdAt !== '' && writeDay(createdAt)}</Body>
        </Row>
        {updatedAt !== '' && (
          <Row between>
            <Label>{t('feedback.detailUpdated')}</Label>
            <Body>{writeDay(updatedAt)}</Body>
          </Row>
        )}
      </Card>
      <Labelled label={t('feedback.detailContent')}>
        <Card>
          <Body style={styles.text}>{content}</Body>
        </Card>
      </Labelled>
      {screenshot && (
        <Labelled label={t('feedback.detailScreenshot')}>
          <PrivateAttachment fileRef={screenshot} />
        </Labelled>
      )}
      <Labelled label={t('feedback.detailReplies')} style={styles.replies}>
        <Replies item={item} />
      </Labelled>
    </View>
  )
}

/**
 * The list of replies wins: adminReply is shown when that list is empty, and the muted line when
 * both are. A reply carries no id, so its place in the list serves as key.
 */
function Replies({ item: { replies, adminReply } }: { item: FeedbackItem }) {
  const { t } = useTranslation()
  if (replies.length > 0)
    return replies.map(({ responder, createdAt, content }, place) => (
      <Reply key={place} heading={responder || t('feedback.supportTeam')} time={createdAt} text={content} />
    ))
  return adminReply === '' ? (
    <Body style={styles.none}>{t('feedback.detailNoReplies')}</Body>
  ) : (
    <Reply heading={t('feedback.adminReply')} text={adminReply} />
  )
}

const styles = StyleSheet.create({
  details: { gap: spacing.lg },
  head: { gap: spacing.sm },
  pills: { gap: spacing.sm },
  times: { gap: spacing.sm },
  text: { lineHeight: 21 },
  replies: { gap: spacing.md },
  none: { color: colors.textMuted },
})
