/*
 * Shows the futures report behind a sign-in gate and owns the choices made on it: window, family,
 * coin and tab. Window and family go into the query, so changing them reads another report. Coin
 * and tab only pick from the report already read, whose rows are filtered by coin before they
 * reach the cards. Funding entries are revealed page by page, either by scrolling near the end or
 * by the link in Breakdown, and both ways call the same function. Some state is corrected during
 * rendering, so the order of those lines matters.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { ScrollView, StyleSheet, View, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { Segmented } from '#/core/inputs/Segmented'
import { useTranslation, type TextIn } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { isUnread } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { Empty, LoadFailed, Loading } from '#/core/ui/states'
import { Label, Title } from '#/core/ui/text'
import { Breakdown, DailyCard, type ReportTab } from './ReportDetails'
import { FUTURES_REPORT_QUERY_KEY, futuresReportQuery } from './reportQueries'
import type { FuturesReport, ReportDays, ReportFamily } from './reportReader'
import { ReportSummary } from './ReportSummary'

/**
 * Both the number of entries shown at first and the number added by each further step.
 */
export const FUNDING_PAGE_SIZE = 20
/** This near to the end of the page the next funding entries appear by themselves. */
const END_NEAR = 160

/**
 * Keeps a text key instead of a finished label, because these lists are built once at module load
 * while the label is looked up on each render.
 */
interface Option<Value> {
  value: Value
  key: TextIn<'trading.futuresReport'>
}
/**
 * A new window also has to go into REPORT_DAYS: the type refuses it otherwise, and the URL builder
 * turns a value it does not know into 30.
 */
const windows: Option<ReportDays>[] = [
  { value: 7, key: 'range7d' },
  { value: 30, key: 'range30d' },
  { value: 90, key: 'range90d' },
  { value: 365, key: 'range1y' },
]
/**
 * Besides filtering the query, the choice of all makes the first summary card list the coins of
 * the report together.
 */
const families: Option<ReportFamily>[] = [
  { value: 'all', key: 'familyAll' },
  { value: 'linear', key: 'familyLinear' },
  { value: 'inverse', key: 'familyInverse' },
]

/**
 * Report is a component of its own so that its hooks, and with them the query, run only if the
 * gate renders its children.
 */
export function FuturesReportScreen() {
  const { t } = useTranslation()
  const title = t('trading.futuresReport.title')
  return (
    <SignedOutGate headerTitle={title} title={title} message={t('trading.futuresReport.subtitle')}>
      <Report />
    </SignedOutGate>
  )
}

