/*
 * Supplies the small parts that cards are built from: badges for direction and margin mode,
 * labelled figures and action buttons. Cell puts a MetricLabel over its content and wraps a plain
 * string in Figure, while a component passed as child renders its own figure and can so update
 * apart from the cell. Figure decides how an absent value looks.
 */
import type { ReactNode } from 'react'
import { Pressable, StyleSheet, View, type ViewStyle } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Num, type NumTone, Pill, Text } from '#/core/ui/text'
import type { TopicId } from '#/features/futures/explain/topics'
import { MetricLabel } from './MetricLabel'
import { isLong } from './positionFigures'

export function DirectionBadge({ direction }: { direction: number }) {
  const { t } = useTranslation()
  return isLong({ direction }) ? (
    <Pill tone="up" text={t('markets.futures.long')} />
  ) : (
    <Pill tone="down" text={t('markets.futures.short')} />
  )
}

export function MarginModeBadge({ isolated }: { isolated: boolean }) {
  const { t } = useTranslation()
  return <Pill text={isolated ? t('markets.futures.isolated') : t('markets.futures.cross')} />
}

interface CellProps {
  label: string
  topic: TopicId
  /** For the last cell of a row: aligns it to the end. */
  last?: boolean
  /** A text, or a component that renders the figure itself. */
  children: ReactNode
}

/** A figure under its name, one of three in a row. */
export function Cell({ label, topic, last = false, children }: CellProps) {
  // The label gets the same alignment as the cell, so that caption and figure of the last cell
  // both sit at the end.
  const align: ViewStyle['alignItems'] = last ? 'flex-end' : 'flex-start'
  return (
    <View style={[styles.cell, { alignItems: align }]}>
      <MetricLabel text={label} topic={topic} align={align} />
      {typeof children === 'string' ? <Figure text={children} /> : children}
    </View>
  )
}

interface FigureProps {
  text: string
  tone?: NumTone
  color?: string
  size?: number
}

/**
 * Both dash texts count as missing and take the muted colour in place of the color passed in. With
 * neither, no style is set and the look is left to tone and size.
 */
export function Figure({ text, tone, color, size = 13 }: FigureProps) {
  const isMissing = text === '--' || text === '—'
  return (
    <Num fits tone={tone} size={size} style={isMissing ? styles.missing : color !== undefined && { color }}>
      {text}
    </Num>
  )
}

interface CardButtonProps {
  title: string
  /** What the button acts on, for screen readers. */
  about: string
  busy?: boolean
  strong?: boolean
  onPress: () => void
}

/**
 * While busy, the button ignores presses and shows an ellipsis, yet its spoken label still names
 * the action and its subject. The hitSlop of 5 above and below stretches the minimum height of 36
 * to a touch area of 46.
 */
export function CardButton({ title, about, busy = false, strong = false, onPress }: CardButtonProps) {
  const { t } = useTranslation()
  return (
    <Pressable
      role="button"
      aria-label={ofSubject(title, about, t)}
      aria-busy={busy}
      disabled={busy}
      hitSlop={{ top: 5, bottom: 5 }}
      onPress={onPress}
      style={({ pressed }) => [styles.button, strong && styles.strong, (pressed || busy) && styles.dimmed]}
    >
      <Text tight fits numberOfLines={1} style={styles.buttonText}>
        {busy ? '…' : title}
      </Text>
    </Pressable>
  )
}

/**
 * A flexBasis of zero with flexGrow 1 gives the buttons of one row equal widths, whatever the
 * length of their titles.
 */
const styles = StyleSheet.create({
  cell: { flex: 1, gap: 3 },
  missing: { color: colors.textMuted },
  button: {
    flexGrow: 1,
    flexBasis: 0,
    minHeight: 36,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: spacing.xs,
    borderRadius: radius.sm,
    borderWidth: 1,
    borderColor: colors.border,
  },
  strong: { backgroundColor: colors.hover },
  dimmed: { opacity: 0.6 },
  buttonText: { color: colors.text, fontFamily: type.displayMedium, fontSize: 12 },
})
