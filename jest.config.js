const { transform } = require('jest-expo/android/jest-preset')

// Jest refuses `import()`, with which the app loads languages and the chart library: this plugin makes it a `require`.
const scripts = '\\.[jt]sx?$'
const [transformer, options] = transform[scripts]
const plugins = ['@babel/plugin-transform-dynamic-import']

module.exports = {
  preset: 'jest-expo/android',
  transform: { [scripts]: [transformer, { ...options, plugins }] },
  testEnvironment: './jest.environment.js',
  setupFiles: ['./jest.setup.js'],
  setupFilesAfterEnv: ['./jest.texts.js'],
  // A limit for what hangs, not for a slow machine.
  testTimeout: 300_000,
  testMatch: ['**/*.test.{ts,tsx}'],
  testPathIgnorePatterns: ['/node_modules/', '/e2e/', '/dist/'],
  modulePathIgnorePatterns: ['<rootDir>/dist', '<rootDir>/.cache', '<rootDir>/android'],
  transformIgnorePatterns: [
    '/node_modules/(?!(.pnpm|react-native|@react-native|expo|@expo|@expo-google-fonts|react-navigation|@react-navigation|@sentry|standard-navigation))',
    '/node_modules/react-native-reanimated/plugin/',
  ],
}
