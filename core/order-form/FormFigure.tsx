import { Pressable, StyleSheet, type StyleProp, type TextStyle } from 'react-native'
import { IconInfo } from '#/core/icons/icons'
import { colors, spacing } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Row } from '#/core/ui/layout'
import { Label, Num, type NumTone } from '#/core/ui/text'

export interface FormFigureProps {
  label: string
  value: string
  tone?: NumTone
  /** The font size of the value. The name is never larger. */
  size?: number
  valueStyle?: StyleProp<TextStyle>
  /** Explains the figure. With this, its name is underlined and can be pressed. */
  onExplain?: () => void
  /** Adds an icon to a name that can be pressed. */
  info?: boolean
}

/**
 * One line of an order form's figures. A value that doesn't fit beside its name gets a line of its own: no digit may be
 * cut off. `LiveFigure` in `market-data` follows the market.
 */
export function FormFigure({ label, value, tone, size = 11, valueStyle, onExplain, info }: FormFigureProps) {
  const name = (
    <Label style={[styles.label, { fontSize: Math.min(size, 11) }, onExplain && styles.explained]}>
      {label}
    </Label>
  )
  return (
    <Row style={styles.figure}>
      {onExplain ? (
        <Pressable
          role="button"
          hitSlop={{ top: 6, bottom: 6 }}
          onPress={onExplain}
          style={fades(styles.name)}
        >
          {name}
          {info && <IconInfo size={13} color={colors.textSecondary} />}
        </Pressable>
      ) : (
        name
      )}
      <Num fits size={size} tone={tone} style={[styles.value, valueStyle]}>
        {value}
      </Num>
    </Row>
  )
}

const styles = StyleSheet.create({
  figure: { flexWrap: 'wrap', columnGap: spacing.sm },
  name: { flexDirection: 'row', alignItems: 'center', gap: 3 },
  label: { letterSpacing: 0 },
  explained: { textDecorationLine: 'underline', textDecorationStyle: 'dotted' },
  value: { flexShrink: 1, marginStart: 'auto', textAlign: 'right' },
})
