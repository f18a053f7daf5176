/*
 * Lets the user pick a day in the system's calendar or clear it again. The field keeps no state:
 * the parent holds the day as text, which is turned into a date for the picker and back into text
 * for onChange. Text in the form YYYY-MM-DD is thus all that the parent deals with.
 */
import { Pressable, StyleSheet, View } from 'react-native'
import { dayOf, dayText } from '#/core/format/time'
import { pickDay } from '#/core/platform/datePicker'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Labelled } from '#/core/ui/layout'
import { Text } from '#/core/ui/text'

interface DateFieldProps {
  label: string
  /** YYYY-MM-DD, or empty. */
  value: string
  /**
   * Gets the chosen day as YYYY-MM-DD, or an empty string when the day is cleared.
   */
  onChange: (day: string) => void
  earliest?: string
}

/** A day up to today, chosen in a calendar and never typed. */
export function DateField({ label, value, onChange, earliest = '' }: DateFieldProps) {
  const { t } = useTranslation()
  async function choose() {
    // Taken at each press and not at render, so a screen left open past midnight still allows the
    // new day. The same moment serves as start and limit, so the start can't lie beyond the limit.
    const today = new Date()
    const day = await pickDay({ day: dayOf(value) ?? today, earliest: dayOf(earliest), latest: today })
    // Without a day from the picker nothing is reported, and the old value stays.
    if (day) onChange(dayText(day))
  }
  // The cross stands beside the day's button and not inside it, so clearing doesn't open the
  // calendar too. It is there only while there is something to clear.
  return (
    <Labelled label={label} style={styles.field}>
      <View style={styles.frame}>
        <Pressable
          role="button"
          aria-label={value ? `${label}: ${value}` : label}
          onPress={() => void choose()}
          style={fades(styles.day)}
        >
          <Text numberOfLines={1} style={[styles.text, !value && styles.hint]}>
            {value || 'YYYY-MM-DD'}
          </Text>
        </Pressable>
        {value !== '' && (
          <Pressable
            role="button"
            aria-label={t('common.clear')}
            hitSlop={{ right: 4 }}
            onPress={() => onChange('')}
            style={fades(styles.clear)}
          >
            <Text style={styles.cross}>✕</Text>
          </Pressable>
        )}
      </View>
    </Labelled>
  )
}

const styles = StyleSheet.create({
  field: { flex: 1 },
  frame: {
    flexDirection: 'row',
    minHeight: 48,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  day: { flex: 1, minWidth: 0, justifyContent: 'center', paddingLeft: 10 },
  text: { color: colors.text, fontSize: 14 },
  hint: { color: colors.textMuted },
  clear: { width: 36, alignItems: 'center', justifyContent: 'center' },
  cross: { color: colors.textSecondary, fontSize: 13 },
})
