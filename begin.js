// Brings the loader of code and texts that come later; without it they never do.
import 'expo'
import { prepare } from './core/shell/preparation'
import { askForPrices } from './market-data/spotPrices'

// Both travel while the app is put together: every screen needs the settings, and most show prices.
void prepare()
void askForPrices()
