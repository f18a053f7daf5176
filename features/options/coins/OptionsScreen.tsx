/*
 * Shows the options of one coin: a head in which the coin is chosen, and for signed-in users the
 * tabs for trading and orders, plus a dialog for results. The coin flows from here into everything
 * below it. The moment it was chosen goes along to the settled orders, where lists read earlier
 * are ignored. The tab count and the dialog use the same query key, so both work from one cached
 * answer.
 */
import { Stack } from 'expo-router'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { LoginCard } from '#/core/gates/LoginCard'
import { UnderlineTabs } from '#/core/inputs/UnderlineTabs'
import { useSignedIn } from '#/core/session/session'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Screen } from '#/core/ui/Screen'
import { useSectionState } from '#/core/ui/sections'
import { TradeNav } from '#/core/ui/TradeNav'
import { coinOrdersQuery } from '#/features/options/optionQueries'
import { SettledOrders } from '#/features/options/results/SettledOrders'
import { emptyStake, noDuration } from '#/features/options/ticket/useTicket'
import { useDraft } from '#/features/options/useDraft'
import { CoinChoice, CoinHeader } from './CoinHeader'
import { CoinOrders } from './CoinOrders'
import { CoinTrade } from './CoinTrade'
import { OPTION_COINS } from './optionCoins'

/** Stakes on whether a coin will stand higher or lower in a few seconds or minutes. */
export function OptionsScreen() {
  const { t } = useTranslation()
  const signedIn = useSignedIn()
  const [coin, setCoin] = useSectionState<string>('options', 'coin', OPTION_COINS[0])
  // The function itself is passed, so the clock is read once, when the screen mounts, and not on
  // every render.
  const [since, setSince] = useState(Date.now)
  const choose = (chosen: string) => {
    // Pressing the current coin must not move `since`: the key of SettledOrders would stay the
    // same, and it takes `since` only when it mounts.
    if (chosen === coin) return
    setCoin(chosen)
    // Set together with the coin, because the changed key mounts SettledOrders anew and it then
    // starts from this moment.
    setSince(Date.now())
  }
  return (
    <Screen edges={['bottom']} belowBar={false}>
      <Stack.Screen options={{ headerShown: false }} />
      <TradeNav active="options" />
      <View style={styles.head}>
        <CoinHeader coin={coin} />
        <CoinChoice coin={coin} onChange={choose} />
      </View>
      {signedIn ? (
        <>
          <Options coin={coin} />
          <SettledOrders key={coin} coin={coin} since={since} />
        </>
      ) : (
        <View style={styles.login}>
          <LoginCard text={t('options.login')} />
        </View>
      )}
    </Screen>
  )
}

function Options({ coin }: { coin: string }) {
  const { t } = useTranslation()
  const [tab, setTab] = useState<'trade' | 'orders'>('trade')
  // The draft is held above the tabs. CoinTrade unmounts when the orders are opened, and state
  // kept there would go with it.
  const draft = useDraft(coin, emptyStake, noDuration, 'options')
  const { data: orders } = useAccountQuery(coinOrdersQuery(coin))
  // Stays undefined until the orders are read. Two empty lists give 0, which the label shows as
  // (0), so the check below is against undefined and not for a falsy value.
  const count = orders && orders.active.length + orders.completed.length
  const name = t('p2p.nav.orders')
  return (
    <>
      <UnderlineTabs
        style={styles.tabs}
        tabs={[
          { value: 'trade', label: t('markets.forexAccount.trade') },
          // No count while the orders aren't known.
          { value: 'orders', label: count === undefined ? name : `${name} (${count})` },
        ]}
        value={tab}
        onChange={setTab}
      />
      {tab === 'trade' ? <CoinTrade draft={draft} /> : <CoinOrders coin={coin} />}
    </>
  )
}

const styles = StyleSheet.create({
  head: { gap: spacing.md, paddingHorizontal: spacing.lg, paddingVertical: spacing.md },
  tabs: { paddingHorizontal: spacing.lg },
  login: { padding: spacing.lg },
})
