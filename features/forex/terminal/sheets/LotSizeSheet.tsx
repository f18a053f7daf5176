/*
 * Edits the lot size of the terminal by typing, by stepping or by a preset, with the estimated
 * margin and the free margin below. All three ways write the same `lotText` in the terminal state
 * at once, so there is no draft to confirm or cancel. Closing the sheet in whatever way keeps the
 * last value.
 */
import { Pressable, StyleSheet, View } from 'react-native'
import { positive } from '#/core/format/amount'
import { Chip } from '#/core/inputs/Chip'
import { Input } from '#/core/inputs/Input'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { fades } from '#/core/ui/fades'
import { LabelValueTable } from '#/core/ui/LabelValueTable'
import { Card, Row } from '#/core/ui/layout'
import { Label, Text } from '#/core/ui/text'
import { useAccountFigures } from '#/features/forex/terminal/lists/AccountStrip'
import { stepLotText } from '#/features/forex/terminal/order/DirectTradingBar'
import { dollars, estimatedMargin } from '#/features/forex/terminal/terminalRules'
import { closeSheet, useTerminal, type Terminal } from '#/features/forex/terminal/terminalState'
import { useInstrument } from '#/features/forex/terminal/useInstrument'

/**
 * Texts and not numbers: a preset is copied into `lotText` as it stands and compared with it as
 * text. So 0.10 keeps its last zero, and a typed 0.1 doesn't light up the 0.10 chip.
 */
const LOT_PRESETS = ['0.01', '0.02', '0.05', '0.10', '0.20', '0.50', '1.00', '2.00', '5.00']

/**
 * The content is mounted only while the sheet is open, so a closed sheet doesn't follow the lot
 * text, the quotes or the account figures.
 */
export function LotSizeSheet({ terminal }: { terminal: Terminal }) {
  const { t } = useTranslation()
  const visible = useTerminal(terminal, (state) => state.sheet === 'lots')
  const close = closeSheet(terminal)
  return (
    <BottomSheet visible={visible} onClose={close} title={t('markets.forex.selectLotSize')}>
      {visible && <LotSize terminal={terminal} onDone={close} />}
    </BottomSheet>
  )
}

/**
 * Needs the terminal for both reading and writing; `onDone` only closes and carries no value.
 */
function LotSize({ terminal, onDone }: { terminal: Terminal; onDone: () => void }) {
  const { t } = useTranslation()
  // Kept as typed, so that unfinished input such as "0." isn't rewritten under the user's cursor.
  const lotText = useTerminal(terminal, (state) => state.lotText)
  const instrument = useInstrument(terminal)
  const account = useAccountFigures()
  // Empty or unreadable text counts as 0 lots here. Nothing is refused in this sheet:
  // `usePlaceOrder` checks the text when an order is placed.
  const margin = estimatedMargin(positive(lotText)?.toNumber() ?? 0, instrument)
  // A plain function that returns elements, not a component: defined as a component in here, it
  // would be a new type on each render and its button would be mounted anew. `sign` is what is
  // seen, `label` what a screen reader says.
  const step = (direction: 1 | -1, sign: string, label: string) => (
    // No `Button`, which counts quick taps as one.
    <Pressable
      role="button"
      aria-label={label}
      onPress={() => stepLotText(terminal, direction)}
      style={fades(styles.step)}
    >
      <Text style={styles.sign}>{sign}</Text>
    </Pressable>
  )
  // The input takes any text, while the steppers go through `stepLotText`, which gets only the
  // terminal and a direction and so works on the stored text.
  return (
    <View style={styles.form}>
      <Row style={styles.size}>
        {step(-1, '−', t('common.decrease'))}
        <View style={styles.field}>
          <Input
            aria-label={t('markets.forex.selectLotSize')}
            value={lotText}
            onChangeText={(typed) => terminal.setState({ lotText: typed })}
            keyboardType="decimal-pad"
            selectTextOnFocus
            style={styles.lots}
          />
        </View>
        {step(1, '+', t('common.increase'))}
      </Row>
      <Label>{t('markets.forex.quickPresets')}</Label>
      <Row style={styles.presets}>
        {LOT_PRESETS.map((preset) => (
          <Chip
            key={preset}
            label={preset}
            active={preset === lotText}
            onPress={() => terminal.setState({ lotText: preset })}
          />
        ))}
      </Row>
      <Card>
        <LabelValueTable
          rows={[
            { label: t('markets.forex.estimatedMargin'), value: dollars(margin) },
            { label: t('markets.forex.freeMargin'), value: dollars(account?.freeMargin) },
          ]}
        />
      </Card>
      <Button title={t('common.done', 'Done')} onPress={onDone} />
    </View>
  )
}

/**
 * The stepper buttons have a fixed width, and `field` takes what is left between them.
 */
const styles = StyleSheet.create({
  form: { gap: spacing.md },
  size: { gap: spacing.sm },
  field: { flex: 1 },
  step: {
    width: 56,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
  },
  sign: { color: colors.text, fontSize: 15, fontWeight: '700' },
  lots: { textAlign: 'center', fontSize: 22, fontFamily: type.monoBold, color: colors.text },
  presets: { flexWrap: 'wrap', gap: spacing.sm },
})
