/*
 * Shows the log of what was done on the account as a list that grows page by page and can be
 * narrowed to one kind of device. `ActivityLog` joins the pages read so far, drops repeated
 * entries and only then applies the filter. The filter therefore works on the phone, on entries
 * already read, and is not part of the request.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { numericMoment } from '#/core/format/time'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { IconUser } from '#/core/icons/icons'
import { Segmented } from '#/core/inputs/Segmented'
import { PagedList } from '#/core/lists/PagedList'
import { useLongList } from '#/core/lists/useLongList'
import { withoutRepeats } from '#/core/lists/withoutRepeats'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Card, Divider, Row } from '#/core/ui/layout'
import { Screen } from '#/core/ui/Screen'
import { SkeletonList } from '#/core/ui/Skeleton'
import { Label } from '#/core/ui/text'
import type { ActivityLogEntry, DeviceKind } from '#/features/account/activity'
import { ActivityLines } from '#/features/account/ActivityLines'
import { activityQuery } from './activityQuery'

export function ActivityScreen() {
  const { t } = useTranslation()
  const title = t('account.activity.title')
  return (
    <SignedOutGate variant="profile" headerTitle={title} title={t('account.activity.loginTitle')}>
      <Screen edges={['bottom']}>
        <ActivityLog />
      </Screen>
    </SignedOutGate>
  )
}

/**
 * `all` is not a kind of device: it switches the filter off.
 */
type Filter = 'all' | DeviceKind
/**
 * The labels are keys because `t` comes from a hook and isn't available out here; `ActivityLog`
 * translates them when it draws.
 */
const filters: { value: Filter; label: TextKey }[] = [
  { value: 'all', label: 'common.all' },
  { value: 'mobile', label: 'mobile.activity.filterMobile' },
  { value: 'desktop', label: 'mobile.activity.filterDesktop' },
  { value: 'other', label: 'mobile.activity.filterOther' },
]

/**
 * A component of its own, so that its query hook runs only once the gate renders what is inside
 * it.
 */
function ActivityLog() {
  const { t } = useTranslation()
  const query = useLongList(activityQuery)
  const [filter, setFilter] = useState<Filter>('all')
  // Pages are cut by position. If an entry is added at the front between two reads, the last row
  // of page 1 comes again as the first of page 2, and two rows would share a key. Before the first
  // page is there, `entries` stays undefined, which is different from an empty log.
  const entries = query.data && withoutRepeats(query.data.pages.flat(), ({ key }) => key)
  return (
    <PagedList
      query={query}
      items={entries?.filter(({ kind }) => filter === 'all' || kind === filter)}
      keyOf={({ key }) => key}
      renderItem={(entry) => (
        <Card style={styles.card}>
          <ActivityLines
            entry={entry}
            unnamed={t('account.activity.unknownAction')}
            color={actionColor(entry)}
            timeStyle={moment}
          />
        </Card>
      )}
      rowHeight={110}
      choice={filter}
      header={
        <View style={styles.header}>
          <Row style={styles.about}>
            <IconUser size={20} color={colors.textSecondary} />
            <Label style={styles.words}>{t('account.activity.headerDesc')}</Label>
          </Row>
          <Segmented
            compact
            options={filters.map(({ value, label }) => ({ value, label: t(label) }))}
            value={filter}
            onChange={setFilter}
          />
        </View>
      }
      loading={<SkeletonList avatar={false} rows={6} />}
      reasonOr={t('account.activity.failedLoad')}
      empty={t('account.activity.noRecords')}
      end={
        <View style={styles.end}>
          <Divider style={styles.line} />
          <Label>{t('account.activity.endOfList')}</Label>
        </View>
      }
      contentStyle={styles.content}
    />
  )
}

/** Actions that may take money or the account away stand out. */
function actionColor({ action }: ActivityLogEntry): string {
  // The order of the tests decides when several words match: `DELETE_2FA` is red, not gold, and
  // `login password` is gold, not green. Small letters make the match independent of how the
  // action is written. An action without any of these words gets the normal text colour.
  const words = action.toLowerCase()
  if (/withdraw|delete/.test(words)) return colors.red
  if (/password|2fa/.test(words)) return colors.gold
  return words.includes('login') ? colors.green : colors.text
}

/**
 * Adds a short year to the shared numeric form. It stands outside the component, so each render
 * passes on the same object.
 */
const moment = { year: '2-digit', ...numericMoment } as const

/**
 * `words` takes the width that the icon leaves, so the description wraps instead of running out of
 * the row.
 */
const styles = StyleSheet.create({
  content: { paddingBottom: spacing.lg },
  header: { gap: spacing.md, padding: spacing.lg },
  about: { gap: spacing.sm },
  words: { flex: 1, lineHeight: 17 },
  card: { marginHorizontal: spacing.lg, marginBottom: spacing.sm },
  end: { alignItems: 'center', gap: spacing.sm, paddingTop: spacing.md },
  line: { alignSelf: 'center', width: 40 },
})
