/*
 * Shows the latest withdrawals as rows of a RecentCard, which gets the query whole, together with
 * what to show when there are none and how to key and draw a row.
 */
import { fmtAmount } from '#/core/format/numbers'
import { shortAddr } from '#/core/format/text'
import { useTranslation } from '#/core/texts/i18n'
import { colors } from '#/core/theme/theme'
import { CopyEnds } from '#/core/ui/CopyEnds'
import type { Reading } from '#/core/ui/QueryView'
import { Empty } from '#/core/ui/states'
import { Label, Num } from '#/core/ui/text'
import { RecentCard, RecentRow } from '#/features/wallet/RecentCard'
import type { RecentWithdrawal } from './withdrawRecords'

export function RecentWithdrawals({ query }: { query: Reading<RecentWithdrawal[]> }) {
  const { t } = useTranslation()
  return (
    <RecentCard
      title={t('wallet.withdraw.recentWithdrawals')}
      tab="withdraw"
      query={query}
      empty={
        <Empty
          title={t('wallet.withdraw.noRecentWithdrawals')}
          text={t('wallet.withdraw.historyAppearsHere')}
        />
      }
      keyOf={({ id }) => id}
      renderRow={(withdrawal) => <Withdrawal withdrawal={withdrawal} />}
    />
  )
}

/**
 * `status.key` selects the text and `status.tone` the look, so a new key needs a text under
 * 'wallet.withdraw.status'. The minus sign is written in the row, so the amount has to come
 * without one.
 */
function Withdrawal({ withdrawal }: { withdrawal: RecentWithdrawal }) {
  const { t } = useTranslation()
  // A missing network or hash is an empty string here, and its part of the row is left out. The
  // hash is shown shortened but handed to CopyEnds in full.
  const { amount, coin, address, network, hash, status } = withdrawal
  return (
    <RecentRow status={{ tone: status.tone, text: t(`wallet.withdraw.status.${status.key}`) }}>
      <Num tone="down">
        -{fmtAmount(amount)} {coin}
      </Num>
      <Label>
        {shortAddr(address)}
        {network !== '' && ` (${network})`}
      </Label>
      {hash !== '' && <CopyEnds text={hash} shown={shortAddr(hash, 10, 5)} color={colors.blue} />}
    </RecentRow>
  )
}
