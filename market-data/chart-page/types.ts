/** Times are whole seconds since 1970. */
export interface Candle {
  time: number
  open: number
  high: number
  low: number
  close: number
}
export interface VolumeBar {
  time: number
  value: number
  color: string
}

export interface ChartPriceLine {
  price: number
  color?: string
  lineWidth?: number
  dashed?: boolean
  axisLabelVisible?: boolean
  /** Text of the badge when there is no `leftBadge`. The line itself carries none. */
  title?: string
  leftBadge?: string
  leftBadgeBg?: string
  leftBadgeColor?: string
  rightBadge?: string
  rightBadgeBg?: string
  rightBadgeColor?: string
  /** A tap on the badge hands the line back unless this is false. */
  clickable?: boolean
  /** The caller's own, handed back unchanged. */
  type?: unknown
  side?: unknown
  data?: unknown
}

export interface ChartMarker {
  /** Seconds or milliseconds. */
  time: number
  position?: 'belowBar' | 'aboveBar'
  color?: string
  shape?: 'circle'
  text?: string
  size?: number
}

export interface ChartLook {
  colors: {
    background: string
    text: string
    grid: string
    up: string
    down: string
    /** A badge, and its right half. */
    badge: string
    onBadge: string
    badgeSide: string
    onBadgeSide: string
  }
  /** Nothing scrolls around the chart: fingers may move it up and down, too. */
  fills?: boolean
  /** Least width in pixels, with the space around it. Older candles that don't fit are reached by dragging. */
  narrowestCandle?: number
}
