const { createHash } = require('node:crypto')
const { readFileSync } = require('node:fs')
const { getDefaultConfig } = require('expo/metro-config')

const config = getDefaultConfig(__dirname)
// Parts of app.config.ts, such as the build number, are written into a browser's code. The bundler's cache doesn't
// notice when they change.
config.cacheVersion = createHash('sha1')
  .update(readFileSync(`${__dirname}/app.config.ts`))
  .digest('hex')

module.exports = config
