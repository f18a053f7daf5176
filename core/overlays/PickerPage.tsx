/*
 * Draws a titled page with a search field in an Overlay, along with the lists and rows that fill
 * it. The page owns the search text: typing sets it, children is called again with it, and the
 * Overlay hands the new result to its host. What matches and what a press does are left to the
 * caller. The two kinds of list share the text for no rows and the room below the last one.
 */
import { useState, type ComponentProps, type ReactNode } from 'react'
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'
import { SearchInput } from '#/core/inputs/SearchInput'
import { pressedState } from '#/core/inputs/ToggleButton'
import { List } from '#/core/lists/List'
import { LiveList } from '#/core/lists/LiveList'
import { colors, spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { isUnread, QueryView, withData, type Reading } from '#/core/ui/QueryView'
import { Empty } from '#/core/ui/states'
import { Num, Pill, Title, type NumTone } from '#/core/ui/text'
import { useInsets } from '#/core/ui/useInsets'
import { CloseButton } from './CloseButton'
import { Overlay } from './Overlay'
import { StatusIcons } from './StatusIcons'

interface PickerPageProps {
  visible: boolean
  onClose: () => void
  title: string
  searchHint: string
  /** Empties the search also when the page is closed without a choice. */
  forgetful?: boolean
  /**
   * `PickerRows`; or `LivePickerRows`, in a component of its own: prices are followed only while the page is open.
   * `forget` empties the search after a choice.
   */
  children: (search: string, forget: () => void) => ReactNode
}

/** A page over the screen for choosing one out of many. */
export function PickerPage(props: PickerPageProps) {
  const { visible, onClose, title, searchHint, forgetful = false, children } = props
  const { top } = useInsets()
  // Lives outside the Overlay's content, which starts afresh at each opening. The text therefore
  // outlasts a closed page while the opener keeps this component mounted, until something calls
  // forget.
  const [search, setSearch] = useState('')
  const forget = () => setSearch('')
  // Serves the close button and the system's back alike. An opener that merely sets visible to
  // false doesn't pass through here, so even a forgetful page keeps its search then. If onClose
  // hides the page in the same event, the unfiltered rows don't flash up: the overlay fades out
  // with the content it last had.
  const close = () => {
    if (forgetful) forget()
    onClose()
  }
  return (
    <Overlay visible={visible} onRequestClose={close} label={title}>
      <View style={[styles.page, { paddingTop: top }]}>
        <StatusIcons />
        <Row style={styles.head}>
          <Title numberOfLines={1} style={styles.title}>
            {title}
          </Title>
          <CloseButton onPress={close} />
        </Row>
        <View style={styles.search}>
          <SearchInput value={search} onChangeText={setSearch} placeholder={searchHint} />
        </View>
        {children(search, forget)}
      </View>
    </Overlay>
  )
}

interface PickerRowsProps<Item> {
  items: readonly Item[]
  keyOf: (item: Item) => string
  renderItem: (item: Item) => ReactNode
  emptyText: string
}

export function PickerRows<Item>({ emptyText, ...list }: PickerRowsProps<Item>) {
  return <List {...list} empty={<Empty text={emptyText} />} contentStyle={useRoomBelow()} />
}

/**
 * Taken from LiveList's own props, so a change to their types there is checked here too.
 */
type LivePickerRowsProps = Pick<
  ComponentProps<typeof LiveList>,
  'rows' | 'choice' | 'rowHeight' | 'renderRow'
> & {
  emptyText: string
}

export function LivePickerRows({ emptyText, ...list }: LivePickerRowsProps) {
  return <LiveList {...list} empty={<Empty text={emptyText} />} contentStyle={useRoomBelow()} />
}

interface PickerRowProps {
  onPress: () => void
  /** Left out where the page doesn't mark what is chosen. */
  selected?: boolean
  style?: StyleProp<ViewStyle>
  children: ReactNode
}

/**
 * With selected undefined, no pressed state is passed at all; false passes one for a row that
 * could be chosen but isn't. The tint for true comes last in the styles, so it wins over a
 * background in the caller's style.
 */
export function PickerRow({ onPress, selected, style, children }: PickerRowProps) {
  return (
    <PressableRow
      role="button"
      {...(selected !== undefined && pressedState(selected))}
      onPress={onPress}
      style={[styles.row, style, selected && styles.selected]}
      lit={colors.hover}
    >
      {children}
    </PressableRow>
  )
}

/**
 * Both texts are drawn as they come, so the caller formats them. The tone isn't derived from
 * change: the caller has to pick one that fits.
 */
interface PricedRowProps extends PickerRowProps {
  price: string
  change: string
  tone: NumTone
}

/** Something that is traded: its name, its price, and how far that has moved. */
export const PricedRow = ({ price, change, tone, children, ...row }: PricedRowProps) => (
  <PickerRow {...row}>
    {children}
    <Num>{price}</Num>
    <Pill text={change} tone={tone} style={styles.change} />
  </PickerRow>
)

/** In place of the rows while nothing is known of them. */
export function PickerUnread({ query }: { query: Omit<Reading<unknown>, 'data'> }) {
  // The query comes without data, so undefined is filled in to make it a reading for QueryView.
  // The padding is added just when isUnread holds.
  const unread = withData(query, undefined)
  return (
    <View style={isUnread(unread) && styles.failure}>
      <QueryView query={unread} />
    </View>
  )
}

/**
 * A hook, though its callers use it within JSX: they must reach it on every render, not behind a
 * condition. A bottom inset of 34 gives 34 plus spacing.lg.
 */
const useRoomBelow = () => ({ paddingBottom: useInsets().bottom + spacing.lg })

/**
 * The least width in change makes short pills equally wide, so the prices before them end at the
 * same place. A longer text widens its own pill.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.bg },
  head: {
    height: 56,
    paddingLeft: spacing.lg,
    paddingRight: spacing.md,
  },
  title: { flex: 1 },
  search: { paddingHorizontal: spacing.lg, paddingBottom: spacing.sm },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 52,
    paddingHorizontal: spacing.lg,
  },
  selected: { backgroundColor: colors.brandMuted },
  change: { minWidth: 72, alignItems: 'center', alignSelf: 'center' },
  failure: { padding: spacing.lg },
})
