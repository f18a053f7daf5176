import { FlatList, type FlatListProps } from 'react-native'

/** The real list draws rows once the phone has told their height, which no test does. */
export function LegendList<Item>(props: FlatListProps<Item>) {
  return <FlatList initialNumToRender={30} {...props} />
}
