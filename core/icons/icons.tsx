/*
 * Draws the app's icons as vector paths. `icon` turns a drawing, plain path data, into a component
 * with its own default size and colour, and `Drawn` renders it; `IconEye` calls `Drawn` directly
 * because it switches between two drawings. `circle` and `box` write path data for common shapes,
 * which can be joined into one string since each begins with an absolute move. Arrows that depend
 * on the reading direction choose their path once, when the module loads.
 */
import { I18nManager } from 'react-native'
import { Path, Svg } from 'react-native-svg'
import { colors } from '#/core/theme/theme'

/**
 * Left out or undefined, either one falls back to the icon's own default.
 */
export interface IconProps {
  size?: number
  color?: string
}

/** An icon is up to three paths on a 24 by 24 grid, so that a row full of them stays cheap to draw. */
interface Drawing {
  /** A faint fill under everything else. */
  tint?: string
  /** Shapes with the faint fill and an outline. */
  tinted?: string
  /**
   * Outline without any fill, painted last and so on top of the rest.
   */
  lines?: string
  /**
   * Filled with the full colour. It gets the outline as well, so it comes out half a line width
   * larger all round.
   */
  solid?: string
  /**
   * Pointed corners instead of rounded ones. The ends of open lines stay round.
   */
  sharp?: boolean
  /**
   * Measured on the grid, so it scales with the icon: the usual 1.6 comes out at about 1.07 in an
   * icon of size 16.
   */
  lineWidth?: number
}

const GREY = '#9aa3af'
/**
 * The default for the chevrons and the search icon.
 */
const DIM_GREY = '#828c9a'

/**
 * Call this once at module level, not while rendering: each call makes a new component type, and
 * React would mount the icon anew every time.
 */
export function icon(drawing: Drawing, defaultSize = 22, defaultColor = GREY) {
  return function Icon({ size = defaultSize, color = defaultColor }: IconProps) {
    return <Drawn drawing={drawing} size={size} color={color} />
  }
}

/**
 * Stroke settings on the `Svg` are inherited by the paths, which is why `tint` has to switch its
 * stroke off. The order of the paths is the order of painting, from the faint fills up to the
 * lines.
 */
function Drawn({ drawing, size, color }: { drawing: Drawing; size: number; color: string }) {
  const { tint, tinted, lines, solid, sharp, lineWidth = 1.6 } = drawing
  return (
    <Svg
      width={size}
      height={size}
      viewBox="0 0 24 24"
      fill="none"
      stroke={color}
      strokeWidth={lineWidth}
      strokeLinecap="round"
      strokeLinejoin={sharp ? 'miter' : 'round'}
    >
      {tint && <Path d={tint} fill={color} fillOpacity={0.16} stroke="none" />}
      {tinted && <Path d={tinted} fill={color} fillOpacity={0.16} />}
      {solid && <Path d={solid} fill={color} />}
      {lines && <Path d={lines} />}
    </Svg>
  )
}

/**
 * Two half circles, because an arc that ends where it starts isn't drawn. `circle(12, 8, 4)` gives
 * `M8 8a4 4 0 1 0 8 0a4 4 0 1 0 -8 0Z`: from the left edge to the right one and back.
 */
export const circle = (x: number, y: number, r: number) =>
  `M${x - r} ${y}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0Z`
/**
 * Runs clockwise from the top left, with x and y as that corner. The radius may be at most half
 * the shorter side, or the straight parts would turn back on themselves. `box(3.5, 3.5, 7, 7,
 * 1.5)` starts at `M5 3.5` and has straight parts of 4. Without a radius the arcs are left out,
 * and a plain rectangle remains.
 */
export const box = (x: number, y: number, width: number, height: number, r = 0) => {
  const corner = (dx: number, dy: number) => (r ? `a${r} ${r} 0 0 1 ${dx} ${dy}` : '')
  return (
    `M${x + r} ${y}h${width - 2 * r}${corner(r, r)}v${height - 2 * r}${corner(-r, r)}` +
    `h${2 * r - width}${corner(-r, -r)}v${2 * r - height}${corner(r, -r)}Z`
  )
}
/**
 * Open at the top: down from (4, 14.5), along the bottom at 20 and up again to (20, 14.5).
 */
