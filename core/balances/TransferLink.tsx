import { router } from 'expo-router'
import { StyleSheet } from 'react-native'
import { fmtSpendable } from '#/core/format/amount'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Label } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { availableOf, readBalances, walletQuery, type CoinWallet } from './wallets'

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

interface TransferRowProps {
  wallet: OpenWallet
  coin: string
  /** Leads out of the wallet, and so shows only while it holds some of the coin. */
  to?: OpenWallet
}

/** "Futures Wallet: 0 USDT · Transfer": for whatever is paid from a wallet, or into it, and doesn't show its balance. */
export function TransferRow({ wallet, coin, to }: TransferRowProps) {
  const { t } = useTranslation()
  const { data } = useAccountQuery(walletQuery(wallet))
  const free = data && availableOf(readBalances(data), coin)
  if (to && !free?.gt(0)) return null
  return (
    <Row style={styles.row}>
      <Label style={styles.held}>
        {t(`wallet.transfer.wallet.${wallet}`)}: {fmtSpendable(free)} {coin}
      </Label>
      <TransferLink {...(to ? { from: wallet, to } : { to: wallet })} coin={coin} />
    </Row>
  )
}

const styles = StyleSheet.create({
  // With a gap of 8 around the row, the link's touch area meets neither the line above nor the one below.
  row: { paddingTop: 4, paddingBottom: 6, gap: spacing.md },
  held: { flexShrink: 1 },
})
