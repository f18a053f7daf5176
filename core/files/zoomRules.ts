export interface Zoom {
  scale: number
  x: number
  y: number
}
export interface Point {
  x: number
  y: number
}

const PNG = [0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]
/** Larger pictures than this some phones can't draw. */
const MOST_PIXELS_A_SIDE = 4096

/**
 * Whether a phone can draw every pixel of the picture. Android halves those above 2048 pixels, and a screenshot's small
 * print could no longer be read. Photos stay halved: they need no small print, but much memory.
 */
export function isFullyDrawable(picture: ArrayBuffer): boolean {
  const head = new Uint8Array(picture, 0, Math.min(picture.byteLength, 24))
  if (head.length < 24 || PNG.some((byte, at) => head[at] !== byte)) return false
  const sizes = new DataView(picture)
  return Math.max(sizes.getUint32(16), sizes.getUint32(20)) <= MOST_PIXELS_A_SIDE
}

export const wholePicture: Zoom = { scale: 1, x: 0, y: 0 }
export const MAX_ZOOM = 5
/** How far a double tap zooms in. */
const TAP_ZOOM = 2.5

/** Keeps the picture within its frame: it can neither be lost nor made smaller than the screen. */
export function within(zoom: Zoom, frame: { width: number; height: number }): Zoom {
  const scale = Math.min(MAX_ZOOM, Math.max(1, zoom.scale))
  const limit = (value: number, size: number) => {
    const most = (size * (scale - 1)) / 2
    return Math.min(most, Math.max(-most, value))
  }
  return { scale, x: limit(zoom.x, frame.width), y: limit(zoom.y, frame.height) }
}

/**
 * The zoom after fingers that stood around `from` stand around `to`, `spread` times as far apart. Points are
 * measured from the middle of the frame. What was under the fingers stays there.
 */
export function pinched(start: Zoom, from: Point, to: Point, spread: number): Zoom {
  const scale = Math.min(MAX_ZOOM, Math.max(1, start.scale * spread))
  const growth = scale / start.scale
  return { scale, x: to.x - (from.x - start.x) * growth, y: to.y - (from.y - start.y) * growth }
}

export const tappedTwice = (start: Zoom, at: Point): Zoom =>
  start.scale > 1 ? wholePicture : pinched(start, at, at, TAP_ZOOM)
