/*
 * Puts the account strip above a choice of three lists and draws the one chosen. The choice lives
 * in the terminal state as tradeSubTab: ListChoice writes it, and TradeTab reads it to decide
 * which list to mount, so other parts of the terminal can open a certain list by setting it. The
 * lists fetch their own data through shared query objects, and the refresh button rereads these
 * together.
 */
import { ScrollView, StyleSheet, View } from 'react-native'
import { useSignedIn } from '#/core/session/session'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { readAgain } from '#/core/ui/pullToRefresh'
import { CloseAll } from '#/features/forex/CloseAll'
import { accountQuery, pendingOrdersQuery, positionsQuery } from '#/features/forex/forexQueries'
import { ink } from '#/features/forex/terminal/ink'
import { InkButton, InkList, Nothing, Words } from '#/features/forex/terminal/InkParts'
import { useTerminal, type Terminal, type TerminalList } from '#/features/forex/terminal/terminalState'
import { AccountStrip } from './AccountStrip'
import { ClosedList, terminalHistoryQuery } from './ClosedList'
import { PendingCard } from './PendingCard'
import { PositionCard } from './PositionCard'

/**
 * What the refresh button rereads, whichever list is open. A query for a further list has to be
 * added here too, or the button would pass it over.
 */
const SHOWN = [accountQuery, positionsQuery, pendingOrdersQuery, terminalHistoryQuery]

/** The account, with its positions, pending orders and closed trades. */
export function TradeTab({ terminal }: { terminal: Terminal }) {
  const { t } = useTranslation()
  // The selector picks out one field, and the comparisons below mount at most one list at a time.
  const list = useTerminal(terminal, (state) => state.tradeSubTab)
  return (
    <View style={styles.page}>
      <Row style={styles.head}>
        <Words role="heading" bold size={18} style={styles.title}>
          {t('markets.forexAccount.trade')}
        </Words>
        <InkButton
          title={t('markets.forex.transfer')}
          color={ink.up}
          onPress={() => terminal.setState({ sheet: 'transfer' })}
        />
        <InkButton
          title="+"
          label={t('markets.forex.createPending')}
          onPress={() => terminal.setState({ sheet: 'pending' })}
        />
        <InkButton title="↻" label={t('common.refresh')} onPress={() => void readAgain(SHOWN)} />
      </Row>
      <ScrollView contentContainerStyle={styles.content}>
        <AccountStrip />
        <ListChoice terminal={terminal} />
        {list === 'positions' && <Positions terminal={terminal} />}
        {list === 'orders' && <PendingOrders terminal={terminal} />}
        {list === 'history' && <ClosedList />}
      </ScrollView>
    </View>
  )
}

/**
 * A signed-in user sees a bare name until its query has data, then the count, such as 3 positions
 * giving the name followed by (3). Signed out, the counts fall back to 0.
 */
function ListChoice({ terminal }: { terminal: Terminal }) {
  const { t } = useTranslation()
  const list = useTerminal(terminal, (state) => state.tradeSubTab)
  // The fallback for a missing count: undefined means not known yet, while 0 is certain for
  // someone who is signed out.
  const none = useSignedIn() ? undefined : 0
  // These are hook calls inside an object, so they must run in the same order at each render and
  // none may be made conditional. The history figure counts the trades in the loaded response,
  // which is not a total of all closed trades.
  const counts: Record<TerminalList, number | undefined> = {
    positions: useAccountQuery(positionsQuery).data?.length ?? none,
    orders: useAccountQuery(pendingOrdersQuery).data?.length ?? none,
    history: useAccountQuery(terminalHistoryQuery, list === 'history').data?.trades.length ?? none,
  }
  // The order of these keys is the order of the buttons. The Record type makes the compiler demand
  // an entry here and in counts for each TerminalList.
  const names: Record<TerminalList, string> = {
    positions: t('markets.forex.positionsWord'),
    orders: t('markets.forex.pendingOrders'),
    history: t('markets.forex.history'),
  }
  return (
    <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.lists}>
      {(Object.keys(names) as TerminalList[]).map((one) => (
        <InkButton
          key={one}
          // What has not been read yet is not 0.
          title={counts[one] === undefined ? names[one] : `${names[one]} (${counts[one]})`}
          selected={one === list}
          onPress={() => terminal.setState({ tradeSubTab: one })}
        />
      ))}
    </ScrollView>
  )
}

/**
 * The empty list leads to the chart by switching the tab.
 */
function Positions({ terminal }: { terminal: Terminal }) {
  const { t } = useTranslation()
  const signedIn = useSignedIn()
  // CloseAll hands the button's props to its child function. They are spread after color, so a
  // color among them would replace the red one. The head gets the same positions as the list, so
  // its count matches the cards.
  return (
    <InkList
      query={useAccountQuery(positionsQuery)}
      idle={!signedIn}
      empty={
        <Nothing
          text={t('markets.futures.positions.empty')}
          action={t('markets.forex.openChart')}
          onAction={() => terminal.setState({ tab: 'chart' })}
        />
      }
      head={(positions) => (
        <Row between>
          <Words bold>{`${t('markets.forex.positionsWord')} (${positions.length})`}</Words>
          <CloseAll positions={positions}>{(button) => <InkButton color={ink.down} {...button} />}</CloseAll>
        </Row>
      )}
    >
      {(position) => <PositionCard terminal={terminal} position={position} />}
    </InkList>
  )
}

/**
 * The empty list offers the same 'pending' sheet that the + button in the heading opens.
 */
function PendingOrders({ terminal }: { terminal: Terminal }) {
  const { t } = useTranslation()
  const signedIn = useSignedIn()
  return (
    <InkList
      query={useAccountQuery(pendingOrdersQuery)}
      idle={!signedIn}
      empty={
        <Nothing
          text={t('markets.forex.noPending')}
          action={t('markets.forex.createPending')}
          onAction={() => terminal.setState({ sheet: 'pending' })}
        />
      }
    >
      {(order) => <PendingCard order={order} />}
    </InkList>
  )
}

/**
 * The title's flex 1 takes the spare width and so keeps the three heading buttons together at the
 * far end.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  head: {
    gap: 8,
    minHeight: 52,
    paddingHorizontal: spacing.md,
  },
  title: { flex: 1 },
  content: { gap: spacing.md, padding: spacing.md, paddingTop: 0 },
  lists: { gap: 6, paddingVertical: 6 },
})