const TRAY = 'M4 14.5V18a2 2 0 0 0 2 2h12a2 2 0 0 0 2-2v-3.5'
const DISC = circle(12, 12, 8.5)

export const IconHome = icon({
  tinted:
    'M4 10.9L12 4l8 6.9V19a1.5 1.5 0 0 1-1.5 1.5H15V15a1 1 0 0 0-1-1h-4a1 1 0 0 0-1 1v5.5H5.5A1.5 1.5 0 0 1 4 19Z',
})
/**
 * The three bars differ in height but share a foot: y plus height is 20 for each.
 */
export const IconMarkets = icon({
  tinted: box(3.5, 13, 4, 7, 0.8) + box(10, 8.5, 4, 11.5, 0.8) + box(16.5, 4, 4, 16, 0.8),
})
/**
 * The second arrow and dot are the first pair turned by half a circle about the centre, so 18.3
 * becomes 5.7.
 */
export const IconTrade = icon({
  tinted: circle(7.5, 18.3, 1.9) + circle(16.5, 5.7, 1.9),
  lines: 'M7.5 13.5V4M4 7.5L7.5 4L11 7.5M16.5 10.5V20M13 16.5l3.5 3.5l3.5-3.5',
})
/**
 * The tint follows the same course as the line and then closes along the bottom. It has no
 * outline, so only the course itself is drawn as a line; change both together.
 */
export const IconFutures = icon({
  tint: 'M3.5 17l5.5-6l4 3.5l7.5-8V19a1 1 0 0 1-1 1h-15a1 1 0 0 1-1-1Z',
  lines: 'M3.5 17l5.5-6l4 3.5l7.5-8M15.5 6.5h5v5',
})
/**
 * The clasp runs anticlockwise inside the clockwise box. The two windings cancel out, which keeps
 * the faint fill out of the clasp.
 */
export const IconWallet = icon({
  tinted: `${box(3, 5, 18, 14.5, 3)}M21 9.75h-4.5a2.5 2.5 0 0 0 0 5H21Z`,
})
/**
 * The shoulders are in `lines`, so only the head is tinted.
 */
export const IconUser = icon({ tinted: circle(12, 8, 4), lines: 'M4.5 20.5c0-3.7 3.2-6 7.5-6s7.5 2.3 7.5 6' })
export const IconBell = icon({
  tinted:
    'M6 9.5a6 6 0 0 1 12 0c0 3.4.8 5.1 1.7 6.2c.4.5.1 1.3-.6 1.3H4.9c-.7 0-1-.8-.6-1.3C5.2 14.6 6 12.9 6 9.5Z',
  lines: 'M9.7 19.7a2.5 2.5 0 0 0 4.6 0',
})
export const IconScan = icon({
  lines:
    'M3.5 8.5V6A2.5 2.5 0 0 1 6 3.5h2.5M15.5 3.5H18A2.5 2.5 0 0 1 20.5 6v2.5M20.5 15.5V18a2.5 2.5 0 0 1-2.5 2.5h-2.5' +
    'M8.5 20.5H6A2.5 2.5 0 0 1 3.5 18v-2.5M3.5 12h17',
})
export const IconCamera = icon({
  tinted:
    'M5 7h2.2a1.5 1.5 0 0 0 1.3-.7l.8-1.3a1.5 1.5 0 0 1 1.3-.7h2.8a1.5 1.5 0 0 1 1.3.7l.8 1.3a1.5 1.5 0 0 0 1.3.7H19' +
    'a2 2 0 0 1 2 2v8.5a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2V9a2 2 0 0 1 2-2Z',
  lines: circle(12, 13, 3.4),
})
/**
 * The wicks stop at the edges of the bodies, for instance at 8.5 and 16.5, so that no line shows
 * through the faint fill.
 */
