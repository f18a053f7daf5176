import { useEffect, type ReactNode } from 'react'
import { StyleSheet } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { AmountField } from '#/core/inputs/AmountField'
import { Form } from '#/core/inputs/Form'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useTranslation } from '#/core/texts/i18n'
import { bothInReadingOrder } from '#/core/texts/readingOrder'
import { Label, Num } from '#/core/ui/text'
import { isCoinM, pairOf, settleCoinOf, sizeUnit } from '#/features/futures/positions/positionFigures'
import { WhichPosition } from '#/features/futures/positions/SheetParts'
import { latestOf, positionKey, type FuturesPosition } from '#/features/futures/rules/positions'
import type { Levels } from './levels'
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
        <LevelsForm key={positionKey(position)} position={position} onSaved={onClose} estimate={estimate} />
      )}
    </BottomSheet>
  )
}

interface LevelsFormProps {
  position: FuturesPosition
  onSaved: () => void
  estimate: TpSlSheetProps['estimate']
}

function LevelsForm({ position, onSaved, estimate }: LevelsFormProps) {
  const { t } = useTranslation()
  const form = useTpSl(position, onSaved)
  // Levels are prices: those of coin-margined contracts stand in dollars, whatever coin they are settled in.
  const unit = isCoinM(position) ? 'USD' : settleCoinOf(position)
  const levelField = (kind: keyof Levels, label: string) => {
    const level = form.levels[kind]
    const covered = form.covered(kind)
    return (
      <>
        <AmountField
          label={label}
          placeholder={label}
          unit={unit}
          value={level}
          onChangeText={(text) => form.type(kind, text)}
        />
        {covered === undefined ? (
          estimate?.(level, position)
        ) : (
          <Num size={12} weight="400" tone="muted" style={styles.covered}>
            {bothInReadingOrder(fmtAmount(covered), `${fmtAmount(position.volume)} ${sizeUnit(position, t)}`)}
          </Num>
        )}
      </>
    )
  }
  return (
    <Form of={form} button={t('common.save')} onSubmit={form.save}>
      <WhichPosition direction={position.direction} pair={pairOf(position)} />
      {levelField('tp', t('markets.futures.takeProfit'))}
      {levelField('sl', t('markets.futures.stopLoss'))}
      <Label>{t('markets.futures.tpSlClearHint')}</Label>
    </Form>
  )
}

const styles = StyleSheet.create({ covered: { marginTop: -6 } })
