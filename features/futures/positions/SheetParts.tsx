/*
 * Holds small pieces for building a position's sheets: a heading that names the position, a row
 * with a label and its value, and a button for picking something. They keep no state, so the sheet
 * that uses them owns the selection and the amounts.
 */
import { Pressable, StyleSheet } from 'react-native'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Row } from '#/core/ui/layout'
import { Body, Label, Num, Text } from '#/core/ui/text'
import { DirectionBadge } from './CardParts'

/** Which position a sheet is about. */
export function WhichPosition({ direction, pair }: { direction: number; pair: string }) {
  return (
    <Row style={styles.which}>
      <DirectionBadge direction={direction} />
      <Body style={styles.pair}>{pair}</Body>
    </Row>
  )
}

/**
 * The value is shown as given, so the caller has to format it and add any unit.
 */
export function SheetRow({ label, value }: { label: string; value: string }) {
  return (
    <Row between>
      <Label style={styles.label}>{label}</Label>
      <Num size={13}>{value}</Num>
    </Row>
  )
}

interface PickProps {
  text: string
  /** Makes this a radio button. Left out, it is a plain button that fills in an amount. */
  selected?: boolean
  /**
   * The press changes nothing here. A radio button looks ticked only after the parent passes a new
   * `selected`.
   */
  onPress: () => void
}

/**
 * False and undefined differ: false is an unticked radio button, while undefined gives a plain
 * button without a checked state.
 */
export function Pick({ text, selected, onPress }: PickProps) {
  return (
    <Pressable
      {...(selected === undefined ? { role: 'button' } : { role: 'radio', 'aria-checked': selected })}
      hitSlop={{ top: 4, bottom: 4 }}
      onPress={onPress}
      style={fades([styles.pick, selected && styles.selected])}
    >
      <Text style={[styles.pickText, selected && styles.selectedText]}>{text}</Text>
    </Pressable>
  )
}

/**
 * Selection changes colours only. The border is 1 wide in both states, so nothing shifts when a
 * choice is made.
 */
const styles = StyleSheet.create({
  which: { gap: spacing.sm },
  pair: { fontFamily: type.sansBold, fontSize: 15 },
  label: { fontSize: 13 },
  pick: {
    flex: 1,
    minHeight: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
  },
  selected: { borderColor: colors.brand, backgroundColor: colors.brandMuted },
  pickText: { color: colors.textSecondary, fontFamily: type.displayMedium, fontSize: 13 },
  selectedText: { color: colors.brand },
})
