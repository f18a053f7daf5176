/*
 * Holds the fixed choices of the feedback screens and the functions that put them into words.
 * Labels go through the translator with an English text as fallback, so a missing translation
 * still reads well.
 */
import { entryOf } from '#/core/answers/readAnswer'
import type { TFunction } from '#/core/texts/i18n'

export type FeedbackSection = 'send' | 'mine'
export const DEFAULT_FEEDBACK_SECTION: FeedbackSection = 'send'

/**
 * The count is added to the list's label from 1 upwards; at 0 the label stands alone.
 */
export const feedbackSectionOptions = (
  t: TFunction,
  total: number,
): { value: FeedbackSection; label: string }[] => [
  { value: 'send', label: t('feedback.sendFeedback') },
  { value: 'mine', label: `${t('feedback.myFeedback')}${total > 0 ? ` (${total})` : ''}` },
]

const categories = {
  suggestion: 'Feature Suggestion',
  bug: 'Bug Report',
  ui: 'UI/UX Feedback',
  performance: 'Performance',
  trading: 'Trading',
  deposit: 'Deposit & Withdraw',
  account: 'Account',
  other: 'Other',
}
export type FeedbackCategory = keyof typeof categories
/**
 * Object.keys is typed as string[], hence the cast. The order is that of the object above.
 */
export const FEEDBACK_CATEGORIES = Object.keys(categories) as FeedbackCategory[]

/** Unknown categories show as the exchange sends them. */
export const categoryLabel = (category: string, t: TFunction): string =>
  t(`feedback.categories.${category}`, entryOf(categories, category) ?? category)

export const STARS = [1, 2, 3, 4, 5] as const
/**
 * The empty first entry lets a rating serve as index: 4 gives 'Good'. A rating of 0 means none is
 * chosen.
 */
const ratings = ['', 'Very poor', 'Poor', 'Average', 'Good', 'Excellent']
export const ratingLabel = (rating: number, t: TFunction): string =>
  rating === 0 ? '' : t(`feedback.ratings.${rating}`, ratings[rating] ?? '')
