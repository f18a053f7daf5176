import { useQuery } from '@tanstack/react-query'
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { shortAddr } from '#/core/format/text'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Card, Divider, Row } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { Empty, Loading } from '#/core/ui/states'
import { Label, Num, Pill, Title } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { shortTime } from '#/features/wallet/recordTime'
import { depositHistoryQuery, recoverHistoryQuery } from './depositQueries'
import { depositStatus, type RecentDeposit } from './depositRules'

interface RecentDepositsProps {
  /** For somebody who misses one: more of them, and of each what tells it from the others. */
  brief?: boolean
}

export function RecentDeposits({ brief = false }: RecentDepositsProps) {
  const { t } = useTranslation()
  const history = useQuery(brief ? recoverHistoryQuery : depositHistoryQuery)
  return (
    <Card style={styles.card}>
      <Row between>
        <Title style={styles.title}>{t('wallet.deposit.recentDeposits')}</Title>
        <Row style={styles.links}>
          {!brief && (
            <TextLink
              title={t('p2p.dashboard.viewAll')}
              onPress={() => router.push('/wallet/records?tab=deposit')}
            />
          )}
          <TextLink
            role="button"
            title={t('wallet.deposit.refresh')}
            onPress={() => void history.refetch()}
          />
        </Row>
      </Row>
      <QueryView
        query={history}
        loading={<Loading pad={24} />}
        failedText={t('wallet.deposit.depositsLoadFailed')}
        empty={
          brief ? (
            <Empty text={t('wallet.deposit.noRecentDeposits')} />
          ) : (
            <Empty
              title={t('wallet.deposit.noRecentDeposits')}
              text={t('wallet.deposit.depositsAppearOnceConfirmed')}
            />
          )
        }
      >
        {(deposits) =>
          deposits.map((deposit, index) => (
            <View key={`${index} ${deposit.hash}`} style={styles.entry}>
              {index > 0 && <Divider />}
              <Deposit deposit={deposit} brief={brief} />
            </View>
          ))
        }
      </QueryView>
    </Card>
  )
}

function Deposit({ deposit, brief }: { deposit: RecentDeposit; brief: boolean }) {
  const { t } = useTranslation()
  const { amount, coin, hash, time } = deposit
  const { key, text, tone } = depositStatus(deposit, brief)
  // A narrow line breaks before a hash, never inside it.
  const short = (brief ? shortAddr(hash, 10, 5) : shortAddr(hash)).replace('…', '\u2060…\u2060')
  const details = (brief ? [short] : [shortTime(time), short]).filter(Boolean)
  return (
    <Row between style={styles.deposit}>
      <View style={styles.what}>
        <Num tone="up">
          +{fmtAmount(amount)} {coin}
        </Num>
        {details.length > 0 && <Label>{details.join(' · ')}</Label>}
      </View>
      <Pill tone={tone} text={key === undefined ? (text ?? '') : t(key)} />
    </Row>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.md },
  title: { fontSize: 15 },
  links: { gap: spacing.lg },
  entry: { gap: spacing.md },
  deposit: { gap: spacing.sm },
  what: { flexShrink: 1, gap: 2 },
})
