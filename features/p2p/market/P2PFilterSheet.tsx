import { useState, type ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { Chip } from '#/core/inputs/Chip'
import { Input } from '#/core/inputs/Input'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Row } from '#/core/ui/layout'
import { Label } from '#/core/ui/text'
import type { PayTypeOption } from '#/features/p2p/currencies'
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
  value: P2PFilters
  onApply: (filters: P2PFilters) => void
  payTypes: readonly PayTypeOption[]
  levels: readonly LevelOption[]
  fiat: string
}

/** All filters at once; nothing changes in the market before "Apply". */
export function P2PFilterSheet({ visible, onClose, ...form }: P2PFilterSheetProps) {
  const { t } = useTranslation()
  return (
    <BottomSheet visible={visible} onClose={onClose} title={t('p2p.filter.title')}>
      <FilterForm {...form} onClose={onClose} />
    </BottomSheet>
  )
}

/** Made anew each time the sheet opens. */
function FilterForm({
  value,
  onApply,
  payTypes,
  levels,
  fiat,
  onClose,
}: Omit<P2PFilterSheetProps, 'visible'>) {
  const { t } = useTranslation()
  const [draft, setDraft] = useState(value)
  const [shown, setShown] = useState(value)
  if (shown !== value) {
    setShown(value)
    setDraft(value)
  }
  const change = (part: Partial<P2PFilters>) => setDraft((now) => ({ ...now, ...part }))
  const sortWords: Record<Sorting, string> = {
    recommended: t('p2p.filter.recommended'),
    priceLow: t('p2p.filter.priceLow'),
    priceHigh: t('p2p.filter.priceHigh'),
    completion: t('p2p.merchant.card.completion'),
    trades: t('p2p.filter.trades'),
  }
  const any = t('account.apiKeys.any')
  return (
    <View style={styles.form}>
      <Section title={t('p2p.filter.sortBy')}>
        {sortings.map((sortBy) => (
          <Chip
            key={sortBy}
            label={sortWords[sortBy]}
            active={draft.sortBy === sortBy}
            onPress={() => change({ sortBy })}
          />
        ))}
      </Section>
      <Section title={t('p2p.filter.payment')}>
        {[{ methodType: '', label: any }, ...payTypes].map(({ methodType, label }) => (
          <Chip
            key={methodType}
            label={label}
            active={draft.payType === methodType}
            onPress={() => change({ payType: methodType })}
          />
        ))}
      </Section>
      <View style={styles.section}>
        <Label style={styles.title}>{t('p2p.filter.amount')}</Label>
        <Input
          aria-label={t('p2p.filter.amount')}
          placeholder={t('p2p.filter.amountPlaceholder', { fiat })}
          keyboardType="decimal-pad"
          value={draft.amount}
          onChangeText={(typed) => change({ amount: typedFilterAmount(typed) })}
        />
        <Label>{t('p2p.filter.amountHint')}</Label>
      </View>
      {levels.length > 0 && (
        <Section title={t('p2p.filter.merchantLevel')}>
          {[{ level: undefined, name: any }, ...levels].map(({ level, name }) => (
            <Chip
              key={level ?? 'any'}
              label={name}
              active={draft.level === level}
              onPress={() => change({ level })}
            />
          ))}
        </Section>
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
            onApply(draft)
            onClose()
          }}
          style={styles.button}
        />
      </Row>
    </View>
  )
}

const Section = ({ title, children }: { title: string; children: ReactNode }) => (
  <View style={styles.section}>
    <Label style={styles.title}>{title}</Label>
    <Row style={styles.chips}>{children}</Row>
  </View>
)

const styles = StyleSheet.create({
  form: { gap: spacing.xl, paddingTop: spacing.sm },
  section: { gap: spacing.sm },
  title: { textTransform: 'uppercase', letterSpacing: 0.6 },
  chips: { flexWrap: 'wrap', gap: spacing.sm },
  buttons: { gap: spacing.md },
  button: { flex: 1 },
})
