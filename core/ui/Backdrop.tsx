import { LinearGradient } from 'expo-linear-gradient'
import { useId } from 'react'
import { StyleSheet, View } from 'react-native'
import { Circle, Defs, Pattern, Rect, Svg } from 'react-native-svg'
import { colors } from '#/core/theme/theme'

/** A soft glow behind the top of welcoming screens. It fades into the page and lets every touch through. */
export function Backdrop({ height = 260 }: { height?: number }) {
  const dots = useId()
  return (
    <View pointerEvents="none" aria-hidden style={[styles.box, { height }]}>
      <LinearGradient
        colors={['rgba(0,214,143,0.14)', 'rgba(0,214,143,0.05)', clearGround]}
        locations={[0, 0.45, 1]}
        style={StyleSheet.absoluteFill}
      />
      <Svg width="100%" height="100%" style={StyleSheet.absoluteFill}>
        <Defs>
          <Pattern id={dots} width="22" height="22" patternUnits="userSpaceOnUse">
            <Circle cx="1.2" cy="1.2" r="1.2" fill={colors.text} fillOpacity="0.05" />
          </Pattern>
        </Defs>
        <Rect width="100%" height="100%" fill={`url(#${dots})`} />
      </Svg>
      <LinearGradient
        colors={[clearGround, colors.bg]}
        locations={[0.35, 1]}
        style={StyleSheet.absoluteFill}
      />
    </View>
  )
}

/** A colour such as "#0b0e11", fully transparent. Fading to plain "transparent" would pass through grey. */
export const transparentOf = (color: string): string => `${color}00`
const clearGround = transparentOf(colors.bg)

const styles = StyleSheet.create({
  box: { position: 'absolute', top: 0, left: 0, right: 0, overflow: 'hidden' },
})
