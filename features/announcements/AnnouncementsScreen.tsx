/*
 * Lists announcements by category, with the pinned ones repeated on top while all are shown. The
 * chosen category decides which query feeds the list, and its rows are freed of repeats and
 * filtered before `PagedList` gets them. A single `open` key, shared by the pinned cards and the
 * list, says which card is expanded. A card that leads to the notifications closes the list, and
 * also stands below the text of an empty one.
 */
import { router, Stack } from 'expo-router'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { BRAND } from '#/core/api/config'
import { Chips } from '#/core/inputs/Chips'
import { PagedList } from '#/core/lists/PagedList'
import { useLongList } from '#/core/lists/useLongList'
import { withoutRepeats } from '#/core/lists/withoutRepeats'
import { useSignedIn } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card, Row } from '#/core/ui/layout'
import { Screen } from '#/core/ui/Screen'
import { Empty } from '#/core/ui/states'
import { Body, Title } from '#/core/ui/text'
import { AnnouncementCard } from './AnnouncementCard'
import { announcementBatchQuery, announcementPagesQuery } from './announcementQueries'
import { CATEGORIES, type AnnouncementItem } from './announcementRules'
import { GlyphPin } from './GlyphPin'

/**
 * "all" is no category of the server but the choice that switches filtering off.
 */
const choices = ['all', ...CATEGORIES] as const
type Choice = (typeof choices)[number]

export function AnnouncementsScreen() {
  const { t, language } = useTranslation()
  const [category, setCategory] = useState<Choice>('all')
  // The key of the expanded card, or an empty text when all are closed. Since there is one key,
  // opening a card closes the one before.
  const [open, setOpen] = useState('')
  const isAll = category === 'all'
  // "all" loads page after page. Every other choice shares one large batch under the same query
  // key, so changing between categories filters data that is already there.
  const list = useLongList(isAll ? announcementPagesQuery(language) : announcementBatchQuery(language))
  // Pages are asked for by number, so an announcement published between two requests can push an
  // old one onto the next page, where it would come a second time. `items` stays undefined until
  // there is data, which is different from an empty list.
  const items =
    list.data &&
    withoutRepeats(list.data.pages.flat(), ({ id }) => id).filter(
      (item) => isAll || item.category === category,
    )

  // The open card may be missing from the next category, or be open there without a tap, so the
  // choice closes it.
  const choose = (next: Choice) => {
    setOpen('')
    setCategory(next)
  }
  /** Pinned news has a second card in the list. With `place` in its key, each of the two opens by itself. */
  const card = (item: AnnouncementItem, place = '') => {
    // A pinned item with the id 7 gets "p-7" on top and "7" in the list. Without the prefix, a tap
    // on one would expand both.
    const key = place + item.id
    return (
      <AnnouncementCard
        key={key}
        item={item}
        open={open === key}
        onPress={() => setOpen(open === key ? '' : key)}
      />
    )
  }
  // Taken from the pages loaded so far: a pinned item on a later page joins this group once that
  // page is there. Within a category the group is left out, and the item stands in the list alone.
  const pinned = isAll ? (items ?? []).filter(({ isPinned }) => isPinned) : []
  return (
    <Screen edges={['bottom']}>
      <Stack.Screen options={{ title: t('misc.announcements.title') }} />
      <PagedList
        query={list}
        items={items}
        keyOf={({ id }) => id}
        rowHeight={140}
        choice={category}
        contentStyle={styles.content}
        empty={
          <>
            <Empty text={t('misc.announcements.empty')} />
            <NotifyCard />
          </>
        }
        end={<NotifyCard />}
        header={
          <View style={styles.header}>
            <Body style={styles.subtitle}>{t('misc.announcements.subtitle', { brand: BRAND })}</Body>
            <Chips
              options={choices.map((value) => ({
                value,
                label: t(`misc.announcements.categories.${value}`),
              }))}
              value={category}
              onChange={choose}
            />
            {pinned.length > 0 && (
              <View>
                <Row style={styles.pinned}>
                  <GlyphPin size={18} />
                  <Title>{t('misc.announcements.pinnedHeading')}</Title>
                </Row>
                {pinned.map((item) => card(item, 'p-'))}
              </View>
            )}
            {items && items.length > 0 && (
              <Title>
                {t(isAll ? 'misc.announcements.allHeading' : `misc.announcements.categories.${category}`)}
              </Title>
            )}
          </View>
        }
        renderItem={(item) => card(item)}
      />
    </Screen>
  )
}

/**
 * Someone who is signed out is sent to the log-in instead of the notifications.
 */
function NotifyCard() {
  const { t } = useTranslation()
  const signedIn = useSignedIn()
  return (
    <Card style={styles.notify}>
      <Title>{t('misc.announcements.notifyHeading')}</Title>
      <Body style={styles.subtitle}>{t('misc.announcements.notifyBody')}</Body>
      <Button
        variant="outline"
        size="sm"
        title={t('misc.announcements.openNotifications')}
        onPress={() => router.push(signedIn ? '/notifications' : '/(auth)/login')}
      />
    </Card>
  )
}

const styles = StyleSheet.create({
  content: { padding: spacing.lg },
  header: { gap: spacing.lg, paddingBottom: spacing.md },
  subtitle: { color: colors.textSecondary, lineHeight: 20 },
  pinned: { gap: spacing.sm, paddingBottom: spacing.md },
  notify: { gap: spacing.md },
})
