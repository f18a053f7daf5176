/*
 * Lets the user choose one of a given set of options on a searchable page. PickerPage holds the
 * search text and hands it to the function written as its children, which filters the options and
 * draws each hit as a row. No choice is kept here: the marked row follows the opener's value, and
 * a press reports back through onSelect.
 */
import type { ReactNode } from 'react'
import { StyleSheet } from 'react-native'
import { fold } from '#/core/format/text'
import { useTranslation } from '#/core/texts/i18n'
import { colors, type } from '#/core/theme/theme'
import { Body, Num } from '#/core/ui/text'
import { Choice } from './ListSheet'
import { PickerPage, PickerRows } from './PickerPage'

export interface PickerOption<Value extends string> {
  /**
   * Also serves as the row's key, so no two options may share one.
   */
  value: Value
  label: string
  icon?: ReactNode
  /** At the end of its row, such as the user's balance. */
  note?: string | undefined
}

interface PickerListProps<Value extends string> {
  visible: boolean
  onClose: () => void
  title: string
  options: readonly PickerOption<Value>[]
  value?: Value
  /** The list closes by itself afterwards. */
  onSelect: (value: Value) => void
  searchHint?: string
  emptyText?: string
}

/** One out of many, on a page of its own, with search. */
export function PickerList<Value extends string>(props: PickerListProps<Value>) {
  const { visible, onClose, title, options, value: chosen, onSelect, searchHint, emptyText } = props
  const { t } = useTranslation()
  const matching = (search: string) => {
    // Search and label both go through fold, so they are compared in the same form. The hit may
    // stand anywhere in the label: "coin" finds "Bitcoin". Hits keep the order of the options.
    const wanted = fold(search)
    return options.filter(({ label }) => fold(label).includes(wanted))
  }
  return (
    <PickerPage
      forgetful
      visible={visible}
      onClose={onClose}
      title={title}
      searchHint={searchHint ?? t('common.search')}
    >
      {(search, forget) => (
        <PickerRows
          items={matching(search)}
          keyOf={({ value }) => value}
          emptyText={emptyText ?? t('wallet.history.search.noResults')}
          renderItem={({ value, label, icon, note }) => (
            <Choice
              selected={value === chosen}
              onPress={() => {
                onSelect(value)
                // Needed here because the onClose below is the opener's own: it bypasses the
                // page's close function, which would have emptied the search.
                forget()
                onClose()
              }}
            >
              {icon}
              <Body numberOfLines={1} style={[styles.label, value === chosen && styles.chosen]}>
                {label}
              </Body>
              {note !== undefined && <Num tone="muted">{note}</Num>}
            </Choice>
          )}
        />
      )}
    </PickerPage>
  )
}

const styles = StyleSheet.create({
  label: { flex: 1, fontSize: 15 },
  chosen: { color: colors.green, fontFamily: type.sansBold },
})
