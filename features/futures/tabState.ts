import { create } from 'zustand'
import type { PnlCardData } from './card/cardRules'
import type { FuturesPosition } from './rules/positions'

export type FuturesSheet = 'pair' | 'leverage' | 'assetMode' | 'marginMode' | 'funds'

interface FuturesTab {
  /** The contract that is looked at: "BTC/USDT", or "BTCUSD" on the Coin-M tab. */
  pair: string
  chartShown: boolean
  /** Grows with each wish to see the chart. */
  chartCalls: number
  /** The order form's sheet that is open. Position cards open that of the leverage. */
  sheet: FuturesSheet | undefined
  /** The figure that is being explained: a topic of `explain/`. */
  explainer: string | undefined
  /** Take-profit and stop-loss of this position are being edited: from its card, or by a tap on its line in the chart. */
  levelsOf: FuturesPosition | undefined
  /** This profit is being shared. */
  profitCard: PnlCardData | undefined
}

/** What form, chart and positions of the futures tab have in common. Read one field at a time. */
export const useFuturesTab = create<FuturesTab>(() => ({
  pair: 'BTC/USDT',
  chartShown: false,
  chartCalls: 0,
  sheet: undefined,
  explainer: undefined,
  levelsOf: undefined,
  profitCard: undefined,
}))

export const showInTab = (changes: Partial<FuturesTab>): void => useFuturesTab.setState(changes)

/** Somebody who asks for the chart is taken to it: it may be far from where they are. */
export const showChart = (): void =>
  useFuturesTab.setState(({ chartCalls }) => ({ chartShown: true, chartCalls: chartCalls + 1 }))
export const toggleChart = (): void =>
  useFuturesTab.getState().chartShown ? showInTab({ chartShown: false }) : showChart()
