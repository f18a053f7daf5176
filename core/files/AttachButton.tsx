import { ActivityIndicator, Pressable, StyleSheet } from 'react-native'
import { IconPaperclip } from '#/core/icons/icons'
import { colors, radius, spacing } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Disc } from '#/core/ui/layout'
import { Text } from '#/core/ui/text'
import { attachLabel } from './messageRules'

interface AttachButtonProps {
  title: string
  onPress: () => void
  loading?: boolean
  testID?: string
}

export function AttachButton({
  title,
  onPress,
  loading = false,
  testID = 'attach-button',
}: AttachButtonProps) {
  const label = attachLabel(title)
  return (
    <Pressable
      testID={testID}
      role="button"
      aria-label={label}
      aria-busy={loading}
      disabled={loading}
      onPress={onPress}
      style={fades([styles.tile, loading && styles.off], 0.75)}
    >
      <Disc size={36}>
        {loading ? (
          <ActivityIndicator aria-hidden size="small" color={colors.brand} />
        ) : (
          <IconPaperclip size={20} color={colors.brand} />
        )}
      </Disc>
      <Text numberOfLines={1} style={styles.title}>
        {label}
      </Text>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  tile: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    paddingVertical: 8,
    paddingHorizontal: spacing.md,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: colors.textMuted,
    borderRadius: radius.md,
    backgroundColor: colors.surface,
  },
  off: { opacity: 0.6 },
  title: { flexShrink: 1, color: colors.text, fontSize: 14, fontWeight: '600' },
})
