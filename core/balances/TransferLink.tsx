import { router } from 'expo-router'
import { useTranslation } from '#/core/texts/i18n'
import { TextLink } from '#/core/ui/TextLink'
import type { CoinWallet } from './wallets'

interface TransferLinkProps {
  /** The margin account takes no transfers. */
  to: Exclude<CoinWallet, 'margin'>
  coin: string
}

/** "Transfer": stands beside the balance of a wallet that may be empty while the money lies in the spot wallet. */
export function TransferLink({ to, coin }: TransferLinkProps) {
  const { t } = useTranslation()
  const open = () => router.push(`/wallet/transfer?from=spot&to=${to}&coin=${encodeURIComponent(coin)}`)
  return <TextLink title={t('wallet.overview.transfer')} onPress={open} />
}
