import { createStore, useStore, type StoreApi } from 'zustand'
import type { ForexInterval } from '#/features/forex/forexCandles'
import type { ForexPosition } from '#/features/forex/forexRecords'

export type TerminalTab = 'chart' | 'trade' | 'history'
export type TerminalSheet = 'instrument' | 'lots' | 'leverage' | 'pending' | 'transfer'
export type TerminalList = 'positions' | 'orders' | 'history'

/** Levels typed for one instrument, and dropped for the next: a gold price would never stop a loss in euros. */
interface TypedLevels {
  of: string
  stopLoss: string
  takeProfit: string
}
const untyped: TypedLevels = { of: '', stopLoss: '', takeProfit: '' }

interface TerminalState {
  tab: TerminalTab
  /** May not be listed; see `useInstrument` for what is shown. */
  chosenSymbol: string
  interval: ForexInterval
  lotText: string
  chosenLeverage: number
  /** One tap sends the order, without a question. */
  oneTap: boolean
  /** When the last link led here. */
  linkedAt: unknown
  slTpDrawerOpen: boolean
  /** Sent with every market order for their instrument. */
  levels: TypedLevels
  sheet: TerminalSheet | undefined
  /** The position whose levels are being edited. */
  modifyTarget: ForexPosition | undefined
  tradeSubTab: TerminalList
}

/**
 * Each terminal screen has a store of its own. A link to an instrument or a tab opens a new screen, which must not begin
 * with what was chosen and typed on the last one.
 */
export type Terminal = StoreApi<TerminalState>

const tabs: readonly unknown[] = ['chart', 'trade', 'history'] satisfies TerminalTab[]

/** `tab` and `symbol` come from the address. */
export const openTerminal = ({ tab, symbol }: { tab?: unknown; symbol?: unknown }): Terminal =>
  createStore<TerminalState>(() => ({
    tab: tabs.includes(tab) ? (tab as TerminalTab) : 'chart',
    chosenSymbol: typeof symbol === 'string' && symbol !== '' ? symbol.toUpperCase() : 'GOLD',
    interval: '1m',
    lotText: '1.00',
    chosenLeverage: 100,
    oneTap: true,
    linkedAt: undefined,
    slTpDrawerOpen: false,
    levels: untyped,
    sheet: undefined,
    modifyTarget: undefined,
    tradeSubTab: 'positions',
  }))

export const useTerminal = <Value>(terminal: Terminal, read: (state: TerminalState) => Value): Value =>
  useStore(terminal, read)

/** The typed levels; empty if they are for another instrument: gold stands in while the chosen one isn't listed. */
export const levelsFor = (symbol: string, { levels }: TerminalState): TypedLevels =>
  levels.of === symbol ? levels : untyped

export const chooseInstrument = (terminal: Terminal, symbol: string): void =>
  terminal.setState((state) => ({ chosenSymbol: symbol, levels: levelsFor(symbol, state) }))

/**
 * A link brings people here when its sender wants it, perhaps below a finger that is about to tap: orders then need a
 * question, until the user wants none.
 */
export const meetLink = (terminal: Terminal, linkedAt: unknown): void => {
  if (linkedAt === undefined || linkedAt === terminal.getState().linkedAt) return
  terminal.setState({ linkedAt, oneTap: false })
}

export const closeSheet = (terminal: Terminal) => (): void => terminal.setState({ sheet: undefined })
