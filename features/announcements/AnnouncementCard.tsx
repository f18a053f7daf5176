/*
 * Draws one announcement as a card that its parent opens and closes. Closed, it shows at most two
 * lines of the text; open, it shows all of it and a link to the page of the announcement. That
 * link lies outside the pressable row, so tapping it does not also close the card.
 */
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Card, Row } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { Body, Label, Pill } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { categoryTones, type AnnouncementItem } from './announcementRules'
import { GlyphPin } from './GlyphPin'

/**
 * The card keeps no state. The list decides which card is open, which lets it close one when
 * another is tapped.
 */
interface AnnouncementCardProps {
  item: AnnouncementItem
  open: boolean
  onPress: () => void
}

/** A tap expands the card to the whole text, without pictures. */
export function AnnouncementCard({ item, open, onPress }: AnnouncementCardProps) {
  const { t } = useTranslation()
  // `plain` may be empty. A closed card then leaves the text out, and an open one says that the
  // content could not be loaded, so that a tap still has a visible result. `title` travels along
  // in the link as a heading for the case that the loaded record has none.
  const { id, title, plain, category, date, isPinned } = item
  return (
    <Card style={styles.card}>
      <PressableRow role="button" aria-expanded={open} onPress={onPress} style={styles.words}>
        <Row between>
          <Row style={styles.marks}>
            <Pill text={t(`misc.announcements.categories.${category}`)} tone={categoryTones[category]} />
            {isPinned && <GlyphPin />}
          </Row>
          <Label>{date}</Label>
        </Row>
        <Body style={styles.title}>{title}</Body>
        {open ? (
          <Body style={styles.text}>{plain || t('misc.announcements.loadContentError')}</Body>
        ) : (
          plain !== '' && (
            <Body numberOfLines={2} style={styles.text}>
              {plain}
            </Body>
          )
        )}
      </PressableRow>
      {open && (
        <View style={styles.more}>
          <TextLink
            title={`${t('misc.announcements.openFull')} ›`}
            aria-label={`${t('misc.announcements.openFull')}: ${title}`}
            onPress={() => router.push({ pathname: '/announcements/[id]', params: { id, title } })}
          />
        </View>
      )}
    </Card>
  )
}

/**
 * The card has no padding because `words` and `more` bring their own; this way the pressable area
 * reaches the edges of the card.
 */
const styles = StyleSheet.create({
  card: { marginBottom: spacing.md, padding: 0 },
  words: { gap: spacing.sm, padding: spacing.lg },
  marks: { gap: spacing.sm },
  title: { fontFamily: type.sansBold, fontSize: 15, lineHeight: 21 },
  text: { color: colors.textSecondary, fontSize: 13, lineHeight: 20 },
  more: { paddingHorizontal: spacing.lg, paddingBottom: spacing.lg },
})
