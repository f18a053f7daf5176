import { Pressable, StyleSheet, View } from 'react-native'
import { ageText } from '#/core/texts/ageText'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Divider } from '#/core/ui/layout'
import { Body, Label, Pill } from '#/core/ui/text'
import { useClock } from '#/core/ui/useClock'
import type { NotificationItem } from './notificationRecords'
import { toneOf, typeLabel, wordsOf } from './notificationRules'

interface NotificationRowProps {
  item: NotificationItem
  onPress: () => void
}

export function NotificationRow({ item, onPress }: NotificationRowProps) {
  const { t } = useTranslation()
  const { title, message } = wordsOf(item, t)
  const age = useClock((now) => ageText(item.createdAt, now, t))
  const kind = typeLabel(item.type, t)
  const unread = !item.isRead
  return (
    <View>
      <Pressable
        role="button"
        aria-label={[unread && t('account.notifications.unread'), title, message, kind, age]
          .filter(Boolean)
          .join(', ')}
        onPress={onPress}
        style={({ pressed }) => [styles.row, unread && styles.unread, pressed && styles.pressed]}
      >
        <View style={[styles.dot, unread && styles.unreadDot]} />
        <View style={styles.words}>
          <View style={styles.line}>
            <Body numberOfLines={1} style={[styles.title, unread && styles.strong]}>
              {title}
            </Body>
            <Label style={styles.age}>{age}</Label>
          </View>
          {message !== '' && (
            <Body numberOfLines={2} style={styles.message}>
              {message}
            </Body>
          )}
          <Pill text={kind} tone={toneOf(item.type)} style={styles.kind} />
        </View>
      </Pressable>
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
  unread: { backgroundColor: 'rgba(0, 214, 143, 0.05)' },
  pressed: { backgroundColor: colors.hover },
  dot: { width: 8, height: 8, marginTop: 6, borderRadius: radius.full },
  unreadDot: { backgroundColor: colors.green },
  words: { flex: 1, gap: 4 },
  line: { flexDirection: 'row', alignItems: 'baseline', gap: spacing.sm },
  title: { flex: 1, fontFamily: type.sans },
  strong: { fontFamily: type.sansBold },
  age: { color: colors.textMuted, letterSpacing: 0 },
  message: { color: colors.textSecondary, fontSize: 13, lineHeight: 18 },
  kind: { marginTop: 2 },
})
