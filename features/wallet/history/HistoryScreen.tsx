/*
 * Shows the wallet history behind the sign-in gate as one paged list with its controls, search
 * panel and CSV export. The filters kept by `useHistory` decide which query is read; its pages are
 * joined into rows, stripped of repeats and echoes, and rendered one by one. The mode of the first
 * page decides whether transfers still have to be merged and which header appears. The export
 * button takes the same filters, so the statement follows the applied search.
 */
import { router, Stack } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { useAction } from '#/core/actions/useAction'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { PagedList } from '#/core/lists/PagedList'
import { useLongList } from '#/core/lists/useLongList'
import { withoutRepeats } from '#/core/lists/withoutRepeats'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { isFirstRead } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { SkeletonList } from '#/core/ui/Skeleton'
import { Empty } from '#/core/ui/states'
import { Body, Label } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { notifyInfo } from '#/core/ui/toast'
import { useAfterRender } from '#/core/ui/useAfterRender'
import { HistoryControls } from './HistoryControls'
import { HistoryEntry } from './HistoryEntry'
import { isFiltered, type HistoryFilters } from './historyFilters'
import { historyQuery, routeLabel, type HistoryPage } from './historyQueries'
import { collapseTransfers, type HistoryRow } from './historyRows'
import { SearchPanel } from './SearchPanel'
import { exportCsv } from './statement'
import { useHistory } from './useHistory'
import { isZeroWithdrawEcho } from './walletLog'

export function WalletHistoryScreen() {
  const { t } = useTranslation()
  return (
    <SignedOutGate
      variant="wallet"
      headerTitle={t('wallet.history.title')}
      title={t('wallet.history.title')}
      message={t('wallet.history.loginPrompt')}
    >
      <History />
    </SignedOutGate>
  )
}

function History() {
  const { t } = useTranslation()
  // Holds the filters and the state of the search panel. The query key contains the filters, so
  // changing them starts a new list from page one.
  const history = useHistory()
  const { filters } = history
  const query = useLongList(historyQuery(filters))
  // Fetching a further page sets `isFetching` as well. The controls are busy in both cases but
  // count as refreshing only when no next page is being fetched, so scrolling down doesn't look
  // like a refresh.
  const { refetch, isFetching, isFetchingNextPage } = query
  const pages = query.data?.pages
  // Stays undefined until the first page is there, which keeps "not loaded" apart from an empty
  // list.
  const rows = pages && shownRows(pages)
  // Picks both the header and the empty state: a filtered list offers to clear the search, an
  // unfiltered one to make a deposit.
  const filtered = isFiltered(filters)

  // The banner also shows while no page has arrived, because an undefined mode isn't `unified`
  // either. It goes once a unified first page is in, as that history holds deposits and
  // withdrawals itself.
  return (
    <Screen edges={['bottom']}>
      <Stack.Screen options={{ headerRight: () => <ExportButton filters={filters} /> }} />
      <HistoryControls
        history={history}
        busy={isFetching}
        refreshing={isFetching && !isFetchingNextPage}
        onRefresh={() => void refetch()}
      />
      <PagedList
        query={query}
        items={rows}
        keyOf={identityOf}
        renderItem={(row) => <HistoryEntry row={row} />}
        rowHeight={86}
        choice={JSON.stringify([filters, pages?.[0]?.mode, history.panelOpen])}
        loading={<SkeletonList avatar={false} rows={6} />}
        header={
          <>
            {history.panelOpen && <SearchPanel panel={history.panel} />}
            {filtered ? (
              <Results page={pages?.[0]} loading={isFirstRead(query)} clear={history.resetAll} />
            ) : (
              pages?.[0]?.mode !== 'unified' && <RecordsBanner />
            )}
          </>
        }
        empty={
          filtered ? (
            <Empty
              title={t('wallet.history.search.noResults')}
              text={t('wallet.history.search.noResultsDesc')}
              actionLabel={t('wallet.history.search.clear')}
              onAction={history.resetAll}
            />
          ) : (
            <Empty
              text={t('wallet.history.noTransactions')}
              actionLabel={t('wallet.history.depositCrypto')}
              onAction={() => router.push('/wallet/deposit')}
            />
          )
        }
      />
    </Screen>
  )
}

