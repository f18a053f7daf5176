/*
 * Lists the account's latest deposits in a shared card, in a short form or in one for recovering a
 * missing deposit. The `forRecovery` flag picks the query, the empty text and the `tab` given to
 * the card, and is handed on to each row, where it changes the details and the wording of the
 * status.
 */
import { fmtAmount } from '#/core/format/numbers'
import { shortAddr } from '#/core/format/text'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { Empty } from '#/core/ui/states'
import { Label, Num } from '#/core/ui/text'
import { RecentCard, RecentRow } from '#/features/wallet/RecentCard'
import { shortTime } from '#/features/wallet/recordTime'
import { depositHistoryQuery, recoverHistoryQuery } from './depositQueries'
import { recentStatus, type RecentDeposit } from './depositRules'

interface RecentDepositsProps {
  /** For a user who misses a deposit: lists more, with longer hashes, and the status in words. */
  forRecovery?: boolean
}

export function RecentDeposits({ forRecovery = false }: RecentDepositsProps) {
  const { t } = useTranslation()
  // Only the argument of `useAccountQuery` depends on the flag; the hook itself runs on every
  // render, as React requires.
  const query = forRecovery ? recoverHistoryQuery : depositHistoryQuery
  // The index is part of each row's key because two deposits may share a hash, or have an empty
  // one.
  return (
    <RecentCard
      title={t('wallet.deposit.recentDeposits')}
      tab={forRecovery ? undefined : 'deposit'}
      query={useAccountQuery(query)}
      failedText={t('wallet.deposit.depositsLoadFailed')}
      empty={
        forRecovery ? (
          <Empty text={t('wallet.deposit.noRecentDeposits')} />
        ) : (
          <Empty
            title={t('wallet.deposit.noRecentDeposits')}
            text={t('wallet.deposit.depositsAppearOnceConfirmed')}
          />
        )
      }
      keyOf={(deposit, index) => `${index} ${deposit.hash}`}
      renderRow={(deposit) => <Deposit deposit={deposit} forRecovery={forRecovery} />}
    />
  )
}

function Deposit({ deposit, forRecovery }: { deposit: RecentDeposit; forRecovery: boolean }) {
  const { t } = useTranslation()
  const { amount, coin, hash, time } = deposit
  // A `key` wins over a `text`; the empty string only satisfies the type, in which both are
  // optional.
  const { key, text, tone } = recentStatus(deposit, forRecovery)
  // A narrow line breaks before a hash, never inside it.
  const short = (forRecovery ? shortAddr(hash, 10, 5) : shortAddr(hash)).replace('…', '\u2060…\u2060')
  // Empty parts are dropped, so no separator stands alone, and with no parts left the whole label
  // is omitted.
  const details = (forRecovery ? [short] : [shortTime(time), short]).filter(Boolean)
  return (
    <RecentRow status={{ tone, text: key === undefined ? (text ?? '') : t(key) }}>
      <Num tone="up">
        +{fmtAmount(amount)} {coin}
      </Num>
      {details.length > 0 && <Label>{details.join(' · ')}</Label>}
    </RecentRow>
  )
}
