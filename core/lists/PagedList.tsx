import type { RefetchOptions } from '@tanstack/react-query'
import { useEffect, useState, type ReactElement, type ReactNode } from 'react'
import { StyleSheet, useWindowDimensions, View, type StyleProp, type ViewStyle } from 'react-native'
import { spacing } from '#/core/theme/theme'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { failureText, isUnread, type FailureTexts, type Reading } from '#/core/ui/QueryView'
import { SkeletonList } from '#/core/ui/Skeleton'
import { Empty, LoadFailed, Loading } from '#/core/ui/states'
import { List } from './List'

/** The parts of a `useInfiniteQuery` result that are needed here. */
interface PagedReading extends Omit<Reading<unknown>, 'refetch'> {
  isFetchingNextPage: boolean
  hasNextPage: boolean
  fetchNextPage: () => unknown
  isFetchNextPageError: boolean
  refetch: (options?: RefetchOptions) => Promise<unknown>
  /** See `useLongList`. */
  restarts: number
}

interface PagedListProps<Item> extends FailureTexts {
  query: PagedReading
  /** The rows of all pages read so far that are to be shown; undefined until the first page has come. */
  items: readonly Item[] | undefined
  keyOf: (item: Item, index: number) => string
  renderItem: (item: Item, index: number) => ReactNode
  rowHeight: number
  /** What decides the rows and the header, such as a filter: when this changes, the list begins at the top. */
  choice?: string
  header?: ReactElement | null
  /** Shown until the first page has come; grey rows when left out. */
  loading?: ReactElement
  /** A sentence, or a whole picture, for when the last page has come and there is nothing. */
  empty: string | ReactElement
  /** Stands below the last row, once the last page has come. */
  end?: ReactElement
  contentStyle?: StyleProp<ViewStyle>
  /** The colour of the spinner above a list that is pulled down. */
  spinner?: string
}

/**
 * A list that is read page by page while the user scrolls. Filters may leave little of a page: then it reads on by
 * itself until the screen is full, and says that there is nothing only when the last page has said so.
 */
export function PagedList<Item>(props: PagedListProps<Item>) {
  const { query, items, keyOf, renderItem, rowHeight, header, loading, empty, end } = props
  const { data, isFetching, isFetchingNextPage, hasNextPage, fetchNextPage, refetch } = query
  const enough = Math.ceil(useWindowDimensions().height / rowHeight)
  const count = items?.length
  const pull = usePullToRefresh(refetch, { color: props.spinner })
  const isError = query.isError || isUnread({ ...query, data: items })
  // Remembered, since the list reports its end only once for the same rows, and the next page may add none.
  const rows = `${props.choice} ${count}`
  const [endOf, setEndOf] = useState<string>()
  const wantsMore = count !== undefined && (count < enough || endOf === rows)
  const readsOn = wantsMore && hasNextPage && !isFetching && !isError
  useEffect(() => {
    if (readsOn) void fetchNextPage()
    // `data`, since a busy phone may not render between the request for a page and its answer: `readsOn` stays true.
  }, [readsOn, data, fetchNextPage])

  const isFlush = hasMargin(props.contentStyle)
  const nothingYet = count === undefined || count === 0
  const failed = isError && (
    <View style={!isFlush && styles.failed}>
      <LoadFailed
        text={failureText(props, query.error)}
        retrying={isFetching}
        onRetry={() => (query.isFetchNextPageError ? fetchNextPage() : refetch())}
      />
    </View>
  )
  const reading = !isError && (count === undefined || hasNextPage || isFetchingNextPage)
  const below = isFetchingNextPage ? <Loading pad={16} /> : hasNextPage ? null : end
  const waiting = count === undefined ? (loading ?? <SkeletonList flush={isFlush} />) : <Loading />
  return (
    <List
      items={items ?? []}
      keyOf={keyOf}
      renderItem={renderItem}
      rowHeight={rowHeight}
      choice={`${props.choice} ${query.restarts}`}
      header={header}
      empty={failed || (reading ? waiting : typeof empty === 'string' ? <Empty text={empty} /> : empty)}
      // Never left out: without a footer the list takes its old length for the new one, and reports another end.
      footer={<>{!nothingYet && (failed || below)}</>}
      refreshControl={pull}
      onEndReached={() => setEndOf(rows)}
      contentStyle={props.contentStyle}
    />
  )
}

/** Without a margin of the list, its rows bring their own, and what is shown in their place needs one, too. */
const hasMargin = (style: StyleProp<ViewStyle>): boolean => {
  const { padding, paddingHorizontal } = StyleSheet.flatten(style) ?? {}
  return (padding ?? paddingHorizontal ?? 0) !== 0
}

const styles = StyleSheet.create({ failed: { paddingHorizontal: spacing.lg } })
