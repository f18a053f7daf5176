/*
 * Puts the wallet page together behind a sign-in gate. The chosen tab decides which of two queries
 * is in use, and the answer feeds the header's total, the list rows and pull-to-refresh alike.
 * Tab, search and switches are held here and handed to the header, which reports changes back. The
 * forex wallet has no coin rows and is shown through the list's empty slot.
 */
import { router } from 'expo-router'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { List } from '#/core/lists/List'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { QueryView } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { Empty, Loading } from '#/core/ui/states'
import { CoinRow } from './CoinRow'
import { ForexCard } from './ForexCard'
import { WalletHeader } from './WalletHeader'
import { coinTabQuery, forexWalletQuery } from './walletQueries'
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

/**
 * Separate from the gate's component so that its state and queries begin when the gate renders it,
 * not before.
 */
function Balances() {
  const { t } = useTranslation()
  const [tab, setTab] = useState<WalletTab>('spot')
  const [hidden, setHidden] = useState(false)
  const [hideZero, setHideZero] = useState(true)
  const [search, setSearch] = useState('')

  const isForex = tab === 'forex'
  // Hooks can't be called conditionally, so both queries are set up on every render, and the flag
  // beside each is true just for the one the tab needs. 'spot' merely fills in during forex, which
  // `coinTabQuery` doesn't accept.
  const list = useAccountQuery(coinTabQuery(isForex ? 'spot' : tab), !isForex)
  const forex = useAccountQuery(forexWalletQuery, isForex)
  const shown = isForex ? forex : list
  const all = list.data ?? []
  // Sums all rows, not the visible ones: a search or hidden zero balances leave the total as it
  // is.
  const sum = isForex ? { usd: forexTotal(forex.data), approximate: false } : walletTotal(all)
  // Undefined, not 0, while the wallet can't be read.
  const total = shown.data ? sum : undefined

  // Forex passes no items on purpose, since that is what brings up `ForexCard`. Refreshing follows
  // `shown`, so a pull reads the wallet on screen again.
  return (
    <Screen>
      <List
        items={isForex ? [] : visibleRows(all, { hideZero, search })}
        keyOf={(row) => row.coin}
        renderItem={(row) => <CoinRow row={row} hidden={hidden} />}
        rowHeight={72}
        refreshControl={usePullToRefresh(shown.refetch, { reading: shown.isRefetching })}
        header={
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
        empty={
          isForex ? (
            <ForexCard q={forex} t={t} />
          ) : (
            <View style={styles.empty}>
              <QueryView
                query={list}
                loading={<Empty icon={<Loading pad={0} />} text={t('common.loading')} />}
                empty={
                  <Empty
                    text={t('nav.empty.wallet.title')}
                    actionLabel={t('wallet.overview.deposit')}
                    onAction={() => router.push('/wallet/deposit')}
                  />
                }
              />
            </View>
          )
        }
      />
    </Screen>
  )
}

const styles = StyleSheet.create({ empty: { paddingHorizontal: spacing.lg } })
