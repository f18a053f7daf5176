import { I18nManager } from 'react-native'
import { create } from 'zustand'
import { capitalized } from '#/core/format/text'
import { restartApp } from '#/core/platform/restart'
import { secureStore } from '#/core/platform/secureStore'
import english from '#/translations/en.json'

/** Each table is loaded only when its language is chosen. English is always there. */
const tables = {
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
export type Locale = 'en' | keyof typeof tables
export const LOCALES: readonly Locale[] = ['en', ...(Object.keys(tables) as (keyof typeof tables)[])]
export const RTL_LOCALES: ReadonlySet<string> = new Set<Locale>(['ar', 'he'])

const STORED_LOCALE = 'norvanta.locale'
const isLocale = (code: unknown): code is Locale => LOCALES.includes(code as Locale)

/** The language chosen on this phone, English until one is. */
export function storedLocale(): Locale {
  const code = secureStore.readNow(STORED_LOCALE)
  return isLocale(code) ? code : 'en'
}

/**
 * What shows when no table has the key: the words written at the call, else the key's last part made readable.
 */
export function missingKeyText(key: string, defaultText?: string): string {
  if (defaultText && defaultText !== key) return defaultText
  return capitalized(key.slice(key.lastIndexOf('.') + 1).replace(/([a-z0-9])([A-Z])/g, '$1 $2'))
}

/** The dotted path of every text below a group of the English table. */
type PathsIn<Group> = {
  [Name in keyof Group & string]: Group[Name] extends string ? Name : `${Name}.${PathsIn<Group[Name]>}`
}[keyof Group & string]
type GroupAt<Table, Path> = Path extends `${infer Name}.${infer Rest}`
  ? GroupAt<Table[Name & keyof Table], Rest>
  : Table[Path & keyof Table]

/** The key of a text, such as "common.cancel". */
export type TextKey = PathsIn<typeof english>
/** What follows the name of a group in its keys: "cancel" is a `TextIn<'common'>`. */
export type TextIn<Group extends string> = PathsIn<GroupAt<typeof english, Group>>

type Values = Record<string, string | number | boolean | undefined>
/** A name in braces gives way to the value of that name; without one it stays, for callers who fill it later. */
export interface TFunction {
  /** A list of questions and answers is asked for as a whole. */
  (list: `account.help.faqs.${keyof typeof english.account.help.faqs}`, how: { returnObjects: true }): unknown
  /** The words show where no table has the key, such as one that ends in a code from the exchange. */
  (key: string, words: string, values?: Values): string
  /** Stands last: only the last form is named when a call doesn't compile. */
  (key: TextKey, values?: Values): string
}

const loaded = new Map<string, object>([['en', english]])

const find = (code: string, key: string): unknown =>
  key.split('.').reduce<unknown>((table, name) => (table as Values | undefined)?.[name], loaded.get(code))

/** Puts a value on one line: a second line in somebody's name would read as the exchange's own words. */
const inLine = (value: Values[string]): string =>
  String(value ?? '').replace(/\s+/g, (blanks) => (/[\n\r\u2028\u2029]/.test(blanks) ? ' ' : blanks))

const fill = (text: string, values: Values): string =>
  text.replace(/\{(\w+)\}/g, (braces, name: string) => (name in values ? inLine(values[name]) : braces))

/** A new `t` for each language, so that what was worked out with the old one is worked out again. */
function speak(language: Locale): { language: Locale; t: TFunction } {
  const t = (key: string, words?: string | Values, values?: Values): string => {
    if (typeof words === 'object') return t(key, words.defaultValue as string | undefined, words)
    const found = find(language, key) ?? find('en', key)
    if (values?.returnObjects) return found as string
    const text = typeof found === 'string' ? found : missingKeyText(key, words)
    return values ? fill(text, values) : text
  }
  return { language, t }
}

/** The texts of the current language. Components that use them render again when it changes. */
export const useTranslation = create(() => speak('en'))

/** The texts for code that is no component. */
const i18n = {
  get language(): Locale {
    return useTranslation.getState().language
  },
  get t(): TFunction {
    return useTranslation.getState().t
  },
}

let started = false
export function initI18n(lng: Locale = 'en'): typeof i18n {
  if (!started) useTranslation.setState(speak(lng))
  started = true
  return i18n
}

export async function ensureLocale(code: Locale): Promise<void> {
  if (code === 'en' || loaded.has(code)) return
  const load = tables[code]
  if (!load) throw new Error(`There are no texts for the language "${code}"`)
  loaded.set(code, (await load()).default)
  useTranslation.setState(speak(i18n.language))
}

export async function setLocale(code: Locale): Promise<void> {
  await ensureLocale(code)
  useTranslation.setState(speak(code))
  try {
    await secureStore.write(STORED_LOCALE, code)
  } catch {
    // The next start will speak the old language, so the old direction has to stay too.
    return
  }
  // Android turns a running app round by itself, but its texts and arrows are set only at the start.
  if (setDirection(code)) await restartApp('Reading direction changed')
}

/** The direction that was last set for the next start. */
let rightToLeft: boolean | undefined

/**
 * Sets the layout direction of this language, from the next start on, and tells whether that is a change.
 * Called at every start too, so that the layout never stays another than the texts'.
 */
export function setDirection(code: Locale): boolean {
  const needed = RTL_LOCALES.has(code)
  if (needed === (rightToLeft ?? I18nManager.isRTL)) return false
  rightToLeft = needed
  I18nManager.allowRTL(needed)
  I18nManager.forceRTL(needed)
  return true
}

export default i18n
