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
  const data = query.data
    ?.map(readHistoryEntry)
    .filter((entry) => isOfFamily(entry, props.family) && isOfPair(entry.pair, pair))
  return (
    <FilteredList
      {...props}
      query={withData(query, data)}
      limit={10}
      empty={t('markets.futures.positions.emptyHistory')}
    >
      {(entry) => <HistoryCard key={entry.id} entry={entry} />}
    </FilteredList>
  )
}
