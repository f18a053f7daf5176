/*
 * Joins the terminal's chosen symbol and leverage with the list of markets into the instrument in
 * effect.
 */
import { useClock } from '#/core/ui/useClock'
import { useForexMarkets } from '#/features/forex/forexQueries'
import { isForexMarketOpen } from '#/features/forex/forexRules'
import { instrumentOf, type Instrument } from './terminalRules'
import { useTerminal, type Terminal } from './terminalState'

/** What the whole terminal shows and trades, with its price of this moment. */
export function useInstrument(terminal: Terminal): Instrument {
  // With an empty list the chosen symbol is kept, with 5 digits, leverage up to 500 and no bid or
  // ask.
  const markets = useForexMarkets() ?? []
  const chosen = useTerminal(terminal, (state) => state.chosenSymbol)
  const leverage = useTerminal(terminal, (state) => state.chosenLeverage)
  return instrumentOf(markets, chosen, leverage)
}

export const useMarketOpen = (): boolean => useClock((now) => isForexMarketOpen(new Date(now)))
