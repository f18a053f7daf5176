import { FULL_PAGE } from '#/core/lists/everyRow'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { withData } from '#/core/ui/QueryView'
import { historyQuery } from '#/features/futures/futuresQueries'
import { FilteredList, type ListFilter } from '#/features/futures/positions/FilteredList'
import { isOfFamily, isOfPair } from '#/features/futures/positions/listRules'
import { HistoryCard } from './HistoryCard'
import { readHistoryEntry } from './historyRules'

interface HistoryListProps extends ListFilter {
  pair: string | undefined
  onViewAll: () => void
}

export function HistoryList({ pair, ...props }: HistoryListProps) {
  const { t } = useTranslation()
  const query = useAccountQuery(historyQuery)
  const all = query.data?.map(readHistoryEntry)
  const found = all?.filter((entry) => isOfFamily(entry, props.family) && isOfPair(entry.pair, pair))
  // Newer orders of other pairs fill the page, and may hide older ones of this pair: only the link to all is shown.
  const isCut = all !== undefined && all.length >= FULL_PAGE && found?.length === 0
  return (
    <FilteredList
      {...props}
      query={withData(query, isCut ? all : found)}
      limit={isCut ? 0 : 10}
      empty={t('markets.futures.positions.emptyHistory')}
    >
      {(entry) => <HistoryCard key={entry.id} entry={entry} />}
    </FilteredList>
  )
}
