import { createContext, use, type ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { spacing } from '#/core/theme/theme'
import { CoinLogo } from './CoinLogo'
import { Row } from './layout'
import { Label, Num, type NumTone } from './text'

interface StackedFigureProps {
  label: string
  value: string
  tone?: NumTone
  /** The coin whose logo stands before the figure. */
  coin?: string
  /** For the last figure of a line: aligns it to the end. */
  atEnd?: boolean
}

const InCapitals = createContext(false)

/** A figure below its name; a long one gets more room. In a list of cards, `Cells` keep their columns level. */
export function StackedFigure({ label, value, tone, coin, atEnd = false }: StackedFigureProps) {
  const inCapitals = use(InCapitals)
  return (
    <View style={[styles.figure, atEnd && styles.atEnd]}>
      <Label fits style={[styles.label, inCapitals && styles.capitals, atEnd && styles.right]}>
        {label}
      </Label>
      <Row style={styles.value}>
        {coin !== undefined && <CoinLogo coin={coin} size={16} />}
        <Num tone={tone} size={13} style={[styles.shrinks, atEnd && styles.right]}>
          {value}
        </Num>
      </Row>
    </View>
  )
}

/** Figures side by side. With `capitals`, their names are written so. */
export const FigureRow = ({ capitals = false, children }: { capitals?: boolean; children: ReactNode }) => (
  <InCapitals value={capitals}>
    <Row style={styles.line}>{children}</Row>
  </InCapitals>
)

const styles = StyleSheet.create({
  // Names stay level at the top and figures at the bottom, also when one of them takes two lines.
  // What doesn't fit goes below: squeezed, words and amounts would break in their middle.
  line: { flexWrap: 'wrap', alignItems: 'stretch', columnGap: spacing.md, rowGap: spacing.sm },
  // Wide figures take the room that narrow ones leave.
  figure: { flexGrow: 1, flexShrink: 1, justifyContent: 'space-between', gap: 3 },
  atEnd: { alignItems: 'flex-end' },
  label: { fontSize: 11, letterSpacing: 0 },
  capitals: { fontSize: 10, letterSpacing: 0.5, textTransform: 'uppercase' },
  value: { gap: 4 },
  shrinks: { flexShrink: 1 },
  right: { textAlign: 'right' },
})
