import { Pressable, StyleSheet, View, type StyleProp, type TextStyle } from 'react-native'
import { IconInfo } from '#/core/icons/icons'
import { colors, spacing } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Label, Num, type NumTone } from '#/core/ui/text'
import { useContractMark } from '#/market-data/futures/useFuturesStream'

interface FormFigureProps {
  label: string
  value: string
  tone?: NumTone
  size?: number
  valueStyle?: StyleProp<TextStyle>
  /** Explains the figure: its name is underlined then. */
  onExplain?: () => void
  /** A mark behind the name says so, too. */
  info?: boolean
}

/** One line of the form's figures. Where both don't fit the value gets a line of its own: no digit may be cut off. */
export function FormFigure({ label, value, tone, size = 11, valueStyle, onExplain, info }: FormFigureProps) {
  const name = <Label style={[styles.label, onExplain && styles.explained]}>{label}</Label>
  return (
    <View style={styles.figure}>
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
      <Num fits size={size} {...(tone && { tone })} style={[styles.value, valueStyle]}>
        {value}
      </Num>
    </View>
  )
}

interface LiveFigureProps extends Omit<FormFigureProps, 'value'> {
  symbol: string
  /** Gets the mark price, 0 while it is not known. */
  read: (markPrice: number) => string
}

/** The same, worked out anew with the market, and drawn again only when its text changes. */
export function LiveFigure({ symbol, read, ...figure }: LiveFigureProps) {
  return <FormFigure {...figure} value={useContractMark(symbol, read)} />
}

const styles = StyleSheet.create({
  figure: { flexDirection: 'row', flexWrap: 'wrap', columnGap: spacing.sm, alignItems: 'center' },
  name: { flexDirection: 'row', alignItems: 'center', gap: 3 },
  label: { fontSize: 10.5, letterSpacing: 0 },
  explained: { textDecorationLine: 'underline', textDecorationStyle: 'dotted' },
  value: { flexShrink: 1, marginStart: 'auto', textAlign: 'right' },
})
