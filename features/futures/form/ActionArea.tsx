/*
 * Draws the buttons that send a futures order and, when opening, the figures that belong to each
 * side. The inputs come from the parent, and the mark price is added by the figures themselves:
 * each passes it to estimateOrder and turns one part of the result into text. A press hands its
 * side to onPress, and what came of it returns as outcome, shown above the buttons. Opening has
 * one outcome for each side, closing has one for both.
 */
import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native'
import { fmtSpendable } from '#/core/format/amount'
import { fmtAmount, fmtExactPrice } from '#/core/format/numbers'
import { FormFigure } from '#/core/order-form/FormFigure'
import { showLiquidationInfo } from '#/core/overlays/explainers'
import { useSignedIn } from '#/core/session/session'
import { useTranslation, type TextIn } from '#/core/texts/i18n'
import { colors, radius, type } from '#/core/theme/theme'
import { FloatingOutcome } from '#/core/ui/FloatingOutcome'
import { Text } from '#/core/ui/text'
import { useAfterRender } from '#/core/ui/useAfterRender'
import { isInverse } from '#/features/futures/rules/contracts'
import { baseOf } from '#/features/futures/rules/pairs'
import { useContractMark } from '#/market-data/futures/useFuturesStream'
import { ContractFigure } from '#/market-data/orderFigures'
import { estimateOrder } from './estimates'
import type { Side } from './orderRules'
import type { useOrderInputs } from './useOrderInputs'

interface ActionAreaProps {
  inputs: ReturnType<typeof useOrderInputs>
  /**
   * Blocks both buttons, whichever was pressed, so that no second order can start from here
   * meanwhile.
   */
  busy: boolean
  /** What came of the last press. */
  outcome: { problem: string; success: string; onClose: () => void }
  /**
   * Gets the side of the order, not of the position: "Close Long" calls it with 'short'.
   */
  onPress: (side: Side) => void
}

/** One button for each side. Closing a long is a sale, so "Close Long" has the colour and side of a short. */
export function ActionArea({ inputs, busy, outcome, onPress }: ActionAreaProps) {
  const { t } = useTranslation()
  const { closing, side: pressed } = inputs.draft
  // The draft's side tells which button was pressed. After "Open Long", while busy, the long
  // button shows the spinner and the short one is only dimmed.
  const renderActionBtn = (side: Side, key: TextIn<'markets.futures.form'>) => (
    <ActionButton
      side={side}
      title={t(`markets.futures.form.${key}`)}
      busy={busy}
      sending={busy && pressed === side}
      onPress={onPress}
    />
  )
  // An outcome for each side, so that it stands right above the button that was pressed.
  const renderOpenBlock = (side: Side, key: TextIn<'markets.futures.form'>) => (
    <View style={styles.block}>
      <FloatingOutcome
        {...outcome}
        {...(pressed !== side && silent)}
        over={<SideFigures inputs={inputs} side={side} />}
      >
        {renderActionBtn(side, key)}
      </FloatingOutcome>
    </View>
  )
  // Only opening shows the maximum, margin and liquidation figures; closing returns further down
  // without them.
  if (!closing)
    return (
      <View style={styles.area}>
        {renderOpenBlock('long', 'openLong')}
        {renderOpenBlock('short', 'openShort')}
      </View>
    )
  return (
    <FloatingOutcome {...outcome}>
      <View style={styles.area}>
        {renderActionBtn('short', 'closeLong')}
        {renderActionBtn('long', 'closeShort')}
      </View>
    </FloatingOutcome>
  )
}
/**
 * Spread after outcome, so it blanks both texts for the side that was not pressed and leaves
 * onClose as it is.
 */
const silent = { problem: '', success: '' }

interface SideFiguresProps extends Pick<ActionAreaProps, 'inputs'> {
  side: Side
}

function SideFigures({ inputs, side }: SideFiguresProps) {
  const { t } = useTranslation()
  const { pair, symbol, contract, funds } = inputs
  const inverse = isInverse(contract)
  // Coin-margined contracts are counted in whole contracts, others in the base coin with 4
  // decimals. A missing or zero maximum shows "--".
  const most = (markPrice: number) => {
    const size = estimateOrder(inputs, markPrice).most
    if (!size) return '--'
    return inverse
      ? `${fmtSpendable(size, 0)} ${t('markets.futures.form.cont')}`
      : `${fmtSpendable(size, 4)} ${baseOf(pair)}`
  }
  // Needs a known balance and a sum above 0. A sum that is NaN fails the comparison too, and so
  // shows "--" instead of an amount.
  const margin = (markPrice: number) => {
    const sum = estimateOrder(inputs, markPrice).margin
    return funds.available !== undefined && sum > 0
      ? `${fmtAmount(sum, inverse ? 8 : 2)} ${funds.coin}`
      : '--'
  }
  return (
    <View style={styles.block}>
      <ContractFigure
        size={10}
        symbol={symbol}
        label={t(side === 'long' ? 'markets.futures.form.maxLong' : 'markets.futures.form.maxShort')}
        read={most}
      />
      <ContractFigure size={10} symbol={symbol} label={t('markets.futures.form.margin')} read={margin} />
      <Liquidation inputs={inputs} side={side} />
    </View>
  )
}

/**
 * The one figure here that is picked by side from the estimate. It is a component of its own
 * because it subscribes to the mark price, and so a new price redraws this line and not the
 * buttons. The tone is read off the finished text: "--" stays plain.
 */
function Liquidation({ inputs, side }: SideFiguresProps) {
  const { t } = useTranslation()
  const price = useContractMark(inputs.symbol, (markPrice) =>
    fmtExactPrice(estimateOrder(inputs, markPrice).liquidation[side]),
  )
  return (
    <FormFigure
      size={10}
      label={t('markets.futures.form.estLiq')}
      value={price}
      tone={price === '--' ? 'plain' : 'down'}
      onExplain={() => showLiquidationInfo(t)}
    />
  )
}

interface ActionButtonProps {
  side: Side
  title: string
  busy: boolean
  sending: boolean
  onPress: (side: Side) => void
}

/**
 * Signed out, the button reads as a login button but still calls onPress with its side, so the
 * handler has to deal with that case. The aria-label is needed because the spinner replaces the
 * title and is itself hidden from screen readers. useAfterRender is a hook and must run on every
 * render; while busy it gets undefined instead of being skipped.
 */
function ActionButton({ side, title, busy, sending, onPress }: ActionButtonProps) {
  const { t } = useTranslation()
  const signedIn = useSignedIn()
  return (
    <Pressable
      role="button"
      aria-label={signedIn ? title : t('common.login')}
      aria-busy={sending}
      disabled={busy}
      onPress={useAfterRender(busy ? undefined : () => onPress(side))}
      style={({ pressed }) => [
        styles.button,
        side === 'long' ? styles.long : styles.short,
        (pressed || busy) && styles.dimmed,
      ]}
    >
      {sending ? (
        <ActivityIndicator aria-hidden size="small" color={colors.onBrand} />
      ) : (
        <Text style={styles.title}>{signedIn ? title : t('common.login')}</Text>
      )}
    </Pressable>
  )
}

const styles = StyleSheet.create({
  area: { gap: 10 },
  block: { gap: 4 },
  button: {
    minHeight: 44,
    marginTop: 2,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
  },
  long: { backgroundColor: colors.green },
  short: { backgroundColor: colors.red },
  dimmed: { opacity: 0.8 },
  title: { color: colors.onBrand, fontFamily: type.sansBold, fontSize: 13 },
})
