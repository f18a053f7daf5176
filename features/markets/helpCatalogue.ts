/** Questions and answers stand in the text tables under account.help.faqs, by these ids. */
export const HELP_FAQ_CATEGORY_IDS = ['account', 'trading', 'deposits', 'security', 'fees'] as const
/**
 * Derived from the ids above, so an id added there widens this union without a second edit.
 */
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
/**
 * Builds both text keys from the id: 'feeSchedule' gives help.quickLink.feeSchedule and
 * help.quickLink.feeScheduleDesc. Renaming an id therefore means renaming its two texts as well.
 */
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

/**
 * Lowercases only the text, so wanted must already be in lower case; both filters below see to
 * that.
 */
const contains = (text: string, wanted: string) => text.toLowerCase().includes(wanted)

/** A search looks through all categories; without one the chosen category shows. */
export function filterMobileFaqs(faqs: readonly MobileFaq[], search: string, category: string): MobileFaq[] {
  // Blanks alone count as no search: '  ' trims to '' and the category decides. A category that
  // matches no entry then gives an empty list.
  const wanted = search.trim().toLowerCase()
  return faqs.filter((faq) =>
    wanted === ''
      ? faq.category === category
      : contains(faq.question, wanted) || contains(faq.answer, wanted),
  )
}

export interface SearchDestination {
  key: string
  label: string
  route: string
  /** English words, whatever the app's language. */
  keywords: string
}

export function filterSearchDestinations(
  destinations: readonly SearchDestination[],
  query: string,
): SearchDestination[] {
  // Unlike the FAQ filter, a blank query keeps every destination here, because any string includes
  // ''.
  const wanted = query.trim().toLowerCase()
  return destinations.filter(({ label, keywords }) => contains(label, wanted) || contains(keywords, wanted))
}
