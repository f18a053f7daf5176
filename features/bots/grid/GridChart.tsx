/*
 * Paints a price grid as a picture with a legend below it. The props go through drawGrid, which
 * turns prices into coordinates; lines, band and labels take their places from that result, while
 * the label texts come from the prices themselves. When drawGrid finds no grid, neither picture
 * nor legend is rendered.
 */
import { useId, useMemo } from 'react'
import { StyleSheet, View } from 'react-native'
import { Defs, Line, LinearGradient, Rect, Stop, Svg, Text } from 'react-native-svg'
import { useTranslation } from '#/core/texts/i18n'
import { Row } from '#/core/ui/layout'
import { cc, ccSpace, tint } from '#/features/bots/console/palette'
import { MicroLabel } from '#/features/bots/console/texts'
import { chartPrice, drawGrid } from './chartRules'
import type { SpacingMode } from './gridRules'

export type GridTone = 'lime' | 'amber'

interface GridChartProps {
  lower: number
  upper: number
  /**
   * Counts levels, not gaps: 5 levels from 100 to 200 lie 25 apart. Fractions are dropped and
   * gridLevels stops at 200.
   */
  gridCount: number
  spacingMode?: SpacingMode
  /** Drawn as a dashed line. */
  currentPrice?: number | undefined
  /**
   * Sets the units of the viewBox, while the Svg fills its parent. If this differs from the
   * parent's real width, the picture is shrunk or centred with gaps at the sides. Up to 2, nothing
   * is drawn.
   */
  width: number
  height?: number
  tone?: GridTone
}

/** The band of a grid, its levels, and where the price is now. */
export function GridChart(props: GridChartProps) {
  const { lower, upper, gridCount, spacingMode = 'ARITHMETIC', currentPrice, width, height = 168 } = props
  const { t } = useTranslation()
  // Gives each chart its own gradient id, so that two charts in one document don't share a fill.
  const gradient = useId()
  const drawing = useMemo(
    () => drawGrid({ lower, upper, gridCount, spacingMode, currentPrice }, width, height),
    [lower, upper, gridCount, spacingMode, currentPrice, width, height],
  )
  // Has to stay below the hooks, which React needs in the same order on each render.
  if (!drawing) return null
  // For 100 to 200 with the price at 250 in a box of 300 by 168, top is 58.67, bottom 160 and
  // current 8: y grows downwards. current is set only for a positive, finite price, which is why
  // currentPrice can be taken as present where it is labelled.
  const { left, right, levels, top, bottom, current } = drawing
  const color = props.tone === 'amber' ? cc.amber : cc.lime
  // Text sits on its baseline, so the shift of 3.5 brings the digits about level with their line.
  const label = (price: number, y: number, ink: string) => (
    <Text x={drawing.labels} y={y + 3.5} fontSize={9.5} fill={ink}>
      {chartPrice(price)}
    </Text>
  )
  return (
    <View style={styles.chart}>
      <View
        accessible
        role="img"
        aria-label={t('bots.grid.picture', { lower: chartPrice(lower), upper: chartPrice(upper) })}
      >
        <Svg width="100%" height={height} viewBox={`0 0 ${width} ${height}`}>
          <Defs>
            <LinearGradient id={gradient} x1="0" y1="0" x2="0" y2="1">
              <Stop offset={0} stopColor={color} stopOpacity={0.16} />
              <Stop offset={1} stopColor={color} stopOpacity={0.04} />
            </LinearGradient>
          </Defs>
          <Rect
            x={left}
            y={top}
            width={Math.max(0, right - left)}
            height={Math.max(0, bottom - top)}
            fill={`url(#${gradient})`}
          />
          {levels.map((y, at) => {
            // Levels run from lower to upper, so the first and last are the edges of the band.
            const isEnd = at === 0 || at === levels.length - 1
            return (
              <Line
                key={at}
                x1={left}
                x2={right}
                y1={y}
                y2={y}
                stroke={tint(color, isEnd ? 0xaa : 0x3a)}
                strokeWidth={isEnd ? 1.4 : 1}
              />
            )
          })}
          {label(upper, top, color)}
          {label(lower, bottom, color)}
          {current !== undefined && (
            <>
              <Line
                x1={left}
                x2={right}
                y1={current}
                y2={current}
                stroke={cc.text}
                strokeWidth={1.5}
                strokeDasharray="4 3"
              />
              {label(currentPrice!, current, cc.text)}
            </>
          )}
        </Svg>
      </View>
      <Row style={styles.legend}>
        <View
          style={[styles.swatch, { backgroundColor: tint(color, 0x3a), borderColor: tint(color, 0xaa) }]}
        />
        <MicroLabel>{t('bots.grid.levels', { count: levels.length })}</MicroLabel>
        {current !== undefined && (
          <>
            <View style={styles.dashes} />
            <MicroLabel>{t('bots.grid.last')}</MicroLabel>
          </>
        )}
      </Row>
    </View>
  )
}

/**
 * The dashes have no height of their own: what shows is the top border, in the manner of the price
 * line.
 */
const styles = StyleSheet.create({
  chart: { gap: ccSpace.sm },
  legend: { gap: 6 },
  swatch: { width: 12, height: 8, borderWidth: 1 },
  dashes: {
    width: 14,
    marginLeft: ccSpace.sm,
    borderTopWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: cc.text,
  },
})
