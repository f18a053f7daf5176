/*
 * Paints a miniature screen from plain views: a header bar and two rows with dots and lines. Its
 * colours all come from the palette passed in, not from the theme in use, so a light preview can
 * appear in a dark app.
 */
import { StyleSheet, View } from 'react-native'
import type { Palette } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'

/** A tiny preview of a screen in the colours of a palette. */
export function Swatch({ palette }: { palette: Palette }) {
  const line = (color: string, width: number) => (
    <View style={[styles.line, { width, backgroundColor: color }]} />
  )
  const dot = (color: string) => <View style={[styles.dot, { backgroundColor: color }]} />
  return (
    <View style={[styles.screen, { backgroundColor: palette.bg, borderColor: palette.border }]}>
      <Row style={[styles.row, styles.bar, { backgroundColor: palette.card }]}>
        {dot(palette.green)}
        {line(palette.textMuted, 20)}
      </Row>
      <Row style={styles.row}>
        {dot(palette.gold)}
        {line(palette.text, 14)}
        <View style={styles.gap} />
        {line(palette.green, 9)}
      </Row>
      <Row style={styles.row}>
        {dot(palette.red)}
        {line(palette.textMuted, 14)}
        <View style={styles.gap} />
        {line(palette.red, 9)}
      </Row>
    </View>
  )
}

/**
 * Inside border and padding, a row has 58 - 12 - 4 = 42 across. Dot, two lines and three gaps take
 * 5 + 14 + 9 + 9 = 37, and the flexible spacer gets the remaining 5.
 */
const styles = StyleSheet.create({
  screen: { width: 58, height: 44, gap: 4, padding: 5, borderRadius: 6, borderWidth: 1 },
  row: { gap: 3, paddingHorizontal: 2 },
  bar: { height: 10, borderRadius: 3 },
  dot: { width: 5, height: 5, borderRadius: 3 },
  line: { height: 3, borderRadius: 2 },
  gap: { flex: 1 },
})
