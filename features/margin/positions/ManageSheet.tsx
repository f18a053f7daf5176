/*
 * Shows the sheet for the position stored as `managing` in the margin state, where a share of it
 * can be closed and its price levels set. The stored wallet only says which position is meant;
 * size, side and standing levels come from the current one found through `useCurrent`. Typed
 * levels are kept apart from the standing ones and laid over them for display. Once the position
 * is gone, the sheet closes itself.
 */
import { useEffect, useState } from 'react'
import { StyleSheet } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { AmountField } from '#/core/inputs/AmountField'
import { Form } from '#/core/inputs/Form'
import { DialogCard } from '#/core/overlays/DialogCard'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Cell } from '#/core/ui/Cells'
import { Divider, Row } from '#/core/ui/layout'
import { Label } from '#/core/ui/text'
import { useMargin } from '#/features/margin/marginState'
import { Line, Name } from '#/features/margin/RowParts'
import type { MarginWallet } from '#/features/margin/rules/records'
import { netTradedQty } from '#/features/margin/rules/wallets'
import { standingLevels, withoutEmpty, type TypedLevels } from './closeRules'
import { closeSheet, useClosePosition, useCurrent, useLevels, usePositionBusy } from './positionActions'
import { SidePill } from './PositionList'

/** Closes a share of a position, and sets its take-profit and stop-loss. */
export function ManageSheet() {
  const { t } = useTranslation()
  const position = useMargin((margin) => margin.managing)
  // The key gives each position a `Management` of its own, so levels typed for one are never
  // carried over to another.
  return (
    <DialogCard visible={position !== undefined} onClose={closeSheet} title={t('margin.managePosition')}>
      {position && <Management key={`${position.coin} ${position.pairSymbol}`} position={position} />}
    </DialogCard>
  )
}

function Management({ position }: { position: MarginWallet }) {
  const { t } = useTranslation()
  // Holds only the fields that were touched. A missing key means the standing level still shows.
  const [typed, setTyped] = useState<TypedLevels>({})
  const confirmClosePosition = useClosePosition(position)
  const current = useCurrent(position)
  // Hooks must run on every render, so this one gets the stored position when the current one is
  // gone. `withoutEmpty` is passed as an updater and thus works on the latest typed levels, not on
  // those of this render.
  const doSetSlTp = useLevels(current ?? position, () => setTyped(withoutEmpty))
  const busy = usePositionBusy(position)
  // The sheet closes with its position, or it would open again for the next one in this coin.
  const isGone = current === undefined
  // Closing changes state outside this component, so it waits for an effect instead of happening
  // during the render.
  useEffect(() => {
    if (isGone) closeSheet()
  }, [isGone])
  // Must stay below all the hooks: returning earlier would change how many of them run.
  if (!current) return null
  // Typed levels come last and win. With 70000 standing and the field cleared, `typed` holds an
  // empty string, so the field stays empty instead of jumping back to 70000.
  const levels = { ...standingLevels(current), ...typed }
  // The form submits `typed`, not the merged `levels`, so that untouched levels can be told from
  // changed ones. The buttons pass a fraction, 0.25 for 25%.
  return (
    <>
      <Line
        start={
          <>
            <Name>{position.coin}/USDT</Name>
            <SidePill wallet={current} />
          </>
        }
        end={
          <Cell end label={t('markets.margin.size')}>
            {fmtAmount(Math.abs(netTradedQty(current)), 6)}
          </Cell>
        }
      />
      <Label>{t('margin.closePosition')}</Label>
      <Row style={styles.shares}>
        {[0.25, 0.5, 0.75, 1].map((fraction) => (
          <Button
            key={fraction}
            size="sm"
            variant={fraction === 1 ? 'primary' : 'outline'}
            title={`${fraction * 100}%`}
            loading={busy}
            onPress={() => confirmClosePosition(fraction)}
            style={styles.share}
          />
        ))}
      </Row>
      <Divider />
      <Label>{t('margin.tpSl')}</Label>
      <Form of={{ busy }} button={t('margin.setTpSl')} onSubmit={() => doSetSlTp(typed)}>
        <AmountField
          label={t('margin.takeProfitPrice')}
          value={levels.takeProfit}
          onChangeText={(takeProfit) => setTyped((now) => ({ ...now, takeProfit }))}
        />
        <AmountField
          label={t('margin.stopLossPrice')}
          value={levels.stopLoss}
          onChangeText={(stopLoss) => setTyped((now) => ({ ...now, stopLoss }))}
        />
      </Form>
    </>
  )
}

const styles = StyleSheet.create({
  shares: { gap: spacing.sm },
  share: { flex: 1, paddingHorizontal: spacing.xs },
})
