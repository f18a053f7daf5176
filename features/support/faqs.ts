import type { TFunction } from 'i18next'
import { asRecord } from '#/core/format/lenient'
import { HELP_FAQ_CATEGORY_IDS, type MobileFaq } from '#/features/markets/helpCatalogue'

/** All questions of the help centre in the current language, category by category. */
export function readFaqs(t: TFunction): MobileFaq[] {
  const brand = t('brand.name', 'the platform')
  const fill = (text: string) => text.replaceAll('{brand}', brand)
  return HELP_FAQ_CATEGORY_IDS.flatMap((category) => {
    const entries: unknown = t(`account.help.faqs.${category}`, { returnObjects: true })
    return (Array.isArray(entries) ? entries : []).flatMap((entry) => {
      const { q, a } = asRecord(entry)
      return typeof q === 'string' && typeof a === 'string'
        ? { category, question: fill(q), answer: fill(a) }
        : []
    })
  })
}
