import { isColorblind, palettes } from '#/core/theme/theme'

/** The terminal is dark in both palettes. */
export const ink = {
  ...palettes.dark,
  bg: '#0D0F12',
  panel: '#161A1F',
  line: '#1E2329',
  up: '#00C087',
  down: isColorblind ? '#F5A623' : '#FF4D4F',
  /** The two order buttons, and the prices at which they trade. */
  sell: '#E02B4C',
  buy: '#1388F0',
  bid: '#EF4444',
  ask: '#1388F0',
  amber: '#FFB800',
} as const
