const { createHash } = require('node:crypto')
const { readFileSync } = require('node:fs')
const {
  withSentryExcludeServerOnlyResolver,
  withSentryFeedbackResolver,
  withSentryResolver,
} = require('@sentry/react-native/metro')
const { getDefaultConfig } = require('expo/metro-config')

const config = getDefaultConfig(__dirname)
// Parts of app.config.ts, such as the build number, are written into a browser's code. The bundler's cache doesn't
// notice when they change.
config.cacheVersion = createHash('sha1')
  .update(readFileSync(`${__dirname}/app.config.ts`))
  .digest('hex')

// Each worker takes up to a gigabyte, and more than three save no time.
config.maxWorkers = 3

// A module runs when something in it is first used, instead of all of them when the app opens: but for what `preparation`
// imports.
const blockList = { [require.resolve('./core/shell/preparation.ts')]: true }
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: true, inlineRequires: { blockList } },
})

// The crash reporter can also record screens, ask for feedback and watch servers. This app has no use for that.
module.exports = withSentryResolver(
  withSentryFeedbackResolver(withSentryExcludeServerOnlyResolver(config), false),
  false,
)
