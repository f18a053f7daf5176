import { useTranslation } from '#/core/texts/i18n'
import type { NumTone } from '#/core/ui/text'
import type { Badge, FiatOrder } from './fiatRules'

/** How far an order has got, in words; a state that nobody foresaw keeps its own. */
export function useBadge(
  badgeFor: (status: string) => Badge | undefined,
  texts: 'wallet.fiatDeposit' | 'wallet.fiatWithdraw',
): (order: FiatOrder) => { text: string; tone: NumTone } {
  const { t } = useTranslation()
  return ({ status }) => {
    const badge = badgeFor(status)
    return badge
      ? { text: t(`${texts}.statusBadge.${badge.key}`), tone: badge.tone }
      : { text: status || '--', tone: 'plain' }
  }
}
