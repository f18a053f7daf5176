/*
 * Lets the user switch between positions, open orders and history, and narrows them by contract
 * family and by the selected pair. Both account queries are read here, because the tab labels need
 * their counts whichever tab is open. The rows are cut down to the pair before they go to a list,
 * while the family is handed on for the list to apply. The sheets at the bottom stay mounted on
 * every tab, and a guest sees an invitation in place of the lists.
 */
import { router } from 'expo-router'
import { useState } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { TickBox } from '#/core/inputs/TickBox'
import { UnderlineTabs } from '#/core/inputs/UnderlineTabs'
import { useSignedIn } from '#/core/session/session'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Row } from '#/core/ui/layout'
import { withData } from '#/core/ui/QueryView'
import { Label, Text } from '#/core/ui/text'
import { SharePnLModal } from '#/features/futures/card/SharePnLModal'
import { MetricExplainerModal } from '#/features/futures/explain/MetricExplainerModal'
import { entrustsQuery, positionsQuery } from '#/features/futures/futuresQueries'
import { HistoryList } from '#/features/futures/orders/HistoryList'
import { OrderList } from '#/features/futures/orders/OrderList'
import { showInTab, useFuturesTab } from '#/features/futures/tabState'
import { CloseAll } from './CloseAll'
import { LevelsSheet } from './LevelsSheet'
import { isOfFamily, isOfPair, type BottomTab, type FamilyFilter } from './listRules'
import { PositionList } from './PositionList'

/** Positions, open orders and history, below the order form. The tab's selected pair comes from `useFuturesTab`. */
export function PositionsPanel() {
  const { t } = useTranslation()
  const signedIn = useSignedIn()
  const selected = useFuturesTab(({ pair }) => pair)
  // These three choices live in the panel and not in the lists, so the family and the tick survive
  // a change of tab.
  const [tab, setTab] = useState<BottomTab>('positions')
  const [family, setFamily] = useState<FamilyFilter>('all')
  const [onlyPair, setOnlyPair] = useState(false)
  // Undefined lets every pair through, so the filters below need no case of their own for an
  // unticked box.
  const pair = onlyPair ? selected : undefined

  const positions = useAccountQuery(positionsQuery)
  const orders = useAccountQuery(entrustsQuery)
  // `pairSymbol` can be missing until the contracts are read. The plain `symbol` serves until
  // then, since BTC and BTC/USDT count as one pair.
  const heldHere = positions.data?.filter((one) => isOfPair(one.pairSymbol ?? one.symbol, pair))
  const ordersHere = orders.data?.filter(({ symbol }) => isOfPair(symbol, pair))
  // Counts what is left after both filters. With three rows of which one is Coin-M, choosing that
  // family gives (1). Rows that are not loaded count as none, and a zero is left out, so a label
  // never claims (0).
  const counted = (label: string, rows: { contractType: 0 | 1 }[] = []) => {
    const count = rows.filter((row) => isOfFamily(row, family)).length
    return count > 0 ? `${label} (${count})` : label
  }

  // Only the orders tab leads to the open orders. Positions and history both lead to the history.
  const viewAll = () => router.push(`/orders?tab=futures&scope=${tab === 'orders' ? 'open' : 'history'}`)
  // Every list gets the same filter and the same setter, so a family chosen in one of them holds
  // for the others.
  const filter = { family, onFamily: setFamily, onlyPair }
  return (
    <View style={styles.panel}>
      <Row style={styles.head}>
        <UnderlineTabs
          style={styles.tabs}
          tabs={[
            { value: 'positions', label: counted(t('markets.futures.positions.tab'), heldHere) },
            { value: 'orders', label: counted(t('trading.orders.tabs.open'), ordersHere) },
            { value: 'history', label: t('markets.futures.positions.history') },
          ]}
          value={tab}
          onChange={setTab}
        />
        <Pressable
          role="link"
          aria-label={t('trading.orders.viewMore')}
          onPress={viewAll}
          style={fades(styles.all)}
        >
          <Text fixed style={styles.allSign}>
            ≡
          </Text>
        </Pressable>
      </Row>
      <Row between>
        <Pressable
          role="checkbox"
          aria-checked={onlyPair}
          onPress={() => setOnlyPair(!onlyPair)}
          style={styles.tick}
        >
          <TickBox ticked={onlyPair} />
          <Label>{t('markets.futures.positions.hideOtherPairs')}</Label>
        </Pressable>
        {tab === 'positions' && heldHere && heldHere.length > 0 && (
          <CloseAll
            positions={heldHere.filter((position) => isOfFamily(position, family))}
            all={positions.data}
          />
        )}
      </Row>
      {!signedIn ? (
        <Label style={styles.signedOut}>{t('markets.futures.positions.logIn')}</Label>
      ) : tab === 'positions' ? (
        <PositionList query={withData(positions, heldHere)} all={positions.data} {...filter} />
      ) : tab === 'orders' ? (
        <OrderList query={withData(orders, ordersHere)} onViewAll={viewAll} {...filter} />
      ) : (
        <HistoryList pair={pair} onViewAll={viewAll} {...filter} />
      )}
      <Explainer />
      <SharePnLModal />
      <LevelsSheet positions={positions.data} />
    </View>
  )
}

/**
 * The topic lives in the shared tab state, so other parts of the tab can open this explanation.
 * Setting it back to undefined is what closes it.
 */
function Explainer() {
  const topic = useFuturesTab(({ explainer }) => explainer)
  const close = () => showInTab({ explainer: undefined })
  return <MetricExplainerModal visible={topic !== undefined} topic={topic} onClose={close} />
}

/**
 * The head aligns its children at the bottom, so that the border of the link meets the line under
 * the tabs. The link and the tick row are at least 44 high to be easy to hit.
 */
const styles = StyleSheet.create({
  panel: { gap: spacing.sm },
  head: { alignItems: 'flex-end' },
  tabs: { flex: 1 },
  // The border continues the line under the tabs.
  all: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
  allSign: { color: colors.textSecondary, fontSize: 22, lineHeight: 26 },
  tick: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm, minHeight: 44 },
  signedOut: { paddingVertical: spacing.xxl, color: colors.textMuted, textAlign: 'center' },
})
