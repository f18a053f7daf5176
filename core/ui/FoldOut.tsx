import { useState, type ReactNode } from 'react'
import { StyleSheet } from 'react-native'
import { IconChevronDown, IconChevronUp } from '#/core/icons/icons'
import { colors, spacing, type } from '#/core/theme/theme'
import { PressableRow } from './PressableRow'
import { Body, Label, Text } from './text'

interface FoldOutProps {
  title: string
  /** Stands before the title. */
  icon?: ReactNode
  /** Shown at the end of the line in place of an arrow. */
  words?: { show: string; hide: string }
  /** For a list of questions in which only one stands open. Left out, each one keeps its own state. */
  open?: boolean
  /** The title's colour while it is open. */
  openColor?: string
  onToggle?: () => void
  children: ReactNode
}

/** A title that shows and hides what belongs to it: a question and its answer. */
export function FoldOut({ title, icon, words, open, openColor, onToggle, children }: FoldOutProps) {
  const [own, setOwn] = useState(false)
  const isOpen = open ?? own
  const Chevron = isOpen ? IconChevronUp : IconChevronDown
  return (
    <>
      <PressableRow
        role="button"
        aria-expanded={isOpen}
        onPress={onToggle ?? (() => setOwn(!own))}
        style={styles.head}
      >
        {icon}
        <Body style={[styles.title, isOpen && openColor !== undefined && { color: openColor }]}>{title}</Body>
        {words ? (
          <Label>{isOpen ? words.hide : words.show}</Label>
        ) : open === undefined ? (
          <Chevron color={colors.textSecondary} />
        ) : (
          <Text style={styles.sign}>{isOpen ? '−' : '+'}</Text>
        )}
      </PressableRow>
      {isOpen && children}
    </>
  )
}

const styles = StyleSheet.create({
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 48,
    paddingVertical: spacing.sm,
  },
  title: { flex: 1, fontFamily: type.displayMedium },
  sign: { width: 24, textAlign: 'center', color: colors.textSecondary, fontSize: 20 },
})
