/*
 * Shows a whole text beside a button that copies it. A press passes `text` to `copy`, and while
 * `copied` is true the icon and the words of the button change together. The caller names the
 * button for screen readers, whereas the visible words come from the translations.
 */
import { Pressable, StyleSheet } from 'react-native'
import { IconCopy } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { fades } from './fades'
import { Row } from './layout'
import { Text } from './text'
import { useCopied } from './useCopied'

interface CopyLineProps {
  text: string
  /** What is copied, for screen readers: "Copy address". */
  name: string
}

/** A text that is too long to type, with the button that copies it. */
export function CopyLine({ text, name }: CopyLineProps) {
  const { t } = useTranslation()
  const { copied, copy } = useCopied()
  // One colour for icon and words, so that the two can't disagree about whether the copy was made.
  const color = copied ? colors.green : colors.text
  // The text stands outside the `Pressable`: selecting a part of it by hand doesn't set off a copy
  // of the whole.
  return (
    <Row style={styles.line}>
      <Text selectable style={styles.text}>
        {text}
      </Text>
      <Pressable
        role="button"
        aria-label={name}
        hitSlop={8}
        onPress={() => copy(text)}
        style={fades(styles.copy)}
      >
        <IconCopy size={16} color={color} />
        <Text accessibilityLiveRegion="polite" style={[styles.label, { color }]}>
          {copied ? `${t('wallet.deposit.copied')} ✓` : t('wallet.deposit.copy')}
        </Text>
      </Pressable>
    </Row>
  )
}

/**
 * `flex: 1` with `minWidth: 0` lets a long unbroken text shrink to the room that is left. Without
 * the 0, browsers keep a flex item as wide as its longest word, which would push the button out.
 */
const styles = StyleSheet.create({
  line: {
    gap: spacing.sm,
    padding: spacing.md,
    borderRadius: radius.md,
    backgroundColor: colors.surface,
  },
  text: { flex: 1, minWidth: 0, color: colors.text, fontFamily: type.mono, fontSize: 14, lineHeight: 20 },
  copy: { flexDirection: 'row', alignItems: 'center', gap: 6, minHeight: 36 },
  label: { fontSize: 13, fontFamily: type.sansBold },
})
