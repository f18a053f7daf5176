import qrcode from 'qrcode-generator'
import { StyleSheet, View } from 'react-native'
import { Path, Svg } from '#/core/platform/svg'
import { radius } from '#/core/theme/theme'

interface QrCodeProps {
  text: string
  size?: number
  /** What the code holds, for people who cannot see it. */
  label: string
}

/** Dark on white in both palettes: scanners need it so. */
export function QrCode({ text, size = 180, label }: QrCodeProps) {
  const { side, path } = modules(text)
  return (
    <View role="img" aria-label={label} style={styles.tile}>
      <Svg width={size} height={size} viewBox={`0 0 ${side} ${side}`}>
        <Path d={path} fill="#0a0a0a" />
      </Svg>
    </View>
  )
}

function modules(text: string): { side: number; path: string } {
  const code = qrcode(0, 'M')
  code.addData(text)
  code.make()
  const side = code.getModuleCount()
  let path = ''
  for (let row = 0; row < side; row++)
    for (let column = 0; column < side; column++) {
      const start = column
      while (column < side && code.isDark(row, column)) column++
      // A hair taller than a row: else the screen shows light lines between them.
      if (column > start) path += `M${start} ${row}h${column - start}v1.02h${start - column}z`
    }
  return { side, path }
}

const styles = StyleSheet.create({
  tile: { alignSelf: 'center', padding: 12, borderRadius: radius.lg, backgroundColor: '#ffffff' },
})
