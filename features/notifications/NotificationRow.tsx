/*
 * A notification is drawn as a row with its words, age and kind, and the row pressed last is shown
 * whole. Which one that is lives in a small store shared by all rows, so pressing one also ends
 * the whole view of the one before.
 */
import { StyleSheet } from 'react-native'
import { create } from 'zustand'
import { forgetWithSession } from '#/core/api/token'
import { useTranslation } from '#/core/texts/i18n'
import { timeAgo } from '#/core/texts/timeAgo'
import { NoticeRow } from '#/core/ui/NoticeRow'
import { Pill } from '#/core/ui/text'
import { useClock } from '#/core/ui/useClock'
import type { NotificationItem } from './notificationRecords'
import { toneOf, typeLabel, wordsOf } from './notificationRules'

/** The notification that was pressed last. Kept outside the list, which closes when the press leads to a tab. */
const usePressedId = create(() => '')
// The next session starts with no row marked as pressed.
forgetWithSession(() => usePressedId.setState(''))

interface NotificationRowProps {
  item: NotificationItem
  onPress: () => void
}

export function NotificationRow({ item, onPress }: NotificationRowProps) {
  const { t } = useTranslation()
  const { title, message } = wordsOf(item, t)
  const age = useClock((now) => timeAgo(item.createdAt, now, t))
  const kind = typeLabel(item.type, t)
  const unread = !item.isRead
  // The selector gives a boolean, so a press renders again just the rows whose answer changes: the
  // one pressed before and the new one.
  const whole = usePressedId((id) => id === item.id)
  return (
    <NoticeRow
      title={title}
      age={age}
      text={message}
      unread={unread}
      whole={whole}
      label={[unread && t('account.notifications.unread'), title, message, kind, age]
        .filter(Boolean)
        .join(', ')}
      onPress={() => {
        // Stored before `onPress`, which may lead away from the list.
        usePressedId.setState(item.id)
        onPress()
      }}
      style={unread && styles.unread}
    >
      <Pill text={kind} tone={toneOf(item.type)} style={styles.kind} />
    </NoticeRow>
  )
}

const styles = StyleSheet.create({
  unread: { backgroundColor: 'rgba(0, 214, 143, 0.05)' },
  kind: { marginTop: 2 },
})