export const IconCandles = icon({
  tinted: box(5, 8.5, 5, 8) + box(14, 6.5, 5, 7.5),
  lines: 'M7.5 5v3.5M7.5 16.5V20M16.5 3.5v3M16.5 14v4.5',
  sharp: true,
})
export const IconChat = icon({
  tinted:
    'M6.5 4h11A2.5 2.5 0 0 1 20 6.5V14a2.5 2.5 0 0 1-2.5 2.5h-7.4l-4.5 3.7a1 1 0 0 1-1.6-.8V6.5A2.5 2.5 0 0 1 6.5 4Z',
  lines: 'M8 8.5h8M8 12h4.5',
})
/**
 * The tray's fill has no outline, so its rim stays open for the arrow.
 */
export const IconDeposit = icon({ tint: `${TRAY}Z`, lines: `${TRAY}M12 3.5v11.5M7.5 10.5L12 15l4.5-4.5` })
export const IconWithdraw = icon({ tint: `${TRAY}Z`, lines: `${TRAY}M12 15V3.5M7.5 8L12 3.5L16.5 8` })
export const IconTransfer = icon({ lines: 'M4 8h16M16.5 4.5L20 8l-3.5 3.5M20 16H4M7.5 12.5L4 16l3.5 3.5' })
/**
 * The circles are separate paths so that both faint fills add up where they overlap, to about
 * 0.29. Joined in one path, the overlap would be filled just once. The rear circle gets its
 * outline from `lines`.
 */
export const IconConvert = icon({
  tinted: circle(9, 9, 5.5),
  tint: circle(15, 15, 5.5),
  lines: circle(15, 15, 5.5),
})
export const IconEarn = icon({
  tinted: DISC,
  lines:
    'M12 6.8v10.4M14.9 9.6c-.4-.9-1.5-1.5-2.9-1.5c-1.7 0-2.9.8-2.9 2c0 2.8 5.9 1.1 5.9 3.9c0 1.2-1.3 2-3 2c-1.5 0-2.6-.6-3.1-1.6',
})
export const IconShield = icon({
  tinted: 'M12 3l7.2 2.7v5.5c0 4.6-2.9 8-7.2 9.8c-4.3-1.8-7.2-5.2-7.2-9.8V5.7Z',
  lines: 'M8.7 12l2.4 2.4l4.3-4.7',
})
export const IconFingerprint = icon({
  lines:
    'M3.6 9.2A8.8 8.8 0 0 1 18 5.6M20 8.3c.6 1.2.8 2.4.8 3.7c0 1.1 0 2.2-.2 3.3' +
    'M6.2 13.2V12a5.8 5.8 0 0 1 8.7-5M17.3 9.7c.3.7.5 1.5.5 2.3c0 2.6-.2 4.6-.7 6.7M6 16.3c-.2.9-.5 1.7-.9 2.5' +
    'M9.1 14.8c-.1 2-.6 3.7-1.4 5.3M9.1 12a2.9 2.9 0 0 1 5.8 0c0 2.9-.3 5.5-1.3 8.2M12 12c0 3-.3 5.6-1.3 8.4',
})
export const IconBackspace = icon({
  tinted:
    'M8.6 5.5H19a2 2 0 0 1 2 2v9a2 2 0 0 1-2 2H8.6a2 2 0 0 1-1.5-.7l-4.3-5a1.3 1.3 0 0 1 0-1.6l4.3-5a2 2 0 0 1 1.5-.7Z',
  lines: 'M11.5 9.5l5 5M16.5 9.5l-5 5',
})
export const IconCopy = icon({
  tinted: box(8.5, 8.5, 12, 12, 2.5),
  lines: 'M5 15.5A1.5 1.5 0 0 1 3.5 14V6A2.5 2.5 0 0 1 6 3.5h8A1.5 1.5 0 0 1 15.5 5',
})
export const IconUsers = icon({
  tinted: circle(9, 8, 3.7),
  lines:
    'M2.5 20c0-3.5 2.8-5.7 6.5-5.7s6.5 2.2 6.5 5.7M15.7 4.6a3.7 3.7 0 0 1 0 6.8M18 14.9c2.2.8 3.5 2.6 3.5 5.1',
})
/** Points onwards, which is to the left where people read from right to left. */
export const IconChevronRight = icon(
  { lines: I18nManager.isRTL ? 'M15 5.5L8.5 12l6.5 6.5' : 'M9 5.5l6.5 6.5L9 18.5' },
  18,
  DIM_GREY,
)
/** Goes back, in the header of a page or a sheet. */
export const IconArrowBack = icon({
  lines: I18nManager.isRTL ? 'M4 12h16M13.5 5.5L20 12l-6.5 6.5' : 'M20 12H4M10.5 5.5L4 12l6.5 6.5',
})
/** For what opens downwards, instead of a turned arrow: that would point up where people read from right to left. */
export const IconChevronDown = icon({ lines: 'M5.5 9l6.5 6.5L18.5 9' }, 18, DIM_GREY)
/**
 * The downward chevron mirrored at the middle of the grid, y 12.
 */
