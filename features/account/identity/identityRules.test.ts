/*
 * Checks the rules for identity levels, provider pages, amounts and countries by calling plain
 * functions with literal input; no screen is drawn and nothing is fetched. Cases are mostly
 * gathered in arrays and compared whole, so their order matters. The country checks also read the
 * name table itself, where each language must hold as many names as there are codes.
 */
import { COUNTRY_CODES, countryFlag, countryName, countryOptions, matchesCountry } from './countries'
import table from './countryNames.json'
import {
  auditStatusOf,
  isAllowedVerificationUrl,
  isRedirect,
  levelStatus,
  shortDollars,
} from './identityRules'

test('nobody is sent with a passport to any other page than the provider’s', () => {
  // A subdomain, a port and capital letters in the host do not matter; only the scheme and the
  // domain decide.
  const allowed = ['https://identity.test/x?y=1', 'https://eu.check.IDENTITY.test:8443/']
  // Each entry contains the domain without being an https page on it: as the tail of a longer
  // name, before an `@`, after a backslash, a tab, an encoded slash or a `#`, or under another
  // scheme.
  const refused = [
    'http://identity.test/',
    'https://notidentity.test/',
    'https://identity.test@evil.example/',
    'https://evil.example\\@identity.test/',
    'https:\\\\evil.example\\.identity.test',
    'https://identity.test\t.evil.example/',
    'https://evil.example%2f.identity.test/',
    'https://evil.example#.identity.test',
    'javascript://identity.test/%0aalert(1)',
    'identity.test',
    '',
  ]
  // Filtering both lists at once shows that no good address is dropped and no bad one gets
  // through.
  expect([...allowed, ...refused].filter(isAllowedVerificationUrl)).toEqual(allowed)
})

test('a provider’s page opens only when the exchange says so', () => {
  const configs = [
    { enabled: true, mode: 'redirect' },
    { enabled: false, mode: 'redirect' },
    { enabled: true, mode: 'sdk' },
    { enabled: true, sdkMode: true },
    undefined,
  ]
  expect(configs.map(isRedirect)).toEqual([true, false, false, false, false])
})

test('the state of the identity check comes from the application, else from the user record', () => {
  const detail = { auditStatus: 3 } as never
  expect(auditStatusOf(detail, { realNameStatus: 2 })).toBe(3)
  // From the user record only the numbers 2 and 1 count. A 3, the text '2' and null all become 0,
  // the open state.
  expect([2, 1, 3, '2', null].map((realNameStatus) => auditStatusOf(undefined, { realNameStatus }))).toEqual([
    2, 1, 0, 0, 0,
  ])
  expect([
    levelStatus(1, 0, 0),
    levelStatus(2, 1, 2),
    levelStatus(3, 2, 3),
    levelStatus(4, 2, undefined),
  ]).toEqual(['completed', 'reviewing', 'rejected', 'pending'])
})

test('large limits are written in thousands or millions', () => {
  expect([500, 50_000, 999_999, 1_500_000].map(shortDollars)).toEqual(['$500', '$50K', '$1000K', '$2M'])
})

test('countries have a name in every language of the app', () => {
  // `codes` sits in the same table but is no language, so it is taken out before counting. Empty
  // names are dropped, so a gap lowers the count of its language.
  const { codes: _codes, ...languages } = table
  const counts = Object.values(languages).map((names) => names.split('|').filter(Boolean).length)
  expect(new Set(counts)).toEqual(new Set([COUNTRY_CODES.length]))
  expect(COUNTRY_CODES).toHaveLength(211)
  expect([countryName('de', 'ja'), countryName('HK'), countryName('xx'), countryName('')]).toEqual([
    'ドイツ',
    'Hong Kong',
    'xx',
    '',
  ])
  expect([countryFlag('us'), countryFlag('USA'), countryFlag('')]).toEqual(['🇺🇸', '', ''])
  // By character code "Ö" comes after "P", so this order holds only if names are sorted by the
  // rules of the language.
  const german = countryOptions('de').map(({ name }) => name)
  expect(german.indexOf('Österreich')).toBeLessThan(german.indexOf('Pakistan'))
})

test.each([
  ['en', 'turk', ['TR', 'TM']],
  ['en', 'cote', ['CI']],
  ['en', ' SAO tome', ['ST']],
  ['en', 'gb', ['GB']],
  ['de', 'germany', ['DE']],
])('in %s, "%s" finds %j', (language, typed, codes) => {
  const found = countryOptions(language).filter((country) => matchesCountry(country, typed))
  expect(found.map(({ code }) => code)).toEqual(codes)
})
