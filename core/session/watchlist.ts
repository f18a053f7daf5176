import { create } from 'zustand'
import { parseJson } from '#/core/answers/readAnswer'
import { secureStore } from '#/core/platform/secureStore'

export interface WatchlistState {
  ready: boolean
  /** In the order added. */
  favorites: string[]
  bootstrap: () => Promise<void>
  toggle: (name: string) => void
  isFav: (name: string) => boolean
}

/** Fails only when the store itself does: text that makes no sense is an empty list. */
async function readStored(entry: string): Promise<string[]> {
  const list = parseJson((await secureStore.read(entry)) ?? '')
  return Array.isArray(list) ? list.filter((name) => typeof name === 'string') : []
}

/** What the user has starred, kept in this entry of the phone's store. */
export const openFavorites = (entry: string) =>
  create<WatchlistState>()((set, get) => {
    let known = false
    /** What was tapped before the stored list was read. */
    const tapped = new Set<string>()

    /** Joins the stored list with the taps made without it. */
    async function load(): Promise<void> {
      const stored = await readStored(entry)
      if (known) return
      known = true
      set({ favorites: [...stored.filter((name) => !tapped.has(name)), ...get().favorites] })
    }

    async function save(): Promise<void> {
      // Writing without knowing what is stored would wipe it.
      if (!known) await load()
      await secureStore.write(entry, JSON.stringify(get().favorites))
    }

    return {
      ready: false,
      favorites: [],
      async bootstrap() {
        await load().catch(() => undefined)
        set({ ready: true })
      },
      toggle(name) {
        if (!known) tapped.add(name)
        const { favorites, isFav } = get()
        set({ favorites: isFav(name) ? favorites.filter((one) => one !== name) : [...favorites, name] })
        save().catch(() => undefined)
      },
      isFav: (name) => get().favorites.includes(name),
    }
  })

/** Spot pairs and futures contracts as their screens name them. */
export const useWatchlist = openFavorites('norvanta.watchlist')
