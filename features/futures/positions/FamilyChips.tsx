import { Chips } from '#/core/inputs/Chips'
import { useTranslation } from '#/core/texts/i18n'
import type { FamilyFilter } from './listRules'

export interface FamilyChoice {
  family: FamilyFilter
  onFamily: (family: FamilyFilter) => void
}

/** One choice of USDT-M or Coin-M for all lists. It stays in sight while it hides rows, so that it can be undone. */
export function FamilyChips({ family, onFamily }: FamilyChoice) {
  const { t } = useTranslation()
  return (
    <Chips
      options={[
        { value: 'all', label: t('trading.futuresReport.familyAll') },
        { value: 'usdtm', label: t('trading.futuresReport.familyLinear') },
        { value: 'coinm', label: t('trading.futuresReport.familyInverse') },
      ]}
      value={family}
      onChange={onFamily}
    />
  )
}