export const IconChevronUp = icon({ lines: 'M5.5 15L12 8.5l6.5 6.5' }, 18, DIM_GREY)
export const IconQr = icon({
  tinted: box(3.5, 3.5, 7, 7, 1.5) + box(13.5, 3.5, 7, 7, 1.5) + box(3.5, 13.5, 7, 7, 1.5),
  lines: box(13.5, 13.5, 2.8, 2.8) + box(17.7, 17.7, 2.8, 2.8),
})
/**
 * The handle starts just outside the rim, which the diagonal crosses at about 15.6.
 */
export const IconSearch = icon(
  { tinted: circle(10.8, 10.8, 6.8), lines: 'M15.8 15.8L20.5 20.5' },
  20,
  DIM_GREY,
)

const EYE = 'M2.8 12C4.9 8 8.2 5.8 12 5.8s7.1 2.2 9.2 6.2c-2.1 4-5.4 6.2-9.2 6.2S4.9 16 2.8 12Z'
const PUPIL = circle(12, 12, 2.9)
const openEye: Drawing = { tinted: EYE, lines: PUPIL }
const hiddenEye: Drawing = { tinted: EYE, lines: `${PUPIL}M4.5 19.5l15-15` }
/** `off` is the hidden state, with a slash across. */
export function IconEye({ size = 20, color = GREY, off = false }: IconProps & { off?: boolean }) {
  return <Drawn drawing={off ? hiddenEye : openEye} size={size} color={color} />
}

/**
 * The rails break off at the knobs: the upper one ends at 6.5 and goes on at 11.5, which is 9 less
 * and plus the radius of 2.5.
 */
export const IconSettings = icon({
  tinted: circle(9, 7.5, 2.5) + circle(15, 16.5, 2.5),
  lines: 'M3.5 7.5h3M11.5 7.5h9M3.5 16.5h9M17.5 16.5h3',
})
/** Two ticks: all of it was read. */
export const IconReadAll = icon({ lines: 'M2.5 12.8l4 4L15 8M11.2 15.8l1 1L20.8 8' })
/**
 * The solid half is the left one, with the disc's own radius, so the two edges meet.
 */
export const IconAppearance = icon({ tinted: DISC, solid: 'M12 3.5a8.5 8.5 0 0 0 0 17Z' })
/**
 * The line of length 0.01 is the dot of the i: its round ends make it a spot as wide as the line,
 * 2.
 */
export const IconInfo = icon(
  { lines: `${circle(12, 12, 9)}M12 11.5V16M12 8h.01`, lineWidth: 2 },
  24,
  'currentColor',
)
/**
 * The line of `IconFutures` mirrored at y 12, without the fill.
 */
