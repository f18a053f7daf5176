import type { ComponentProps } from 'react'
import { LongField } from '#/core/inputs/fields'
import type { Input } from '#/core/inputs/Input'
import { useTranslation } from '#/core/texts/i18n'

/** How a lead trader trades, in a few sentences of their own. */
export function IntroductionField(field: ComponentProps<typeof Input>) {
  const { t } = useTranslation()
  return <LongField label={t('social.copyTrading.profile.introduction')} maxLength={500} {...field} />
}
