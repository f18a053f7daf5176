import { create } from 'zustand'

interface SelectedPair {
  /** Base and quote coin, such as BTC/USDT. */
  symbol: string
  setSymbol: (symbol: string) => void
}

/** The pair of the Trade tab. The market screens choose it before they open the tab. */
export const useSelectedPair = create<SelectedPair>((set) => ({
  symbol: 'BTC/USDT',
  setSymbol: (symbol) => set({ symbol }),
}))
