/*
 * Adds margin to a position, or takes added margin back, from a form in a bottom sheet. A submit
 * checks the amount and passes it to useMarginChange, whose callbacks work out the new added
 * margin and clear the field. This local figure bridges the time until a fresh position arrives
 * through the props.
 */
import { useState } from 'react'
import { StyleSheet } from 'react-native'
import { plain, positive } from '#/core/format/amount'
import { fmtAmount } from '#/core/format/numbers'
import { AmountField } from '#/core/inputs/AmountField'
import { amountReason } from '#/core/inputs/amountReason'
import { Form } from '#/core/inputs/Form'
import { RadioGroup } from '#/core/inputs/RadioGroup'
import { showAlert } from '#/core/overlays/alert'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Label } from '#/core/ui/text'
import { canAdjustTicketMargin, type FuturesPosition } from '#/features/futures/rules/positions'
import { marginAfter, type MarginChange } from './marginRules'
import { useMarginChange } from './positionActions'
import { pairOf, settleCoinOf } from './positionFigures'
import { Pick, SheetRow, WhichPosition } from './SheetParts'

interface MarginSheetProps {
  /** Opens the sheet; undefined closes it. */
  position: FuturesPosition | undefined
  onClose: () => void
}

/**
 * With the id as key, the form keeps its state when a reading brings a new object for the same
 * position, while another position starts afresh.
 */
export function MarginSheet({ position, onClose }: MarginSheetProps) {
  const { t } = useTranslation()
  return (
    <BottomSheet
      visible={position !== undefined}
      onClose={onClose}
      title={t('markets.futures.positions.adjustMargin')}
    >
      {position && <MarginForm key={position.id} position={position} />}
    </BottomSheet>
  )
}

function MarginForm({ position }: { position: FuturesPosition }) {
  const { t } = useTranslation()
  const [mode, setMode] = useState<MarginChange['mode']>('add')
  const [typed, setTyped] = useState('')
  // The added margin after a change, shown until the list has been read again.
  const [changed, setChanged] = useState<{ position: FuturesPosition; added: number }>()
  // Compared by identity, so the local figure holds only for the object it was made for. Once a
  // new object with the same id comes in, its own addedMargin counts again. With a margin of 100,
  // an addedMargin of 20 and a local figure of 50, the sheet shows 150 until then, not 120.
  const added = changed?.position === position ? changed.added : position.addedMargin
  // The new figure starts from added and not from position.addedMargin, so that a second change
  // before the next reading builds on the first.
  const change = useMarginChange(position, [mode, typed], {
    onChanged: (done) => setChanged({ position, added: marginAfter(added, done) }),
    clearForm: () => setTyped(''),
  })
  const unit = settleCoinOf(position)
  // Only margin that was added earlier can be taken out, so the maximum is offered just when there
  // is some. Otherwise the field shows the unit in its place.
  const reducible = mode === 'reduce' && added > 0
  const modeName = t(mode === 'add' ? 'markets.futures.positions.add' : 'markets.futures.positions.reduce')

  function onMarginSubmit() {
    const amount = positive(typed)
    if (!amount) {
      const reason = amountReason(typed, t('markets.margin.toasts.enterValidAmount'), t)
      return showAlert(t('markets.futures.positions.adjustMargin'), reason)
    }
    // The position card leaves out its margin button by the same test; here it keeps a change from
    // being sent for such a position.
    if (canAdjustTicketMargin(position)) change.run({ position: position.id, mode, amount })
  }

  return (
    <Form of={{ busy: change.busy }} button={modeName} onSubmit={onMarginSubmit}>
      <WhichPosition direction={position.direction} pair={pairOf(position)} />
      <RadioGroup style={styles.modes}>
        <Pick
          text={t('markets.futures.positions.add')}
          selected={mode === 'add'}
          onPress={() => setMode('add')}
        />
        <Pick
          text={t('markets.futures.positions.reduce')}
          selected={mode === 'reduce'}
          onPress={() => setMode('reduce')}
        />
      </RadioGroup>
      <SheetRow
        label={t('markets.futures.positions.margin')}
        value={`${fmtAmount(position.margin + added, 8)} ${unit}`}
      />
      {added > 0 && (
        <SheetRow
          label={t('markets.futures.positions.addedMargin')}
          value={`${fmtAmount(added, 8)} ${unit}`}
        />
      )}
      <AmountField
        label={t('common.sum')}
        value={typed}
        onChangeText={setTyped}
        {...(reducible ? { onMax: () => setTyped(plain(added)) } : { unit })}
      />
      {reducible && (
        <Label>
          {t('markets.futures.positions.maxReducible')}: {fmtAmount(added, 8)} {unit}
        </Label>
      )}
    </Form>
  )
}

const styles = StyleSheet.create({
  modes: { flexDirection: 'row', gap: spacing.sm },
})
