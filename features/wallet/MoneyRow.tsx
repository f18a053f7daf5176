/*
 * Lays out one movement of money in two columns: what it was on the left, the amount and its
 * status on the right. Nothing is formatted or translated here, so the caller passes finished
 * texts and picks the tones.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { colors, spacing, type } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Body, Label, Num, Pill, type NumTone } from '#/core/ui/text'

interface MoneyRowProps {
  title: string
  /** Beside the title: a network, a wallet. */
  tag: string
  /** Below the title. */
  note: ReactNode
  time: string
  /**
   * Printed as given, so a sign or a coin has to be part of the text.
   */
  amount: string
  tone: NumTone
  status: { text: string; tone: NumTone }
  /** Below the status. */
  children?: ReactNode
}

/** Money that came or went, in a list of such movements. */
export const MoneyRow = (props: MoneyRowProps) => {
  // An empty `tag` draws no pill, while `note` and `children` are placed as they come.
  const { title, tag, note, time, amount, tone, status, children } = props
  return (
    <View style={styles.row}>
      <View style={styles.what}>
        <Row style={styles.names}>
          <Body numberOfLines={1} style={styles.title}>
            {title}
          </Body>
          {tag !== '' && <Pill text={tag} />}
        </Row>
        {note}
        <Label>{time}</Label>
      </View>
      <View style={styles.figures}>
        <Num fits tone={tone} style={styles.amount}>
          {amount}
        </Num>
        <Pill {...status} style={styles.status} />
        {children}
      </View>
    </View>
  )
}

/**
 * The figures take at most half of the row, and `minWidth: 0` lets the left column become narrower
 * than its content, so a long title is cut instead of pushing the amount out.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    gap: spacing.md,
    marginHorizontal: spacing.lg,
    paddingVertical: spacing.md,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
  what: { flex: 1, minWidth: 0, gap: 3 },
  names: { flexWrap: 'wrap', columnGap: spacing.sm, rowGap: 2 },
  title: { flexShrink: 1, fontFamily: type.sansBold, fontSize: 15 },
  figures: { alignItems: 'flex-end', gap: 6, maxWidth: '50%' },
  amount: { textAlign: 'right' },
  status: { alignSelf: 'flex-end' },
})
