// Loads the layout's module with a stored language and a given direction of the phone, without
// rendering anything. Language and direction must be settled by the loading alone, and `forceRTL`
// is called only where the two disagree.
test.each([
  ['ar', false, [[true]]],
  // A phone set to Hebrew, say.
  ['en', true, [[false]]],
  ['he', true, []],
] as const)(
  'the first render is in the stored language, %s; with isRTL %s, the calls of forceRTL are %j',
  async (language, isRTL, told) => {
    jest.resetModules()
    const { I18nManager } = require('react-native') as typeof import('react-native')
    jest.replaceProperty(I18nManager, 'isRTL', isRTL)
    const forced = jest.spyOn(I18nManager, 'forceRTL')
    const { secureStore } =
      require('#/core/platform/secureStore') as typeof import('#/core/platform/secureStore')
    await secureStore.write('norvanta.locale', language)
    // The module's start-up code runs here, so the direction, the spy and the stored language have
    // to be in place before.
    require('./RootLayout')
    const { default: i18n } = require('#/core/texts/i18n') as typeof import('#/core/texts/i18n')
    expect(i18n.language).toBe(language)
    expect(forced.mock.calls).toEqual(told)
  },
)
