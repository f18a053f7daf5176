import { Chips } from '#/core/inputs/Chips'
import { useTranslation } from '#/core/texts/i18n'
import type { FamilyFilter } from './listRules'

export interface FamilyChoice {
  family: FamilyFilter
  onFamily: (family: FamilyFilter) => void
}

/** One choice for all three lists. While it leaves something out it stays in sight, or nobody could take it back. */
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
