/*
 * Draws the curve as plain SVG, with its fill taken from a gradient that stands elsewhere in the
 * document. The first curve of a colour and height adds that gradient to the body while it
 * renders; later ones find its reference in a map.
 */
import type { Curve as NativeCurve } from './Curve'

/** All curves of a colour share its shade: with one for each, a row takes twice as many elements to draw. */
export const Curve: typeof NativeCurve = ({ width, height, color, line, area }) => (
  <svg aria-hidden width={width} height={height} style={box}>
    <path d={area} fill={shadeOf(color, height)} />
    <path
      d={line}
      fill="none"
      stroke={color}
      strokeWidth={1.5}
      strokeLinejoin="round"
      strokeLinecap="round"
    />
  </svg>
)

const box = { display: 'block', flexShrink: 0, overflow: 'visible' } as const

const shades = new Map<string, string>()
function shadeOf(color: string, height: number): string {
  // The gradient ends at y = `height`, so curves 20 and 40 high need one each, even in the same
  // colour.
  const key = `${color} ${height}`
  let fill = shades.get(key)
  if (!fill) {
    // Entries are never removed, so the map's size gives an unused id: `shade-0`, then `shade-1`.
    const id = `shade-${shades.size}`
    shades.set(key, (fill = `url(#${id})`))
    document.body.append(drawShade(id, color, height))
  }
  return fill
}

function drawShade(id: string, color: string, height: number): SVGElement {
  const element = (tag: string, attributes: Record<string, string | number>, ...children: SVGElement[]) => {
    // Without the SVG namespace the browser would make unknown HTML elements, which give no
    // gradient.
    const made = document.createElementNS('http://www.w3.org/2000/svg', tag)
    for (const [name, value] of Object.entries(attributes)) made.setAttribute(name, String(value))
    made.append(...children)
    return made
  }
  const ends = { id, gradientUnits: 'userSpaceOnUse', x1: 0, y1: 0, x2: 0, y2: height }
  return element(
    'svg',
    { 'aria-hidden': 'true', width: 0, height: 0, style: 'position: absolute' },
    element(
      'linearGradient',
      ends,
      element('stop', { offset: 0, 'stop-color': color, 'stop-opacity': 0.22 }),
      element('stop', { offset: 1, 'stop-color': color, 'stop-opacity': 0 }),
    ),
  )
}
