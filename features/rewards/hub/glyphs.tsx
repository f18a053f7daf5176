/*
 * Defines the icons of the rewards screens as vector paths, each built once when the module loads.
 * The helpers for circles and boxes return path text, so their results can be joined with
 * handwritten path commands in one string. Outlined icons combine a tinted shape with lines, or
 * use the tinted shape alone; filled ones consist of a single solid path.
 */
import { box, circle, icon } from '#/core/icons/icons'

/**
 * The last line is just 0.2 long, from 11.9 to 12.1, and marks the centre.
 */
export const GlyphTarget = icon({
  tinted: circle(12, 12, 8.5),
  lines: `${circle(12, 12, 4.5)}M12 11.9v.2`,
})
export const GlyphClock = icon({ tinted: circle(12, 12, 8.5), lines: 'M12 7.2V12l3.2 2' })
/** Filled glyphs. What is drawn clockwise stays open. */
export const FilledTarget = icon({
  solid: `${circle(12, 12, 8.5)}M12 6.6a5.4 5.4 0 0 1 0 10.8a5.4 5.4 0 0 1 0-10.8Z${circle(12, 12, 2)}`,
})
/**
 * The bar of 3 by 5.4 runs clockwise, so it is cut out of the disc; reversing its direction would
 * fill it.
 */
export const FilledMedal = icon({
  solid: `${circle(12, 14.5, 5.5)}M10.5 11.8h3v5.4h-3ZM8 9L5.5 3.5h4L12 8l2.5-4.5h4L16 9Z`,
})
export const FilledClock = icon({
  solid: `${circle(12, 12, 8.5)}M10.4 6.4h3.2v4.7l2.8 1.8l-1.7 2.7l-4.3-2.8Z`,
})
export const GlyphFlame = icon({
  tinted:
    'M12 3.5c.6 3.4 5.5 5.4 5.5 10.5a5.5 5.5 0 0 1-11 0c0-2.3 1-3.8 2.2-5c.3 1.4 1 2.2 1.9 2.5C10 8.5 10.5 5.5 12 3.5Z',
})
/**
 * The awning's lower edge is four arcs from right to left; their steps of 5, 4, 4 and 5 cover the
 * 18 units from 21 to 3.
 */
export const GlyphShop = icon({
  tinted: 'M4.5 4.5h15l1.5 5a2.6 2.6 0 0 1-5 .5a2.6 2.6 0 0 1-4 0a2.6 2.6 0 0 1-4 0a2.6 2.6 0 0 1-5-.5Z',
  lines: 'M5 12.5V20h14v-7.5M10 20v-4.5h4V20',
})
/**
 * Both ends of the shackle stand at 10.5, the top edge of the body, so they must move together.
 */
export const GlyphLock = icon({
  tinted: box(5.5, 10.5, 13, 9.5, 2),
  lines: 'M8.5 10.5V8a3.5 3.5 0 0 1 7 0v2.5',
})
export const GlyphChest = icon({
  tinted: 'M4 11V9.5A4.5 4.5 0 0 1 8.5 5h7A4.5 4.5 0 0 1 20 9.5V11ZM4 11h16v8H4Z',
  lines: 'M10.5 11v3h3v-3M8 5v14M16 5v14',
})
export const GlyphConfetti = icon({
  tinted: 'M4 20L8.5 8.5L15.5 15.5Z',
  lines: 'M13 8c0-2 1-3.5 2.5-4M16 11c2 0 3.5-1 4-2.5M18.5 4.5v.01M20 14v.01M10.5 4v.01',
})
export const GlyphQuestion = icon({
  tinted: circle(12, 12, 8.5),
  lines: 'M9.7 9.8a2.4 2.4 0 1 1 3.5 2.1c-.8.4-1.2.9-1.2 1.8M12 16.4v.01',
})
export const GlyphSparkle = icon({
  tinted:
    'M12 3.5c.8 5.2 3.3 7.7 8.5 8.5c-5.2.8-7.7 3.3-8.5 8.5c-.8-5.2-3.3-7.7-8.5-8.5c5.2-.8 7.7-3.3 8.5-8.5Z',
})
/** A hand with a coin above it. */
export const GlyphPayout = icon({
  tinted: circle(14.5, 6.5, 3.2),
  lines:
    'M3 13.5h2.8l3.4-1.3a1.9 1.9 0 0 1 1.3 0l3 1.1a1.5 1.5 0 0 1-1 2.8l-2.3-.8M14 14.8l4.6-1.9a1.6 1.6 0 0 1 1.4 2.9L13 19.8a2 2 0 0 1-1.6.1l-3.6-1.3H3',
})
export const GlyphFriend = icon({
  tinted: circle(9, 8, 3.7),
  lines: 'M2.5 20c0-3.5 2.8-5.7 6.5-5.7s6.5 2.2 6.5 5.7M15.5 9.7l2 2l3.8-4.2',
})
export const GlyphSeal = icon({
  tinted:
    'M14.8 5.2a3.2 3.2 0 0 1 4 4a3.2 3.2 0 0 1 0 5.6a3.2 3.2 0 0 1 -4 4a3.2 3.2 0 0 1 -5.6 0a3.2 3.2 0 0 1 -4 -4a3.2 3.2 0 0 1 0 -5.6a3.2 3.2 0 0 1 4 -4a3.2 3.2 0 0 1 5.6 0Z',
  lines: 'M8.6 12.2l2.4 2.4l4.4-4.8',
})
