import { LegendList, type LegendListRef } from '@legendapp/list/react-native'
import { useLayoutEffect, useRef, type ReactElement, type ReactNode } from 'react'
import {
  Animated,
  Platform,
  StyleSheet,
  View,
  type RefreshControlProps,
  type ScrollViewProps,
  type StyleProp,
  type ViewStyle,
} from 'react-native'
import { ownKeys } from './ownKeys'

interface ListProps<Item> {
  items: readonly Item[]
  keyOf: (item: Item, index: number) => string
  renderItem: (item: Item, index: number) => ReactNode
  /** About how high a row is, until the first ones have been measured. */
  rowHeight?: number
  /** All rows are exactly `rowHeight` high and hold no state: one that scrolls out of sight is reused for another. */
  uniform?: boolean
  /** What the items were chosen by, such as a category: another choice begins at the top. */
  choice?: string
  /** Stands above the rows and scrolls with them. */
  header?: ReactElement | null
  footer?: ReactElement | null
  /** Instead of rows when there are none. */
  empty?: ReactElement | null
  refreshControl?: ReactElement<RefreshControlProps>
  onScroll?: () => void
  onEndReached?: () => void
  contentStyle?: StyleProp<ViewStyle>
}

/** A long list: only the rows around the screen are there. Rows read their own live data. */
export function List<Item>(props: ListProps<Item>) {
  const { items, keyOf, renderItem, rowHeight = 64, uniform = false, choice, header, footer, empty } = props
  const list = useRef<LegendListRef>(null)
  const shown = useRef(choice)
  const keys = ownKeys(items, keyOf)
  useLayoutEffect(() => {
    // No scrolling when the tab is only shown again.
    if (shown.current !== choice) void list.current?.scrollToOffset({ offset: 0, animated: false })
    shown.current = choice
  }, [choice])
  return (
    <LegendList
      ref={list}
      data={items}
      keyExtractor={(item, index) => keys[index] ?? keyOf(item, index)}
      renderItem={({ item, index }) => renderItem(item, index)}
      // Rows render again only for a new item; everything else they depend on has to be passed here.
      extraData={renderItem}
      estimatedItemSize={rowHeight}
      getFixedItemSize={uniform ? () => rowHeight : undefined}
      recycleItems={uniform}
      {...(Platform.OS !== 'web' && phone)}
      // Lets a keyboard scroll the list even when no row is focusable.
      tabIndex={0}
      ListHeaderComponent={boxed(header, styles.header)}
      ListFooterComponent={boxed(footer)}
      ListEmptyComponent={boxed(empty)}
      refreshControl={props.refreshControl}
      onScroll={props.onScroll}
      onEndReached={props.onEndReached}
      onEndReachedThreshold={0.5}
      contentContainerStyle={withNamedSides(props.contentStyle)}
      style={styles.list}
    />
  )
}

const phone = {
  // A tap counts while the keyboard is open, and a scroll closes it.
  keyboardShouldPersistTaps: 'handled',
  keyboardDismissMode: 'on-drag',
  // A swipe back while the list glides swallows the end of the glide, and a scroll view that has heard of its beginning
  // would then take all taps for itself. `LegendList` manages without these events. React Native 0.89 mends it.
  renderScrollComponent: (props: ScrollViewProps) => (
    <Animated.ScrollView {...props} onMomentumScrollBegin={undefined} onMomentumScrollEnd={undefined} />
  ),
} as const

/** In a browser the list lays its own boxes out as a web page does, where a text alone has no width. */
const boxed = (part: ReactElement | null | undefined, style?: ViewStyle) =>
  part && <View style={style}>{part}</View>

/** In a browser the list hands styles on as they are, and browsers know no `paddingHorizontal`. */
function withNamedSides(style: StyleProp<ViewStyle>): ViewStyle {
  const {
    padding,
    paddingHorizontal: beside,
    paddingVertical: above,
    ...others
  } = StyleSheet.flatten(style) ?? {}
  return {
    ...(padding !== undefined && { padding }),
    ...(beside !== undefined && { paddingLeft: beside, paddingRight: beside }),
    ...(above !== undefined && { paddingTop: above, paddingBottom: above }),
    ...others,
  }
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  // In a browser, the list would scroll past what opens in a header without any height.
  header: { minHeight: 1 },
})
