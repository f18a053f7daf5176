/*
 * Lays out the backtest form in three panels, with the run button and the result below them. The
 * form's state lives in one `useBacktest` call at the top; the panels receive that object and
 * write back through `change` and `setField`. Which parameter fields appear follows from the
 * chosen type by way of `paramsOf`. While the bot service is off, a notice with a way back takes
 * the place of the form.
 */
import { StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { BACKTESTABLE_TYPES } from '#/features/bots/botRules'
import { CcButton } from '#/features/bots/console/CcButton'
import { CcCanvas, CcScroll } from '#/features/bots/console/CcCanvas'
import { CcSegmented } from '#/features/bots/console/CcSegmented'
import { CommandHeader } from '#/features/bots/console/CommandHeader'
import { cc, ccSpace, ccTypeGlyph } from '#/features/bots/console/palette'
import { BracketPanel, ErrorLine } from '#/features/bots/console/panels'
import { Reveal } from '#/features/bots/console/Reveal'
import { SystemOfflinePanel } from '#/features/bots/console/statePanels'
import { TerminalField } from '#/features/bots/console/TerminalField'
import { MicroLabel, Prose } from '#/features/bots/console/texts'
import { useBotNames } from '#/features/bots/useBotNames'
import { initialFields, paramsOf } from './backtestRules'
import { ResultPanel } from './ResultPanel'
import { useBacktest } from './useBacktest'

/**
 * Derived from the hook, so the panels' props follow whatever it returns.
 */
type Backtest = ReturnType<typeof useBacktest>

/** Replays a strategy over past prices, or made-up ones. */
export function BotBacktestScreen() {
  const { t } = useTranslation()
  // Called once and handed down, since a second call inside a panel would have a form of its own.
  const backtest = useBacktest()
  // Stands after the hooks, because React needs the same hooks in the same order on each render.
  // `useBacktest` stays mounted while the notice shows, so going back finds the form as it was
  // typed.
  if (backtest.isOff)
    return (
      <CcCanvas>
        <View style={styles.off}>
          <SystemOfflinePanel />
          <CcButton variant="outline" tone="dim" label={t('bots.backtest.back')} onPress={backtest.goBack} />
        </View>
      </CcCanvas>
    )
  // The panels are a fixed list, so their place can serve as the key. A problem and a result can
  // show together: a run that is refused for its form, or a failed price load, leaves the earlier
  // result standing.
  return (
    <CcCanvas>
      <CcScroll>
        <CommandHeader title={t('bots.backtest.title')} subtitle={t('bots.backtest.subtitle')} />
        {[SetupPanel, ParamsPanel, FeedPanel].map((Panel, place) => (
          <Reveal key={place} index={place}>
            <Panel backtest={backtest} />
          </Reveal>
        ))}
        {backtest.problem !== '' && <ErrorLine text={backtest.problem} />}
        <CcButton icon="▷" label={t('bots.backtest.run')} loading={backtest.running} onPress={backtest.run} />
        {backtest.result && <ResultPanel result={backtest.result} />}
        <Prose size={11} color={cc.faint}>
          {t('bots.backtest.disclaimer')}
        </Prose>
      </CcScroll>
    </CcCanvas>
  )
}

/**
 * Each edit goes to `change` as a part of the form and leaves the other parts alone. The texts
 * stay as typed until a run cleans them, so " btcusdt " is sent as BTCUSDT. Switching the type
 * loses nothing, as `form.fields` holds the parameters of all types.
 */
function SetupPanel({ backtest: { form, change } }: { backtest: Backtest }) {
  const { t } = useTranslation()
  const { typeName } = useBotNames()
  return (
    <BracketPanel tabLabel={t('bots.backtest.setupTab')}>
      <MicroLabel>{t('bots.create.fieldType')}</MicroLabel>
      <CcSegmented
        label={t('bots.create.fieldType')}
        options={BACKTESTABLE_TYPES.map((value) => ({
          value,
          label: typeName(value),
          glyph: ccTypeGlyph(value),
        }))}
        value={form.type}
        onChange={(type) => change({ type })}
      />
      <View style={styles.row}>
        <View style={styles.wide}>
          <TerminalField
            label={t('bots.create.fieldSymbol')}
            placeholder="BTCUSDT"
            autoCapitalize="characters"
            autoCorrect={false}
            value={form.symbol}
            onChangeText={(symbol) => change({ symbol })}
          />
        </View>
        <View style={styles.field}>
          <TerminalField
            label={t('bots.backtest.startingQuote')}
            placeholder="1000"
            keyboardType="decimal-pad"
            value={form.startingQuote}
            onChangeText={(startingQuote) => change({ startingQuote })}
          />
        </View>
      </View>
      <TerminalField
        label={t('bots.backtest.feeRate')}
        hint={t('bots.backtest.feeRateHint')}
        placeholder="0.001"
        keyboardType="decimal-pad"
        value={form.feeRate}
        onChangeText={(feeRate) => change({ feeRate })}
      />
    </BracketPanel>
  )
}

/**
 * Draws the rows of `paramsOf`, the same table that decides which parameters are sent and in which
 * order, so a parameter added there gets its field here. DCA, for example, gives a row of two
 * fields and a row of three.
 */
function ParamsPanel({ backtest: { form, setField } }: { backtest: Backtest }) {
  const { t } = useTranslation()
  // The type is part of each row's key, so another type mounts new fields instead of reusing those
  // of the former one.
  return (
    <BracketPanel tabLabel={t('bots.backtest.paramsTab')} tone="lime">
      {paramsOf[form.type].map((row, place) => (
        <View key={`${form.type} ${place}`} style={styles.row}>
          {row.map(({ name, label, placeholder, isWhole }) => (
            <View key={name} style={styles.field}>
              <TerminalField
                label={t(label)}
                placeholder={placeholder ?? initialFields[name]}
                keyboardType={isWhole ? 'number-pad' : 'decimal-pad'}
                value={form.fields[name]}
                onChangeText={(text) => setField(name, text)}
              />
            </View>
          ))}
        </View>
      ))}
    </BracketPanel>
  )
}

/**
 * Typed prices win over the sample: once `custom` holds more than spaces, the chosen shape no
 * longer matters, and the line under the field says which of the two is used. Real prices are
 * loaded into that same field, so they can be edited, and clearing it brings the sample back.
 */
function FeedPanel({ backtest }: { backtest: Backtest }) {
  const { t } = useTranslation()
  const { form, change, loading, loadRealPrices } = backtest
  return (
    <BracketPanel tabLabel={t('bots.backtest.feedTab')} tone="cyan">
      <Prose size={12} color={cc.dim}>
        {t('bots.backtest.seriesHint')}
      </Prose>
      <CcSegmented
        label={t('bots.backtest.feedTab')}
        options={[
          { value: 'trend', label: t('bots.backtest.shapeTrend') },
          { value: 'sideways', label: t('bots.backtest.shapeSideways') },
          { value: 'volatile', label: t('bots.backtest.shapeVolatile') },
        ]}
        value={form.shape}
        toneFor={() => 'cyan'}
        onChange={(shape) => change({ shape })}
      />
      <TerminalField
        label={t('bots.backtest.customSeries')}
        placeholder="[100, 101, 99.5, ...]"
        multiline
        numberOfLines={4}
        autoCorrect={false}
        value={form.custom}
        onChangeText={(custom) => change({ custom })}
        style={styles.series}
      />
      <Prose size={11} color={cc.faint}>
        {t(form.custom.trim() === '' ? 'bots.backtest.usingSample' : 'bots.backtest.usingCustom')}
      </Prose>
      <CcButton
        variant="outline"
        tone="cyan"
        label={t('bots.backtest.loadReal')}
        loading={loading}
        onPress={loadRealPrices}
      />
    </BracketPanel>
  )
}

/**
 * Beside each other, `wide` and `field` share the width 1.4 to 1: of 240 points left after the
 * gap, the symbol gets 140 and the amount 100. `textAlignVertical` matters on Android, which would
 * otherwise centre a short series in its tall field.
 */
const styles = StyleSheet.create({
  off: { flex: 1, justifyContent: 'center', gap: ccSpace.lg, padding: ccSpace.lg },
  // Keeps the fields level when one label takes two lines.
  row: { flexDirection: 'row', alignItems: 'flex-end', gap: ccSpace.md },
  wide: { flex: 1.4 },
  field: { flex: 1 },
  series: { minHeight: 52, maxHeight: 120, textAlignVertical: 'top' },
})
