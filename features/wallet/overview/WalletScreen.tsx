import { useQuery } from '@tanstack/react-query'
import { router } from 'expo-router'
import { useState } from 'react'
import { FlatList } from 'react-native'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { useTranslation } from '#/core/texts/i18n'
import { Screen } from '#/core/ui/Screen'
import { Empty, Loading } from '#/core/ui/states'
import { refreshControl } from '#/core/ui/usePullToRefresh'
import { CoinRow } from './CoinRow'
import { ForexCard } from './ForexCard'
import { WalletHeader } from './WalletHeader'
import { forexWalletQuery, walletQuery } from './walletQueries'
import { forexTotal, visibleRows, walletTotal, type WalletTab } from './walletRules'

export function WalletScreen() {
  const { t } = useTranslation()
  return (
    <SignedOutGate
      variant="wallet"
      title={t('wallet.overview.loginPrompt')}
      message={t('wallet.overview.loginSubtitle')}
      edges={['top']}
    >
      <Balances />
    </SignedOutGate>
  )
}

function Balances() {
  const { t } = useTranslation()
  const [tab, setTab] = useState<WalletTab>('spot')
  const [hidden, setHidden] = useState(false)
  const [hideZero, setHideZero] = useState(true)
  const [search, setSearch] = useState('')

  const isForex = tab === 'forex'
  const list = useQuery({ ...walletQuery(isForex ? 'spot' : tab), enabled: !isForex })
  const forex = useQuery({ ...forexWalletQuery, enabled: isForex })
  const shown = isForex ? forex : list
  const all = list.data ?? []
  const sum = isForex ? { usd: forexTotal(forex.data), approximate: false } : walletTotal(all)
  // Nobody's savings are gone because a list could not be read.
  const total = shown.data ? sum : undefined

  return (
    <Screen>
      <FlatList
        data={isForex ? [] : visibleRows(all, { hideZero, search })}
        keyExtractor={(row) => row.coin}
        renderItem={({ item }) => <CoinRow row={item} hidden={hidden} />}
        windowSize={5}
        keyboardShouldPersistTaps="handled"
        refreshControl={refreshControl(shown.isRefetching, shown.refetch)}
        ListHeaderComponent={
          <WalletHeader
            tab={tab}
            onTab={setTab}
            total={total}
            hidden={hidden}
            onHide={() => setHidden(!hidden)}
            search={search}
            onSearch={setSearch}
            hideZero={hideZero}
            onHideZero={() => setHideZero(!hideZero)}
          />
        }
        ListEmptyComponent={
          isForex ? (
            <ForexCard q={forex} t={t} />
          ) : list.isPending ? (
            <Empty icon={<Loading pad={0} />} text={t('common.loading')} />
          ) : list.isError && !list.data ? (
            <Empty
              text={t('common.loadError')}
              actionLabel={t('common.retry')}
              onAction={() => void list.refetch()}
            />
          ) : (
            <Empty
              text={t('nav.empty.wallet.title')}
              actionLabel={t('wallet.overview.deposit')}
              onAction={() => router.push('/wallet/deposit')}
            />
          )
        }
      />
    </Screen>
  )
}
