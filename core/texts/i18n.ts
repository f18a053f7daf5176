import i18n from 'i18next'
import { initReactI18next } from 'react-i18next'
import { I18nManager } from 'react-native'
import { secureStore } from '#/core/platform/secureStore'
import { addOtherEnglish, english } from './english'

export const LOCALES = [
  'en',
  'zh',
  'it',
  'tr',
  'ja',
  'ru',
  'de',
  'es',
  'pt',
  'vi',
  'hi',
  'ko',
  'th',
  'ar',
  'he',
] as const
export type Locale = (typeof LOCALES)[number]
export const RTL_LOCALES: ReadonlySet<string> = new Set<Locale>(['ar', 'he'])

type Table = { default: object }
/** Read only when its language is chosen. */
const tables: Record<Exclude<Locale, 'en'>, () => Promise<Table>> = {
  zh: () => import('#/translations/zh.json'),
  it: () => import('#/translations/it.json'),
  tr: () => import('#/translations/tr.json'),
  ja: () => import('#/translations/ja.json'),
  ru: () => import('#/translations/ru.json'),
  de: () => import('#/translations/de.json'),
  es: () => import('#/translations/es.json'),
  pt: () => import('#/translations/pt.json'),
  vi: () => import('#/translations/vi.json'),
  hi: () => import('#/translations/hi.json'),
  ko: () => import('#/translations/ko.json'),
  th: () => import('#/translations/th.json'),
  ar: () => import('#/translations/ar.json'),
  he: () => import('#/translations/he.json'),
}

const STORED_LOCALE = 'norvanta.locale'
const isLocale = (code: unknown): code is Locale => LOCALES.includes(code as Locale)

/** The language chosen on this phone, English until one is. */
export function storedLocale(): Locale {
  try {
    const code = secureStore.readNow(STORED_LOCALE)
    return isLocale(code) ? code : 'en'
  } catch {
    return 'en'
  }
}

/**
 * What shows when no table has the key: the words written at the call, else the key's last part made readable.
 */
export function missingKeyText(key: string, defaultText?: string): string {
  if (defaultText && defaultText !== key) return defaultText
  const words = key.slice(key.lastIndexOf('.') + 1).replace(/([a-z0-9])([A-Z])/g, '$1 $2')
  return words.charAt(0).toUpperCase() + words.slice(1)
}

export function initI18n(lng: Locale = 'en'): typeof i18n {
  if (i18n.isInitialized) return i18n
  void i18n.use(initReactI18next).init({
    lng,
    fallbackLng: 'en',
    resources: { en: { translation: english } },
    // With its texts at hand it is ready when this call returns: no screen waits, none is suspended.
    initAsync: false,
    nsSeparator: false,
    // A placeholder without a value stays as it is: some callers fill it themselves, later.
    interpolation: {
      prefix: '{',
      suffix: '}',
      escapeValue: false,
    },
    parseMissingKeyHandler: missingKeyText,
    // A table that arrives after the first drawing redraws the texts.
    react: { useSuspense: false, bindI18nStore: 'added' },
  })
  i18n.getFixedT = quick(i18n.getFixedT.bind(i18n))
  return i18n
}

/** What the first drawing needs: the chosen language, and English for what that one lacks. */
export async function loadTexts(lng: Locale): Promise<void> {
  const add = (table: object) => i18n.addResourceBundle('en', 'translation', table)
  await Promise.all([addOtherEnglish(add), ensureLocale(lng)])
}

type Translate = (key: string, ...rest: unknown[]) => unknown

/**
 * i18next takes a phone 0.1 ms and more for each text, and a screen has a hundred. Most are looked up without values
 * to fill in: those are worked out once for each language, and all screens share what was found.
 */
function quick(getFixedT: typeof i18n.getFixedT): typeof i18n.getFixedT {
  const byLanguage = new Map<string, Translate>()
  i18n.store.on('added', () => byLanguage.clear())
  const getQuickT = (lng: string) => {
    const shared = byLanguage.get(lng)
    if (shared) return shared
    const translate = getFixedT(lng) as unknown as Translate
    const found = new Map<string, unknown>()
    const t: Translate = (key, ...rest) => {
      if (typeof rest.at(-1) === 'object') return translate(key, ...rest)
      const known = found.get(key)
      if (known !== undefined) return known
      const text = translate(key, ...rest)
      if (i18n.exists(key)) found.set(key, text)
      return text
    }
    byLanguage.set(lng, t)
    return t
  }
  return getQuickT as unknown as typeof i18n.getFixedT
}

export async function ensureLocale(code: Locale): Promise<void> {
  if (code === 'en' || i18n.hasResourceBundle(code, 'translation')) return
  const load = tables[code]
  if (!load) throw new Error(`There are no texts for the language "${code}"`)
  const { default: table } = await load()
  i18n.addResourceBundle(code, 'translation', table)
}

/** The direction that the next start will have. */
let rightToLeft: boolean | undefined

export async function setLocale(code: Locale): Promise<void> {
  await ensureLocale(code)
  await i18n.changeLanguage(code)
  try {
    await secureStore.write(STORED_LOCALE, code)
  } catch {
    // The next start will speak the old language, so the old direction has to stay too.
    return
  }
  const needed = RTL_LOCALES.has(code)
  if (needed === (rightToLeft ?? I18nManager.isRTL)) return
  rightToLeft = needed
  I18nManager.allowRTL(needed)
  I18nManager.forceRTL(needed)
}

export default i18n
