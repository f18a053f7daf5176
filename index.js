// Stored settings and prices travel while the app is put together: every screen needs the first, and most the others.
// `import` would put the router before them.
require('./core/platform/direction')
require('expo')
void require('./core/shell/preparation').prepare()
void require('./market-data/spotPrices').askForPrices()
require('expo-router/entry')
