import { useQuery } from '@tanstack/react-query'
import { fmtAmount } from '#/core/format/numbers'
import { shortAddr } from '#/core/format/text'
import { useTranslation } from '#/core/texts/i18n'
import { Empty } from '#/core/ui/states'
import { Label, Num } from '#/core/ui/text'
import { RecentCard, RecentRow } from '#/features/wallet/RecentCard'
import { shortTime } from '#/features/wallet/recordTime'
import { depositHistoryQuery, recoverHistoryQuery } from './depositQueries'
import { depositStatus, type RecentDeposit } from './depositRules'

interface RecentDepositsProps {
  /** For somebody who misses one: more of them, and of each what tells it from the others. */
  brief?: boolean
}

export function RecentDeposits({ brief = false }: RecentDepositsProps) {
  const { t } = useTranslation()
  const query = brief ? recoverHistoryQuery : depositHistoryQuery
  return (
    <RecentCard
      title={t('wallet.deposit.recentDeposits')}
      refreshText={t('wallet.deposit.refresh')}
      tab={brief ? undefined : 'deposit'}
      query={useQuery(query)}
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
      keyOf={(deposit, index) => `${index} ${deposit.hash}`}
      renderRow={(deposit) => <Deposit deposit={deposit} brief={brief} />}
    />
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
    <RecentRow status={{ tone, text: key === undefined ? (text ?? '') : t(key) }}>
      <Num tone="up">
        +{fmtAmount(amount)} {coin}
      </Num>
      {details.length > 0 && <Label>{details.join(' · ')}</Label>}
    </RecentRow>
  )
}
