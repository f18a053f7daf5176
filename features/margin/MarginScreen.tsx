/*
 * Lays out the margin trading page: the header, the account figures, the chart, and then either
 * the terminal or a login prompt, depending on the session. The parts talk to each other through
 * the shared margin state rather than through callbacks: a tap in the book writes a price there,
 * and the tabs write which form is open. The selected symbol comes from useNames and is handed
 * down to the chart and the book, while the form gets the whole pair, looked up in the loaded list
 * of pairs.
 */
import { useQuery } from '@tanstack/react-query'
import { router, Stack } from 'expo-router'
import { ScrollView, StyleSheet, View } from 'react-native'
import { plain } from '#/core/format/amount'
import { Segmented } from '#/core/inputs/Segmented'
import { useSignedIn } from '#/core/session/session'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Gathered } from '#/core/ui/Gathered'
import { Divider } from '#/core/ui/layout'
import { isUnread, QueryView } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { useForgetWhenClosed } from '#/core/ui/sections'
import { Empty } from '#/core/ui/states'
import { Label, Title } from '#/core/ui/text'
import { TradeNav } from '#/core/ui/TradeNav'
import { CandleChart } from '#/market-data/CandleChart'
import { DepthLadder } from '#/market-data/OrderBookLadder'
import { AccountStrip } from './account/AccountStrip'
import { ActivationCard } from './account/ActivationCard'
import { Balances } from './account/Balances'
import { AppFooter } from './AppFooter'
import { BorrowForm } from './borrow/BorrowForm'
import { LoanDetailSheet } from './borrow/LoanDetailSheet'
import { RepaySheet } from './borrow/RepaySheet'
import { MarginHeader } from './header/MarginHeader'
import { MarginLists } from './lists/MarginLists'
import { pairsQuery, statusQuery } from './marginQueries'
import { changeMargin, forgetMargin, useMargin } from './marginState'
import { OrderForm } from './order/OrderForm'
import { useFittingForm } from './order/useFittingForm'
import { ManageSheet } from './positions/ManageSheet'
import type { MarginPair } from './rules/records'
import { useAccount, useNames } from './selection'

/** Trading with borrowed coins. Figures subscribe to the market themselves, so that a price tick renders only them. */
export function MarginScreen() {
  const signedIn = useSignedIn()
  const { symbol } = useNames()
  const chartShown = useMargin((margin) => margin.chartShown)
  // Nothing here reads the data of status, account and pairs; the three results only go to
  // Gathered. The children below run the same queries themselves, so a query added to a child has
  // to be added to that list too if it is to be gathered with the others.
  const status = useAccountQuery(statusQuery)
  const account = useAccount()
  const pairs = useQuery(pairsQuery)
  useForgetWhenClosed('margin', forgetMargin)
  useFittingForm()
  // The chart stands between the two session checks, so it shows with or without a session. The
  // three sheets sit outside the scroll view and get no props: what they show has to come from
  // shared state, as with the detailOf that LoanPill sets.
  return (
    <View style={styles.page}>
      <Stack.Screen options={{ headerShown: false }} />
      <Screen>
        <TradeNav active="margin" topInset={false} />
        <ScrollView
          keyboardShouldPersistTaps="handled"
          showsVerticalScrollIndicator={false}
          contentContainerStyle={styles.content}
        >
          <MarginHeader />
          <Divider />
          <Gathered queries={[status, account, pairs]}>
            {signedIn && (
              <>
                <ActivationCard />
                <AccountStrip />
                <Balances />
                <Divider />
              </>
            )}
            {chartShown && (
              <>
                <View style={styles.chart}>
                  <CandleChart symbol={symbol} height={200} />
                </View>
                <Divider />
              </>
            )}
            {signedIn ? <Terminal /> : <Invitation symbol={symbol} />}
          </Gathered>
        </ScrollView>
      </Screen>
      <AppFooter />
      <RepaySheet />
      <LoanDetailSheet />
      <ManageSheet />
    </View>
  )
}

