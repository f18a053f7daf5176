import { queryOptions, useQuery } from '@tanstack/react-query'
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { apiGet } from '#/core/api/client'
import { readList } from '#/core/format/lenient'
import { formatTime } from '#/core/format/time'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Card, Divider, Row } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { Body, Label, Num, Title } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { readActivity, type ActivityEntry } from '#/features/account/activity'

const latestActivityQuery = queryOptions({
  queryKey: ['activity-log'],
  queryFn: async () =>
    readList(await apiGet('/uc/activity/log?page=1&pageSize=10'))
      .map(readActivity)
      .slice(0, 5),
})

/** The latest sign-ins: whoever finds a strange one here has to act. */
export function LoginActivity() {
  const { t } = useTranslation()
  return (
    <Card style={styles.card}>
      <Row between>
        <Title>{t('account.profile.loginActivity')}</Title>
        <TextLink title={t('p2p.dashboard.viewAll')} onPress={() => router.push('/profile/activity')} />
      </Row>
      <QueryView query={useQuery(latestActivityQuery)} empty={t('account.profile.noRecentActivity')}>
        {(entries) =>
          entries.map((entry, index) => (
            <View key={entry.key}>
              {index > 0 && <Divider style={styles.divider} />}
              <Entry entry={entry} />
            </View>
          ))
        }
      </QueryView>
    </Card>
  )
}

function Entry({ entry }: { entry: ActivityEntry }) {
  const { t } = useTranslation()
  const { action, time, timeText, device, ip, location } = entry
  return (
    <View style={styles.entry}>
      <Row between style={styles.line}>
        <Body style={styles.action}>{action || t('account.activity.unknown')}</Body>
        <Num size={12} tone="muted" weight="500">
          {time ? formatTime(time.getTime(), minute) : timeText || '--'}
        </Num>
      </Row>
      <Row between style={styles.line}>
        <Label style={styles.device}>{device || t('account.devices.unknownDevice')}</Label>
        <Num size={12} tone="muted" weight="500">
          {ip || '-'}
        </Num>
      </Row>
      {location !== '' && <Label style={styles.location}>{location}</Label>}
    </View>
  )
}

const minute = {
  month: '2-digit',
  day: '2-digit',
  hour: '2-digit',
  minute: '2-digit',
  hourCycle: 'h23',
} as const

const styles = StyleSheet.create({
  card: { gap: spacing.sm },
  divider: { marginVertical: spacing.sm },
  entry: { gap: 4 },
  line: { gap: spacing.md },
  action: { flex: 1, fontFamily: type.sansBold },
  device: { flex: 1 },
  location: { color: colors.textMuted },
})
