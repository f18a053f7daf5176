/*
 * Lets the user set the order amount by typing or with a slider, and shows what is available. Both
 * ways end in the order draft: typing stores the text and clears the percentage, while the slider
 * stores a calculated amount together with its percentage and the buying power it was based on.
 * Coin-margined contracts are sized in whole contracts and need a known contract cost; the others
 * are sized in the base coin.
 */
import { Pressable, StyleSheet } from 'react-native'
import { useIsRunning } from '#/core/actions/running'
import { fmtSpendable, positive } from '#/core/format/amount'
import { IconPlusCircle } from '#/core/icons/icons'
import { PercentSlider } from '#/core/inputs/PercentSlider'
import { Stepper } from '#/core/inputs/Stepper'
import { useSignedIn } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Row } from '#/core/ui/layout'
import { Label, Num } from '#/core/ui/text'
import { isInverse } from '#/features/futures/rules/contracts'
import { contractCost } from '#/features/futures/rules/orderEstimates'
import { sizeClosing } from '#/features/futures/rules/orderSizing'
import { baseOf } from '#/features/futures/rules/pairs'
import { showInTab } from '#/features/futures/tabState'
import { latestMark } from '#/market-data/futures/useFuturesStream'
import { changeDraft, orderAction, useOrderDraft } from './draft'
import { buyingPower, shownPercent, sizeOrder } from './estimates'
import { useLastKnown } from './useLastKnown'
import { useOrderInputs } from './useOrderInputs'

/** The amount: typed, or chosen on the slider as a share of the balance or, in close mode, of the open position. */
export function OrderSizing() {
  const { t } = useTranslation()
  const inputs = useOrderInputs()
  const { pair, symbol, contract, draft, available, onePreview, held } = inputs
  const isSent = useIsRunning(orderAction(pair))
  const signedIn = useSignedIn()
  const inverse = isInverse(contract)
  // Undefined while the preview it is worked out from is not there, in which case sizeBy leaves a
  // coin-margined amount alone.
  const cost = contractCost(onePreview)
  // The slider stays while the balance is being read: the buttons below it must not move.
  const balance = useLastKnown(contract?.id, available)
  // Only a coin-margined contract can lose its slider. It needs a signed-in user and either close
  // mode, a balance not yet known, or one above 0. With a balance of "0" the slider is hidden when
  // opening but stays when closing, where it shares out the position.
  const isSizable = !inverse || (signedIn && (draft.closing || balance === undefined || Number(balance) > 0))
  const percent = shownPercent(inputs)
  // For display only: the fraction is cut, so 12.7 reads as 12, and an empty or unusable amount
  // reads as 0. The draft keeps what was typed.
  const contracts = positive(draft.amount)?.round(0, 0).toFixed() ?? '0'

  // Turns a slider position into an amount. The three draft fields are written in one change, so
  // the amount never stands beside the percentage of an earlier one. The percentage stored is the
  // one the sizing returns, which need not be the one asked for.
  function sizeBy(pct: number) {
    // What was typed a moment ago may not be rendered yet.
    const now = { ...inputs, draft: useOrderDraft.getState() }
    // Closing takes the share from the held position, and gives nothing while that is unknown.
    // Opening takes it from the balance, at the mark price of this moment, read once without
    // subscribing to it.
    const sized = now.draft.closing
      ? held && sizeClosing(held, inverse, pct)
      : (!inverse || cost !== undefined) && sizeOrder(now, latestMark(symbol), pct)
    // While the positions, or the cost of a coin-margined contract, are not known, the typed amount stays.
    if (sized) changeDraft({ amount: sized.amount, percent: sized.pctActive, sizedFrom: buyingPower(now) })
  }
  // Typing clears the percentage because the amount is then no longer a share of anything. The
  // steps are 1 contract or 0.001 of the base coin. The "contract!" marks below rely on isInverse
  // being true only for a contract that is known.
  return (
    <>
      <Stepper
        label={t(inverse ? 'markets.futures.form.contracts' : 'markets.futures.form.amount')}
        value={draft.amount}
        onChangeText={(typed) => changeDraft({ amount: typed, percent: undefined })}
        step={inverse ? 1 : 0.001}
        suffix={inverse ? t('markets.futures.form.cont') : baseOf(pair)}
        isSent={isSent}
      />
      {isSizable && (
        <PercentSlider value={percent} onChange={sizeBy} tone={draft.side === 'long' ? 'up' : 'down'} />
      )}
      {inverse && isSizable && (
        <Row between style={styles.row}>
          <Label style={styles.small}>
            {contract!.contractFace > 0
              ? t('markets.futures.form.contractFace', { face: contract!.contractFace })
              : ''}
          </Label>
          <Num size={10.5} weight="500" tone="muted">
            {`${percent}% · ${contracts} ${t('markets.futures.form.cont')}`}
          </Num>
        </Row>
      )}
      <Available coin={inputs.funds.coin} available={available} decimals={inverse ? 8 : 2} />
    </>
  )
}

interface AvailableProps {
  coin: string
  /**
   * Undefined means not known and shows "--"; a balance of zero is a real value and is shown as an
   * amount.
   */
  available: string | undefined
  /**
   * 8 for balances held in a coin, where small fractions count, and 2 for the others.
   */
  decimals: number
}

/**
 * The plus button opens the funds sheet through the tab's state, so no callback has to be passed
 * down through the form.
 */
function Available({ coin, available, decimals }: AvailableProps) {
  const { t } = useTranslation()
  return (
    <Row style={styles.row}>
      <Label style={styles.small}>{t('markets.futures.form.avail')}</Label>
      <Num fits size={11} style={styles.available}>
        {available === undefined ? '--' : `${fmtSpendable(available, decimals)} ${coin}`}
      </Num>
      <Pressable
        role="button"
        aria-label={t('markets.futures.form.addFunds')}
        // A larger `top` would take touches from the slider's percentages.
        hitSlop={{ top: 4, bottom: 8, left: 14, right: 14 }}
        onPress={() => showInTab({ sheet: 'funds' })}
        style={fades()}
      >
        <IconPlusCircle size={15} color={colors.brand} />
      </Pressable>
    </Row>
  )
}

const styles = StyleSheet.create({
  row: { gap: spacing.sm },
  small: { fontSize: 10.5, letterSpacing: 0 },
  available: { flex: 1, textAlign: 'right' },
})
