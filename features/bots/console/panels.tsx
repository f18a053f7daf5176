/*
 * Supplies the boxes that console screens share: a plain panel with an optional name, tinted boxes
 * for figures and remarks, and a chip with a status dot. Callers hand over a tone, not a colour;
 * `ccToneColor` resolves it, and `tint` makes the translucent borders and grounds from that same
 * colour. Where a box takes a `style`, it comes last in the list and so overrides the box's own
 * values.
 */
import { LinearGradient } from 'expo-linear-gradient'
import type { ReactNode } from 'react'
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'
import { Announced } from '#/core/ui/Announced'
import { Row } from '#/core/ui/layout'
import { cc, ccRadius, ccSpace, ccToneColor, tint, type CcTone } from './palette'
import { StatusDot } from './StatusDot'
import { MicroLabel, Mono } from './texts'

interface BoxProps {
  children?: ReactNode
  style?: StyleProp<ViewStyle>
}

interface BracketPanelProps extends BoxProps {
  /** The panel's name, such as "01 · SETUP". */
  tabLabel?: string
  /** Colours only the `tabLabel`. */
  tone?: CcTone | undefined
  /**
   * False lets the children reach the panel's border; the `tabLabel` then loses its padding too.
   */
  padded?: boolean
}

/** The box that every console screen is made of. */
export function BracketPanel({ children, tabLabel, tone, padded = true, style }: BracketPanelProps) {
  // The name is the first item of the same column as the children, so the panel's `gap` sets it
  // apart from them.
  return (
    <View style={[styles.panel, padded && styles.padded, style]}>
      {tabLabel !== undefined && (
        <MicroLabel color={tone ? ccToneColor(tone) : cc.faint}>{tabLabel}</MicroLabel>
      )}
      {children}
    </View>
  )
}

/** Holds a headline figure. */
export function GlowInset({ tone, children, style }: BoxProps & { tone: CcTone }) {
  // The gradient runs from about 8% opaque (0x14 of 0xff) to nothing. It is rendered before the
  // children so that they lie on top of it, and it lets touches through.
  const color = ccToneColor(tone)
  return (
    <View style={[styles.inset, { borderColor: tint(color, 0x2a) }, style]}>
      <LinearGradient
        colors={[tint(color, 0x14), tint(color, 0)]}
        style={[StyleSheet.absoluteFill, styles.behind]}
      />
      {children}
    </View>
  )
}

/** A box for a remark, tinted in its tone. */
export function TonedBox({ tone, children, style }: BoxProps & { tone: CcTone }) {
  // The border is the stronger of the two: 0x44 is about 27% opaque, the ground's 0x12 about 7%.
  const color = ccToneColor(tone)
  return (
    <View style={[styles.box, { borderColor: tint(color, 0x44), backgroundColor: tint(color, 0x12) }, style]}>
      {children}
    </View>
  )
}

/** Why nothing was sent, or what went wrong afterwards. */
export function ErrorLine({ text }: { text: string }) {
  return (
    <Announced role="alert">
      <TonedBox tone="red">
        <Mono size={12} weight="semi" color={cc.red}>{`! ${text}`}</Mono>
      </TonedBox>
    </Announced>
  )
}

interface StatusChipProps {
  label: string
  tone: CcTone
  live?: boolean
  style?: StyleProp<ViewStyle>
}

export function StatusChip({ label, tone, live = false, style }: StatusChipProps) {
  // One colour serves the border, the ground and the letters. `live` affects just the dot. The
  // capitals come from the style, so `label` itself keeps its case.
  const color = ccToneColor(tone)
  return (
    <Row style={[styles.chip, { borderColor: tint(color, 0x55), backgroundColor: tint(color, 0x14) }, style]}>
      <StatusDot tone={tone} live={live} size={6} />
      <Mono size={11} weight="semi" color={color} style={styles.capitals}>
        {label}
      </Mono>
    </Row>
  )
}

const styles = StyleSheet.create({
  panel: {
    gap: ccSpace.md,
    borderRadius: ccRadius.lg,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: cc.line,
    backgroundColor: cc.panel,
  },
  padded: { padding: ccSpace.md },
  inset: {
    gap: 4,
    padding: ccSpace.md,
    overflow: 'hidden',
    borderRadius: ccRadius.md,
    borderWidth: StyleSheet.hairlineWidth,
  },
  behind: { pointerEvents: 'none' },
  box: { gap: 6, padding: ccSpace.md, borderRadius: ccRadius.md, borderWidth: StyleSheet.hairlineWidth },
  chip: {
    alignSelf: 'flex-start',
    gap: 6,
    paddingHorizontal: 8,
    paddingVertical: 4,
    borderRadius: ccRadius.sm,
    borderWidth: StyleSheet.hairlineWidth,
  },
  capitals: { textTransform: 'uppercase' },
})
