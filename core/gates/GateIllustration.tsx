/*
 * Draws the picture of a signed-out screen as vector shapes, from back to front: a glow, a dashed
 * ring, a tilted card, a disc, and on the disc a sign that depends on the variant.
 * `GateIllustration` defines the gradients and hands the reference to one of them to
 * `VariantAccent`, which picks the drawing from the `accents` table. The signs have no position of
 * their own: their coordinates are fixed around the disc's centre at 102, 92, so moving the disc
 * means moving them all.
 */
import { useId, type ReactNode } from 'react'
import { Circle, Defs, G, LinearGradient, Path, RadialGradient, Rect, Stop, Svg } from 'react-native-svg'
import { colors } from '#/core/theme/theme'

/**
 * `accents` is a record over these names, so a new one doesn't compile until it has a drawing
 * there.
 */
export type GateVariant = 'secure' | 'wallet' | 'orders' | 'trade' | 'rewards' | 'profile' | 'p2p'

/** A card and, on a disc in front of it, what the signed-out screen is about. */
export function GateIllustration({ variant }: { variant: GateVariant }) {
  // Goes before each gradient's id. On the web, ids belong to the whole page, and two pictures
  // with the same ones would share the first one's gradients.
  const drawing = useId()
  // The gradients are in `userSpaceOnUse`, so they run over the drawing and not over each shape:
  // all parts of a sign share one blend from y 76 to 108.
  return (
    <Svg width={172} height={150} viewBox="0 0 160 144" fill="none">
      <Defs>
        <RadialGradient id={`${drawing}glow`} cx="80" cy="72" r="70" gradientUnits="userSpaceOnUse">
          <Stop offset="0" stopColor={colors.green} stopOpacity="0.3" />
          <Stop offset="1" stopColor={colors.green} stopOpacity="0" />
        </RadialGradient>
        <LinearGradient id={`${drawing}card`} x1="0" y1="22" x2="0" y2="106" gradientUnits="userSpaceOnUse">
          <Stop offset="0" stopColor={colors.surface} />
          <Stop offset="1" stopColor={colors.card} />
        </LinearGradient>
        <LinearGradient id={`${drawing}accent`} x1="0" y1="76" x2="0" y2="108" gradientUnits="userSpaceOnUse">
          <Stop offset="0" stopColor={colors.green} />
          <Stop offset="1" stopColor={colors.greenHover} />
        </LinearGradient>
      </Defs>
      <Circle cx="80" cy="72" r="70" fill={`url(#${drawing}glow)`} />
      <Circle cx="80" cy="72" r="61" stroke={colors.green} strokeOpacity="0.22" strokeDasharray="3 6" />
      <G transform="rotate(-9 74 64)">
        <Rect
          x="44"
          y="22"
          width="60"
          height="84"
          rx="10"
          fill={`url(#${drawing}card)`}
          stroke={colors.border}
        />
        <Rect x="54" y="36" width="26" height="5" rx="2.5" fill={colors.border} />
        <Rect x="54" y="48" width="40" height="5" rx="2.5" fill={colors.border} />
        <Rect x="54" y="60" width="33" height="5" rx="2.5" fill={colors.border} />
      </G>
      <Circle cx="102" cy="92" r="26" fill={colors.card} stroke={colors.green} strokeOpacity="0.35" />
      <VariantAccent variant={variant} gradient={`url(#${drawing}accent)`} />
      <Circle cx="27" cy="36" r="7" fill={colors.green} fillOpacity="0.16" />
      <Circle cx="27" cy="36" r="3" fill={colors.green} />
      <Circle cx="139" cy="120" r="6" fill={colors.green} fillOpacity="0.16" />
      <Circle cx="139" cy="120" r="2.5" fill={colors.green} />
    </Svg>
  )
}

/**
 * Gives a drawing for the table that ignores the gradient it is called with: line signs are plain
 * green.
 */
const stroked = (path: string) => () => (
  <Path d={path} stroke={colors.green} strokeWidth="3" strokeLinecap="round" strokeLinejoin="round" />
)

/** The sign on the disc. `gradient` fills its areas. */
const accents: Record<GateVariant, (gradient: string) => ReactNode> = {
  // The bow ends at y 91 and the body begins at 89 and is drawn later, so it covers the ends. The
  // keyhole has the disc's colour and looks cut out.
  secure: (gradient) => (
    <>
      <Path d="M95 91v-5a7 7 0 0 1 14 0v5" stroke={gradient} strokeWidth="3" />
      <Rect x="90" y="89" width="24" height="17" rx="4" fill={gradient} />
      <Circle cx="102" cy="96" r="2.3" fill={colors.card} />
      <Rect x="101" y="96.5" width="2" height="5" rx="1" fill={colors.card} />
    </>
  ),
  wallet: (gradient) => (
    <>
      <Rect x="88" y="82" width="28" height="20" rx="5" fill={gradient} />
      <Circle cx="109.5" cy="92" r="3" fill={colors.card} />
    </>
  ),
  orders: stroked('M91 84h22M91 92h22M91 100h13'),
  trade: stroked('M89 101l9-9l5.5 5.5l11.5-13'),
  // The centre is 0.8 below the disc's, because a five-pointed star reaches 14 up but only about
  // 11.3 down.
  rewards: (gradient) => <Path d={starPath(102, 92.8, 14, 6)} fill={gradient} />,
  profile: (gradient) => (
    <>
      <Circle cx="102" cy="85.5" r="6" fill={gradient} />
      <Path
        d="M90 104.5c0-6.5 5.3-10 12-10s12 3.5 12 10a1.5 1.5 0 0 1-1.5 1.5h-21a1.5 1.5 0 0 1-1.5-1.5Z"
        fill={gradient}
      />
    </>
  ),
  p2p: stroked('M91 86.5h22M108.5 82l4.5 4.5l-4.5 4.5M113 98h-22M95.5 93.5l-4.5 4.5l4.5 4.5'),
}

interface VariantAccentProps {
  variant: GateVariant
  /**
   * Any paint will do, a colour or a `url(#…)`. A reference needs its gradient defined in the same
   * drawing, hence the plain colour as default.
   */
  gradient?: string
}

export function VariantAccent({ variant, gradient = colors.green }: VariantAccentProps) {
  // A name from outside the types, at run time, gets the lock instead of an error.
  return (accents[variant] ?? accents.secure)(gradient)
}

/**
 * Ten corners, 36 degrees apart, alternate between the outer and the inner radius, clockwise from
 * the top. Cosine is subtracted because y grows downwards. With 102, 92.8, 14 and 6 the first
 * corner is "102.00 78.80" and the second "105.53 87.95".
 */
function starPath(x: number, y: number, outer: number, inner: number): string {
  const points = Array.from({ length: 10 }, (_, corner) => {
    const angle = (corner * Math.PI) / 5
    const reach = corner % 2 ? inner : outer
    return `${(x + reach * Math.sin(angle)).toFixed(2)} ${(y - reach * Math.cos(angle)).toFixed(2)}`
  })
  return `M${points.join('L')}Z`
}
