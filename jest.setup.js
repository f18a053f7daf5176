process.env.EXPO_PUBLIC_API_BASE = 'https://exchange.test'
process.env.EXPO_PUBLIC_WS_URL = 'wss://exchange.test'
process.env.EXPO_PUBLIC_KLINES_API_BASE = 'https://candles.test'
process.env.EXPO_PUBLIC_KYC_REDIRECT_DOMAINS = 'identity.test'
process.env.EXPO_PUBLIC_APP_KEY = 'test'

// Android's date picker is a native window, which tests don't have.
jest.mock('@react-native-community/datetimepicker', () => ({
  DateTimePickerAndroid: { open: jest.fn(), dismiss: jest.fn() },
}))

// By hand a missing text is told soon; scripts/check.ts keeps the whole machine busy, and waits longer. Only the settings
// are loaded: tests of plain rules need no renderer.
const asyncUtilTimeout = Number(process.env.TEST_PATIENCE_MS ?? 5000)
require('@testing-library/react-native/dist/config').configure({ asyncUtilTimeout })
// The phone speaks English, whatever the machine does.
const { DateTimeFormat } = Intl
Intl.DateTimeFormat = function (language = 'en-US', style) {
  return new DateTimeFormat(language, style)
}
// Screens find their texts as in the started app.
require('#/core/texts/i18n').initI18n()

// React Native's stand-in is a mock, which would keep what one test has told it for all others.
performance.now = Date.now
let clocks
beforeEach(() => {
  // Tests run in real time, as the app does: what renders outside `act` is no mistake, and React need not warn of it.
  globalThis.IS_REACT_ACT_ENVIRONMENT = false
  clocks = [Date.now, performance.now]
})
// Every test gives back the clocks that it has changed, also when it fails.
afterEach(() => {
  jest.useRealTimers()
  ;[Date.now, performance.now] = clocks
})
