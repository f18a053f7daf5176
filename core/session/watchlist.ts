import { create } from 'zustand'
import { parseJson } from '#/core/format/lenient'
import { secureStore } from '#/core/platform/secureStore'

export interface WatchlistState {
  ready: boolean
  /** Spot pairs and futures contracts as their screens name them, in the order added. */
  favorites: string[]
  bootstrap: () => Promise<void>
  toggle: (symbol: string) => void
  isFav: (symbol: string) => boolean
}

const STORED_LIST = 'norvanta.watchlist'

/** Fails only when the store itself does: text that makes no sense is an empty list. */
async function readStored(): Promise<string[]> {
  const list = parseJson((await secureStore.read(STORED_LIST)) ?? '')
  return Array.isArray(list) ? list.filter((symbol) => typeof symbol === 'string') : []
}

export const useWatchlist = create<WatchlistState>()((set, get) => {
  let known = false
  /** What was tapped while the stored list could not be read. */
  const tapped = new Set<string>()

  /** Joins the stored list with the taps made without it. */
  async function load(): Promise<void> {
    const stored = await readStored()
    if (known) return
    known = true
    set({ favorites: [...stored.filter((symbol) => !tapped.has(symbol)), ...get().favorites] })
  }

  async function save(): Promise<void> {
    // Writing without knowing what is stored would wipe it.
    if (!known) await load()
    await secureStore.write(STORED_LIST, JSON.stringify(get().favorites))
  }

  return {
    ready: false,
    favorites: [],
    async bootstrap() {
      await load().catch(() => undefined)
      set({ ready: true })
    },
    toggle(symbol) {
      if (!known) tapped.add(symbol)
      const { favorites, isFav } = get()
      set({ favorites: isFav(symbol) ? favorites.filter((one) => one !== symbol) : [...favorites, symbol] })
      save().catch(() => undefined)
    },
    isFav: (symbol) => get().favorites.includes(symbol),
  }
})
