import { LegendList } from '@legendapp/list/react-native'
import type { ReactElement, ReactNode } from 'react'
import type { RefreshControlProps, StyleProp, ViewStyle } from 'react-native'

interface ListProps<Item> {
  items: readonly Item[]
  keyOf: (item: Item) => string
  renderItem: (item: Item, index: number) => ReactNode
  /** About how high a row is, until the first ones have been measured. */
  rowHeight?: number
  /** Stands above the rows and scrolls with them. */
  header?: ReactElement | null
  footer?: ReactElement | null
  /** Instead of rows when there are none. */
  empty?: ReactElement | null
  refreshControl?: ReactElement<RefreshControlProps>
  onEndReached?: () => void
  contentStyle?: StyleProp<ViewStyle>
}

/** A long list: only the rows around the screen are there. Rows read their own live data. */
export function List<Item>(props: ListProps<Item>) {
  const {
    items,
    keyOf,
    renderItem,
    rowHeight = 64,
    header,
    footer,
    empty,
    refreshControl,
    onEndReached,
  } = props
  return (
    <LegendList
      data={items}
      keyExtractor={keyOf}
      renderItem={({ item, index }) => renderItem(item, index)}
      estimatedItemSize={rowHeight}
      recycleItems={false}
      keyboardShouldPersistTaps="handled"
      ListHeaderComponent={header}
      ListFooterComponent={footer}
      ListEmptyComponent={empty}
      refreshControl={refreshControl}
      onEndReached={onEndReached}
      onEndReachedThreshold={0.5}
      contentContainerStyle={props.contentStyle}
      style={{ flex: 1 }}
    />
  )
}
