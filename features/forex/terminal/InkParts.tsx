import { Fragment, useState, type ReactNode } from 'react'
import { Pressable, StyleSheet, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native'
import { pressedState } from '#/core/inputs/ToggleButton'
import { ownKeys } from '#/core/lists/ownKeys'
import { useTranslation } from '#/core/texts/i18n'
import { font, radius, spacing, type } from '#/core/theme/theme'
import { Announced } from '#/core/ui/Announced'
import { fades } from '#/core/ui/fades'
import { isUnread, type Reading } from '#/core/ui/QueryView'
import { Loading } from '#/core/ui/states'
import { Text } from '#/core/ui/text'
import { ink } from './ink'

interface WordsProps {
  children: ReactNode
  color?: string
  size?: number
  bold?: boolean
  /** Gets smaller before anything is cut off. */
  fits?: boolean
  id?: string | undefined
  role?: 'heading'
  numberOfLines?: number
  style?: StyleProp<TextStyle>
}

/** For texts on the terminal's dark ground: those of `core/ui/text` follow the app's palette. */
export function Words({
  color = ink.text,
  size = 13,
  bold = false,
  fits = false,
  style,
  ...text
}: WordsProps) {
  return (
    <Text
      tight
      fits={fits}
      {...(fits && { numberOfLines: 1 })}
      {...text}
      style={[font.mono, { color, fontSize: size, fontFamily: bold ? type.monoBold : type.mono }, style]}
    />
  )
}

interface InkButtonProps {
  title: string
  /** For screen readers, when the title alone says too little. */
  label?: string
  color?: string
  icon?: ReactNode
  /** For one of several choices: whether it is the chosen one. */
  selected?: boolean
  /** For a toggle: whether it is on. */
  pressed?: boolean
  disabled?: boolean
  onPress: () => void
  style?: StyleProp<ViewStyle>
}

/** The small buttons in the terminal's bars and cards. */
export function InkButton(props: InkButtonProps) {
  const { title, label = title, color = ink.text, icon, selected, pressed, onPress, style } = props
  const { disabled = false } = props
  return (
    <Pressable
      role="button"
      aria-label={label}
      {...(selected !== undefined && pressedState(selected))}
      {...(pressed !== undefined && pressedState(pressed))}
      disabled={disabled}
      hitSlop={4}
      onPress={onPress}
      style={fades([styles.button, selected === true && styles.selected, disabled && styles.disabled, style])}
    >
      {icon}
      {title !== '' && (
        <Words bold size={12} numberOfLines={1} color={selected ? ink.bg : color}>
          {title}
        </Words>
      )}
    </Pressable>
  )
}

interface InkListProps<Row> {
  query: Reading<readonly Row[]>
  /** Nobody is signed in: there is nothing to wait for. */
  idle: boolean
  empty: ReactNode
  /** Above the rows, when there are any. */
  head?: (rows: readonly Row[]) => ReactNode
  children: (row: Row) => ReactNode
}

/** More than almost all users have, and few enough to draw at once. */
const AT_ONCE = 50

/** Shows the rows, or that they are loading, could not be loaded, or that there are none. */
export function InkList<Row extends { id: string }>(props: InkListProps<Row>) {
  const { query, idle, empty, head, children } = props
  const { t } = useTranslation()
  const [most, setMost] = useState(AT_ONCE)
  const { data } = query
  if (data?.length) {
    const keys = ownKeys(data, ({ id }) => id)
    return (
      <>
        {head?.(data)}
        {data.slice(0, most).map((row, index) => (
          <Fragment key={keys[index]}>{children(row)}</Fragment>
        ))}
        {data.length > most && (
          <InkButton title={t('wallet.history.loadMore')} onPress={() => setMost(most + AT_ONCE)} />
        )}
      </>
    )
  }
  if (!idle && (query.isError || isUnread(query)))
    return (
      <Announced role="alert" style={styles.state}>
        <Words color={ink.textSecondary}>{t('common.loadError')}</Words>
        <InkButton
          title={t('common.retry')}
          disabled={query.isFetching}
          onPress={() => void query.refetch()}
        />
      </Announced>
    )
  return data || idle ? empty : <Loading />
}

interface NothingProps {
  text: string
  action?: string
  onAction?: () => void
}
export function Nothing({ text, action, onAction }: NothingProps) {
  return (
    <View style={styles.state}>
      <Words color={ink.textSecondary}>{text}</Words>
      {action !== undefined && onAction && <InkButton title={action} color={ink.up} onPress={onAction} />}
    </View>
  )
}

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    minHeight: 32,
    paddingHorizontal: 10,
    borderRadius: radius.sm,
    backgroundColor: ink.line,
  },
  selected: { backgroundColor: ink.up },
  disabled: { opacity: 0.6 },
  state: { alignItems: 'center', gap: spacing.md, paddingVertical: 48 },
})
