/*
 * Lists deposits or withdrawals page by page, narrowed by status, coin and a search text. The
 * chosen tab and filters make up the query; its loaded pages are joined, freed of repeated ids and
 * mapped to rows, and those rows feed the list, its count and the coin chips. An empty string
 * means "no filter" throughout, from the chips down to the request. The tab decides which status
 * codes and texts apply, so a switch of tabs resets the filters that depend on it.
 */
import { router, useLocalSearchParams } from 'expo-router'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { readText } from '#/core/answers/readAnswer'
import { inLatin } from '#/core/format/text'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { Chips } from '#/core/inputs/Chips'
import { SearchInput } from '#/core/inputs/SearchInput'
import { Segmented } from '#/core/inputs/Segmented'
import { PagedList } from '#/core/lists/PagedList'
import { useLongList } from '#/core/lists/useLongList'
import { withoutRepeats } from '#/core/lists/withoutRepeats'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Screen } from '#/core/ui/Screen'
import { SkeletonList } from '#/core/ui/Skeleton'
import { Empty } from '#/core/ui/states'
import { Label } from '#/core/ui/text'
import { useSettled } from '#/core/ui/useSettled'
import { RecordEntry } from './RecordEntry'
import { recordsQuery } from './recordQueries'
import {
  coinsOf,
  DEPOSIT_STATUS_FILTERS,
  mapRecordRow,
  WITHDRAW_STATUS_FILTERS,
  type RecordTab,
} from './recordRules'

/**
 * Milliseconds handed to useSettled, so that the query follows the search text once typing rests
 * and not at each key.
 */
const RECORDS_SEARCH_DEBOUNCE_MS = 350

/**
 * Records is a component of its own so that its hooks run only once the gate renders it. A query
 * called in this body would start whatever the gate decides.
 */
export function RecordsScreen() {
  const { t } = useTranslation()
  return (
    <SignedOutGate
      variant="wallet"
      headerTitle={t('content.fees.depositWithdrawal')}
      title={t('wallet.records.loginPrompt')}
    >
      <Records />
    </SignedOutGate>
  )
}

function Records() {
  const { t } = useTranslation()
  const link = useLocalSearchParams()
  // Only the exact value "withdraw" opens withdrawals; a missing or unknown tab means deposits.
  // The link sets just the first state, so a later change of it doesn't switch a screen that is
  // already mounted.
  const [tab, setTab] = useState<RecordTab>(link.tab === 'withdraw' ? 'withdraw' : 'deposit')
  const [status, setStatus] = useState('')
  const [coin, setCoin] = useState('')
  const [typed, setTyped] = useState('')
  // The field keeps the text as it was typed, while the query gets the converted and trimmed one.
  // Spaces alone therefore count as no search.
  const search = useSettled(inLatin(typed).trim(), RECORDS_SEARCH_DEBOUNCE_MS)

  const query = useLongList(recordsQuery(tab, { status, coin, search }))
  const pages = query.data?.pages ?? []
  // Pages are asked for by number, so a record that arrives between two requests pushes the others
  // down: the 20th becomes the 21st and comes again as the first of page 2. Such repeats are
  // dropped by id before anything is counted or shown.
  const records = withoutRepeats(
    pages.flatMap((page) => page.rows),
    ({ id }) => readText(id),
  )
  // The index runs over the joined list and not over one page, so the ids that mapRecordRow makes
  // up from it differ between pages.
  const rows = records.map((record, index) => mapRecordRow(record, index, tab))
  const coins = coinsOf(rows, coin)

  // Each tab has its own status codes: "credited" is known only to deposits, "3" only to
  // withdrawals. A status kept across the switch would match no chip and filter by a foreign code.
  // The search text stays.
  function switchTab(next: RecordTab) {
    setTab(next)
    setStatus('')
    setCoin('')
  }

  // The list gets undefined until the first answer is there, which keeps "not loaded yet" apart
  // from "loaded and empty". The header compares the rows loaded so far with the total that the
  // first page told, as in "Showing 20 of 45".
  return (
    <Screen edges={['bottom']}>
      <View style={styles.controls}>
        <Segmented
          options={[
            { value: 'deposit', label: t('wallet.history.tabDeposits') },
            { value: 'withdraw', label: t('wallet.history.tabWithdrawals') },
          ]}
          value={tab}
          onChange={switchTab}
        />
        <SearchInput
          compact
          clears
          value={typed}
          onChangeText={setTyped}
          placeholder={t('wallet.records.searchPh')}
        />
        <Chips
          options={(tab === 'deposit' ? DEPOSIT_STATUS_FILTERS : WITHDRAW_STATUS_FILTERS).map(
            ({ value, key }) => ({ value, label: t(`wallet.records.status.${key}`) }),
          )}
          value={status}
          onChange={setStatus}
        />
        {/* A chosen coin is the only one on the list: without these chips nobody could undo the choice. */}
        {(coins.length > 1 || coin !== '') && (
          <Chips
            options={[
              { value: '', label: t('dual.filterAllCoins') },
              ...coins.map((one) => ({ value: one, label: one })),
            ]}
            value={coin}
            onChange={setCoin}
          />
        )}
      </View>
      <PagedList
        query={query}
        items={query.data && rows}
        // Two deposits may share a transaction.
        keyOf={(row, index) => `${row.id} ${index}`}
        renderItem={(row) => <RecordEntry row={row} />}
        rowHeight={86}
        choice={`${tab} ${status} ${coin} ${search}`}
        header={
          rows.length > 0 ? (
            <Label style={styles.showing}>
              {t('wallet.records.showing', { count: rows.length, total: pages[0]?.total ?? 0 })}
            </Label>
          ) : null
        }
        loading={<SkeletonList avatar={false} rows={6} />}
        empty={<NoRecords tab={tab} filtered={status !== '' || coin !== '' || search !== ''} />}
        failedText={`${t('wallet.records.errorTitle')}. ${t('wallet.records.errorBody')}`}
        end={<Label style={styles.end}>{t('wallet.records.end')}</Label>}
      />
    </Screen>
  )
}

/**
 * With a filter set the text says that nothing matches; without one it gives the hint for the tab.
 * The button leads to the deposit or withdrawal page in both cases.
 */
function NoRecords({ tab, filtered }: { tab: RecordTab; filtered: boolean }) {
  const { t } = useTranslation()
  const deposits = tab === 'deposit'
  const hint = deposits ? t('wallet.records.depositHint') : t('wallet.records.withdrawHint')
  return (
    <Empty
      title={deposits ? t('wallet.records.noDeposits') : t('wallet.records.noWithdrawals')}
      text={filtered ? t('wallet.records.noMatch') : hint}
      actionLabel={deposits ? t('wallet.deposit.title') : t('wallet.withdraw.title')}
      onAction={() => router.push(deposits ? '/wallet/deposit' : '/wallet/withdraw')}
    />
  )
}

const styles = StyleSheet.create({
  controls: { padding: spacing.lg, paddingBottom: spacing.sm, gap: spacing.md },
  showing: { paddingHorizontal: spacing.lg, paddingBottom: spacing.xs },
  end: { textAlign: 'center', padding: spacing.lg },
})
