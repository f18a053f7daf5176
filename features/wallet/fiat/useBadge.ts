import { useTranslation } from '#/core/texts/i18n'
import type { NumTone } from '#/core/ui/text'
import type { Badge, FiatOrder } from './fiatRules'

/** The text and colour for an order's status. An unknown status shows as the exchange sends it. */
export function useBadge(
  badgeFor: (status: string) => Badge | undefined,
): (order: FiatOrder) => { text: string; tone: NumTone } {
  const { t } = useTranslation()
  return ({ status }) => {
    const badge = badgeFor(status)
    return badge ? { text: t(badge.key), tone: badge.tone } : { text: status || '--', tone: 'plain' }
  }
}
