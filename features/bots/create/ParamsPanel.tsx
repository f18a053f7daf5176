/*
 * Shows the inputs of the chosen type of bot and the aids that go with them. `fieldsOf` describes
 * the inputs as data, so one loop draws them for every type; `textOf` reads each text from the
 * draft and `withTexts` writes it back. Around that loop a TWAP bot gets a choice of side, a
 * signal bot a closing note, and the grid types a set of aids that work from the same draft.
 */
import { StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import type { BotType } from '#/features/bots/botRules'
import { CcSegmented } from '#/features/bots/console/CcSegmented'
import { cc, ccSpace, type CcTone } from '#/features/bots/console/palette'
import { BracketPanel } from '#/features/bots/console/panels'
import { TerminalField } from '#/features/bots/console/TerminalField'
import { MicroLabel, Prose } from '#/features/bots/console/texts'
import type { GridTone } from '#/features/bots/grid/GridChart'
import { breakEvenOf } from '#/features/bots/grid/gridRules'
import { usePair } from '#/market-data/spotPrices'
import { BreakEvenNote, GridPreview, SeedNote, SuggestVolatility } from './aids'
import { typedGridOf } from './checkRules'
import { isGrid, textOf, withTexts } from './draftRules'
import { fieldsOf } from './fields'
import type { CreateForm } from './useCreateForm'

/**
 * `satisfies` makes a `BotType` without a tone a compile error, yet keeps the literal type of each
 * entry, which a plain `Record<BotType, CcTone>` annotation would widen to `CcTone`.
 */
const tones = {
  SPOT_GRID: 'lime',
  RECURRING_BUY: 'lime',
  DCA: 'lime',
  FUTURES_GRID: 'amber',
  TWAP: 'cyan',
  SIGNAL: 'cyan',
} as const satisfies Record<BotType, CcTone>

export function ParamsPanel({ form }: { form: CreateForm }) {
  const { t } = useTranslation()
  const { draft, change } = form
  const { type, pair, side, isCopy } = draft
  // Runs even while `pair` is still empty, as hooks can't be skipped. No known price means no
  // note.
  const hasPrice = usePair(pair, ({ close }) => close > 0) ?? false
  const hasDefaults = type === 'RECURRING_BUY' || type === 'DCA'
  // Neither note is true of another bot's values.
  const isNoted = hasPrice && !isCopy
  // A field without a `side` is always kept. One marked `BUY` disappears when the side turns to
  // `SELL`, and the reverse.
  const fields = fieldsOf[type].filter((field) => field.side === undefined || field.side === side)
  // The key of each input joins type and name, so a field that two types share is mounted afresh
  // when the type changes and doesn't carry over its focus state. Edits go through a function, so
  // each applies to the latest draft.
  return (
    <BracketPanel tabLabel={t(`bots.create.paramsTab.${type}`)} tone={tones[type]}>
      {isNoted && isGrid(type) && <SeedNote text={t('bots.create.seeded')} tone={tones[type]} />}
      {isNoted && hasDefaults && <SeedNote text={t('bots.create.defaults')} />}
      {type === 'TWAP' && (
        <>
          <MicroLabel>{t('bots.create.side')}</MicroLabel>
          <CcSegmented
            label={t('bots.create.side')}
            options={[
              { value: 'BUY', label: t('bots.create.buy') },
              { value: 'SELL', label: t('bots.create.sell') },
            ]}
            value={side}
            toneFor={(value) => (value === 'BUY' ? 'lime' : 'red')}
            onChange={(next) => change({ side: next })}
          />
        </>
      )}
      <View style={[styles.fields, type === 'SIGNAL' && styles.level]}>
        {fields.map(({ name, label, hint, placeholder, isWhole }) => (
          <View key={`${type} ${name}`} style={styles.field}>
            <TerminalField
              label={t(label)}
              hint={hint && t(hint)}
              placeholder={placeholder}
              keyboardType={isWhole ? 'number-pad' : 'decimal-pad'}
              value={textOf(draft, name)}
              onChangeText={(text) => form.setDraft((now) => withTexts(now, type, { [name]: text }))}
            />
          </View>
        ))}
      </View>
      {type === 'SIGNAL' && (
        <Prose size={12} color={cc.dim}>
          {t('bots.create.signalNote')}
        </Prose>
      )}
      {isGrid(type) && <GridAids form={form} tone={tones[type]} />}
    </BracketPanel>
  )
}

function GridAids({ form, tone }: { form: CreateForm; tone: GridTone }) {
  const { t } = useTranslation()
  const { draft, change } = form
  // Worked out from the typed texts on each render, not stored. The preview and the break-even
  // note get the same result and so can't disagree about the grid.
  const typed = typedGridOf(draft)
  // A press on `SuggestVolatility` runs `form.suggest`; its progress comes back as
  // `form.suggesting` and its note as `draft.suggestion`. The break-even note is for `SPOT_GRID`
  // alone, so a futures grid ends with the preview.
  return (
    <>
      <MicroLabel>{t('bots.create.spacing')}</MicroLabel>
      <CcSegmented
        label={t('bots.create.spacing')}
        options={[
          { value: 'ARITHMETIC', label: t('bots.create.equalPrice') },
          { value: 'GEOMETRIC', label: t('bots.create.equalPercent') },
        ]}
        value={draft.spacing}
        toneFor={() => tone}
        onChange={(spacing) => change({ spacing })}
      />
      <SuggestVolatility
        tone={tone}
        loading={form.suggesting}
        note={draft.suggestion}
        onPress={form.suggest}
      />
      <GridPreview pair={draft.pair} typed={typed} spacingMode={draft.spacing} tone={tone} />
      {draft.type === 'SPOT_GRID' && <BreakEvenNote breakEven={breakEvenOf(typed)} />}
    </>
  )
}

/**
 * A basis of 40% puts two fields in a row, as a third would need 120%. `flexGrow` then stretches
 * them to fill it, so a lone last field takes the full width.
 */
const styles = StyleSheet.create({
  fields: { flexDirection: 'row', flexWrap: 'wrap', gap: ccSpace.md },
  // Keeps the fields of a signal bot level when one label takes two lines.
  level: { alignItems: 'flex-end' },
  field: { flexGrow: 1, flexBasis: '40%' },
})
