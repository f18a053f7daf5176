const { transform, transformIgnorePatterns } = require('jest-expo/android/jest-preset')

// Jest refuses `import()`, with which the app loads languages and the chart library: this plugin makes it a `require`.
const scripts = '\\.[jt]sx?$'
const [transformer, options] = transform[scripts]
const plugins = ['@babel/plugin-transform-dynamic-import']

// One time zone for all tests, whatever the machine's is. In another than UTC, a local time taken for UTC shows.
process.env.TZ = 'Asia/Kolkata'

module.exports = {
  preset: 'jest-expo/android',
  transform: { [scripts]: [transformer, { ...options, plugins }] },
  testEnvironment: './jest.environment.js',
  setupFilesAfterEnv: ['./jest.setup.js'],
  // A limit for what hangs, not for a slow machine.
  testTimeout: 300_000,
  // A worker needs two seconds to give back its memory. By default, Jest takes it for one that hangs after half a second.
  workerGracefulExitTimeout: 30_000,
  testMatch: ['**/*.test.{ts,tsx}'],
  testPathIgnorePatterns: ['/node_modules/', '/e2e/', '/dist/'],
  modulePathIgnorePatterns: ['<rootDir>/dist', '<rootDir>/.cache', '<rootDir>/android'],
  // The preset names only one package of the error reporter. The others, too, are written in what Node can't `require`.
  transformIgnorePatterns: transformIgnorePatterns.map((packages) =>
    packages.replace('@sentry/react-native', '@sentry'),
  ),
}
