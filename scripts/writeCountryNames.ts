import { readdir, readFile, writeFile } from 'node:fs/promises'

/**
 * Writes the names of all countries in the app's languages: Hermes, the phone's engine, has no `Intl.DisplayNames`.
 * Run it after a change of the codes, or for a new language:
 *
 *   npm exec -c 'node scripts/writeCountryNames.ts'
 */

const file = new URL('../features/account/identity/countryNames.json', import.meta.url)
const { codes } = JSON.parse(await readFile(file, 'utf8')) as { codes: string }
const tables = await readdir(new URL('../translations/', import.meta.url))
const locales = tables.filter((name) => name.endsWith('.json')).map((name) => name.replace('.json', ''))

/** The long names of Hong Kong and Macao tell their political status, too. */
const SHORT = ['HK', 'MO']

function namesIn(locale: string): string {
  const full = new Intl.DisplayNames(locale, { type: 'region' })
  const short = new Intl.DisplayNames(locale, { type: 'region', style: 'short' })
  return codes
    .split(' ')
    .map((code) => (SHORT.includes(code) ? short : full).of(code))
    .join('|')
}

const names = Object.fromEntries(locales.sort().map((locale) => [locale, namesIn(locale)]))
await writeFile(file, `${JSON.stringify({ codes, ...names }, undefined, 2)}\n`)
