/*
 * Puts the mining plan on a titled page: the shared product list narrowed by `isMining`, with its
 * filters remembered under `mining`.
 */
import { useTranslation } from '#/core/texts/i18n'
import { EarnPage } from '#/features/earn/EarnPage'
import { isMining } from '#/features/earn/earnRecords'
import { EarnProductList } from './EarnProductList'

export function EarnMiningScreen() {
  const { t } = useTranslation()
  return (
    <EarnPage title={t('earn.page.planMining')}>
      <EarnProductList filter={isMining} persistKey="mining" emptyText={t('earn.noMiningProducts')} />
    </EarnPage>
  )
}