/** The lists stay while nothing can be traded: who has a position or a loan has to get out of it. */
function Terminal() {
  const { t } = useTranslation()
  // The same query as in MarginScreen, so both read one cache entry.
  const pairs = useQuery(pairsQuery)
  const { symbol } = useNames()
  // The extra padding applies only while there is no data, because the terminal brings its own. An
  // empty list of pairs is still truthy, so MarginLists also shows under the "no pairs" text. The
  // selected symbol has to be one of the loaded pairs, since the forms take their pair from that
  // list.
  return (
    <>
      <View style={pairs.data === undefined && styles.failure}>
        <QueryView
          query={pairs}
          empty={<Empty text={t('margin.noPairs')} />}
          failedText={t('margin.pairsError')}
        >
          {(all) => (
            <View style={styles.terminal}>
              <View style={styles.form}>
                <Forms pair={all.find((one) => one.symbol === symbol)!} />
              </View>
              <View style={styles.book}>
                <Book symbol={symbol} />
              </View>
            </View>
          )}
        </QueryView>
      </View>
      {(pairs.data || isUnread(pairs)) && (
        <>
          <Divider />
          <MarginLists />
        </>
      )}
    </>
  )
}

/**
 * Only the form of the chosen tab is mounted. Switching tabs therefore drops whatever the other
 * form keeps in itself, while anything in the margin state, such as the loan amount, is still
 * there on return.
 */
function Forms({ pair }: { pair: MarginPair }) {
  const { t } = useTranslation()
  const formTab = useMargin((margin) => margin.formTab)
  return (
    <>
      <Segmented
        compact
        fitted
        options={[
          { value: 'trade', label: t('p2p.home.col.trade') },
          { value: 'borrow', label: t('margin.borrowRepay') },
        ]}
        value={formTab}
        onChange={(chosen) => changeMargin({ formTab: chosen })}
      />
      {formTab === 'trade' ? <OrderForm pair={pair} /> : <BorrowForm pair={pair} />}
    </>
  )
}

/**
 * Serves both the terminal and the login prompt. A tap only writes the price to the shared state,
 * so the book needs no link to a form and works the same when none is mounted.
 */
function Book({ symbol }: { symbol: string }) {
  const { t } = useTranslation()
  return (
    <>
      <Label style={styles.note}>{t('markets.margin.bookSourceNote')}</Label>
      <DepthLadder symbol={symbol} onPriceTap={(price) => changeMargin({ price: plain(price) })} />
    </>
  )
}

/**
 * Replaces the whole terminal when signed out: no forms and no lists, but still the book. The
 * login is pushed, so going back returns to this page.
 */
function Invitation({ symbol }: { symbol: string }) {
  const { t } = useTranslation()
  return (
    <View style={styles.invitation}>
      <Title>{t('margin.loginTitle')}</Title>
      <Label>{t('margin.loginSubtitle')}</Label>
      <Button title={t('common.login')} onPress={() => router.push('/(auth)/login')} />
      <Book symbol={symbol} />
    </View>
  )
}

/**
 * The flex values of form and book add up to 100 and so read as percentages of the width left
 * after gap and padding: of 300 points the form gets 174 and the book 126. Aligning to the start
 * keeps the shorter column from being stretched to the height of the longer one.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.bg },
  content: { paddingBottom: spacing.xl },
  chart: { padding: spacing.md },
  failure: { padding: spacing.md },
  terminal: { flexDirection: 'row', alignItems: 'flex-start', gap: 10, padding: spacing.md },
  form: { flex: 58, gap: spacing.sm },
  book: { flex: 42, gap: spacing.sm },
  note: { fontSize: 10, letterSpacing: 0, color: colors.textMuted },
  invitation: { gap: spacing.md, padding: spacing.lg },
})
