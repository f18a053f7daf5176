import qrcode from 'qrcode-generator'
import { Image, StyleSheet, View, type ImageRequireSource } from 'react-native'
import { Path, Svg } from 'react-native-svg'
import { radius } from '#/core/theme/theme'

interface QrCodeProps {
  text: string
  size?: number
  /** What the code contains, for screen readers. */
  label: string
  /** A picture in the middle. The code then uses more error correction, since part of it is covered. */
  logo?: ImageRequireSource
  /** White around the code. */
  room?: number
}

/** Dark on white in both palettes: scanners need it so. */
export function QrCode({ text, size = 180, label, logo, room = 12 }: QrCodeProps) {
  const { side, path } = modules(text, logo ? 'Q' : 'M')
  return (
    <View
      role="img"
      aria-label={label}
      style={[styles.tile, { padding: room, borderRadius: Math.min(room, radius.lg) }]}
    >
      <Svg width={size} height={size} viewBox={`0 0 ${side} ${side}`}>
        <Path d={path} fill="#0a0a0a" />
      </Svg>
      {logo !== undefined && (
        <View style={styles.middle}>
          <View style={styles.logo}>
            <Image source={logo} style={{ width: size * 0.28, height: size * 0.28, borderRadius: 4 }} />
          </View>
        </View>
      )}
    </View>
  )
}

function modules(text: string, spare: 'M' | 'Q'): { side: number; path: string } {
  const code = qrcode(0, spare)
  code.addData(text)
  code.make()
  const side = code.getModuleCount()
  let path = ''
  for (let row = 0; row < side; row++)
    for (let column = 0; column < side; column++) {
      const start = column
      while (column < side && code.isDark(row, column)) column++
      // Slightly taller than a row, or light lines show between the rows.
      if (column > start) path += `M${start} ${row}h${column - start}v1.02h${start - column}z`
    }
  return { side, path }
}

const styles = StyleSheet.create({
  tile: { alignSelf: 'center', backgroundColor: '#ffffff' },
  middle: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  logo: { padding: 2, borderRadius: 4, backgroundColor: '#ffffff' },
})
