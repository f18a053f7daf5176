import { StyleSheet, View } from 'react-native'
import { Input } from '#/core/inputs/Input'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useTranslation } from '#/core/texts/i18n'
import { spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Labelled, Row } from '#/core/ui/layout'
import { ErrorBox } from '#/core/ui/states'
import { Body, Label, Pill } from '#/core/ui/text'
import type { FuturesPosition } from '#/features/futures/rules/positions'
import { useTpSl } from './useTpSl'

interface TpSlSheetProps {
  /** The sheet is open while there is one. */
  position: FuturesPosition | undefined
  onClose: () => void
}

export function TpSlSheet({ position, onClose }: TpSlSheetProps) {
  const { t } = useTranslation()
  return (
    <BottomSheet visible={position !== undefined} onClose={onClose} title={t('markets.futures.tpSl')}>
      {position && <Levels key={position.id} position={position} onSaved={onClose} />}
    </BottomSheet>
  )
}

function Levels({ position, onSaved }: { position: FuturesPosition; onSaved: () => void }) {
  const { t } = useTranslation()
  const { levels, type: change, saving, error, save } = useTpSl(position, onSaved)
  const long = position.direction === 0
  const { symbol } = position
  const pair = position.pairSymbol ?? (symbol.includes('/') ? symbol : `${symbol}/USDT`)
  return (
    <View style={styles.column}>
      <Row style={styles.pair}>
        <Pill tone={long ? 'up' : 'down'} text={t(long ? 'markets.futures.long' : 'markets.futures.short')} />
        <Body style={styles.name}>{pair}</Body>
      </Row>
      <Level
        name={t('markets.futures.takeProfit')}
        value={levels.takeProfit}
        onChange={(takeProfit) => change({ takeProfit })}
      />
      <Level
        name={t('markets.futures.stopLoss')}
        value={levels.stopLoss}
        onChange={(stopLoss) => change({ stopLoss })}
      />
      <Label>{t('markets.futures.tpSlClearHint')}</Label>
      {error !== '' && <ErrorBox text={error} />}
      <Button title={t('common.save')} loading={saving} onPress={save} />
    </View>
  )
}

interface LevelProps {
  name: string
  value: string
  onChange: (value: string) => void
}

/** Named above as well: filled in, two prices look alike. */
function Level({ name, value, onChange }: LevelProps) {
  return (
    <Labelled label={name}>
      <Input
        value={value}
        onChangeText={onChange}
        placeholder={name}
        keyboardType="decimal-pad"
        rightSlot={<Label>USDT</Label>}
      />
    </Labelled>
  )
}

const styles = StyleSheet.create({
  column: { gap: spacing.md, paddingBottom: spacing.md },
  pair: { gap: spacing.sm },
  name: { fontFamily: type.sansBold, fontSize: 15 },
})