function Report() {
  const { t } = useTranslation()
  const [days, setDays] = useState<ReportDays>(30)
  const [family, setFamily] = useState<ReportFamily>('all')
  const [tab, setTab] = useState<ReportTab>('symbols')
  const [chosenCoin, setCoin] = useState('')
  const query = useQuery(futuresReportQuery(days, family))
  const report = query.data
  // A failed refetch can leave earlier data in the query, so an error and a report may be shown
  // together below.
  const isError = query.isError || isUnread(query)

  // When a report lacks the chosen coin, its first coin becomes the choice, also for later reports.
  const coins = report?.byCoin.map(({ coin }) => coin) ?? []
  // While no report has coins, as during loading, the earlier choice is kept, so switching the
  // window does not lose it. If BTC was chosen and the next report lists only USDT and ETH, USDT
  // takes over.
  const coin = coins.includes(chosenCoin) || coins[0] === undefined ? chosenCoin : coins[0]
  // Setting state while rendering makes React render again before it draws the children. The
  // condition ends this after one round, since the new choice is then in the list.
  if (coin !== chosenCoin) setCoin(coin)

  const summary = report?.byCoin.find((one) => one.coin === coin)
  // Filtered here and not in Breakdown, because paging and the scroll handler need the length of
  // the same list that is drawn.
  const funding = report?.fundingLogs.filter((entry) => entry.coin === coin) ?? []
  // The count is stored with the list it belongs to, so a count left from another coin or window
  // can be recognized.
  const [revealed, setRevealed] = useState({ list: '', count: FUNDING_PAGE_SIZE })
  // Another list starts with its first entries again.
  const list = [days, family, coin, tab].join(' ')
  // This has to come after the coin is settled, as the coin is part of the list's name. The render
  // that still holds the old count is thrown away by React.
  if (revealed.list !== list) setRevealed({ list, count: FUNDING_PAGE_SIZE })
  // The stored count may run past the end: with 45 entries it goes 20, 40, 60, and the last step
  // shows 45.
  const shown = Math.min(revealed.count, funding.length)
  // Counts on from what this render shows and not from the latest state, so several calls before
  // the next render ask for the same page instead of skipping ahead.
  const showMore = () => setRevealed({ list, count: shown + FUNDING_PAGE_SIZE })

  const onScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { layoutMeasurement, contentOffset, contentSize } = nativeEvent
    // The distance still hidden below the view: content 2000 high, a view of 700 and an offset of
    // 1150 leave 150, which is near enough to reveal more. Pulling past the end makes it negative,
    // which passes too.
    const left = contentSize.height - layoutMeasurement.height - contentOffset.y
    // The length check stops state updates once everything is shown, as scroll events keep coming.
    if (tab === 'funding' && shown < funding.length && left <= END_NEAR) showMore()
  }

  // The comma after the type parameter is needed in a .tsx file, where the parser would otherwise
  // take it for a JSX tag.
  const options = <Value,>(all: Option<Value>[]) =>
    all.map(({ value, key }) => ({ value, label: t(`trading.futuresReport.${key}`) }))
  // The sticky index 1 means the second child of the ScrollView, the filters. A child added before
  // them would stick in their place unless the index moves along.
  return (
    <Screen edges={['bottom']}>
      <ScrollView
        stickyHeaderIndices={[1]}
        refreshControl={usePullToRefresh([{ queryKey: [FUTURES_REPORT_QUERY_KEY] }])}
        onScroll={onScroll}
        scrollEventThrottle={16}
      >
        <View style={styles.heading}>
          <Title>{t('trading.futuresReport.heading')}</Title>
          <Label>{t('trading.futuresReport.subtitle')}</Label>
          {report?.historyFrom !== undefined && (
            <Label>{t('trading.futuresReport.historyFrom', { date: report.historyFrom })}</Label>
          )}
        </View>
        {/* React Native moves the style of a sticky part to a box around it, where a `gap` does nothing. */}
        <View style={styles.sticky}>
          <View style={styles.filters}>
            <Segmented compact options={options(families)} value={family} onChange={setFamily} />
            <Segmented compact options={options(windows)} value={days} onChange={setDays} />
          </View>
        </View>
        <View style={styles.content}>
          {isError ? (
            <LoadFailed
              text={query.error?.message || t('trading.futuresReport.unavailableTitle')}
              retrying={query.isFetching}
              onRetry={() => void query.refetch()}
            />
          ) : (
            !report && <Loading />
          )}
          {report && !(isError && coins.length === 0) && <Notices report={report} days={days} />}
          {coins.length > 1 && (
            <Segmented
              compact
              options={coins.map((one) => ({ value: one, label: one }))}
              value={coin}
              onChange={setCoin}
            />
          )}
          {report && summary && (
            <ReportSummary summary={summary} together={family === 'all' ? report.byCoin : [summary]} />
          )}
          {report && coins.length > 0 && (
            <>
              <DailyCard
                coin={coin}
                daily={report.daily.filter((point) => point.coin === coin)}
                closedWithoutHistory={report.closedWithoutHistory}
              />
              <Breakdown
                tab={tab}
                onTab={setTab}
                contracts={report.bySymbol.filter((row) => row.coin === coin)}
                funding={funding}
                shown={shown}
                onMore={showMore}
              />
            </>
          )}
        </View>
      </ScrollView>
    </Screen>
  )
}

/** What has to be said before, or instead of, the figures. */
function Notices({ report, days }: { report: FuturesReport; days: number }) {
  const { t } = useTranslation()
  // An unavailable report is normalized to empty lists, so the coin choice, summary and breakdown
  // stay away and this text stands alone.
  if (!report.available)
    return (
      <Empty
        title={t('trading.futuresReport.unavailableTitle')}
        text={t('trading.futuresReport.unavailableDesc')}
      />
    )
  // The row cap and the lack of coins are independent, so both texts can appear. The second names
  // the window chosen on the screen, not the days value inside the report.
  return (
    <>
      {report.truncated && <Label>{t('trading.futuresReport.truncatedBanner')}</Label>}
      {report.byCoin.length === 0 && (
        <Empty text={t('trading.futuresReport.noClosedSettlements', { days })} />
      )}
    </>
  )
}

/**
 * The sticky part needs its own background because the content scrolls beneath it.
 */
const styles = StyleSheet.create({
  heading: { gap: spacing.xs, paddingHorizontal: spacing.lg, paddingTop: spacing.lg },
  sticky: { paddingHorizontal: spacing.lg, paddingVertical: spacing.md, backgroundColor: colors.bg },
  filters: { gap: spacing.sm },
  content: { gap: spacing.md, paddingHorizontal: spacing.lg, paddingBottom: spacing.xxl },
})
