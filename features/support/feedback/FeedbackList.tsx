/*
 * Lists the user's feedback in one card, each entry with its status, a short preview and the
 * team's reply if there is one. A press hands the entry to the caller, which decides how to show
 * it in full. The status pill and the reply block are exported, so that other views of an item can
 * draw them the same way.
 */
import { Fragment } from 'react'
import { StyleSheet, View } from 'react-native'
import { MessageBody } from '#/core/files/MessageBody'
import { writeDay } from '#/core/format/time'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Card, Divider, Row } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { Body, Label, Pill } from '#/core/ui/text'
import type { FeedbackItem } from './feedbackRecords'

interface FeedbackListProps {
  items: readonly FeedbackItem[]
  /**
   * Gets the whole item, so the caller needn't look it up again by an id that may be empty.
   */
  onOpen: (item: FeedbackItem) => void
}

export function FeedbackList({ items, onOpen }: FeedbackListProps) {
  const { t } = useTranslation()
  return (
    <Card style={styles.list}>
      {items.map((item, place) => {
        // The text fields use '' for a missing value, and the parts below test for that. An empty
        // id falls back to the place in the list as the key, as several entries without an id
        // would otherwise share one. Dividers stand before every entry but the first: three
        // entries get two.
        const { id, subject, content, adminReply, createdAt } = item
        return (
          <Fragment key={id || place}>
            {place > 0 && <Divider />}
            <PressableRow role="button" onPress={() => onOpen(item)} style={styles.item}>
              <Row between style={styles.line}>
                <Body numberOfLines={1} style={styles.subject}>
                  {subject || t('account.feedback.feedbackDefault')}
                </Body>
                <FeedbackStatus item={item} />
              </Row>
              {content !== '' && (
                <Body numberOfLines={2} style={styles.text}>
                  {content}
                </Body>
              )}
              {adminReply !== '' && <Reply heading={t('feedback.adminReply')} text={adminReply} />}
              <Row between>
                <Label>{createdAt !== '' && writeDay(createdAt)}</Label>
                <Label style={styles.green}>{t('feedback.viewDetails')}</Label>
              </Row>
            </PressableRow>
          </Fragment>
        )
      })}
    </Card>
  )
}

/**
 * Without a label there is no pill, whatever the status. Otherwise a status of 2 or more gets the
 * 'up' tone, and 0 or 1 gets gold.
 */
export function FeedbackStatus({ item: { status, statusLabel } }: { item: FeedbackItem }) {
  return statusLabel === '' ? null : <Pill text={statusLabel} tone={status >= 2 ? 'up' : 'gold'} />
}

interface ReplyProps {
  heading: string
  /**
   * Left out by the list above. It then defaults to '', and the heading stands without a date.
   */
  time?: string
  text: string
}

/** A reply of our team. */
export function Reply({ heading, time = '', text }: ReplyProps) {
  const { t } = useTranslation()
  return (
    <View style={styles.reply}>
      <Row between>
        <Label style={styles.green}>{heading}</Label>
        {time !== '' && <Label>{writeDay(time)}</Label>}
      </Row>
      <MessageBody content={text} attachmentLabel={t('p2p.orderDetail.attachment')} />
    </View>
  )
}

/**
 * The card gives up its vertical padding because each item brings its own, which makes that space
 * part of the pressable row. The subject's flex of 1 makes a long one shorten beside the pill.
 */
const styles = StyleSheet.create({
  list: { paddingVertical: 0 },
  item: { gap: spacing.sm, paddingVertical: spacing.lg },
  line: { gap: spacing.sm },
  subject: { flex: 1, fontFamily: type.sansBold },
  text: { color: colors.textSecondary, lineHeight: 20 },
  green: { color: colors.green, fontFamily: type.sansBold },
  reply: { gap: 6, paddingLeft: spacing.md, borderLeftWidth: 3, borderLeftColor: colors.green },
})
