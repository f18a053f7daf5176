import { Segmented } from '#/core/inputs/Segmented'
import { useTranslation } from '#/core/texts/i18n'
import type { Gateway } from './useGateway'

/** Chooses who handles the payment; renders nothing where there is no choice. */
export function GatewaySwitch({ gateway }: { gateway: Gateway }) {
  const { t } = useTranslation()
  if (!gateway.offered) return null
  return (
    <Segmented
      options={[
        { value: 'banxa', label: t('wallet.fiatDeposit.banxa') },
        { value: 'manual', label: t('wallet.fiatDeposit.otherMethods') },
      ]}
      value={gateway.mode}
      onChange={gateway.setMode}
    />
  )
}
