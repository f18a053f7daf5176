/*
 * Draws round coin pictures as PNG without any image files. A coin has either strokes written down
 * by hand or, if its turnover is large enough, a polygon derived from its name. Both are the same
 * kind of stroke text, which is parsed into line segments and then painted pixel by pixel in white
 * on a coloured disc. Finished pictures stay in a map, so each coin is drawn once.
 */
import { coins } from '../../coins.ts'
import { writePng } from '../../files.ts'
import { noise } from '../../pastPrices.ts'

/** Strokes on a grid of 0 to 10, as thick as the number before them: "1.2 M3,2 7,2" draws a line. */
const drawings: Record<string, [colour: string, strokes: string]> = {
  btc: [
    '#f7931a',
    '1.1 M3.7,2.9 5.8,2.9 6.7,3.9 5.8,4.9 3.7,4.9 3.7,2.9 M3.7,4.9 6.1,4.9 7,6 6.1,7.1 3.7,7.1 3.7,4.9 M5,1.9 5,2.9 M5,7.1 5,8.1',
  ],
  eth: ['#627eea', '0.9 M5,1.8 7.2,5.1 5,6.4 2.8,5.1 5,1.8 M3,6.6 5,8.2 7,6.6'],
  sol: ['#8a4de8', '1.1 M3.6,3 7.6,3 M2.6,5 6.6,5 M3.6,7 7.6,7'],
  xrp: ['#2b3340', '1 M2.8,2.6 4.4,4.2 5.6,4.2 7.2,2.6 M2.8,7.4 4.4,5.8 5.6,5.8 7.2,7.4'],
  bnb: ['#f3ba2f', '1.1 M3,4 5,2.2 7,4 M3,6 5,7.8 7,6 M5,4.9 5,5.1 M2.3,5 2.4,5 M7.6,5 7.7,5'],
  usdt: ['#26a17b', '1.2 M2.9,2.9 7.1,2.9 M5,2.9 5,7.6 M3,4.9 7,4.9'],
  usdc: [
    '#2775ca',
    '1 M6.7,3.7 5.8,2.9 4.2,2.9 3.4,3.8 4.2,4.8 5.8,5.2 6.6,6.2 5.8,7.1 4.2,7.1 3.3,6.3 M5,1.9 5,8.1',
  ],
  doge: ['#c2a633', '1.2 M4,2.8 5.4,2.8 6.9,4.1 6.9,5.9 5.4,7.2 4,7.2 4,2.8 M2.9,5 5.2,5'],
  ada: [
    '#0033ad',
    '1.1 M5,2.3 5,2.4 M5,7.6 5,7.7 M2.7,3.7 2.7,3.8 M7.3,3.7 7.3,3.8 M2.7,6.3 2.7,6.4 M7.3,6.3 7.3,6.4 M5,5 5,5.1',
  ],
  trx: ['#e50914', '0.9 M2.6,2.8 7.4,3.9 4.7,7.8 2.6,2.8 M5,4.7 7.4,3.9'],
  avax: ['#e84142', '1.3 M2.8,7 5,3 6,4.9 M6.4,7 7.2,7'],
  dot: [
    '#e6007a',
    '1.4 M5,2.6 5,2.7 M5,7.3 5,7.4 M3.2,3.9 3.2,4 M6.8,3.9 6.8,4 M3.2,6.1 3.2,6.2 M6.8,6.1 6.8,6.2',
  ],
  link: ['#2a5ada', '1.2 M5,2.3 7.3,3.6 7.3,6.4 5,7.7 2.7,6.4 2.7,3.6 5,2.3'],
  ltc: ['#345d9d', '1.2 M5,2.4 4.1,7.2 7,7.2 M3.4,5.6 5.9,4.5'],
  bch: [
    '#0ac18e',
    '1.1 M3.7,2.9 5.8,2.9 6.7,3.9 5.8,4.9 3.7,4.9 3.7,2.9 M3.7,4.9 6.1,4.9 7,6 6.1,7.1 3.7,7.1 3.7,4.9',
  ],
  ton: ['#0098ea', '0.9 M2.7,3.2 7.3,3.2 5,7.6 2.7,3.2 M5,3.2 5,7.2'],
  sui: ['#4da2ff', '1 M5,2 6.9,4.9 6.7,6.8 5,7.9 3.3,6.8 3.1,4.9 5,2 M3.6,6 5,5.4 6.5,6'],
  near: ['#59636f', '1.1 M3.2,7.4 3.2,2.6 6.8,7.4 6.8,2.6'],
  uni: ['#ff007a', '1.2 M3.3,2.6 3.3,5.9 4.2,7.2 5.8,7.2 6.7,5.9 6.7,2.6'],
  nrv: ['#00d68f', '1.2 M3.2,7.4 3.2,2.6 6.8,7.4 6.8,2.6'],
}

const SIZE = 96
const made = new Map<string, Buffer>()

