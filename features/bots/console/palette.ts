import { entryOf } from '#/core/answers/readAnswer'
import { colors, font, radius, spacing, type } from '#/core/theme/theme'

/** The bot screens look like a console. Each role takes its colour from the theme, and changes with it. */
export const cc = {
  bg: colors.bg,
  panel: colors.card,
  raised: colors.surface,
  raisedAlt: colors.surface,
  line: colors.border,
  lineStrong: colors.muted,
  press: colors.hover,
  text: colors.text,
  dim: colors.textSecondary,
  faint: colors.textMuted,
  lime: colors.green,
  limeDim: colors.greenMuted,
  limeFaint: colors.greenMuted,
  red: colors.red,
  redDim: colors.redMuted,
  amber: colors.gold,
  amberDim: colors.goldMuted,
  cyan: colors.blue,
  onLime: colors.onBrand,
} as const

export const ccFont = {
  mono: type.mono,
  monoMed: type.mono,
  monoSemi: type.monoBold,
  monoBold: type.monoBold,
  display: type.display,
  sans: type.sansRegular,
  sansMed: type.sans,
  sansSemi: type.displayMedium,
  sansBold: type.sansBold,
} as const
export const ccTab = font.mono
export const ccSpace = spacing
export const ccRadius = radius

/** How far console texts follow the system's letter size. */
export const LARGEST = 1.25

export type CcTone = 'lime' | 'red' | 'amber' | 'cyan' | 'dim'

const toneColors: Readonly<Record<string, string>> = {
  lime: cc.lime,
  red: cc.red,
  amber: cc.amber,
  cyan: cc.cyan,
}
export const ccToneColor = (tone: CcTone | undefined): string => toneColors[tone ?? ''] ?? cc.dim

/** For letters on a tinted or raised ground, where blue ones are hard to read. */
export const ccInk = (tone: CcTone | undefined): string => (tone === 'cyan' ? cc.text : ccToneColor(tone))

/** Makes a colour translucent: 0x55 is a third opaque. Only for six-digit colours, which all tones are. */
export const tint = (color: string, alpha: number): string => color + alpha.toString(16).padStart(2, '0')

const stateTones: Readonly<Record<string, CcTone>> = {
  RUNNING: 'lime',
  PAUSED: 'amber',
  STOPPING: 'amber',
  VALIDATING: 'amber',
  FUNDS_RESERVED: 'amber',
  ERROR: 'red',
  DRAWDOWN_HALTED: 'red',
}
export const ccStateTone = (state: string | undefined): CcTone => entryOf(stateTones, state ?? '') ?? 'dim'

/** Lime for a profit, red for a loss. */
export const toneOf = (value: number | null | undefined): CcTone =>
  !value ? 'dim' : value > 0 ? 'lime' : 'red'

export const CC_TYPE_GLYPH: Readonly<Record<string, string>> = {
  RECURRING_BUY: '∿',
  SPOT_GRID: '#',
  DCA: '⊿',
  TWAP: '⋯',
  SIGNAL: '⌁',
  FUTURES_GRID: '≣',
}
export const ccTypeGlyph = (botType: string | null | undefined): string =>
  botType ? (entryOf(CC_TYPE_GLYPH, botType) ?? '◇') : '·'
