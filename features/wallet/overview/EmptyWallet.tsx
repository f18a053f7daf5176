import { router } from 'expo-router'
import { View } from 'react-native'
import { useTotalBalance } from '#/core/balances/balances'
import { fmtUsd } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { Empty, Loading } from '#/core/ui/states'
import { TextLink } from '#/core/ui/TextLink'
import { usePrices } from '#/market-data/spotPrices'
import { mask } from './CoinRow'
import { walletTabs, type WalletTab } from './walletRules'

interface EmptyWalletProps {
  /** Nothing is in the spot wallet, where people look first: the money may lie in another one. */
  isSpot: boolean
  hidden: boolean
  onTab: (tab: WalletTab) => void
}

export function EmptyWallet({ isSpot, hidden, onTab }: EmptyWalletProps) {
  const { t } = useTranslation()
  const { loading, holding, unread, byAccount } = useTotalBalance(usePrices().bySymbol)
  if (isSpot && loading) return <Empty icon={<Loading pad={0} />} text={t('common.loading')} />
  const others = isSpot ? walletTabs.filter(({ value }) => value !== 'spot' && holding.includes(value)) : []
  const worth = (tab: WalletTab) => (unread.includes(tab) ? '--' : fmtUsd(byAccount[tab]))
  return (
    <Empty
      text={
        others.length === 0 ? (
          t('nav.empty.wallet.title')
        ) : (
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
        )
      }
      actionLabel={t('wallet.overview.deposit')}
      onAction={() => router.push('/wallet/deposit')}
    />
  )
}
