/*
 * A foldable head with the commission filters under it: type, tier, range and order. The panel
 * keeps no state: the filters and the fold come from the caller, and each choice sends a full new
 * set back through `onChange`. The caller then filters its rows and returns the counts that the
 * head shows. The option values are checked against the fields of `CommissionFilters`, so a
 * misspelt value fails to compile.
 */
import { StyleSheet } from 'react-native'
import { Segmented } from '#/core/inputs/Segmented'
import { useTranslation } from '#/core/texts/i18n'
import { spacing, type } from '#/core/theme/theme'
import { Labelled } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { Body, Label } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { countFilters, noFilters, type CommissionFilters } from '#/features/referral/referralRules'

interface FilterPanelProps {
  filters: CommissionFilters
  /**
   * Gets the complete set and not just the changed field, so the caller can store it as it is.
   */
  onChange: (filters: CommissionFilters) => void
  open: boolean
  onOpen: (open: boolean) => void
  /**
   * Rows that pass the filters, out of `total` before filtering. Both are counted by the caller.
   */
  shown: number
  total: number
}

/**
 * The clear link is part of the unfolded content. While the panel is folded, the head alone tells
 * that something is set. Clearing hands over `noFilters` whole, which puts the order back as well
 * as the filters.
 */
export function FilterPanel({ filters, onChange, open, onOpen, shown, total }: FilterPanelProps) {
  const { t } = useTranslation()
  const count = countFilters(filters)
  // The order is tested by itself, so sorting by highest also brings up the clear link, even with
  // a `count` of 0. The head then shows no number in brackets, but does show how many rows are
  // listed.
  const isChanged = count > 0 || filters.order !== noFilters.order
  return (
    <>
      <PressableRow
        role="button"
        aria-label={t('referral.filters')}
        aria-expanded={open}
        onPress={() => onOpen(!open)}
        style={styles.head}
      >
        <Body style={styles.title}>
          {t('referral.filters')}
          {count > 0 && ` (${count})`}
        </Body>
        <Label>
          {isChanged ? t('referral.filterShowing', { n: shown, total }) : t('referral.filterOpen')}
        </Label>
      </PressableRow>
      {open && (
        <>
          <Labelled label={t('social.referral.history.colType')}>
            <Segmented<CommissionFilters['type']>
              compact
              fitted
              value={filters.type}
              onChange={(choice) => onChange({ ...filters, type: choice })}
              options={[
                { value: 'all', label: t('common.all') },
                { value: 'spot', label: t('content.fees.colSpot') },
                { value: 'futures', label: t('wallet.history.walletType.contract') },
                { value: 'bonus', label: t('social.referral.analytics.cat.BONUS') },
              ]}
            />
          </Labelled>
          <Labelled label={t('social.referral.history.colTier')}>
            <Segmented<CommissionFilters['tier']>
              compact
              value={filters.tier}
              onChange={(tier) => onChange({ ...filters, tier })}
              options={[
                { value: 'all', label: t('common.all') },
                { value: '1', label: 'L1' },
                { value: '2', label: 'L2' },
                { value: '3', label: 'L3' },
              ]}
            />
          </Labelled>
          <Labelled label={t('referral.filterRange')}>
            <Segmented<CommissionFilters['range']>
              compact
              fitted
              value={filters.range}
              onChange={(range) => onChange({ ...filters, range })}
              options={[
                { value: 'all', label: t('earn.page.allTime') },
                { value: '7d', label: t('referral.filter7d') },
                { value: '30d', label: t('referral.filter30d') },
              ]}
            />
          </Labelled>
          <Labelled label={t('referral.filterSort')}>
            <Segmented<CommissionFilters['order']>
              compact
              value={filters.order}
              onChange={(order) => onChange({ ...filters, order })}
              options={[
                { value: 'newest', label: t('earn.launchpad.sortNewest') },
                { value: 'highest', label: t('referral.sortHighest') },
              ]}
            />
          </Labelled>
          {isChanged && (
            <TextLink
              role="button"
              title={t('referral.filterClear')}
              onPress={() => onChange(noFilters)}
              style={styles.clear}
            />
          )}
        </>
      )}
    </>
  )
}

const styles = StyleSheet.create({
  head: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: spacing.md,
  },
  title: { fontFamily: type.sansBold },
  clear: { alignSelf: 'flex-start' },
})
