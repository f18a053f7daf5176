test('the first drawing speaks the language chosen before', async () => {
  jest.resetModules()
  const { secureStore } =
    require('#/core/platform/secureStore') as typeof import('#/core/platform/secureStore')
  await secureStore.write('norvanta.locale', 'ar')
  require('./RootLayout')
  const { default: i18n } = require('#/core/texts/i18n') as typeof import('#/core/texts/i18n')
  expect(i18n.language).toBe('ar')
})
