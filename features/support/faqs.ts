import { readBareList } from '#/core/answers/readAnswer'
import { BRAND } from '#/core/api/config'
import { fold } from '#/core/format/text'
import i18n, { type TFunction } from '#/core/texts/i18n'

/** Questions and answers stand in the text tables under account.help.faqs, by these ids. */
export const HELP_FAQ_CATEGORY_IDS = ['account', 'trading', 'deposits', 'security', 'fees'] as const
export type HelpCategory = (typeof HELP_FAQ_CATEGORY_IDS)[number]

export interface MobileFaq {
  category: HelpCategory
  question: string
  answer: string
}

interface QuickLink {
  id: string
  faqCategory: HelpCategory
  titleKey: string
  titleFallback: string
  descKey: string
  descFallback: string
}
const quickLink = (
  id: string,
  faqCategory: HelpCategory,
  titleFallback: string,
  descFallback: string,
): QuickLink => ({
  id,
  faqCategory,
  titleKey: `help.quickLink.${id}`,
  titleFallback,
  descKey: `help.quickLink.${id}Desc`,
  descFallback,
})

export const MOBILE_HELP_QUICK_LINKS: readonly QuickLink[] = [
  quickLink(
    'gettingStarted',
    'account',
    'Getting started',
    'Create an account, verify your identity, and make your first deposit.',
  ),
  quickLink('tradingBasics', 'trading', 'Trading basics', 'How spot, futures and margin orders work.'),
  quickLink(
    'securityTips',
    'security',
    'Security tips',
    'Protect your account with 2FA, passkeys and withdrawal allowlists.',
  ),
  quickLink('feeSchedule', 'fees', 'Fee schedule', 'Spot, futures and VIP tier fees.'),
]

/** A search looks through all categories; without one the chosen category shows. */
export function filterMobileFaqs(faqs: readonly MobileFaq[], search: string, category: string): MobileFaq[] {
  const wanted = fold(search)
  return faqs.filter((faq) =>
    wanted === '' ? faq.category === category : fold(`${faq.question}\n${faq.answer}`).includes(wanted),
  )
}

/** All questions of the help centre in the current language, category by category. */
export function readFaqs(t: TFunction): MobileFaq[] {
  // The English answers speak of the platform, the others call it by its name.
  const brand = i18n.language === 'en' ? t('brand.name', 'the platform') : BRAND
  const fill = (text: string) => text.replaceAll('{brand}', brand)
  return HELP_FAQ_CATEGORY_IDS.flatMap((category) => {
    const entries: unknown = t(`account.help.faqs.${category}`, { returnObjects: true })
    return readBareList(entries).flatMap(({ q, a }) =>
      typeof q === 'string' && typeof a === 'string' ? { category, question: fill(q), answer: fill(a) } : [],
    )
  })
}