export const IconTrendingDown = icon({ lines: 'M3.5 7l5.5 6l4-3.5l7.5 8M15.5 17.5h5v-5' })
export const IconBolt = icon({ tinted: 'M13.2 3L4.8 13.6h6.4L10.8 21l8.4-10.6h-6.4Z' })
export const IconStar = icon({
  tinted: 'M12 3.5L14.41 9.58L20.94 10L15.9 14.17L17.53 20.5L12 17L6.47 20.5L8.1 14.17L3.06 10L9.59 9.58Z',
})
export const IconCrown = icon({ tinted: 'M3.5 7.5l4.6 4L12 5l3.9 6.5l4.6-4L18.8 19H5.2Z' })
export const IconCheckCircle = icon({ tinted: DISC, lines: 'M8.2 12.3l2.7 2.7l5-5.5' })
export const IconEdit = icon({
  tinted: 'M4 20l1-4.2L15.8 5a2 2 0 0 1 2.8 0l.4.4a2 2 0 0 1 0 2.8L8.2 19Z',
  lines: 'M13.4 7.4l3.2 3.2',
})
export const IconTrash = icon({
  tinted: 'M6 7l.8 11.6A2 2 0 0 0 8.8 20.5h6.4a2 2 0 0 0 2-1.9L18 7Z',
  lines: 'M4 7h16M9 7V5a1.5 1.5 0 0 1 1.5-1.5h3A1.5 1.5 0 0 1 15 5v2M10.2 11v5.5M13.8 11v5.5',
})
export const IconPause = icon({ tinted: box(6, 5, 4, 14) + box(14, 5, 4, 14), sharp: true })
export const IconPlay = icon({
  tinted: 'M7 5.6a1.3 1.3 0 0 1 2-1.1l9.9 6.4a1.3 1.3 0 0 1 0 2.2L9 19.5a1.3 1.3 0 0 1-2-1.1Z',
})
export const IconShare = icon(
  {
    lines:
      'M10.5 5H6.5A2.5 2.5 0 0 0 4 7.5v10A2.5 2.5 0 0 0 6.5 20h10a2.5 2.5 0 0 0 2.5-2.5v-4M10.5 13.5L20 4M14.5 4H20v5.5',
  },
  18,
)
export const IconFile = icon({
  tinted: 'M7 3.5h6.5L19 9v9.5a2 2 0 0 1-2 2H7a2 2 0 0 1-2-2v-13a2 2 0 0 1 2-2Z',
  lines: 'M13.5 3.5v4A1.5 1.5 0 0 0 15 9h4M8.5 13h7M8.5 16.5h4.5',
})
export const IconPaperclip = icon({
  lines:
    'M20 11.3l-8.3 8.3a5 5 0 0 1-7.1-7.1l8.4-8.3a3.3 3.3 0 0 1 4.7 4.7l-8.3 8.3a1.7 1.7 0 0 1-2.4-2.4l7.7-7.6',
})
export const IconEnlarge = icon({ lines: 'M14 4h6v6M20 4l-6.5 6.5M10 20H4v-6M4 20l6.5-6.5' }, 22)
export const IconTrophy = icon({
  tinted: 'M7.5 4h9v5.5a4.5 4.5 0 0 1-9 0Z',
  lines:
    'M7.5 5.5H4.2c0 3.2 1.2 4.8 3.6 5M16.5 5.5h3.3c0 3.2-1.2 4.8-3.6 5M12 14v3.5M8.5 20.5c0-2 1.4-3 3.5-3s3.5 1 3.5 3Z',
})
export const IconRocket = icon({
  tinted:
    'M12 3c3.3 2.3 4.7 5.3 4.7 8.7c0 1.6-.4 3.2-1.2 4.8h-7c-.8-1.6-1.2-3.2-1.2-4.8C7.3 8.3 8.7 5.3 12 3Z',
  lines: `${circle(12, 10, 1.7)}M7.4 12.5L4.8 15v3.2l3-1M16.6 12.5l2.6 2.5v3.2l-3-1M12 18.5v2.5`,
})
export const IconMedal = icon({
  tinted: circle(12, 14.5, 5.5),
  lines: 'M8.5 10L5.5 3.5h4L12 8l2.5-4.5h4l-3 6.5M12 12.5v4',
})
/**
 * The lid's lower edge and the top of the box are both at y 11.
 */
export const IconGift = icon({
  tinted: box(4.5, 11, 15, 9.5, 1),
  lines:
    'M3.5 7.5h17V11h-17ZM12 7.5v13M12 7.5C10 3 5.8 3.5 7 6.2c.5 1 2 1.3 5 1.3c3 0 4.5-.3 5-1.3c1.2-2.7-3-3.2-5 1.3Z',
})
export const IconClose = icon({ lines: 'M6 6l12 12M18 6L6 18' })
export const IconPlusCircle = icon({ tinted: DISC, lines: 'M12 8v8M8 12h8' }, 16, colors.brand)
