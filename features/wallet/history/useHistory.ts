/*
 * Holds two sets of state for the history screen: the filters in force, and a draft that the panel
 * edits. Opening the panel copies the search and type group into the draft, and only `applyPanel`
 * carries them back, after a check. The wallet and coin bypass the draft.
 */
import { useState } from 'react'
import { inLatin } from '#/core/format/text'
import { useTranslation } from '#/core/texts/i18n'
import { useSettled } from '#/core/ui/useSettled'
import { checkSearch, isSearching, noSearch, type HistoryFilters, type SearchFields } from './historyFilters'

const COIN_SETTLES_MS = 400

/** What the history is narrowed by, and the panel in which a search is put together before it is applied. */
export function useHistory() {
  const { t } = useTranslation()
  const [typeGroup, setTypeGroup] = useState('')
  const [wallet, setWallet] = useState('')
  const [coinText, setCoinText] = useState('')
  // Typed text is normalised before it settles, so " btc" and "BTC" are the same filter.
  const coin = useSettled(inLatin(coinText).trim().toUpperCase(), COIN_SETTLES_MS)
  const [search, setSearch] = useState(noSearch)

  const [panelOpen, setPanelOpen] = useState(false)
  const [panel, setPanel] = useState(noSearch)
  const [panelGroup, setPanelGroup] = useState('')
  const [panelError, setPanelError] = useState('')

  function resetAll() {
    setSearch(noSearch)
    setPanel(noSearch)
    setPanelGroup('')
    setTypeGroup('')
    setWallet('')
    setCoinText('')
    setPanelError('')
  }

  const filters: HistoryFilters = { typeGroup, wallet, coin, ...search }
  return {
    filters,
    searching: isSearching(search),
    coinText,
    setCoinText,
    setWallet,
    setTypeGroup,
    resetAll,
    panelOpen,
    openPanel() {
      // The draft starts again from what is in force, so edits that were never applied are
      // dropped.
      setPanel(search)
      setPanelGroup(typeGroup)
      setPanelError('')
      setPanelOpen((open) => !open)
    },
    panel: {
      fields: panel,
      group: panelGroup,
      error: panelError,
      change: (fields: Partial<SearchFields>) => setPanel((now) => ({ ...now, ...fields })),
      setGroup: setPanelGroup,
      // Unlike an edit, this clears the filters in force at once, without `applyPanel`.
      reset() {
        resetAll()
        setPanelOpen(false)
      },
      applyPanel() {
        const check = checkSearch(panel)
        // A failed check leaves the filters, the draft and the open panel as they were.
        if ('problem' in check) return setPanelError(t(`mobile.wallet.history.${check.problem}`))
        setPanelError('')
        setSearch(check.search)
        setTypeGroup(panelGroup)
        setPanelOpen(false)
      },
    },
  }
}
