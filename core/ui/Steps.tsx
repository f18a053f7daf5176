/*
 * Lays out a list of instructions in the order given. Each step becomes a row whose disc shows the
 * index plus one, so counting starts at 1, beside an optional bold title and the text. A titled
 * step aligns its disc to the top; an untitled one keeps the row's centring.
 */
import { StyleSheet, View } from 'react-native'
import { colors, spacing, type } from '#/core/theme/theme'
import { Disc, Row } from './layout'
import { Body, Num } from './text'

/**
 * The title, or the text where there is none, also serves as the React key, so it must differ
 * among the steps of one list.
 */
interface Step {
  title?: string
  text: string
}

/** What to do, one thing after the other. */
export const Steps = ({ steps }: { steps: readonly Step[] }) => (
  <View style={styles.steps}>
    {steps.map(({ title, text }, index) => (
      <Row key={title ?? text} style={[styles.step, title !== undefined && styles.withTitle]}>
        <Disc size={26}>
          <Num size={12} tone="up">
            {index + 1}
          </Num>
        </Disc>
        <View style={styles.words}>
          {title !== undefined && <Body style={styles.title}>{title}</Body>}
          <Body style={styles.text}>{text}</Body>
        </View>
      </Row>
    ))}
  </View>
)

const styles = StyleSheet.create({
  steps: { gap: spacing.lg },
  step: { gap: spacing.md },
  withTitle: { alignItems: 'flex-start' },
  words: { flex: 1, gap: 3 },
  title: { fontFamily: type.sansBold },
  text: { color: colors.textSecondary, fontSize: 13, lineHeight: 19 },
})
