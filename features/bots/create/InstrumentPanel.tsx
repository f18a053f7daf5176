/*
 * Lets the user choose the pair that a new bot trades. Pressing the row opens the picker, the
 * choice goes through `choosePair` into the draft, and the draft's `pair`, `base` and `quote` come
 * back as what is shown. The only state kept here is whether the picker is open. An empty `pair`
 * means that none is chosen: the row then shows a prompt and the two coin fields are left out.
 */
import { useState } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { cc, ccRadius, ccSpace } from '#/features/bots/console/palette'
import { BracketPanel } from '#/features/bots/console/panels'
import { MicroLabel, Mono, Prose } from '#/features/bots/console/texts'
import { BotPairPickerModal, PairChange, PairPrice } from '#/features/bots/pairs/BotPairPickerModal'
import { usePair } from '#/market-data/spotPrices'
import { DerivedField } from './aids'
import { choosePair } from './draftRules'
import type { CreateForm } from './useCreateForm'

export function InstrumentPanel({ form }: { form: CreateForm }) {
  const { t } = useTranslation()
  const [picking, setPicking] = useState(false)
  const { pair, base, quote } = form.draft
  // The row's `aria-label` names the field and the pair, because it replaces the texts inside the
  // row for screen readers.
  return (
    <BracketPanel tabLabel={t('bots.create.instrumentTab')} tone="lime">
      <MicroLabel>{t('bots.create.fieldSymbol')}</MicroLabel>
      <Pressable
        role="button"
        aria-label={pair ? `${t('bots.create.fieldSymbol')}: ${pair}` : t('bots.create.selectPair')}
        onPress={() => setPicking(true)}
        style={({ pressed }) => [styles.picker, pressed && styles.pressed]}
      >
        {pair === '' ? (
          <Mono color={cc.faint} style={styles.pair}>
            {t('bots.create.selectPair')}
          </Mono>
        ) : (
          <Chosen pair={pair} />
        )}
        <Mono aria-hidden size={18} color={cc.faint}>
          ›
        </Mono>
      </Pressable>
      {pair !== '' && (
        <View style={styles.coins}>
          <DerivedField label={t('bots.create.baseCoin')} value={base} />
          <DerivedField label={t('bots.create.quoteCoin')} value={quote} />
        </View>
      )}
      <BotPairPickerModal
        visible={picking}
        eligible={form.eligible}
        selected={pair}
        onSelect={(symbol) => {
          // Passes a function, so `choosePair` starts from the draft as it is at that moment, not
          // from the one this render saw. The picker's visibility is controlled from here, so a
          // choice has to close it as well.
          form.setDraft((draft) => choosePair(draft, symbol))
          setPicking(false)
        }}
        onClose={() => setPicking(false)}
      />
    </BracketPanel>
  )
}

function Chosen({ pair }: { pair: string }) {
  const { t } = useTranslation()
  // An unknown price counts as none, just like a close of zero. Such a pair can still be the
  // chosen one; a note under its name then takes the place of the price.
  const hasPrice = usePair(pair, ({ close }) => close > 0) ?? false
  // Two siblings without a box around them, because they are items of the picker's own row: the
  // name grows with `flex: 1` and pushes the price over to the arrow.
  return (
    <>
      <View style={styles.pair}>
        <Mono size={16} weight="bold">
          {pair}
        </Mono>
        {!hasPrice && (
          <Prose size={11} color={cc.faint}>
            {t('bots.create.noPrice')}
          </Prose>
        )}
      </View>
      {hasPrice && (
        <View style={styles.price}>
          <MicroLabel>{t('bots.create.last')}</MicroLabel>
          <PairPrice symbol={pair} />
          <PairChange symbol={pair} />
        </View>
      )}
    </>
  )
}

const styles = StyleSheet.create({
  picker: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: ccSpace.md,
    paddingVertical: ccSpace.sm,
    paddingHorizontal: ccSpace.md,
    borderRadius: ccRadius.md,
    borderWidth: 1,
    borderColor: cc.line,
    backgroundColor: cc.raised,
  },
  pressed: { backgroundColor: cc.press },
  pair: { flex: 1 },
  price: { alignItems: 'flex-end' },
  coins: { flexDirection: 'row', gap: ccSpace.md },
})
