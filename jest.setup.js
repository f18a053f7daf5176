process.env.EXPO_PUBLIC_API_BASE = 'https://exchange.test'
process.env.EXPO_PUBLIC_WS_URL = 'wss://exchange.test'
process.env.EXPO_PUBLIC_KLINES_API_BASE = 'https://candles.test'
process.env.EXPO_PUBLIC_KYC_REDIRECT_DOMAINS = 'identity.test'
process.env.EXPO_PUBLIC_APP_KEY = 'test'

// Android's date picker is a native window, which tests don't have.
jest.mock('@react-native-community/datetimepicker', () => ({
  DateTimePickerAndroid: { open: jest.fn(), dismiss: jest.fn() },
}))

// A limit for what hangs, not for a slow machine. Only the settings are loaded: tests of plain rules need no renderer.
require('@testing-library/react-native/dist/config').configure({ asyncUtilTimeout: 30_000 })
