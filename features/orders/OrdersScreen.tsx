/*
 * Shows the orders of one market at a time, open or past, behind a gate for those who are signed
 * out. The link sets the first market and scope through `startView`; from then on the tabs and
 * switches change the state in `Orders`. That state picks the list: core markets go to `OrderList`
 * with a filter, the others to `OrdersExtraList`.
 */
import { useLocalSearchParams } from 'expo-router'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { Segmented } from '#/core/inputs/Segmented'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Screen } from '#/core/ui/Screen'
import type { FamilyFilter } from '#/features/futures/positions/listRules'
import { ModuleTabs } from './ModuleTabs'
import { isCore, startView, type OrderMarket, type OrderScope } from './orderMarkets'
import { OrdersExtraList } from './others/OrdersExtraList'
import { OrderList } from './trades/OrderList'
import type { OrderRow } from './trades/orderRow'

export function OrdersScreen() {
  const { t } = useTranslation()
  return (
    <SignedOutGate
      variant="orders"
      headerTitle={t('p2p.nav.orders')}
      title={t('orders.loginTitle')}
      message={t('orders.loginSubtitle')}
    >
      <Orders />
    </SignedOutGate>
  )
}

type ScopeTexts = Record<OrderScope, TextKey>
/**
 * Holds only the markets whose words differ; the others fall back to `usualTexts`.
 */
const scopeTexts: Partial<Record<OrderMarket, ScopeTexts>> = {
  forex: { open: 'wallet.orders.sub.openPositions', history: 'wallet.orders.sub.closedPositions' },
  p2p: { open: 'wallet.orders.sub.open', history: 'wallet.orders.sub.completed' },
}
const usualTexts: ScopeTexts = { open: 'wallet.orders.sub.open', history: 'markets.forex.history' }

function Orders() {
  const { t } = useTranslation()
  const link = useLocalSearchParams()
  // The link is read for this state on the first render only, so later changes of its `tab` or
  // `scope` don't move the view.
  const [{ market, scope }, setView] = useState(() => startView(link))
  const [contracts, setContracts] = useState<FamilyFilter>('all')
  // Worked out on each render: leaving the futures history lifts the filter, and coming back
  // brings it on again while the link still says so.
  const onlyLiquidated = market === 'futures' && scope === 'history' && link.liquidated === '1'

  function changeMarket(next: OrderMarket) {
    // The filter also runs on spot and margin rows, but its switch shows for futures only. Left at
    // 'usdtm' it would hide rows without `futures`, since undefined is not false.
    setContracts('all')
    // Conversions have only a history and no switch. The scope then stays: from open spot orders
    // by way of 'convert' to 'margin' the user lands in the history.
    setView({ market: next, scope: next === 'convert' ? 'history' : scope })
  }
  const isShown = ({ futures, statusKey }: OrderRow) =>
    (contracts === 'all' || futures?.isInverse === (contracts === 'coinm')) &&
    (!onlyLiquidated || statusKey === 'liquidated')

  const texts = scopeTexts[market] ?? usualTexts
  // The keys of the lists make React mount a new one when the market, scope or contract filter
  // changes, so no state of one list carries over to the next.
  return (
    <Screen edges={['bottom']}>
      <View style={styles.controls}>
        <ModuleTabs value={market} onChange={changeMarket} label={(one) => t(`wallet.orders.tab.${one}`)} />
        {market !== 'convert' && (
          <View style={styles.inset}>
            <Segmented
              options={[
                { value: 'open', label: t(texts.open) },
                { value: 'history', label: t(texts.history) },
              ]}
              value={scope}
              onChange={(next: OrderScope) => setView({ market, scope: next })}
            />
          </View>
        )}
        {market === 'futures' && (
          <View style={styles.inset}>
            <Segmented
              compact
              options={[
                { value: 'all', label: t('common.all') },
                { value: 'usdtm', label: 'USDT-M' },
                { value: 'coinm', label: 'COIN-M' },
              ]}
              value={contracts}
              onChange={setContracts}
            />
          </View>
        )}
      </View>
      {isCore(market) ? (
        <OrderList key={`${market} ${scope} ${contracts}`} market={market} scope={scope} isShown={isShown} />
      ) : (
        <OrdersExtraList key={`${market} ${scope}`} market={market} scope={scope} />
      )}
    </Screen>
  )
}

const styles = StyleSheet.create({
  controls: { gap: spacing.md, paddingTop: spacing.lg, paddingBottom: spacing.xs },
  inset: { paddingHorizontal: spacing.lg },
})
