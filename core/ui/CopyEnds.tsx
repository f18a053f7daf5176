/*
 * Draws a shortened text and a copy icon as a single button. The short form is for the eye alone:
 * the tap and the screen reader's label both use the full `text`. `useCopied` supplies the
 * function that copies and the flag that turns the icon green.
 */
import { Pressable, StyleSheet } from 'react-native'
import { shortAddr } from '#/core/format/text'
import { IconCopy } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, font } from '#/core/theme/theme'
import { fades } from './fades'
import { Label } from './text'
import { useCopied } from './useCopied'

interface CopyEndsProps {
  text: string
  /**
   * Replaces the default `shortAddr(text)` when given. An empty string counts as given, so nothing
   * but the icon would be drawn.
   */
  shown?: string
  /**
   * Colours the text, not the icon. Left out, the label keeps its own colour.
   */
  color?: string
}

/** An address, hash or key of which a row shows only the ends. A tap copies all of it. */
export function CopyEnds({ text, shown = shortAddr(text), color }: CopyEndsProps) {
  const { t } = useTranslation()
  const { copied, copy } = useCopied(1500)
  return (
    <Pressable
      role="button"
      aria-label={`${t('common.copy')}: ${text}`}
      hitSlop={8}
      onPress={() => copy(text)}
      style={fades(styles.line)}
    >
      <Label numberOfLines={1} style={[font.mono, styles.text, color !== undefined && { color }]}>
        {shown}
      </Label>
      <IconCopy size={15} color={copied ? colors.green : colors.textMuted} />
    </Pressable>
  )
}

/**
 * With `hitSlop` 8 above and below, the height of 28 gives a target of 44. `flex-start` keeps the
 * button from stretching across a column, and `flexShrink` lets the text give way before the icon.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 6, minHeight: 28, alignSelf: 'flex-start' },
  text: { flexShrink: 1, fontSize: 13, letterSpacing: 0 },
})
