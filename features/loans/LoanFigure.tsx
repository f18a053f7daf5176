/*
 * Draws a small label above a figure, for lines in which several stand side by side. Each figure
 * takes an equal share of the width, while the container sets the gap and keeps the figures level.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { spacing } from '#/core/theme/theme'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { Row } from '#/core/ui/layout'
import { Label, Num, type NumTone } from '#/core/ui/text'

interface LoanFigureProps {
  label: string
  value: string
  tone?: NumTone
  /** Its logo stands before the figure. */
  coin?: string
  /** The last of its line. */
  atEnd?: boolean
}

/**
 * `atEnd` has to act twice: on the box, to move label and figure to the right edge, and on the
 * texts, because the lines of a wrapped label are aligned by the text's own style.
 */
export function LoanFigure({ label, value, tone, coin, atEnd = false }: LoanFigureProps) {
  return (
    <View style={[styles.figure, atEnd && styles.atEnd]}>
      <Label style={[styles.label, atEnd && styles.right]}>{label}</Label>
      <Row style={styles.value}>
        {coin !== undefined && <CoinLogo coin={coin} size={16} />}
        <Num tone={tone} size={13} style={[styles.shrinks, atEnd && styles.right]}>
          {value}
        </Num>
      </Row>
    </View>
  )
}

/** Figures side by side. */
export const LoanFigures = ({ children }: { children: ReactNode }) => (
  <Row style={styles.line}>{children}</Row>
)

const styles = StyleSheet.create({
  // A long label takes two lines: the figures stay level.
  line: { alignItems: 'flex-end', gap: spacing.md },
  figure: { flex: 1, gap: 3 },
  atEnd: { alignItems: 'flex-end' },
  label: { fontSize: 10, letterSpacing: 0.5, textTransform: 'uppercase' },
  value: { gap: 4 },
  shrinks: { flexShrink: 1 },
  right: { textAlign: 'right' },
})
