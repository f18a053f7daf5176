/*
 * Loads the list of stocks and lets one be traded as options or as futures. The chosen stock is
 * held in `Trading`, from where it reaches the header, the chart and the ticket, so a choice in
 * the header changes all three. The drafts of both tickets live one level below, above the switch
 * between them. Header and chart need no login; the ticket does.
 */
import { useQuery } from '@tanstack/react-query'
import { Stack } from 'expo-router'
import { useState } from 'react'
import { ScrollView, StyleSheet } from 'react-native'
import { LoginCard } from '#/core/gates/LoginCard'
import { Segmented } from '#/core/inputs/Segmented'
import { useSignedIn } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Card } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { emptyStake, noDuration } from '#/features/options/ticket/useTicket'
import { useDraft } from '#/features/options/useDraft'
import { TradingViewChart } from '#/market-data/TradingViewChart'
import { untouched, usual } from './futures/futuresRules'
import { FuturesTicket } from './futures/FuturesTicket'
import { StockHeader } from './market/StockHeader'
import { StockOptions } from './options/StockOptions'
import { stocksQuery } from './stockQueries'
import type { StockListItem } from './stockRecords'
import { stockChartSymbol } from './stockRules'

/** Stocks that the exchange quotes in USDT, and two ways to trade them. */
export function StocksScreen() {
  // `stocks[0]!` relies on `QueryView` showing its `empty` text for an empty list and not calling
  // the function below.
  const { t } = useTranslation()
  return (
    <Screen edges={['bottom']}>
      <Stack.Screen options={{ title: t('nav.header.items.stocks') }} />
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.page}>
        <QueryView query={useQuery(stocksQuery)} empty={t('stocks.none')}>
          {(stocks) => <Trading first={stocks[0]!} />}
        </QueryView>
      </ScrollView>
    </Screen>
  )
}

function Trading({ first }: { first: StockListItem }) {
  const { t } = useTranslation()
  const signedIn = useSignedIn()
  // `first` counts at mount alone: a reloaded list in another order does not change the chosen
  // stock.
  const [stock, setStock] = useState(first)
  // Held apart from the stock, so choosing another stock stays on the same tab.
  const [tab, setTab] = useState<'options' | 'futures'>('options')
  return (
    <>
      <StockHeader code={stock.code} onChoose={setStock} />
      <TradingViewChart tvSymbol={stockChartSymbol(stock.code)} interval="15" height={180} />
      <Segmented
        options={[
          { value: 'options', label: t('nav.header.items.options') },
          { value: 'futures', label: t('wallet.orders.tab.futures') },
        ]}
        value={tab}
        onChange={setTab}
      />
      {signedIn ? <Ticket stock={stock} tab={tab} /> : <LoginCard text={t('stocks.login')} />}
    </>
  )
}

/** What was typed into one ticket is still there after a look at the other. */
function Ticket({ stock, tab }: { stock: StockListItem; tab: 'options' | 'futures' }) {
  // Both drafts are made on every render, whichever tab is open. Moved into the tickets, they
  // would belong to a component that unmounts when the tab changes. The stock's code goes in with
  // each, as typed values make sense for one stock only.
  const stake = useDraft(stock.code, emptyStake, noDuration)
  const position = useDraft(stock.code, untouched, usual)
  // The options form works from its draft alone, while the futures ticket also takes the stock,
  // because it uses the id and code.
  return (
    <Card>
      {tab === 'options' ? <StockOptions draft={stake} /> : <FuturesTicket stock={stock} state={position} />}
    </Card>
  )
}

const styles = StyleSheet.create({ page: { gap: spacing.md, padding: spacing.lg, paddingTop: spacing.sm } })
