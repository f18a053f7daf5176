export interface Zoom {
  scale: number
  x: number
  y: number
}
export interface Point {
  x: number
  y: number
}

/** Larger pictures than this some phones can't draw. */
const MOST_PIXELS_A_SIDE = 4096
/** Photos have more. They need no small print, but much memory. */
const MOST_PIXELS = 9_000_000

/**
 * Whether the picture is drawn with every pixel. Android halves those above 2048 pixels, and a screenshot's small print
 * could no longer be read.
 */
export function keepsAllPixels(picture: ArrayBuffer): boolean {
  const [width, height] = readSize(new DataView(picture))
  return Math.max(width, height) <= MOST_PIXELS_A_SIDE && width * height <= MOST_PIXELS
}

/** A PNG's signature and the start of its first chunk, which tells the size. */
const PNG = [0x89504e47, 0x0d0a1a0a, 13, 0x49484452]
const JPEG = 0xffd8
/** The size stands nearer to the start. Searching ten megabytes for it would only keep the phone busy. */
const LONGEST_HEAD = 200_000

function readSize(picture: DataView): [width: number, height: number] {
  const end = Math.min(picture.byteLength, LONGEST_HEAD)
  if (end >= 24 && PNG.every((word, at) => picture.getUint32(at * 4) === word))
    return [picture.getUint32(16), picture.getUint32(20)]

  // In a JPEG, segments with their lengths come first. One may hold a small preview, with a size of its own.
  let at = end >= 24 && picture.getUint16(0) === JPEG ? 2 : end
  while (at + 9 <= end) {
    const marker = picture.getUint16(at)
    if (marker >= 0xffc0 && marker <= 0xffc2) return [picture.getUint16(at + 7), picture.getUint16(at + 5)]
    if (marker === 0xffff) at++
    else if (marker === 0xffc4 || marker > 0xffda) at += 2 + picture.getUint16(at + 2)
    else break
  }
  return [Infinity, Infinity]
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
