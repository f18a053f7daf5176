import { useTranslation } from '#/core/texts/i18n'
import type { NumTone } from '#/core/ui/text'
import type { FiatOrder } from '#/features/wallet/fiat/fiatRules'
import { buyBadge } from './buyRules'

/** How far an order has got, in words; a state that nobody foresaw keeps its own. */
export function useBadge(): (order: FiatOrder) => { text: string; tone: NumTone } {
  const { t } = useTranslation()
  return ({ status }) => {
    const badge = buyBadge(status)
    return badge
      ? { text: t(`wallet.fiatDeposit.statusBadge.${badge.key}`), tone: badge.tone }
      : { text: status || '--', tone: 'plain' }
  }
}
