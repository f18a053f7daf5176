import { useEffect, useRef, useState } from 'react'
import { asRecord, parseJson } from '#/core/answers/readAnswer'
import { TRADINGVIEW_ORIGIN } from '#/core/api/config'
import { openLink } from '#/core/platform/links'
import { WebPage } from '#/core/ui/WebPage'
import type { WebPageHandle } from '#/core/ui/webPageRules'
import { chartText, type PackedChart } from './chartText'
import type { Candle, ChartLook, ChartMarker, ChartPriceLine, VolumeBar } from './types'

interface ChartPageProps<Line extends ChartPriceLine> {
  packed: PackedChart
  look: ChartLook
  /** See `ChartLook`. Given apart, so that `look` can be the same object in each render. */
  fills: boolean
  label: string
  candles?: Candle[] | undefined
  volumes?: VolumeBar[] | undefined
  /** Decimals of the price scale. */
  precision: number
  /** Names what the candles are of. Newer candles under the same name leave the part in view as it is. */
  view: string
  /** The last candle covers `seconds` and moves with `price`, which is 0 when it isn't known any more. */
  price?: number | undefined
  seconds?: number | undefined
  lines?: readonly Line[] | undefined
  markers?: readonly ChartMarker[] | undefined
  onLinePress?: ((line: Line) => void) | undefined
  /** Called when the phone's web view can't run the charting library. */
  onFail: () => void
}

/** More lines would merge into one coloured area, and take seconds to draw. */
const MOST_LINES = 200

/** The web view that draws the chart. Once its page is ready, it is sent whatever changes. */
export function ChartPage<Line extends ChartPriceLine>(props: ChartPageProps<Line>) {
  const { packed, look, fills, candles, volumes, precision, view, price, seconds, onLinePress, onFail } =
    props
  const page = useRef<WebPageHandle>(null)
  /** Goes up when the page has started: the system may restart it, and then everything is sent again. */
  const [begun, setBegun] = useState(0)
  // Screens build these lists anew with every price; the page is sent only what differs as text.
  const given = props.lines?.slice(0, MOST_LINES) ?? []
  const lines = JSON.stringify(given)
  const markers = JSON.stringify(props.markers ?? [])

  // A hidden tab misses the page's "ready". So hiding counts as a start, too: on return everything is sent.
  useEffect(() => () => setBegun((count) => count + 1), [])
  useEffect(() => {
    if (begun && candles) page.current?.call('__setData', candles, volumes ?? [], precision, view)
  }, [begun, candles, volumes, precision, view])
  useEffect(() => {
    if (begun) page.current?.call('__setLines', JSON.parse(lines))
  }, [begun, lines])
  useEffect(() => {
    if (begun) page.current?.call('__setMarkers', JSON.parse(markers))
  }, [begun, markers])
  useEffect(() => {
    if (begun && candles && price !== undefined && seconds) page.current?.call('__setPrice', price, seconds)
  }, [begun, candles, price, seconds])

  function receive(text: string) {
    if (text === 'ready') return setBegun((count) => count + 1)
    if (text === 'libfail') return onFail()
    const message = asRecord(parseJson(text))
    if (message.type === 'line_click') {
      // Callers get their own line back, not the page's copy, whose badge may show the profit of a moment ago.
      const { price: at, type } = asRecord(message.line)
      const line = given[Number(message.index)]
      if (line && line.price === at && line.type === type) onLinePress?.(line)
    }
    if (message.type === 'credits') void openLink(TRADINGVIEW_ORIGIN)
  }

  // Made before the JSX, so that React Compiler keeps it: it holds the charting library, and prices come all the time.
  const html = chartText(packed, { ...look, fills })
  return (
    <WebPage
      ref={page}
      scripts
      label={props.label}
      html={html}
      background={look.colors.background}
      onMessage={receive}
    />
  )
}
