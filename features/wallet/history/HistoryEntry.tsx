/*
 * Turns one history row into a line of the list. Title, wallet tag, sign, tone and status are
 * derived from the row alone, so it keeps no state and asks for nothing.
 */
import { fmtAmount, pnlTone } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { Label } from '#/core/ui/text'
import { MoneyRow } from '#/features/wallet/MoneyRow'
import { walletLabel } from './historyQueries'
import type { HistoryRow } from './historyRows'
import { historyTime } from './historyTime'
import { describeWalletLogType } from './walletLog'

/** Rows of P2P orders hold their label as `type`; all others hold a code to look up. */
const typeLabel = (row: HistoryRow) =>
  row.key?.startsWith('p|') ? row.type : describeWalletLogType(row.type)

export function HistoryEntry({ row }: { row: HistoryRow }) {
  const { t } = useTranslation()
  // Without a `statusKey` the row reads as completed. An amount of 5 gets a plus sign here, while
  // a signless 25 gets none and is muted; a zero gets no plus sign either.
  const { amount, coin, signless, statusKey } = row
  return (
    <MoneyRow
      title={typeLabel(row)}
      tag={row.walletKey && walletLabel(row.walletKey)}
      note={row.memo !== '' && <Label numberOfLines={2}>{row.memo}</Label>}
      time={historyTime(row.createTime)}
      amount={`${!signless && amount > 0 ? '+' : ''}${fmtAmount(amount)} ${coin}`}
      tone={signless ? 'muted' : (pnlTone(amount) ?? 'muted')}
      status={
        statusKey
          ? {
              text: t(`wallet.records.status.${statusKey}`, row.statusLabel ?? statusKey),
              tone: row.statusTone ?? 'plain',
            }
          : { text: t('wallet.history.status.completed'), tone: 'up' }
      }
    />
  )
}