/** A round picture of the larger coins, drawn here; none for the small ones. */
export function coinPicture(coin: string): Buffer | undefined {
  // The coin list is compared in upper case, but the drawings and the cache use the name as given,
  // so "btc" finds its drawing and "BTC" does not.
  const large = coins.some((one) => one.coin === coin.toUpperCase() && one.turnover >= 5e6)
  // A coin with its own drawing gets a picture whatever its turnover.
  const drawing = drawings[coin] ?? (large ? emblem(coin) : undefined)
  if (!drawing) return undefined
  let picture = made.get(coin)
  if (!picture) made.set(coin, (picture = png(drawing[0], readStrokes(drawing[1]))))
  return picture
}

/** A polygon with a dot in its middle. Its corners and colour follow from the coin's name. */
function emblem(coin: string): (typeof drawings)[string] {
  // Gives a whole number from 0 to count - 1, provided that noise stays from 0 to below 1. The
  // salt lets the choices for one coin differ from each other, and the same name leads to the same
  // emblem again.
  const pick = (salt: string, count: number) => Math.floor(noise(coin + salt, 1) * count)
  const corners = 3 + pick('corners', 4)
  // Either no turn or half a corner: four corners make a diamond without it and an upright square
  // with it.
  const turn = pick('turn', 2) / 2
  // One point more than there are corners, so that the outline returns to its start and closes.
  const points = Array.from({ length: corners + 1 }, (_, at) => {
    const angle = ((at + turn) / corners) * 2 * Math.PI
    return `${(5 + 2.7 * Math.sin(angle)).toFixed(2)},${(5 - 2.7 * Math.cos(angle)).toFixed(2)}`
  })
  const paints = ['#2f6fed', '#0fa3b1', '#7b5cd6', '#d1495b', '#e08e1b', '#3a9d5d', '#5b6b7f', '#c2479d']
  // The width is 0.7, 0.9 or 1.1. The dot is a very short stroke and not a single point, because
  // one point makes no line.
  return [
    paints[pick('paint', paints.length)]!,
    `${0.7 + pick('width', 3) / 5} M${points.join(' ')} M5,5 5,5.1`,
  ]
}

type Point = [x: number, y: number]
interface Strokes {
  width: number
  lines: [Point, Point][]
}

/**
 * The first word is the width. A word with M moves the pen without drawing, and every other word
 * draws from the last point to its own, so "1 M2,2 4,2 4,4" gives two lines.
 */
function readStrokes(text: string): Strokes {
  const [width, ...words] = text.split(' ')
  const lines: [Point, Point][] = []
  let last: Point | undefined
  for (const word of words) {
    const point = word.replace('M', '').split(',').map(Number) as Point
    if (last && !word.startsWith('M')) lines.push([last, point])
    last = point
  }
  return { width: Number(width), lines }
}

function png(colour: string, { width, lines }: Strokes): Buffer {
  // Red, green and blue from the hex text: "#f7931a" becomes 247, 147 and 26.
  const paint = [1, 3, 5].map((at) => parseInt(colour.slice(at, at + 2), 16))
  const unit = SIZE / 10
  // PNG wants a filter byte ahead of each row. The buffer starts as zeros, which means no filter,
  // so a row takes 1 + 96 * 4 = 385 bytes.
  const rows = Buffer.alloc(SIZE * (1 + SIZE * 4))
  for (let y = 0; y < SIZE; y++)
    for (let x = 0; x < SIZE; x++) {
      // The pixel's middle in units of the drawing, where 9.6 pixels make one unit.
      const spot: Point = [(x + 0.5) / unit, (y + 0.5) / unit]
      const edge = Math.hypot(spot[0] - 5, spot[1] - 5)
      const stroke = Math.min(...lines.map((line) => distance(spot, line)))
      // Half the width minus the distance to the nearest stroke tells how deep the pixel lies
      // inside it. Times unit, this is in pixels, as cover expects, and edges come out soft.
      const white = cover((width / 2 - stroke) * unit)
      const at = y * (1 + SIZE * 4) + 1 + x * 4
      paint.forEach((value, channel) => (rows[at + channel] = Math.round(value + (255 - value) * white)))
      // Opacity follows from the distance to a circle of radius 5, so the corners of the square
      // are transparent.
      rows[at + 3] = Math.round(255 * cover((5 - edge) * unit))
    }
  return writePng(SIZE, SIZE, rows, 6)
}

/** The share of a pixel that a shape covers when the pixel's middle lies this far inside it. */
const cover = (inside: number) => Math.max(0, Math.min(1, inside + 0.5))

function distance([x, y]: Point, [[x1, y1], [x2, y2]]: [Point, Point]): number {
  const [dx, dy] = [x2 - x1, y2 - y1]
  // The nearest point's place along the line, held between 0 and 1 so that it stays on the
  // segment; this rounds the ends of strokes. A segment of no length would divide by zero, so its
  // two ends must differ.
  const along = Math.max(0, Math.min(1, ((x - x1) * dx + (y - y1) * dy) / (dx * dx + dy * dy)))
  return Math.hypot(x - x1 - along * dx, y - y1 - along * dy)
}
