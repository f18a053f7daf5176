/*
 * Lets the user choose the strategy of a new bot and describes the chosen one below the choice.
 * The form owns the draft: the panel reads the type from it and hands a new one back through
 * form.change, keeping no copy of its own.
 */
import { StyleSheet } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { CcSegmented } from '#/features/bots/console/CcSegmented'
import { cc, ccSpace, ccTypeGlyph } from '#/features/bots/console/palette'
import { BracketPanel, TonedBox } from '#/features/bots/console/panels'
import { MicroLabel, Mono, Prose } from '#/features/bots/console/texts'
import { useBotNames } from '#/features/bots/useBotNames'
import type { CreateForm } from './useCreateForm'

export function StrategyPanel({ form }: { form: CreateForm }) {
  const { t } = useTranslation()
  const { typeName } = useBotNames()
  // Both the glyph and the key of the description are derived from this value, so a type added to
  // form.types also needs its text under bots.typeDesc.
  const { type } = form.draft
  return (
    <BracketPanel tabLabel={t('bots.create.strategyTab')} tone="lime">
      <MicroLabel>{t('bots.create.fieldType')}</MicroLabel>
      <CcSegmented
        label={t('bots.create.fieldType')}
        options={form.types.map((value) => ({ value, label: typeName(value), glyph: ccTypeGlyph(value) }))}
        value={type}
        onChange={(next) => form.change({ type: next })}
      />
      <TonedBox tone="dim" style={styles.description}>
        <Mono aria-hidden size={16} weight="bold" color={cc.lime}>
          {ccTypeGlyph(type)}
        </Mono>
        <Prose size={12} color={cc.dim} style={styles.words}>
          {t(`bots.typeDesc.${type}`)}
        </Prose>
      </TonedBox>
    </BracketPanel>
  )
}

const styles = StyleSheet.create({
  description: { flexDirection: 'row', gap: ccSpace.sm },
  words: { flex: 1 },
})
