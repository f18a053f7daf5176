import { useQuery } from '@tanstack/react-query'
import { router } from 'expo-router'
import { StyleSheet, Text, View } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { shortAddr } from '#/core/format/text'
import { useTranslation } from '#/core/texts/i18n'
import { colors, font, spacing } from '#/core/theme/theme'
import { Card, Divider, Row } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { Empty, Loading } from '#/core/ui/states'
import { Label, Num, Pill, Title } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { withdrawRecordsQuery } from './withdrawQueries'
import type { RecentWithdrawal } from './withdrawRecords'

export function RecentWithdrawals() {
  const { t } = useTranslation()
  const records = useQuery(withdrawRecordsQuery)
  return (
    <Card style={styles.card}>
      <Row between>
        <Title style={styles.title}>{t('wallet.withdraw.recentWithdrawals')}</Title>
        <Row style={styles.links}>
          <TextLink
            title={t('p2p.dashboard.viewAll')}
            onPress={() => router.push('/wallet/records?tab=withdraw')}
          />
          <TextLink
            role="button"
            title={t('wallet.withdraw.refresh')}
            onPress={() => void records.refetch()}
          />
        </Row>
      </Row>
      <QueryView
        query={records}
        loading={<Loading pad={24} />}
        empty={
          <Empty
            title={t('wallet.withdraw.noRecentWithdrawals')}
            text={t('wallet.withdraw.historyAppearsHere')}
          />
        }
      >
        {(rows) =>
          rows.map((row, index) => (
            <View key={row.id} style={styles.entry}>
              {index > 0 && <Divider />}
              <RecentRow row={row} />
            </View>
          ))
        }
      </QueryView>
    </Card>
  )
}

function RecentRow({ row }: { row: RecentWithdrawal }) {
  const { t } = useTranslation()
  const { amount, coin, address, network, hash, status } = row
  return (
    <Row between style={styles.row}>
      <View style={styles.what}>
        <Num tone="down">
          -{fmtAmount(amount)} {coin}
        </Num>
        <Label>
          {shortAddr(address)}
          {network !== '' && ` (${network})`}
        </Label>
        {hash !== '' && <Text style={styles.hash}>{shortAddr(hash, 10, 5)}</Text>}
      </View>
      <Pill tone={status.tone} text={t(`wallet.withdraw.status.${status.key}`)} />
    </Row>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.md },
  title: { flexShrink: 1, fontSize: 15 },
  links: { gap: spacing.lg },
  entry: { gap: spacing.md },
  row: { gap: spacing.sm },
  what: { flexShrink: 1, gap: 2 },
  hash: { ...font.mono, color: colors.blue, fontSize: 12 },
})
