/*
 * Draws one labelled value, which can also be a link, be copied, or both. The value's text is
 * built once and then placed either inside a pressable or straight into the row. The copy button
 * is a component of its own, so each row keeps its own state for the tick that follows a copy.
 */
import { Pressable, StyleSheet } from 'react-native'
import { unbroken } from '#/core/format/text'
import { IconCheckCircle, IconChevronRight, IconCopy } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, font, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Row } from '#/core/ui/layout'
import { Label, Text } from '#/core/ui/text'
import { notifySuccess } from '#/core/ui/toast'
import { useCopied } from '#/core/ui/useCopied'

interface InfoRowProps {
  label: string
  value: string
  /** For figures and for what people copy by hand. */
  mono?: boolean
  /**
   * Also makes the text selectable and lifts the limit of two lines, so that a value meant for
   * copying is shown whole.
   */
  copyable?: boolean
  /** Makes the value a link. */
  onPress?: (() => void) | undefined
}

/** Rows that follow one another are parted by hairlines. */
export function InfoRow({ label, value, mono = false, copyable = false, onPress }: InfoRowProps) {
  const text = (
    <Text
      selectable={copyable}
      numberOfLines={copyable ? undefined : 2}
      style={[styles.value, mono && styles.mono, onPress && styles.linkText]}
    >
      {value}
    </Text>
  )
  // The line is a top border, so the first row is also parted from whatever stands above it. The
  // label takes at most 45% of the width and the value fills the rest.
  return (
    <Row style={styles.row}>
      <Label style={styles.label}>{label}</Label>
      {onPress ? (
        <Pressable role="link" aria-label={value} hitSlop={10} onPress={onPress} style={fades(styles.link)}>
          {text}
          <IconChevronRight size={16} color={colors.green} />
        </Pressable>
      ) : (
        text
      )}
      {/* Numbers lose their spaces: a bank's field may cut off the end of a longer text. */}
      {copyable && <Copy name={label} value={mono ? unbroken(value) : value} />}
    </Row>
  )
}

const SHOWN_MS = 1500

/**
 * The name is there for screen readers, which could not tell several copy buttons apart without
 * it. The value arrives ready for the clipboard: for a `mono` row showing '12 34' it is '1234'.
 */
function Copy({ name, value }: { name: string; value: string }) {
  const { t } = useTranslation()
  const { copied, copy } = useCopied(SHOWN_MS)
  return (
    <Pressable
      role="button"
      aria-label={`${t(copied ? 'common.copied' : 'common.copy')}: ${name}`}
      hitSlop={6}
      onPress={() => {
        copy(value)
        notifySuccess(t('common.copySuccess'))
      }}
      style={fades(styles.copy)}
    >
      {copied ? <IconCheckCircle size={18} color={colors.green} /> : <IconCopy size={18} />}
    </Pressable>
  )
}

const styles = StyleSheet.create({
  row: {
    gap: spacing.md,
    minHeight: 44,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.border,
  },
  label: { flexShrink: 0, maxWidth: '45%', fontSize: 13 },
  value: {
    flex: 1,
    minWidth: 0,
    color: colors.text,
    fontFamily: type.displayMedium,
    fontSize: 14,
    textAlign: 'right',
  },
  mono: font.mono,
  link: { flex: 1, minWidth: 0, flexDirection: 'row', alignItems: 'center', gap: 4 },
  linkText: { color: colors.green },
  copy: { width: 32, height: 36, alignItems: 'center', justifyContent: 'center', marginStart: -4 },
})
