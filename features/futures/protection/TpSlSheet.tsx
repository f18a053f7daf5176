import { useEffect, type ReactNode } from 'react'
import { usdtPair } from '#/core/format/text'
import { AmountField } from '#/core/inputs/AmountField'
import { Form } from '#/core/inputs/Form'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useTranslation } from '#/core/texts/i18n'
import { Label } from '#/core/ui/text'
import { isCoinM } from '#/features/futures/positions/positionFigures'
import { WhichPosition } from '#/features/futures/positions/SheetParts'
import { latestOf, positionKey, type FuturesPosition } from '#/features/futures/rules/positions'
import { useTpSl } from './useTpSl'

interface TpSlSheetProps {
  /** Opens the sheet, which shows the position as it is now in `positions`. */
  position: FuturesPosition | undefined
  /** All open positions, as far as they are known. */
  positions?: FuturesPosition[] | undefined
  onClose: () => void
  /** Renders below each field what the typed price would bring. */
  estimate?: (typed: string, position: FuturesPosition) => ReactNode
}

export function TpSlSheet({ position: opened, positions, onClose, estimate }: TpSlSheetProps) {
  const { t } = useTranslation()
  const position = opened && latestOf(opened, positions)
  // The sheet closes with its position, or it would open again for the next one in the same contract.
  const isGone = opened !== undefined && !position
  useEffect(() => {
    if (isGone) onClose()
  }, [isGone, onClose])
  return (
    <BottomSheet visible={position !== undefined} onClose={onClose} title={t('markets.futures.tpSl')}>
      {position && (
        <Levels key={positionKey(position)} position={position} onSaved={onClose} estimate={estimate} />
      )}
    </BottomSheet>
  )
}

interface LevelsProps {
  position: FuturesPosition
  onSaved: () => void
  estimate: TpSlSheetProps['estimate']
}

function Levels({ position, onSaved, estimate }: LevelsProps) {
  const { t } = useTranslation()
  const form = useTpSl(position, onSaved)
  const { levels, type: change } = form
  // Levels are prices: those of coin-margined contracts stand in dollars, whatever coin they are settled in.
  const unit = isCoinM(position) ? 'USD' : position.settleCoin || 'USDT'
  const pair = position.pairSymbol ?? usdtPair(position.symbol)
  return (
    <Form of={form} button={t('common.save')} onSubmit={form.save}>
      <WhichPosition direction={position.direction} pair={pair} />
      <AmountField
        label={t('markets.futures.takeProfit')}
        placeholder={t('markets.futures.takeProfit')}
        unit={unit}
        value={levels.takeProfit}
        onChangeText={(takeProfit) => change({ takeProfit })}
      />
      {estimate?.(levels.takeProfit, position)}
      <AmountField
        label={t('markets.futures.stopLoss')}
        placeholder={t('markets.futures.stopLoss')}
        unit={unit}
        value={levels.stopLoss}
        onChangeText={(stopLoss) => change({ stopLoss })}
      />
      {estimate?.(levels.stopLoss, position)}
      <Label>{t('markets.futures.tpSlClearHint')}</Label>
    </Form>
  )
}
