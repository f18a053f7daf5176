/*
 * Lets the user edit a copy of the market's filters in a bottom sheet and hands it back in one
 * piece. The sheet passes everything but `visible` on to `FilterForm`, which copies `value` into a
 * draft. Chips and the amount field change that draft alone, and so does the reset button: its
 * defaults reach the list only when they are applied.
 */
import { useState, type ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { Chip } from '#/core/inputs/Chip'
import { Input } from '#/core/inputs/Input'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useTranslation } from '#/core/texts/i18n'
import { inCapitals } from '#/core/texts/words'
import { spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Labelled, Row } from '#/core/ui/layout'
import { Label, Span } from '#/core/ui/text'
import type { PayTypeOption } from './currencies'
import type { LevelOption } from './marketAds'
import {
  DEFAULT_P2P_FILTERS,
  sortings,
  typedFilterAmount,
  type P2PFilters,
  type Sorting,
} from './marketFilters'

interface P2PFilterSheetProps {
  visible: boolean
  onClose: () => void
  /**
   * The filters in force. They are the starting point of the draft and are never changed here.
   */
  value: P2PFilters
  /**
   * Gets the complete set, not just the fields that were changed.
   */
  onApply: (filters: P2PFilters) => void
  /**
   * An empty list leaves the "any" chip as the only choice.
   */
  payTypes: readonly PayTypeOption[]
  /**
   * Taken from the ads read so far. When empty, the whole section is left out.
   */
  levels: readonly LevelOption[]
  /**
   * Only named in the placeholder of the amount.
   */
  fiat: string
}

/** Several filters at once. The list follows only at "Apply", and closing the sheet forgets what was chosen. */
export function P2PFilterSheet({ visible, ...form }: P2PFilterSheetProps) {
  const { t } = useTranslation()
  return (
    <BottomSheet visible={visible} onClose={form.onClose} title={t('p2p.filter.title')}>
      <FilterForm {...form} />
    </BottomSheet>
  )
}

/** Mounted anew each time the sheet opens, so that it begins with the filters in force. */
function FilterForm(props: Omit<P2PFilterSheetProps, 'visible'>) {
  const { value, onApply, onClose, payTypes, levels, fiat } = props
  const { t } = useTranslation()
  // `value` is read at the first render only: if it changes while the form is mounted, the draft
  // stays as the user has made it.
  const [draft, setDraft] = useState(value)
  // Merges into the latest draft, so two quick changes both survive. A part such as `{ level:
  // undefined }` overwrites as well, which is how the "any" chip takes a level away.
  const change = (part: Partial<P2PFilters>) => setDraft((now) => ({ ...now, ...part }))
  // The `Record` type makes a new entry in `sortings` fail to compile until it has a label here.
  // The order of the chips comes from `sortings`, not from this object.
  const sortWords: Record<Sorting, string> = {
    recommended: t('p2p.filter.recommended'),
    priceLow: t('p2p.filter.priceLow'),
    priceHigh: t('p2p.filter.priceHigh'),
    completion: t('p2p.merchant.card.completion'),
    trades: t('p2p.filter.trades'),
  }
  // Names the choice that filters nothing: '' as payment type, undefined as level. Level 0 is a
  // real level, and `??` keeps it apart from undefined in the key of its chip.
  const any = t('p2p.filter.any')
  return (
    <View style={styles.form}>
      <FilterSection title={t('p2p.filter.sortBy')}>
        {sortings.map((sortBy) => (
          <Chip
            tall
            key={sortBy}
            label={sortWords[sortBy]}
            active={draft.sortBy === sortBy}
            onPress={() => change({ sortBy })}
          />
        ))}
      </FilterSection>
      <FilterSection title={t('p2p.filter.payment')}>
        {[{ methodType: '', label: any }, ...payTypes].map(({ methodType, label }) => (
          <Chip
            tall
            key={methodType}
            label={label}
            active={draft.payType === methodType}
            onPress={() => change({ payType: methodType })}
          />
        ))}
      </FilterSection>
      <FilterSection title={t('p2p.filter.amount')}>
        <View style={styles.field}>
          <Input
            aria-label={t('p2p.filter.amount')}
            placeholder={t('p2p.filter.amountPlaceholder', { fiat })}
            keyboardType="decimal-pad"
            value={draft.amount}
            onChangeText={(typed) => change({ amount: typedFilterAmount(typed) })}
          />
          <Label>{t('p2p.filter.amountHint')}</Label>
        </View>
      </FilterSection>
      {levels.length > 0 && (
        <FilterSection title={t('p2p.filter.merchantLevel')}>
          {[{ level: undefined, name: any }, ...levels].map(({ level, name }) => (
            <Chip
              tall
              key={level ?? 'any'}
              label={name}
              active={draft.level === level}
              onPress={() => change({ level })}
            />
          ))}
        </FilterSection>
      )}
      <Row style={styles.buttons}>
        <Button
          variant="outline"
          title={t('common.reset')}
          onPress={() => setDraft(DEFAULT_P2P_FILTERS)}
          style={styles.button}
        />
        <Button
          title={t('common.apply')}
          onPress={() => {
            // `applyFilters` of `useMarket` also marks the draft's amount as applied, so the list
            // follows without the pause for typing.
            onApply(draft)
            // Applying only stores the filters; the sheet stays open until it is told to close.
            onClose()
          }}
          style={styles.button}
        />
      </Row>
    </View>
  )
}

/** The choices of one filter below its name. */
const FilterSection = ({ title, children }: { title: string; children: ReactNode }) => (
  <Labelled label={<Span style={styles.title}>{inCapitals(title)}</Span>} style={styles.section}>
    <Row style={styles.choices}>{children}</Row>
  </Labelled>
)

/**
 * `field` takes the full width because it sits in a row that wraps. The two `button`s share their
 * row equally.
 */
const styles = StyleSheet.create({
  form: { gap: spacing.xl, paddingTop: spacing.sm },
  section: { gap: spacing.sm },
  title: { letterSpacing: 0.6 },
  choices: { flexWrap: 'wrap', gap: spacing.sm },
  field: { width: '100%', gap: spacing.sm },
  buttons: { gap: spacing.md },
  button: { flex: 1 },
})
