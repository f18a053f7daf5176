/*
 * Lets the user choose the leverage of the order by typing, by steps or with the slider, and
 * writes it to the draft only on confirmation. The form holds the value twice: as the text in the
 * field, which may be empty or half typed, and as a pending number that the slider, the limits and
 * the estimate use. Typing changes the number without rewriting the text; every other way sets
 * both. On leaving the field and on confirming, the value is snapped to the contract's list.
 */
import { useState } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { fmtSpendable } from '#/core/format/amount'
import { BareField } from '#/core/inputs/BareField'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { LeftToRight } from '#/core/platform/direction'
import { useTranslation } from '#/core/texts/i18n'
import { colors, font, radius, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Row } from '#/core/ui/layout'
import { Label, Text } from '#/core/ui/text'
import { useTyped } from '#/core/ui/useAfterRender'
import { changeDraft } from '#/features/futures/form/draft'
import { estimateOrder } from '#/features/futures/form/estimates'
import { useOrderInputs } from '#/features/futures/form/useOrderInputs'
import { isInverse } from '#/features/futures/rules/contracts'
import {
  DEFAULT_LEVERAGE_LIST,
  HIGH_LEVERAGE_THRESHOLD,
  snapLeverage,
  stepLeverage,
} from '#/features/futures/rules/leverage'
import { baseOf } from '#/features/futures/rules/pairs'
import { useContractMark } from '#/market-data/futures/useFuturesStream'
import { LeverageSlider } from './LeverageSlider'

interface SheetProps {
  visible: boolean
  onClose: () => void
}

export function LeverageModal({ visible, onClose }: SheetProps) {
  const { t } = useTranslation()
  return (
    <BottomSheet visible={visible} onClose={onClose} title={t('markets.futures.sheets.leverage')}>
      <LeverageForm onClose={onClose} />
    </BottomSheet>
  )
}

/** The order keeps its leverage until the new one is confirmed. */
function LeverageForm({ onClose }: { onClose: () => void }) {
  const { t } = useTranslation()
  const { contract, draft } = useOrderInputs()
  // A missing list and an empty one are treated alike: the default list stands in, so there is a
  // first and a last option to read.
  const own = contract?.leverageList ?? []
  const options = own.length > 0 ? own : DEFAULT_LEVERAGE_LIST
  // Takes the ends of the list as its limits, which holds only for a list in ascending order.
  const [lowest, highest] = [options[0]!, options.at(-1)!]
  // The lower limit is 1 and not `lowest`, so a typed number may stay below the first option until
  // it is snapped.
  const clamp = (value: number) => Math.min(highest, Math.max(1, value))
  // The draft is read for the starting value only; later changes to its leverage don't reach a
  // form that is already mounted.
  const [typed, setTyped] = useState(String(clamp(draft.leverage)))
  const [pending, setPending] = useState(clamp(draft.leverage))
  const { latest, change } = useTyped(pending, setPending)
  /** The whole number that was typed: "2.5" is 2, and not 25. */
  const wanted = parseInt(typed, 10)

  // Sets number and text together. The steps, the slider and the blur use it; typing doesn't, as
  // that would replace the text under the user's fingers.
  function choose(leverage: number) {
    change(leverage)
    setTyped(String(leverage))
  }
  const step = (direction: 1 | -1) => choose(stepLeverage(latest(), options, direction))

  return (
    <View style={styles.form}>
      <Row style={styles.stepper}>
        <StepButton
          sign="−"
          label={t('markets.futures.sheets.lowerLeverage')}
          disabled={pending <= lowest}
          onPress={() => step(-1)}
        />
        <LeftToRight style={styles.field}>
          <BareField
            aria-label={t('markets.futures.sheets.leverage')}
            value={typed}
            keyboardType="number-pad"
            isAmount
            selectTextOnFocus
            maxLength={3}
            maxFontSizeMultiplier={1.3}
            onChangeText={(text) => {
              // Separators stay in the text so that `parseInt` stops at them; other characters are
              // dropped.
              const number = text.replace(/[^\d.,]/g, '')
              setTyped(number)
              // An empty field, or one that starts with a separator, leaves the pending number as
              // it was. If the highest option is 100, typing "300" makes 100 pending while the
              // field still shows 300.
              if (/^\d/.test(number)) change(clamp(parseInt(number, 10)))
            }}
            onBlur={() => choose(snapLeverage(wanted, options))}
            style={[font.mono, styles.number]}
          />
          <Text style={styles.times}>X</Text>
        </LeftToRight>
        <StepButton
          sign="+"
          label={t('markets.futures.sheets.raiseLeverage')}
          disabled={pending >= highest}
          onPress={() => step(1)}
        />
      </Row>
      <LeverageSlider value={pending} options={options} maxLeverage={highest} onChange={choose} />
      <Openable leverage={pending} />
      {pending >= HIGH_LEVERAGE_THRESHOLD && (
        <Text style={styles.risk}>{t('markets.futures.form.highLeverage')}</Text>
      )}
      <Button
        title={t('common.confirm')}
        onPress={() => {
          // `wanted` is NaN for an empty field and 0 for "0"; both are falsy, so the pending
          // number counts instead. Snapping here as well means that the saved value doesn't depend
          // on the field's blur having run first.
          changeDraft({ chosenLeverage: snapLeverage(wanted || pending, options) })
          onClose()
        }}
        style={styles.confirm}
      />
    </View>
  )
}

