// Stored settings and prices are asked for before the screens' code runs: every screen needs the first, and most the
// others. With `import`, the router would run before them.
require('./core/platform/direction')
require('expo')
void require('./core/shell/preparation').prepare()
void require('./market-data/spotPrices').askForPrices()
require('expo-router/entry')
