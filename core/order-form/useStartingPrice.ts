import { focusManager } from '@tanstack/react-query'
import { useIsFocused } from 'expo-router'
import { useEffectEvent, useLayoutEffect, useSyncExternalStore } from 'react'

interface LimitPrice {
  /** Pair and type of order: for another one the price begins anew. */
  about: string
  /** Whether the market has a price to begin with. */
  isPriced: boolean
  /** The market's price of now, as the field shows it. Empty once it is too old. */
  latest: () => string
  /** What the price field began with. Empty before that. */
  pricedAt: string
  draft: () => { price: string; amount: string }
  begin: (price: string) => void
}

/**
 * A limit price begins at the market's, and anew whenever people come back to it: an hour later the old one is not what
 * anybody wanted. What somebody has typed is theirs, and a price with an amount beside it belongs to that order.
 */
export function useStartingPrice({ about, isPriced, pricedAt, ...form }: LimitPrice): void {
  const isFocused = useIsFocused()
  const isAppInFront = useSyncExternalStore(hearOfApp, readApp)
  const begin = useEffectEvent(() => {
    const { price, amount } = form.draft()
    const latest = form.latest()
    if (latest !== '' && price === pricedAt && (price === '' || amount === '')) form.begin(latest)
  })
  const isNew = pricedAt === ''
  // `useEffect` may run only after the first digit was typed, and would overwrite it.
  useLayoutEffect(() => {
    if (isPriced) begin()
  }, [about, isPriced, isNew, isFocused, isAppInFront])
}

const hearOfApp = (hear: () => void) => focusManager.subscribe(hear)
const readApp = () => focusManager.isFocused()
