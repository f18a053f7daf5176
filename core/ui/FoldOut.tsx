import { useState, type ReactNode } from 'react'
import { Pressable, StyleSheet } from 'react-native'
import { IconChevronDown, IconChevronUp } from '#/core/icons/icons'
import { colors, spacing, type } from '#/core/theme/theme'
import { fades } from './fades'
import { Body } from './text'

interface FoldOutProps {
  title: string
  /** Stands before the title. */
  icon?: ReactNode
  /** For a list in which only one stands open. Left out, each one keeps its own state. */
  open?: boolean
  onToggle?: () => void
  children: ReactNode
}

/** A title that shows and hides what belongs to it: a question and its answer. */
export function FoldOut({ title, icon, open, onToggle, children }: FoldOutProps) {
  const [own, setOwn] = useState(false)
  const isOpen = open ?? own
  const Chevron = isOpen ? IconChevronUp : IconChevronDown
  return (
    <>
      <Pressable
        role="button"
        aria-expanded={isOpen}
        onPress={onToggle ?? (() => setOwn(!own))}
        style={fades(styles.head)}
      >
        {icon}
        <Body style={styles.title}>{title}</Body>
        <Chevron color={colors.textSecondary} />
      </Pressable>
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
})
