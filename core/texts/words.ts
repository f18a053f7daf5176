import i18n, { type TFunction } from './i18n'

/** "A, B, C", with the comma of the language. */
export const listText = (items: readonly string[], t: TFunction): string =>
  items.length === 0 ? '' : items.reduce((list, next) => t('common.list', { list, next }))

/** `toLocaleLowerCase` takes milliseconds on a phone. Of the app's languages, only Turkish has its own case rules. */
export const inSmallLetters = (words: string): string =>
  (i18n.language === 'tr' ? words.replaceAll('I', 'ı').replaceAll('İ', 'i') : words).toLowerCase()

/** As `inSmallLetters`. `toUpperCase` knows only the rules that all other languages share. */
export const inCapitals = (words: string): string =>
  (i18n.language === 'tr' ? words.replaceAll('i', 'İ') : words).toUpperCase()

/** Languages that write labels small in the middle of a sentence. German doesn't, others know no capitals. */
const smallInSentence = new Set<string>(['it', 'tr', 'ru', 'es', 'pt', 'vi'])

/** A label in the middle of a sentence. */
export function inSentence(label: string): string {
  const { language } = i18n
  if (language === 'en') return label.toLowerCase()
  const isAbbreviation = /^.[\p{Lu}\d]/u.test(label)
  if (!smallInSentence.has(language) || isAbbreviation) return label
  return inSmallLetters(label.charAt(0)) + label.slice(1)
}

/** What is done, and to what: "Cancel BTC/USDT", "Send 5 USDT". Some languages need a colon, for their verb comes last. */
export const ofSubject = (deed: string, subject: string, t: TFunction): string =>
  t('common.ofSubject', { deed, subject })
