/*
 * Renders the rows of a query with family chips above them, a text when there are none and a link
 * to more. The rows are filtered by family here, cut to the limit and handed to the caller's
 * render function. By contrast, onlyPair hides nothing in this component: it just helps to choose
 * the text for an empty list.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { FirstRows } from '#/core/lists/FirstRows'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { QueryView, type Reading } from '#/core/ui/QueryView'
import { Empty } from '#/core/ui/states'
import { TextLink } from '#/core/ui/TextLink'
import { FamilyChips, type FamilyChoice } from './FamilyChips'
import { isOfFamily } from './listRules'

export interface ListFilter extends FamilyChoice {
  /** Other pairs are hidden. */
  onlyPair: boolean
}
interface FilteredListProps<Row> extends ListFilter {
  query: Reading<Row[]>
  empty: string
  failedText?: string
  /** The most rows that are shown here; the orders screen has all of them. */
  limit?: number
  onViewAll?: () => void
  children: (row: Row) => ReactNode
}

/** Shared by the lists of positions, orders and history below the order form. */
export function FilteredList<Row extends { id: string; contractType: 0 | 1 }>(props: FilteredListProps<Row>) {
  const { query, empty, failedText, limit, onViewAll, children, family, onFamily, onlyPair } = props
  const { t } = useTranslation()
  return (
    <QueryView query={query} failedText={failedText}>
      {(rows) => {
        // Filtering comes before the cut, so the limit counts matching rows: of 30 rows with 12 in
        // the family, a limit of 10 passes on 10 matches and not just those among the first 10.
        // Without a limit, slice passes on all of them.
        const shown = rows.filter((row) => isOfFamily(row, family))
        return (
          <View style={styles.list}>
            {(rows.length > 0 || family !== 'all') && <FamilyChips family={family} onFamily={onFamily} />}
            {rows.length === 0 && (
              <Empty text={onlyPair || family !== 'all' ? t('wallet.history.search.noResults') : empty} />
            )}
            <FirstRows items={shown.slice(0, limit)}>{children}</FirstRows>
            {onViewAll && rows.length > 0 && (
              <TextLink
                size="md"
                title={`${t('trading.orders.viewMore')} →`}
                onPress={onViewAll}
                style={styles.more}
              />
            )}
          </View>
        )
      }}
    </QueryView>
  )
}

const styles = StyleSheet.create({ list: { gap: spacing.md }, more: { alignItems: 'center' } })
