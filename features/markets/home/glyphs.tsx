/*
 * Builds the icons once, when the module loads, from SVG path data. The shapes in tinted and the
 * strokes in lines share one coordinate system, centred on 12, 12, so a shape and its strokes have
 * to be moved together. Several shapes in one part are joined into a single string.
 */
import { box, circle, icon } from '#/core/icons/icons'

// Icons of the home tab, in the style of the icon set.

export const GlyphDeposit = icon({ tinted: circle(12, 12, 8.5), lines: 'M12 7.5v8.5M8.5 12.5L12 16l3.5-3.5' })
/**
 * The arrow of GlyphDeposit mirrored at y = 12: 7.5 becomes 16.5 and 16 becomes 8.
 */
export const GlyphWithdraw = icon({ tinted: circle(12, 12, 8.5), lines: 'M12 16.5V8M8.5 11.5L12 8l3.5 3.5' })
export const GlyphTransfer = icon({ lines: 'M8 4v16M4.5 16.5L8 20l3.5-3.5M16 20V4M12.5 7.5L16 4l3.5 3.5' })
export const GlyphCard = icon({ tinted: box(3, 5.5, 18, 13, 2.5), lines: 'M3 10h18M6.5 14.5h3.5' })
/**
 * The right pan is the left one moved by 12, from 2.8 to 14.8.
 */
export const GlyphScales = icon({
  tinted: 'M2.8 13.5L6 6.5l3.2 7a3.3 3.3 0 0 1-6.4 0ZM14.8 13.5l3.2-7l3.2 7a3.3 3.3 0 0 1-6.4 0Z',
  lines: 'M12 4v16M8 20h8M6 6.5h12',
})
export const GlyphPeople = icon({
  tinted: circle(12, 8, 3),
  lines:
    'M6.5 18.5c0-3 2.3-4.7 5.5-4.7s5.5 1.7 5.5 4.7M5.8 6.4a2.3 2.3 0 0 0 0 4.4M2.5 16c.2-1.6 1-2.7 2.4-3.3M18.2 6.4a2.3 2.3 0 0 1 0 4.4M21.5 16c-.2-1.6-1-2.7-2.4-3.3',
})
export const GlyphPlant = icon({
  tinted: 'M12 12.5C12 8.5 9 6 4 6c0 4.5 3 6.8 8 6.5ZM12 10.5c0-4 2.8-6.3 8-6.3c0 4.4-3 6.6-8 6.3Z',
  lines: 'M12 20.5v-10',
})
export const GlyphWave = icon({ lines: 'M3 12c1.5-6 4.5-9 6.5-4.5c1 2.5 4 6.5 5 9c2 4.5 5 1.5 6.5-4.5' })
/**
 * The tint follows the line's first three points, then closes along y = 19.
 */
export const GlyphTrendUp = icon({
  tint: 'M4 17L10 11l4 4l6-7v11H4Z',
  lines: 'M4 17l6-6l4 4l6.5-7.5M15.5 7.5h5v5',
})
/**
 * The stroke of length .01 is a dot, visible through round line caps.
 */
export const GlyphRobot = icon({
  tinted: box(5, 8.5, 14, 10.5, 3),
  lines: 'M12 8.5V5M12 3.8v.01M9.5 12.8v1.2M14.5 12.8v1.2M2.8 12.5v3M21.2 12.5v3',
})
export const GlyphLoan = icon({
  tinted: circle(14.5, 7, 3.5),
  lines: 'M3 13.5h3.5l3-1.5h3.8a1.6 1.6 0 0 1 0 3.2H10M13.5 15l5-2.3a1.7 1.7 0 0 1 1.5 3l-6.3 3.8H8.5l-2-1H3',
})
export const GlyphInvite = icon({
  tinted: circle(10, 8, 3.8),
  lines: 'M3 20c0-3.5 2.9-5.6 7-5.6c1.6 0 3 .3 4.1.900M18 14v6M15 17h6',
})
export const GlyphHeadset = icon({
  tinted: box(3.5, 12, 4, 6, 1.5) + box(16.5, 12, 4, 6, 1.5),
  lines: 'M4 13v-1.5a8 8 0 0 1 16 0V13M19 18c0 1.8-1.5 2.8-4 2.8h-2',
})
/**
 * Squares of 6.5 starting at 4 and 13.5 leave a gap of 3 and end at 20.
 */
export const GlyphServices = icon({
  tinted:
    box(4, 4, 6.5, 6.5, 1.5) +
    box(13.5, 4, 6.5, 6.5, 1.5) +
    box(4, 13.5, 6.5, 6.5, 1.5) +
    box(13.5, 13.5, 6.5, 6.5, 1.5),
})
