import i18n, { type TFunction } from './i18n'

/** "A, B, C", with the comma of the language. */
export const listText = (items: readonly string[], t: TFunction): string =>
  items.length === 0 ? '' : items.reduce((list, next) => t('common.list', { list, next }))

/** A label in the middle of a sentence. English writes it small there, other languages as always. */
export const inSentence = (label: string): string => (i18n.language === 'en' ? label.toLowerCase() : label)
