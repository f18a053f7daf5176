/*
 * Lets the user close all or part of one position from a bottom sheet. The amount field and the
 * share buttons set one piece of state, which is read and checked at submit, put into a question
 * and sent only after confirmation. That state is undefined for the whole position, and the
 * distinction is kept up to the call of run.
 */
import { useState } from 'react'
import { StyleSheet } from 'react-native'
import { useQuestion } from '#/core/actions/useQuestion'
import { plain } from '#/core/format/amount'
import { fmtAmount } from '#/core/format/numbers'
import { AmountField } from '#/core/inputs/AmountField'
import { amountReason } from '#/core/inputs/amountReason'
import { Form } from '#/core/inputs/Form'
import { showAlert } from '#/core/overlays/alert'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { positionKey, type FuturesPosition } from '#/features/futures/rules/positions'
import { readCloseSize, shareOf } from './closeRules'
import { useClosePosition } from './positionActions'
import { isLong, pairOf, sizeUnit, titleOf } from './positionFigures'
import { Pick, SheetRow, WhichPosition } from './SheetParts'

interface CloseSheetProps {
  /** Opens the sheet; undefined closes it. */
  position: FuturesPosition | undefined
  onClose: () => void
}

/**
 * The key ties the form to one position, so that a different one starts with a fresh form and not
 * with an amount typed for the last.
 */
export function CloseSheet({ position, onClose }: CloseSheetProps) {
  const { t } = useTranslation()
  return (
    <BottomSheet
      visible={position !== undefined}
      onClose={onClose}
      title={t('markets.futures.positions.closePosition')}
    >
      {position && <CloseForm key={positionKey(position)} position={position} onClosed={onClose} />}
    </BottomSheet>
  )
}

function CloseForm({ position, onClosed }: { position: FuturesPosition; onClosed: () => void }) {
  const { t } = useTranslation()
  const ask = useQuestion()
  // Undefined closes the whole position, also when a waiting order fills and makes it larger in the meantime.
  const [typed, setTyped] = useState<string>()
  // This needs ?? and not ||: an emptied field is '' and has to stay empty, whereas || would fill
  // in the full size again at once.
  const amount = typed ?? shareOf(position, 100)
  const closing = useClosePosition(position, typed, onClosed)
  const pair = titleOf(position)
  const unit = sizeUnit(position, t)
  const title = t('markets.futures.positions.closePosition')

  function onCloseSubmit() {
    // An amount that gives no size ends here with an alert that states the reason, before any
    // question is asked.
    const size = readCloseSize(amount, position)
    if (!size)
      return showAlert(title, amountReason(amount, t('trading.orders.adjustMargin.amountTooSmall'), t))
    const question = t('markets.futures.positions.closeQuestion', {
      dir: t(isLong(position) ? 'markets.futures.long' : 'markets.futures.short'),
      size: fmtAmount(plain(size)),
      symbol: pairOf(position),
    })
    ask({
      title,
      message: question,
      confirm: t('markets.futures.form.close'),
      danger: true,
      // A full size typed by hand is still sent as that number. Only the untouched form or the
      // 100% button, which resets typed to undefined, sends 'all'.
      onConfirm: () => closing.run(typed === undefined ? 'all' : size),
    })
  }

  return (
    <Form
      of={{ busy: closing.busy }}
      button={t('markets.futures.form.close')}
      label={ofSubject(title, pair, t)}
      variant="danger"
      onSubmit={onCloseSubmit}
    >
      <WhichPosition direction={position.direction} pair={pair} />
      <SheetRow label={t('markets.margin.size')} value={`${fmtAmount(position.volume)} ${unit}`} />
      <AmountField
        label={t('markets.futures.positions.closeAmount')}
        unit={unit}
        value={amount}
        onChangeText={setTyped}
      />
      <Row style={styles.shares}>
        {[25, 50, 75].map((percent) => (
          <Pick key={percent} text={`${percent}%`} onPress={() => setTyped(shareOf(position, percent))} />
        ))}
        <Pick text="100%" onPress={() => setTyped(undefined)} />
      </Row>
    </Form>
  )
}

const styles = StyleSheet.create({ shares: { gap: spacing.sm } })
