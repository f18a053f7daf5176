import type { ReactNode } from 'react'
import { FlatList, StyleSheet, View, type FlatListProps } from 'react-native'
import { SearchInput } from '#/core/inputs/SearchInput'
import { CloseButton } from '#/core/overlays/CloseButton'
import { Overlay } from '#/core/overlays/Overlay'
import { colors, spacing } from '#/core/theme/theme'
import { Empty } from '#/core/ui/states'
import { Title } from '#/core/ui/text'
import { useInsets } from '#/core/ui/useInsets'

interface PickerPageProps {
  visible: boolean
  onClose: () => void
  title: string
  search: string
  onSearch: (text: string) => void
  searchHint: string
  /** `PickerRows`, in a component of its own when it follows live data: it is there only while the page is open. */
  children: ReactNode
}

/** A page over the screen for choosing one out of many. */
export function PickerPage(props: PickerPageProps) {
  const { visible, onClose, title, search, onSearch, searchHint, children } = props
  const { top } = useInsets()
  return (
    <Overlay visible={visible} onRequestClose={onClose} label={title}>
      <View style={[styles.page, { paddingTop: top }]}>
        <View style={styles.head}>
          <Title numberOfLines={1} style={styles.title}>
            {title}
          </Title>
          <CloseButton onPress={onClose} />
        </View>
        <View style={styles.search}>
          <SearchInput value={search} onChangeText={onSearch} placeholder={searchHint} />
        </View>
        {children}
      </View>
    </Overlay>
  )
}

type PickerRowsProps<Item> = Pick<FlatListProps<Item>, 'data' | 'keyExtractor' | 'renderItem'> & {
  emptyText: string
}

export function PickerRows<Item>({ emptyText, ...list }: PickerRowsProps<Item>) {
  const { bottom } = useInsets()
  return (
    <FlatList
      {...list}
      keyboardShouldPersistTaps="handled"
      keyboardDismissMode="on-drag"
      initialNumToRender={14}
      windowSize={5}
      contentContainerStyle={{ paddingBottom: bottom + spacing.lg }}
      ListEmptyComponent={<Empty text={emptyText} />}
    />
  )
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.bg },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 56,
    paddingLeft: spacing.lg,
    paddingRight: spacing.md,
  },
  title: { flex: 1 },
  search: { paddingHorizontal: spacing.lg, paddingBottom: spacing.sm },
})
