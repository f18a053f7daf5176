// Runs inside the chart's web view, beside the charting library. `npm exec -c 'node scripts/packChart.ts'` writes it
// into packed.json without what it imports: only types may be imported.
// Some phones never update their web view: what browsers have learnt since 2020, such as `.at()` and the style `inset`,
// can't be used, here or in chartText.ts.
import type * as Charting from 'lightweight-charts'
import type { Candle, ChartLook, ChartMarker, ChartPriceLine, VolumeBar } from './types'

interface Outside {
  look: ChartLook
  LightweightCharts: typeof Charting
  ReactNativeWebView: { postMessage(text: string): void }
}

const begin = ({ look, LightweightCharts: library, ReactNativeWebView: app }: Outside) => {
  const { colors } = look
  const layer = document.getElementById('badges')!

  const chart = library.createChart(document.getElementById('chart')!, {
    autoSize: true,
    layout: {
      background: { type: library.ColorType.Solid, color: colors.background },
      textColor: colors.text,
      fontFamily: getComputedStyle(document.body).fontFamily,
      fontSize: 11,
    },
    localization: { locale: 'en-US' },
    grid: { vertLines: { color: colors.grid }, horzLines: { color: colors.grid } },
    crosshair: { mode: library.CrosshairMode.Normal },
    rightPriceScale: { borderColor: colors.grid, entireTextOnly: true },
    timeScale: {
      borderColor: colors.grid,
      timeVisible: true,
      secondsVisible: false,
      rightOffsetPixels: 12,
      minBarSpacing: look.narrowestCandle ?? 0.5,
      // The full-screen chart often gets its candles before the phone has turned: they have to fill the new width.
      lockVisibleTimeRangeOnResize: true,
    },
    // Where the page around the chart scrolls, a finger that moves up or down is left to that page.
    handleScroll: { vertTouchDrag: look.fills === true },
  })
  const price = chart.addSeries(library.CandlestickSeries, {
    upColor: colors.up,
    borderUpColor: colors.up,
    wickUpColor: colors.up,
    downColor: colors.down,
    borderDownColor: colors.down,
    wickDownColor: colors.down,
    lastValueVisible: false,
    priceLineVisible: false,
  })
  // The library's own label says the last price in view. After a drag into the past, people would take it for today's.
  const lastPrice = price.createPriceLine({ price: 0, lineStyle: library.LineStyle.Dashed })
  const volume = chart.addSeries(library.HistogramSeries, {
    priceScaleId: 'volume',
    priceFormat: { type: 'volume' },
    lastValueVisible: false,
    priceLineVisible: false,
  })
  volume.priceScale().applyOptions({ scaleMargins: { top: 0.8, bottom: 0 } })
  price.priceScale().applyOptions({ scaleMargins: { top: 0.08, bottom: 0.22 } })
  const markers = library.createSeriesMarkers(price, [])

  let candles: Candle[] = []
  let wanted: string | undefined
  let shown: string | undefined
  let lines: ChartPriceLine[] = []
  let drawn: Charting.IPriceLine[] = []
  let wantedMarkers: ChartMarker[] = []

  // Badges stay the same elements while lines come and go: a press must not lose the one it began on.
  const badges: HTMLElement[] = []
  function badge(at: number): HTMLElement {
    const made = document.createElement('button')
    made.append(document.createElement('span'), document.createElement('span'))
    made.addEventListener('click', (event) => {
      event.stopPropagation()
      app.postMessage(JSON.stringify({ type: 'line_click', index: at, line: lines[at] }))
    })
    layer.append(made)
    return (badges[at] = made)
  }
  function writeBadges() {
    lines.forEach((line, at) => {
      const element = badges[at] ?? badge(at)
      const [left, right] = element.children as unknown as [HTMLElement, HTMLElement]
      const edge = line.color || colors.badge
      const both = Boolean(line.leftBadge && line.rightBadge)
      left.textContent = line.leftBadge || line.title || ''
      right.textContent = both ? line.rightBadge! : ''
      left.style.background = line.leftBadgeBg || edge
      left.style.color = line.leftBadgeColor || colors.onBadge
      right.style.background = line.rightBadgeBg || colors.badgeSide
      right.style.color = line.rightBadgeColor || colors.onBadgeSide
      element.style.borderColor = edge
      element.style.pointerEvents = line.clickable === false ? 'none' : 'auto'
      ;(element as HTMLButtonElement).disabled = line.clickable === false
    })
    placeBadges()
  }
  function placeBadges() {
    // The height without the time axis: a line that lies lower is out of view.
    const { height } = chart.paneSize()
    badges.forEach((element, at) => {
      const line = lines[at]
      const y = typeof line?.price === 'number' ? price.priceToCoordinate(line.price) : null
      const visible = y !== null && y >= 4 && y <= height - 4 && Boolean(line?.leftBadge || line?.title)
      element.hidden = !visible
      if (visible) element.style.top = `${Math.round(y)}px`
    })
  }
  // Called at every repaint of the candles, so badges follow each movement, of the price scale too.
  const follower = [{ renderer: () => ({ draw: placeBadges }) }]
  price.attachPrimitive({ paneViews: () => follower })

  /** Brings the candles into view, once the page has a width. Without one, a single candle would stay in view. */
  function showAll() {
    if (wanted === shown || !chart.timeScale().width()) return
    shown = wanted
    price.priceScale().applyOptions({ autoScale: true })
    const { length } = candles
    // A few candles, spread over the whole width, would look like something else.
    if (length > 0 && length < 30)
      chart.timeScale().setVisibleLogicalRange({ from: length - 28, to: length + 4 })
    else chart.timeScale().fitContent()
  }
  chart.timeScale().subscribeSizeChange(showAll)

  function writeLastPrice() {
    const [last] = candles.slice(-1)
    if (last)
      lastPrice.applyOptions({ price: last.close, color: last.close >= last.open ? colors.up : colors.down })
  }
  function writeMarkers() {
    const [last] = candles.slice(-1)
    const placed = wantedMarkers.map((marker) => {
      const time = marker.time > 1e11 ? Math.floor(marker.time / 1000) : marker.time
      return { ...marker, time: (candles.find((candle) => candle.time >= time) ?? last)?.time ?? time }
    })
    placed.sort((one, other) => one.time - other.time)
    try {
      markers.setMarkers(placed as Charting.SeriesMarker<Charting.Time>[])
    } catch {
      // A marker the library cannot draw is no reason to lose the chart.
    }
  }

  // A screen that begins to scroll cancels the chart's touch. Without a `touchend`, the library ignores the next one.
  document.addEventListener('touchcancel', ({ target, changedTouches }) =>
    target!.dispatchEvent(new TouchEvent('touchend', { bubbles: true, changedTouches: [...changedTouches] })),
  )

  // The library asks that its maker is named with a link. This page can't open one; the app can.
  layer.parentElement!.addEventListener(
    'click',
    (event) => {
      if (!(event.target as Element).closest('a')) return
      event.preventDefault()
      app.postMessage('{"type":"credits"}')
    },
    true,
  )

  return {
    /** `view` names what is shown: while it stays the same, so does the part that a finger has moved into view. */
    __setData(newCandles: Candle[], volumes: VolumeBar[], precision: number, view: string) {
      candles = newCandles
      price.applyOptions({
        // The library's own way of writing prices fails at some of the smallest steps, such as 11 decimals.
        priceFormat: {
          type: 'custom',
          minMove: 1 / 10 ** precision,
          formatter: (value: number) => value.toFixed(precision),
        },
      })
      price.setData(candles as Charting.CandlestickData[])
      volume.setData(volumes as Charting.HistogramData[])
      wanted = view
      showAll()
      writeLastPrice()
      writeMarkers()
    },
    /** Moves the last candle, or begins the next one when its time has come. A price of 0 means unknown. */
    __setPrice(now: number, seconds: number) {
      const [last] = candles.slice(-1)
      if (!last) return
      if (!now) return lastPrice.applyOptions({ color: colors.badge })
      // Counted from the last candle: days may begin at another hour than midnight.
      const passed = Math.floor((Date.now() / 1000 - last.time) / seconds)
      const time = last.time + Math.max(0, passed) * seconds
      const candle =
        time > last.time
          ? { time, open: now, high: now, low: now, close: now }
          : { ...last, high: Math.max(last.high, now), low: Math.min(last.low, now), close: now }
      candles = [...(time > last.time ? candles : candles.slice(0, -1)), candle]
      price.update(candle as Charting.CandlestickData)
      writeLastPrice()
    },
    __setLines(newLines: ChartPriceLine[]) {
      drawn.forEach((line) => price.removePriceLine(line))
      lines = Array.isArray(newLines) ? newLines : []
      drawn = lines
        .filter((line) => typeof line.price === 'number')
        .map((line) =>
          price.createPriceLine({
            price: line.price,
            color: line.color || colors.badge,
            lineWidth: (line.lineWidth || 1) as Charting.LineWidth,
            lineStyle: line.dashed ? library.LineStyle.Dashed : library.LineStyle.Solid,
            axisLabelVisible: line.axisLabelVisible !== false,
            title: '',
          }),
        )
      writeBadges()
    },
    __setMarkers(newMarkers: ChartMarker[]) {
      wantedMarkers = Array.isArray(newMarkers) ? newMarkers : []
      writeMarkers()
    },
  }
}

const outside = window as unknown as Outside
function start() {
  if (getComputedStyle(document.body).color) {
    Object.assign(window, begin(outside))
    outside.ReactNativeWebView.postMessage('ready')
    return
  }
  // In a hidden frame Firefox knows no styles, without which the library fails. So the chart begins with the first frame
  // that is drawn. Until then, an empty `__setData` keeps the page from reporting that the library can't run.
  Object.assign(window, { __setData() {} })
  requestAnimationFrame(start)
}
start()
