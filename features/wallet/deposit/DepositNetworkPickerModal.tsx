import { readNumber } from '#/core/answers/readAnswer'
import { useTranslation } from '#/core/texts/i18n'
import { NetworkPicker } from '#/features/wallet/NetworkPicker'
import { minDeposit, type NetworkOption } from '#/features/wallet/networks'

interface NetworkPickerProps {
  visible: boolean
  coin: string
  networks: NetworkOption[]
  selected: number | undefined
  onClose: () => void
  onSelect: (id: number) => void
}

export function DepositNetworkPickerModal(props: NetworkPickerProps) {
  const { t } = useTranslation()
  const { coin, ...picker } = props
  return (
    <NetworkPicker
      {...picker}
      title={t('wallet.deposit.network')}
      isOff={({ coinNetwork }) => coinNetwork?.suspended === 1}
      detailsOf={(option) => {
        const minimum = minDeposit(option)
        const confirmations = readNumber(option.network?.confirmations)
        return [
          ...(minimum === undefined ? [] : [`Min: ${minimum} ${coin}`]),
          ...(confirmations > 0 ? [t('wallet.deposit.confirmations', { count: confirmations })] : []),
        ].join(' · ')
      }}
    />
  )
}
