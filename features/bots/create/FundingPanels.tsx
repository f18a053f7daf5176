/*
 * Holds two panels of the create form: the coin and amount to reserve, and the risks with a box to
 * tick. Neither keeps state of its own. Both read `form.draft` and hand `form.change` an object
 * with just the field that changed, so the draft stays the one source of what is shown.
 */
import { Pressable, StyleSheet, View } from 'react-native'
import { TickBox } from '#/core/inputs/TickBox'
import { useTranslation } from '#/core/texts/i18n'
import { fades } from '#/core/ui/fades'
import { cc, ccSpace } from '#/features/bots/console/palette'
import { BracketPanel } from '#/features/bots/console/panels'
import { TerminalField } from '#/features/bots/console/TerminalField'
import { Mono, Prose } from '#/features/bots/console/texts'
import type { CreateForm } from './useCreateForm'

export function FundingPanel({ form }: { form: CreateForm }) {
  const { t } = useTranslation()
  // Both texts enter the draft exactly as typed, with no parsing at this point, so half-finished
  // input such as "0." stays in the field. `USDT` and `100` are placeholders and never become
  // values. The capitals setting steers the on-screen keyboard; it doesn't convert the text.
  const { draft, change } = form
  return (
    <BracketPanel tabLabel={t('bots.create.fundingTab')} tone="lime">
      <View style={styles.fields}>
        <View style={styles.field}>
          <TerminalField
            label={t('bots.create.fieldReserveCoin')}
            placeholder="USDT"
            autoCapitalize="characters"
            autoCorrect={false}
            value={draft.limitCoin}
            onChangeText={(limitCoin) => change({ limitCoin })}
          />
        </View>
        <View style={styles.field}>
          <TerminalField
            label={t('bots.create.fieldReserveAmount')}
            placeholder="100"
            keyboardType="decimal-pad"
            value={draft.limit}
            onChangeText={(limit) => change({ limit })}
          />
        </View>
      </View>
      <Prose size={11} color={cc.faint}>
        {t('bots.create.limitHint')}
      </Prose>
    </BracketPanel>
  )
}

export function RisksPanel({ form }: { form: CreateForm }) {
  const { t } = useTranslation()
  // Three risks are listed for each type of bot; the one about leverage is added for
  // `FUTURES_GRID`. The tick lives in the draft, so it outlasts this panel's own renders and is
  // there for whoever reads the draft.
  const { type, acknowledged } = form.draft
  return (
    <BracketPanel tabLabel={t('bots.create.risksTab')} tone="amber">
      <Prose weight="bold" size={14}>
        {t('bots.create.beforeContinue')}
      </Prose>
      <RiskLine text={t('bots.create.riskLoss')} />
      <RiskLine text={t('bots.honesty.risk2')} />
      <RiskLine text={t('bots.create.riskPast')} />
      {type === 'FUTURES_GRID' && <RiskLine text={t('bots.create.riskLeverage')} />}
      <Pressable
        role="checkbox"
        aria-checked={acknowledged}
        aria-label={t('bots.create.acknowledge')}
        onPress={() => form.change({ acknowledged: !acknowledged })}
        style={fades(styles.acknowledge)}
      >
        <TickBox ticked={acknowledged} />
        <Prose weight="med" style={styles.words}>
          {t('bots.create.acknowledge')}
        </Prose>
      </Pressable>
    </BracketPanel>
  )
}

/**
 * The mark is decoration and hidden from screen readers. `flex: 1` on the text makes a long risk
 * wrap beside the mark instead of running out of the row.
 */
function RiskLine({ text }: { text: string }) {
  return (
    <View style={styles.risk}>
      <Mono aria-hidden color={cc.amber}>
        ›
      </Mono>
      <Prose size={12} color={cc.dim} style={styles.words}>
        {text}
      </Prose>
    </View>
  )
}

const styles = StyleSheet.create({
  fields: { flexDirection: 'row', gap: ccSpace.md },
  field: { flex: 1 },
  risk: { flexDirection: 'row', gap: ccSpace.sm },
  words: { flex: 1 },
  acknowledge: { minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: ccSpace.md },
})
