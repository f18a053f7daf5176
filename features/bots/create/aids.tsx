/*
 * Small pieces that help to fill in the form of a new bot: notes, a value that can't be typed, a
 * button for a suggestion, a preview of the grid and a verdict on its fees. They hold no state and
 * change no draft; what they show comes in through props, apart from the price and the window's
 * width, which the preview reads itself. The rules of a grid stay in gridRules, and only their
 * results are drawn here.
 */
import { StyleSheet, useWindowDimensions, View } from 'react-native'
import { fmtPct } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { ASSUMED_FEE_PCT, ROUND_TRIP_FEE } from '#/features/bots/botRules'
import { CcButton } from '#/features/bots/console/CcButton'
import { cc, ccRadius, ccSpace, ccToneColor } from '#/features/bots/console/palette'
import { TonedBox } from '#/features/bots/console/panels'
import { MicroLabel, Mono, Prose } from '#/features/bots/console/texts'
import { GridChart, type GridTone } from '#/features/bots/grid/GridChart'
import { readGrid, type BreakEven, type SpacingMode, type TypedGrid } from '#/features/bots/grid/gridRules'
import { usePair } from '#/market-data/spotPrices'

/** Tells where the figures in the fields come from, or why none were suggested. */
export function SeedNote({ text, tone = 'lime' }: { text: string; tone?: GridTone }) {
  // The arrow is decoration and hidden from screen readers, so the text has to make sense without
  // it.
  const color = ccToneColor(tone)
  return (
    <TonedBox tone={tone} style={styles.seed}>
      <Mono aria-hidden size={12} color={color}>
        ↻
      </Mono>
      <Prose size={12} color={color} style={styles.words}>
        {text}
      </Prose>
    </TonedBox>
  )
}

/** Shows a value that follows from another choice, and can't be typed. */
export function DerivedField({ label, value }: { label: string; value: string }) {
  // An empty value is shown as two dashes, so that a missing one can be seen.
  return (
    <View style={styles.derived}>
      <MicroLabel>{label}</MicroLabel>
      <View style={styles.value}>
        <Mono>{value || '--'}</Mono>
      </View>
    </View>
  )
}

interface SuggestVolatilityProps {
  loading: boolean
  /** Where the suggestion comes from, or why there is none. */
  note: string
  onPress: () => void
  tone: GridTone
}

/**
 * An empty note means that there is nothing to tell, and then no box is drawn below the button.
 */
export function SuggestVolatility({ loading, note, onPress, tone }: SuggestVolatilityProps) {
  const { t } = useTranslation()
  return (
    <>
      <CcButton
        variant="outline"
        tone={tone}
        label={t('bots.suggest.action')}
        loading={loading}
        onPress={onPress}
      />
      {note !== '' && <SeedNote text={note} tone={tone} />}
    </>
  )
}

interface GridPreviewProps {
  pair: string
  /**
   * The texts as they were typed, which may be incomplete; readGrid decides whether they make a
   * grid.
   */
  typed: TypedGrid
  spacingMode: SpacingMode
  tone: GridTone
}

/** Draws the typed grid as soon as its band and count are valid. */
export function GridPreview({ pair, typed, spacingMode, tone }: GridPreviewProps) {
  const { t } = useTranslation()
  const price = usePair(pair, ({ close }) => close)
  const { width } = useWindowDimensions()
  const grid = readGrid(typed)
  // This return has to stay below the hooks: React needs them in the same order on each render,
  // also while the fields are still incomplete.
  if (!grid) return null
  return (
    <View style={styles.preview}>
      <MicroLabel>{t('bots.create.preview')}</MicroLabel>
      <GridChart
        {...grid}
        spacingMode={spacingMode}
        currentPrice={price}
        width={Math.max(220, width - 2 * (ccSpace.lg + ccSpace.md))}
        tone={tone}
      />
    </View>
  )
}

const breakEvenTones = { need: 'dim', ok: 'lime', warn: 'red' } as const
/**
 * Takes a share of one: 0.002 goes to fmtPct as 0.2. The plus sign is taken out because these are
 * sizes, not changes.
 */
const percent = (share: number) => fmtPct(share * 100).replace('+', '')

/** Whether the steps of a grid are wide enough to pay for its trades. */
export function BreakEvenNote({ breakEven }: { breakEven: BreakEven }) {
  const { t } = useTranslation()
  const { kind } = breakEven
  const tone = breakEvenTones[kind]
  const color = ccToneColor(tone)
  // A break-even of the kind 'need' is shown without a step, so its text gets an empty one.
  const step = kind === 'need' ? '' : percent(breakEven.step)
  return (
    <TonedBox tone={tone}>
      <MicroLabel color={color}>
        {kind === 'ok' ? '✓' : '⚠'} {t('bots.breakEven.title')}
      </MicroLabel>
      <Prose size={12} color={color}>
        {t(`bots.breakEven.${kind}`, { step, roundTrip: percent(ROUND_TRIP_FEE) })}
      </Prose>
      <Prose size={11} color={cc.faint}>
        {t('bots.breakEven.fees', { feePct: percent(ASSUMED_FEE_PCT) })}
      </Prose>
    </TonedBox>
  )
}

const styles = StyleSheet.create({
  seed: { flexDirection: 'row', gap: ccSpace.sm },
  words: { flex: 1 },
  derived: { flex: 1, gap: 6 },
  value: {
    minHeight: 48,
    justifyContent: 'center',
    paddingHorizontal: ccSpace.md,
    borderRadius: ccRadius.md,
    borderLeftWidth: 3,
    borderLeftColor: cc.lineStrong,
    backgroundColor: cc.raised,
  },
  preview: { gap: ccSpace.sm },
})
