import { useIsFocused } from 'expo-router'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { AppState } from 'react-native'
import { API_BASE, WS_URL } from '#/core/api/config'
import { APP_HEADERS } from '#/core/api/send'
import { atIntervals } from '#/market-data/atIntervals'
import { FuturesStreamController, type FuturesStreamState } from './controller'
import { StreamGatewayManager } from './gateway'
import { normalizeFuturesWsSymbol } from './markPrices'
import { POLL_TIMEOUT_MS, pollFetchJson } from './pollFetch'
import { createStreamSwitchClient } from './streamSwitch'

export { resolveFuturesMarkPrice } from './markPrices'

/** Frames come many times a second; a screen that is drawn for each of them has no time left for touches. */
const DRAW_INTERVAL_MS = 250

/** The last mark prices that any screen has seen. */
const knownMarks = new Map<string, number>()
let shared: StreamGatewayManager | undefined

function sharedManager(): StreamGatewayManager {
  if (shared) return shared
  const manager = new StreamGatewayManager({
    wsUrl: WS_URL,
    switchClient: createStreamSwitchClient({ apiBase: API_BASE }),
    group: 'futures',
  })
  AppState.addEventListener('change', (state) => {
    if (state === 'active') void manager.onForeground()
  })
  return (shared = manager)
}

/** Past the app's own client: polling has its own patience, and says nothing about anybody's session. */
const fetchJson = (path: string) => pollFetchJson(API_BASE + path, POLL_TIMEOUT_MS, undefined, APP_HEADERS)

const stateBeforeData = (wsSymbol: string): FuturesStreamState => ({
  wsSymbol,
  depth: null,
  ticker: null,
  trades: [],
  markPrice: knownMarks.get(wsSymbol) ?? null,
  marks: {},
  isDepthGatewayFresh: false,
  isTickerGatewayFresh: false,
  isTradesGatewayFresh: false,
  isMarkGatewayFresh: false,
})

/** Live data of one futures contract, and the mark prices of all, for as long as the screen is there. */
export function useFuturesStream(symbol: string, includeTrades = false) {
  const isFocused = useIsFocused()
  const isAppActive = useIsAppActive()
  const isActive = isFocused && isAppActive
  const controller = useRef<FuturesStreamController>(undefined)
  const [state, setState] = useState<FuturesStreamState>()

  const openController = useEffectEvent(
    () =>
      new FuturesStreamController({
        symbol,
        manager: sharedManager(),
        fetchJson,
        includeTrades,
        includeMarks: true,
        active: isActive,
        knownMarks,
      }),
  )
  useEffect(() => {
    const opened = openController()
    controller.current = opened
    const show = atIntervals(DRAW_INTERVAL_MS, setState)
    const leave = opened.onChange(show.next)
    opened.start()
    show.next(opened.getState())
    return () => {
      leave()
      show.cancel()
      opened.stop()
      controller.current = undefined
    }
  }, [includeTrades])
  useEffect(() => controller.current?.setActive(isActive), [isActive])
  useEffect(() => controller.current?.setSymbol(symbol), [symbol])

  // Between the choice of a contract and the controller's answer, the state is still that of the one before.
  const wsSymbol = normalizeFuturesWsSymbol(symbol)
  const shown = state?.wsSymbol === wsSymbol ? state : stateBeforeData(wsSymbol)
  return { ...shown, knownMarks }
}

function useIsAppActive(): boolean {
  const [isActive, setActive] = useState(() => (AppState.currentState ?? 'active') === 'active')
  useEffect(() => {
    const subscription = AppState.addEventListener('change', (state) => setActive(state === 'active'))
    return () => subscription.remove()
  }, [])
  return isActive
}
