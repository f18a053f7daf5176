/*
 * Shows one question or message on a dimmed screen, with its buttons in a row below. The card
 * keeps no state and closes nothing: a press only hands the pressed button back through `onPress`,
 * so running that button's own action and taking the card away are up to whoever renders it.
 */
import { Pressable, ScrollView, StyleSheet, View, type AlertButton } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Text } from '#/core/ui/text'
import { useInsets } from '#/core/ui/useInsets'

interface AlertCardProps {
  title: string
  /**
   * Left out or empty, it takes its scroll area with it, and the buttons follow the title
   * directly.
   */
  message?: string
  /** One without a text says "OK". */
  buttons: readonly AlertButton[]
  /**
   * Gets the whole button and not its index, so that the receiver can read the button's own
   * `onPress` and `style`.
   */
  onPress: (button: AlertButton) => void
}

/**
 * Buttons appear in the order given. Only `'destructive'` changes the look here; a `'cancel'`
 * button looks like a plain one.
 */
export function AlertCard({ title, message, buttons, onPress }: AlertCardProps) {
  const { t } = useTranslation()
  const { top, bottom } = useInsets()
  return (
    <View style={[styles.shade, { paddingTop: top + spacing.md, paddingBottom: bottom + spacing.md }]}>
      <View style={styles.card}>
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
        {message ? (
          // Scrolls, so that the buttons stay in reach with large letters on a small phone.
          <ScrollView style={styles.scroll}>
            <Text style={styles.message}>{message}</Text>
          </ScrollView>
        ) : null}
        <View style={styles.buttons}>
          {buttons.map((button, index) => (
            <Pressable
              key={index}
              role="button"
              onPress={() => onPress(button)}
              style={({ pressed }) => [styles.button, pressed && styles.pressed]}
            >
              <Text style={[styles.buttonText, button.style === 'destructive' && styles.destructive]}>
                {button.text ?? t('common.ok')}
              </Text>
            </Pressable>
          ))}
        </View>
      </View>
    </View>
  )
}

/**
 * `flexGrow: 0` keeps a short message from stretching its scroll area. Buttons that don't fit side
 * by side wrap onto another row.
 */
const styles = StyleSheet.create({
  shade: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: spacing.xl,
    backgroundColor: 'rgba(0, 0, 0, 0.6)',
  },
  card: {
    width: '100%',
    maxWidth: 340,
    maxHeight: '100%',
    padding: spacing.xl,
    paddingBottom: spacing.md,
    gap: spacing.md,
    backgroundColor: colors.card,
    borderRadius: radius.xl,
    borderWidth: 1,
    borderColor: colors.border,
  },
  title: { color: colors.text, fontSize: 18, fontFamily: type.heading },
  scroll: { flexGrow: 0 },
  message: { color: colors.textSecondary, fontSize: 14, lineHeight: 20 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: spacing.xs },
  button: { minHeight: 44, paddingHorizontal: spacing.md, justifyContent: 'center', borderRadius: radius.sm },
  pressed: { backgroundColor: colors.hover },
  buttonText: { color: colors.brand, fontSize: 14, fontWeight: '700' },
  destructive: { color: colors.red },
})