/** The rows of one operation may share an `id` at several places of the history: `key` tells them apart. */
const identityOf = ({ key, id }: HistoryRow) => (key && id ? `${key} ${id}` : id)

/** True for a row without an id of its own: `mapRow` names it by its place on the page. */
const isNumbered = ({ id }: HistoryRow) => id.startsWith('row-')

/**
 * Joins all loaded pages into the rows on screen, leaving the cached pages as they are.
 */
function shownRows(pages: HistoryPage[]): HistoryRow[] {
  // The numbering of `mapRow` starts again on each page, so `row-3` of the first two pages becomes
  // `0 row-3` and `1 row-3`. This has to happen before repeats are removed, or different rows
  // would share one identity. The echo check reads `rawChange`, since `amount` no longer tells a
  // missing change from a zero.
  const rows = withoutRepeats(
    pages.flatMap((page, at) =>
      page.rows.map((row) => (isNumbered(row) ? { ...row, id: `${at} ${row.id}` } : row)),
    ),
    identityOf,
  ).filter(({ type: code, rawChange }) => !isZeroWithdrawEcho(code, rawChange))
  // The merge runs over the rows of all pages at once, so a transfer whose two lines fall on
  // different pages still becomes one row. Unified rows come with their transfers already merged.
  return pages[0]?.mode === 'unified' ? rows : collapseTransfers(rows, routeLabel)
}

function ExportButton({ filters }: { filters: HistoryFilters }) {
  const { t } = useTranslation()
  const title = t('earn.page.exportCsv')
  const failureText = t('wallet.history.exportFailed')
  // The filters are handed to `run` at the press and reach `send` as `wanted`. If the export
  // succeeds without having been shared, a notice says that it was saved.
  const { busy, run } = useAction({
    name: 'export-statement',
    safeToRepeat: true,
    asToast: true,
    failureText,
    // `exportCsv` and the network fail in English words, and the toast would show them.
    send: (wanted: HistoryFilters) =>
      exportCsv(wanted, title).catch(() => Promise.reject(new Error(failureText))),
    onSuccess: (isShared) => isShared || notifyInfo(t('wallet.history.exportSaved')),
  })
  return (
    <View style={styles.export}>
      <TextLink role="button" title={title} disabled={busy} onPress={useAfterRender(() => run(filters))} />
    </View>
  )
}

interface ResultsProps {
  /**
   * The first page of the filtered list, undefined until it has loaded or when it failed.
   */
  page: HistoryPage | undefined
  loading: boolean
  clear: () => void
}

/**
 * Count and cap are read from the first page alone, so they don't change as further pages load. A
 * page without a count reads as 0 results.
 */
function Results({ page, loading, clear }: ResultsProps) {
  const { t } = useTranslation()
  return (
    <View style={styles.results}>
      <Row between>
        <Label>
          {loading
            ? t('wallet.history.loading')
            : page && t('wallet.history.search.resultsCount', { total: page.total ?? 0 })}
        </Label>
        <TextLink role="button" title={t('wallet.history.search.clear')} onPress={clear} />
      </Row>
      {page?.capped === true && <Label>{t('wallet.history.walletFilter.capped')}</Label>}
    </View>
  )
}

/** Leads to deposits and withdrawals, which have lists of their own. */
function RecordsBanner() {
  const { t } = useTranslation()
  return (
    <PressableRow role="link" onPress={() => router.push('/wallet/records')} style={styles.banner}>
      <View style={styles.bannerText}>
        <Body style={styles.bannerTitle}>{t('account.help.categories.deposits')}</Body>
        <Label>{t('wallet.history.dwBannerSub')}</Label>
      </View>
      <Body>›</Body>
    </PressableRow>
  )
}

const styles = StyleSheet.create({
  export: { paddingHorizontal: spacing.lg },
  results: { gap: spacing.xs, paddingHorizontal: spacing.lg, paddingVertical: spacing.sm },
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    marginHorizontal: spacing.lg,
    marginVertical: spacing.sm,
    padding: spacing.md,
    borderRadius: radius.md,
    backgroundColor: colors.surface,
  },
  bannerText: { flex: 1, gap: 2 },
  bannerTitle: { fontFamily: type.sansBold },
})