/**
 * Tells how much could be opened at the pending leverage, before it is confirmed.
 */
function Openable({ leverage }: { leverage: number }) {
  const { t } = useTranslation()
  const inputs = useOrderInputs()
  const { pair, symbol, contract, draft } = inputs
  const inverse = isInverse(contract)
  const text = useContractMark(symbol, (markPrice) => {
    // Puts the pending leverage into a copy of the draft, so the estimate follows the slider and
    // the order itself stays untouched.
    const { most } = estimateOrder({ ...inputs, draft: { ...draft, leverage } }, markPrice)
    // Nothing to open hides the line for other contracts, but a coin-margined one still goes on
    // and shows its amount.
    if (!most && !inverse) return ''
    // Coin-margined amounts are counted in contracts and get no decimals; the others are in the
    // base coin, with up to four.
    const amount = fmtSpendable(most, inverse ? 0 : 4)
    const unit = inverse ? t('markets.futures.form.cont') : baseOf(pair)
    return t('markets.futures.sheets.maxOpenable', { amount, unit })
  })
  // The exchange tells what a coin-margined contract costs only for the order's own leverage.
  const isKnown = inputs.available !== undefined && (!inverse || leverage === draft.leverage)
  // With a coin-margined order at 10, moving the slider to 20 hides the line and going back to 10
  // brings it up again. It also stays hidden while the available balance is unknown.
  return isKnown && text !== '' ? <Label>{text}</Label> : null
}

interface StepButtonProps {
  sign: string
  label: string
  disabled: boolean
  onPress: () => void
}

/**
 * `sign` is only drawn; `label` is what a screen reader says, since a bare minus or plus doesn't
 * tell what it changes.
 */
function StepButton({ sign, label, disabled, onPress }: StepButtonProps) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [styles.step, pressed && styles.pressed, disabled && styles.dimmed]}
    >
      <Text style={styles.sign}>{sign}</Text>
    </Pressable>
  )
}

/**
 * `number` and `times` have the same width, and the number is aligned to the right, so digits and
 * X meet in the middle of the field however many digits there are.
 */
const styles = StyleSheet.create({
  form: { gap: spacing.md },
  stepper: { borderRadius: radius.md, backgroundColor: colors.surface },
  field: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  number: {
    width: 60,
    padding: 0,
    fontFamily: type.monoBold,
    fontSize: 20,
    textAlign: 'right',
  },
  times: { width: 60, color: colors.text, fontFamily: type.monoBold, fontSize: 20 },
  step: { width: 56, height: 48, alignItems: 'center', justifyContent: 'center', borderRadius: radius.md },
  pressed: { backgroundColor: colors.hover },
  dimmed: { opacity: 0.4 },
  sign: { color: colors.text, fontSize: 22 },
  risk: { color: colors.red, fontSize: 12 },
  confirm: { borderRadius: radius.full },
})
