import { router } from 'expo-router'
import type { ReactNode } from 'react'
import { View } from 'react-native'
import { sumHoldings, useTotalBalance } from '#/core/balances/balances'
import { fmtUsd } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { Empty, Loading } from '#/core/ui/states'
import { TextLink } from '#/core/ui/TextLink'
import { usePrices } from '#/market-data/spotPrices'
import { mask } from './CoinRow'
import { walletTabs, type WalletTab } from './walletRules'

interface OtherWalletsProps {
  hidden: boolean
  onTab: (tab: WalletTab) => void
}
interface EmptyWalletProps extends OtherWalletsProps {
  /** For the spot wallet, where people look first: their money may lie in another one. */
  namesOthers: boolean
}

export const EmptyWallet = ({ namesOthers, ...others }: EmptyWalletProps) =>
  namesOthers ? <OtherWallets {...others} /> : <Nothing />

function Nothing({ instead }: { instead?: ReactNode }) {
  const { t } = useTranslation()
  return (
    <Empty
      text={instead ?? t('nav.empty.wallet.title')}
      actionLabel={t('wallet.overview.deposit')}
      onAction={() => router.push('/wallet/deposit')}
    />
  )
}

/** A component of its own, since it reads every wallet and follows all prices. */
function OtherWallets({ hidden, onTab }: OtherWalletsProps) {
  const { t } = useTranslation()
  const prices = usePrices().bySymbol
  const { loading, answered } = useTotalBalance(prices)
  const { holding, unread, byAccount } = sumHoldings(answered, prices)
  const others = walletTabs.filter(({ value }) => value !== 'spot' && holding.includes(value))
  // A wallet that has never answered may hold something: it is named, but only beside those that do.
  if (others.every(({ value }) => answered.unread.includes(value)))
    // One service that hangs keeps nobody waiting.
    return loading && others.length > 1 ? (
      <Empty icon={<Loading pad={0} />} text={t('common.loading')} />
    ) : (
      <Nothing />
    )
  const worth = (tab: WalletTab) => (unread.includes(tab) ? '--' : fmtUsd(byAccount[tab]))
  return (
    <Nothing
      instead={
        <View>
          {others.map(({ value, labelKey }) => (
            <TextLink
              key={value}
              role="button"
              size="md"
              title={`${t(labelKey)}: ${hidden ? mask : worth(value)} →`}
              onPress={() => onTab(value)}
            />
          ))}
        </View>
      }
    />
  )
}
