import type { ReactNode } from 'react'
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Divider } from './layout'
import { PressableRow } from './PressableRow'
import { Body, Label } from './text'

interface NoticeRowProps {
  title: string
  /** How long ago it came. */
  age: string
  text: string
  unread: boolean
  /** Shows all its words, however many lines they take. */
  whole?: boolean
  /** What a screen reader says of the whole row, when its parts don't say enough. */
  label?: string
  onPress: () => void
  onLongPress?: () => void
  /** Between title and text. */
  marks?: ReactNode
  /** At the end of the row: a small picture. */
  end?: ReactNode
  style?: StyleProp<ViewStyle>
  /** Below the text. */
  children?: ReactNode
}

/** News for the user, in a list: read, or not yet. */
export function NoticeRow(props: NoticeRowProps) {
  const { title, age, text, unread, whole, label, onPress, onLongPress, marks, end, style, children } = props
  const { t } = useTranslation()
  return (
    <View>
      <PressableRow
        role="button"
        aria-label={label}
        onPress={onPress}
        onLongPress={onLongPress}
        style={[styles.row, style]}
        lit={colors.hover}
      >
        <View
          {...(unread && { role: 'img' as const, 'aria-label': t('account.notifications.unread') })}
          style={[styles.dot, unread && styles.unread]}
        />
        <View style={styles.words}>
          <View style={styles.line}>
            <Body numberOfLines={whole ? undefined : 1} style={[styles.title, unread && styles.strong]}>
              {title}
            </Body>
            <Label style={styles.age}>{age}</Label>
          </View>
          {marks}
          {text !== '' && (
            <Body numberOfLines={whole ? undefined : 2} style={styles.text}>
              {text}
            </Body>
          )}
          {children}
        </View>
        {end}
      </PressableRow>
      <Divider />
    </View>
  )
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    gap: spacing.sm,
    paddingVertical: spacing.md,
    paddingLeft: spacing.sm,
    paddingRight: spacing.lg,
  },
  dot: { width: 8, height: 8, marginTop: 6, borderRadius: radius.full },
  unread: { backgroundColor: colors.green },
  words: { flex: 1, gap: 4 },
  line: { flexDirection: 'row', alignItems: 'baseline', gap: spacing.sm },
  title: { flex: 1, fontFamily: type.sans },
  strong: { fontFamily: type.sansBold },
  age: { color: colors.textMuted, letterSpacing: 0 },
  text: { color: colors.textSecondary, fontSize: 13, lineHeight: 18 },
})
