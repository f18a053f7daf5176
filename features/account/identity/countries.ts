import { fold } from '#/core/format/text'
import table from './countryNames.json'

/** ISO 3166-1. */
export const COUNTRY_CODES = table.codes.split(' ')

type Names = Record<string, string | undefined>
const languages: Record<string, string | undefined> = table

/** Undefined for a language that the table lacks. */
const displayNames = (locale: string): Names | undefined => {
  const names = languages[locale]?.split('|')
  return names && Object.fromEntries(COUNTRY_CODES.map((code, index) => [code, names[index]]))
}
export const COUNTRY_NAMES_EN: Names = displayNames('en')!

const resolveName = (names: Names | undefined, code: string): string =>
  names?.[code.toUpperCase()] ?? COUNTRY_NAMES_EN[code.toUpperCase()] ?? code

export const countryName = (code: string, locale = 'en'): string => resolveName(displayNames(locale), code)

export function countryFlag(code: string): string {
  if (!/^[a-z]{2}$/i.test(code)) return ''
  return String.fromCodePoint(
    ...code
      .toUpperCase()
      .split('')
      .map((letter) => letter.charCodeAt(0) + FLAG_A - A),
  )
}
const [A, FLAG_A] = [0x41, 0x1f1e6]

export interface CountryOption {
  code: string
  name: string
  flag: string
}

/** All countries, sorted by their names in the given language. */
export function countryOptions(locale = 'en'): CountryOption[] {
  const names = displayNames(locale)
  return COUNTRY_CODES.map((code) => ({
    code,
    name: resolveName(names, code),
    flag: countryFlag(code),
  })).sort(byName(locale))
}

function byName(locale: string): (one: CountryOption, other: CountryOption) => number {
  try {
    // One collator for the whole list: phones are slow to make one.
    const { compare } = new Intl.Collator(locale)
    return (one, other) => compare(one.name, other.name)
  } catch {
    return (one, other) => (one.name < other.name ? -1 : Number(one.name > other.name))
  }
}

/** Finds a country by its code, its name or its English name; capitals and accents don't matter. */
export function matchesCountry({ code, name }: CountryOption, typed: string): boolean {
  const wanted = fold(typed)
  return (
    code.toLowerCase() === wanted ||
    [name, COUNTRY_NAMES_EN[code] ?? ''].some((words) => fold(words).includes(wanted))
  )
}
