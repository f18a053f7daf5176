/*
 * Turns coins and their balances into the rows of a searchable picker list, leaving the choice and
 * the visibility to the caller.
 */
import type { Big } from 'big.js'
import { fmtAmount } from '#/core/format/numbers'
import { PickerList } from '#/core/overlays/PickerList'
import { useTranslation } from '#/core/texts/i18n'
import { CoinLogo } from '#/core/ui/CoinLogo'

export interface CoinOption {
  coin: string
  /** What the user holds of the coin; undefined when the wallet doesn't list it, or isn't known. */
  amount: Big | undefined
}

interface CoinPickerModalProps {
  visible: boolean
  title: string
  options: CoinOption[]
  selected: string
  onSelect: (coin: string) => void
  onClose: () => void
}

/**
 * A balance is noted only above zero: both 0 and undefined leave the row without a note, so an
 * unknown balance is not passed off as an empty one.
 */
export function CoinPickerModal({ options, selected, ...picker }: CoinPickerModalProps) {
  const { t } = useTranslation()
  return (
    <PickerList
      {...picker}
      value={selected}
      options={options.map(({ coin, amount }) => ({
        value: coin,
        label: coin,
        icon: <CoinLogo coin={coin} size={28} />,
        note: amount?.gt(0) ? fmtAmount(amount.toNumber(), 6) : undefined,
      }))}
      searchHint={t('wallet.convert.searchCoin')}
      emptyText={t('wallet.convert.noCoinsFound')}
    />
  )
}
