import { create } from 'zustand'

interface SelectedPair {
  /** Base and quote coin, such as BTC/USDT. */
  symbol: string
  setSymbol: (symbol: string) => void
}

/** The pair of the Trade tab. A market's page sets it before it opens the tab. */
export const useSelectedPair = create<SelectedPair>((set) => ({
  symbol: 'BTC/USDT',
  setSymbol: (symbol) => set({ symbol }),
}))
