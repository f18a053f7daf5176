/*
 * Shows the user's latest deposits in a card, with a link to the full records and a way to read
 * them again. One query feeds everything: each deposit becomes a row whose status comes from
 * depositStatus, and the card chooses between loading, rows, failure and an empty text.
 */
import { useQuery } from '@tanstack/react-query'
import { router } from 'expo-router'
import { useTranslation } from 'react-i18next'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { shortAddr } from '#/core/format/text'
import { colors, spacing, type } from '#/core/theme/theme'
import { Card, Divider, Row } from '#/core/ui/layout'
import { Empty, LoadFailed, Loading } from '#/core/ui/states'
import { Label, Num, Pill, Title } from '#/core/ui/text'
import { depositHistoryQuery } from './depositQueries'
import { depositStatus, type RecentDeposit } from './depositRules'
import { shortTime } from './recordTime'

/**
 * The order of the cases matters. Rows are tested before the error, because React Query keeps the
 * earlier data when a later read fails: the deposits then stay on screen, and the failure shows
 * only when there are none.
 */
export function RecentDeposits() {
  const { t } = useTranslation()
  const history = useQuery(depositHistoryQuery)
  // There is no data before the first answer or after a failed first read; the empty list lets the
  // cases below test only the length.
  const deposits = history.data ?? []
  return (
    <Card style={styles.card}>
      <Row between>
        <Title style={styles.title}>{t('wallet.deposit.recentDeposits')}</Title>
        <Row style={styles.links}>
          <TextLink
            label={t('p2p.dashboard.viewAll')}
            onPress={() => router.push('/wallet/records?tab=deposit')}
          />
          <TextLink label={t('wallet.deposit.refresh')} onPress={() => void history.refetch()} />
        </Row>
      </Row>
      {history.isPending ? (
        <Loading pad={24} />
      ) : deposits.length > 0 ? (
        deposits.map((deposit, index) => (
          <View key={`${index} ${deposit.hash}`} style={styles.entry}>
            {index > 0 && <Divider />}
            <Deposit deposit={deposit} />
          </View>
        ))
      ) : history.isError ? (
        <LoadFailed text={t('wallet.deposit.depositsLoadFailed')} onRetry={() => void history.refetch()} />
      ) : (
        <Empty
          title={t('wallet.deposit.noRecentDeposits')}
          text={t('wallet.deposit.depositsAppearOnceConfirmed')}
        />
      )}
    </Card>
  )
}

function Deposit({ deposit }: { deposit: RecentDeposit }) {
  const { t } = useTranslation()
  // A status has either a `key` to translate or a `text` to show as it is. With neither, the pill
  // stays blank.
  const { key, text, tone } = depositStatus(deposit)
  // Empty parts are dropped before joining, so a deposit whose short hash is empty shows just its
  // time, with no separator left hanging.
  const details = [shortTime(deposit.time), shortAddr(deposit.hash)].filter(Boolean)
  return (
    <Row between>
      <View>
        <Num tone="up">
          +{fmtAmount(deposit.amount)} {deposit.coin}
        </Num>
        <Label>{details.join(' · ')}</Label>
      </View>
      <Pill tone={tone} text={key === undefined ? (text ?? '') : t(key)} />
    </Row>
  )
}

/**
 * The text is small, so `hitSlop` extends the area that reacts to touch by 14 on each side.
 */
function TextLink({ label, onPress }: { label: string; onPress: () => void }) {
  return (
    <Pressable role="link" hitSlop={14} onPress={onPress}>
      <Text style={styles.link}>{label}</Text>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.md },
  title: { fontSize: 15 },
  links: { gap: spacing.lg },
  link: { color: colors.green, fontFamily: type.sansBold, fontSize: 12 },
  entry: { gap: spacing.md },
})
