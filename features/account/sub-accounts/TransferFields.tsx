/*
 * The input part of the transfer dialog: direction, coin and amount. It holds no state; each
 * change goes to the form as a partial update and comes back as the new transfer. The balance of
 * the sending side sets the field's maximum and the note beside it.
 */
import type Big from 'big.js'
import { fmtSpendable } from '#/core/format/amount'
import { AmountField } from '#/core/inputs/AmountField'
import { Chips } from '#/core/inputs/Chips'
import { Segmented } from '#/core/inputs/Segmented'
import { useTranslation } from '#/core/texts/i18n'
import { Labelled } from '#/core/ui/layout'
import { availableFor, coinsFor, type SubAccount } from './subRules'
import type { SubAccountsForm } from './useSubAccounts'

interface TransferFieldsProps {
  form: SubAccountsForm
  sub: SubAccount
  spot: ReadonlyMap<string, Big> | undefined
}

export function TransferFields({ form, sub, spot }: TransferFieldsProps) {
  const { t } = useTranslation()
  const { transfer, changeTransfer } = form
  const { direction, coin, typed } = transfer
  // Taken from the master's coins or from the sub-account's, depending on the direction. Undefined
  // means the balance is not known, and the note is then left out. A balance of zero is still a
  // Big object and therefore truthy, so its note does appear.
  const available = availableFor(transfer, sub, spot)
  // Names the side the money leaves, in step with the balance chosen above.
  const whose = t(direction === 'MASTER_TO_SUB' ? 'subaccount.masterBalance' : 'subaccount.subBalance')
  return (
    <>
      <Segmented
        options={[
          { value: 'MASTER_TO_SUB', label: t('subaccount.toSub') },
          { value: 'SUB_TO_MASTER', label: t('subaccount.toMaster') },
        ]}
        value={direction}
        onChange={(next) => changeTransfer({ direction: next })}
        toneFor={() => 'up'}
      />
      <Labelled label={t('subaccount.coin')}>
        <Chips
          // Each direction has other coins: a new row begins at the chosen one, however far the old one was scrolled.
          key={direction}
          options={coinsFor(direction, coin, sub, spot).map((one) => ({ value: one, label: one }))}
          value={coin}
          onChange={(next) => changeTransfer({ coin: next })}
        />
      </Labelled>
      <AmountField
        label={t('subaccount.amount')}
        value={typed}
        onChangeText={(next) => changeTransfer({ typed: next })}
        max={available}
        decimals={18}
        note={available && `${whose}: ${fmtSpendable(available)} ${coin}`}
      />
    </>
  )
}
