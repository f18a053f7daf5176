/*
 * Shows the newest entries of the account's activity log as a card, with a link to the full list.
 * The query fetches and shortens the list, `QueryView` stands between it and the rows, and each
 * entry is drawn by `ActivityLines`. A divider goes above every entry but the first, so five
 * entries have four dividers.
 */
import { queryOptions, useQuery } from '@tanstack/react-query'
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { needList } from '#/core/answers/readAnswer'
import { apiGet } from '#/core/api/client'
import { numericMoment } from '#/core/format/time'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Card, Divider, Row } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { Title } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { readActivity } from '#/features/account/activity'
import { ActivityLines } from '#/features/account/ActivityLines'

/**
 * Defined outside the component, so every render uses the same key and with it the same cache
 * entry.
 */
const latestActivityQuery = queryOptions({
  queryKey: ['account', 'activity-log'],
  // Asks for ten entries and keeps the first five in the order they came; a log of three gives
  // three. What lands in the cache is the shortened list.
  queryFn: async () =>
    needList(await apiGet('/uc/activity/log?page=1&pageSize=10'))
      .map(readActivity)
      .slice(0, 5),
})

/** The latest entries of the activity log, so that the user notices what somebody else has done. */
export function LoginActivity() {
  const { t } = useTranslation()
  return (
    <Card style={styles.card}>
      <Row between>
        <Title>{t('account.profile.loginActivity')}</Title>
        <TextLink
          title={`${t('p2p.dashboard.viewAll')} ›`}
          onPress={() => router.push('/profile/activity')}
        />
      </Row>
      <QueryView query={useQuery(latestActivityQuery)} empty={t('account.profile.noRecentActivity')}>
        {(entries) =>
          entries.map((entry, index) => (
            <View key={entry.key}>
              {index > 0 && <Divider style={styles.divider} />}
              <ActivityLines
                entry={entry}
                unnamed={t('account.activity.unknown')}
                timeStyle={numericMoment}
              />
            </View>
          ))
        }
      </QueryView>
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.sm },
  divider: { marginVertical: spacing.sm },
})
