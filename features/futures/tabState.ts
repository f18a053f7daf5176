import { create } from 'zustand'
import type { PnlCardData } from './card/cardRules'
import type { TopicId } from './explain/topics'
import type { FuturesPosition } from './rules/positions'

export type FuturesSheet = 'pair' | 'leverage' | 'assetMode' | 'marginMode' | 'funds'

interface FuturesTab {
  /** The contract that is looked at: "BTC/USDT", or "BTCUSD" on the Coin-M tab. */
  pair: string
  chartShown: boolean
  /** Grows each time the user asks for the chart: the page then scrolls to it. */
  chartCalls: number
  /** Which sheet of `FuturesSheets` is open. */
  sheet: FuturesSheet | undefined
  /** The figure that is being explained. */
  explainer: TopicId | undefined
  /** The position whose take-profit and stop-loss are being edited, opened from its card or its line in the chart. */
  levelsOf: FuturesPosition | undefined
  /** The profit that is being shared as a picture. */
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

/** Shows the chart, and scrolls to it. */
export const showChart = (): void =>
  useFuturesTab.setState(({ chartCalls }) => ({ chartShown: true, chartCalls: chartCalls + 1 }))
export const toggleChart = (): void =>
  useFuturesTab.getState().chartShown ? showInTab({ chartShown: false }) : showChart()
