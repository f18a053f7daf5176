import { StyleSheet } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { CopyEnds } from '#/core/ui/CopyEnds'
import { Label } from '#/core/ui/text'
import { MoneyRow } from '#/features/wallet/MoneyRow'
import { longTime } from '#/features/wallet/recordTime'
import type { RecordRow } from './recordRules'

export function RecordEntry({ row }: { row: RecordRow }) {
  const { t } = useTranslation()
  const { coin, sign } = row
  const { key, label, tone } = row.status
  return (
    <MoneyRow
      title={coin}
      tag={row.network}
      note={row.ref !== '' && <CopyEnds text={row.ref} />}
      time={row.time === '' ? '—' : longTime(row.time)}
      amount={`${sign}${fmtAmount(row.amount)} ${coin}`}
      tone={sign === '+' ? 'up' : 'down'}
      status={{ text: key === undefined ? label : t(`wallet.records.status.${key}`), tone }}
    >
      {row.fee > 0 && (
        <Label style={styles.fee}>
          {t('wallet.convert.fee')} {fmtAmount(row.fee)} {coin}
        </Label>
      )}
    </MoneyRow>
  )
}

const styles = StyleSheet.create({ fee: { fontSize: 11 } })
