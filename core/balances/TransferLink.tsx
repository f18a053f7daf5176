import { router } from 'expo-router'
import { useTranslation } from '#/core/texts/i18n'
import { TextLink } from '#/core/ui/TextLink'
import type { CoinWallet } from './wallets'

/** The wallets between which coins move freely. The margin account takes no transfers. */
type OpenWallet = Exclude<CoinWallet, 'margin'>
interface Transfer {
  /** The spot wallet if not given: coins that were deposited or bought lie there. */
  from?: OpenWallet
  to: OpenWallet
  coin: string
}

/** Opens the transfer page with both wallets and the coin filled in. */
export const openTransfer = ({ from = 'spot', to, coin }: Transfer): void =>
  router.push(`/wallet/transfer?from=${from}&to=${to}&coin=${encodeURIComponent(coin)}`)

/** "Transfer": stands beside the balance of a wallet that may be empty while another one holds the money. */
export function TransferLink(transfer: Transfer) {
  const { t } = useTranslation()
  return <TextLink title={t('wallet.overview.transfer')} onPress={() => openTransfer(transfer)} />
}
