import type { Stack } from 'expo-router'
import type { ComponentProps } from 'react'
import { holdsTyping } from '#/core/ui/typedPages'

type ExtendRouter = NonNullable<ComponentProps<typeof Stack>['UNSTABLE_router']>

const TABS = '(tabs)'

/** Two orders are two pages, and so are an ad that is changed (`?id=`) and a new one. Other parameters only fill in. */
const tellsPages = (name: string, key: string) => key === 'id' || name.includes(`[${key}]`)
const addressOf = (name: string, params: object = {}) =>
  name === TABS
    ? name
    : JSON.stringify([name, Object.entries(params).filter(([key]) => tellsPages(name, key))])
const fillsIn = (name: string, params: object = {}) =>
  Object.keys(params).some((key) => key !== 'linkedAt' && !tellsPages(name, key))

/**
 * A page lies in the stack once, whatever opens it, and the tabs lie below all others. A link to a page that is there
 * leads back to it, as it was left, and the pages above it close. If the link fills it in, or text that was typed above
 * it would be lost, it opens anew on top, and the old one goes.
 *
 * No page ever changes its place, since Android's screens can't: one that was moved up would lie over the tabs later,
 * invisible, and swallow all touches.
 */
export const pageRouter: ExtendRouter = (stack) => ({
  getStateForAction(state, action, options) {
    const { name, params } = { ...action.payload } as { name?: string; params?: object }
    if (name === undefined || !['PUSH', 'NAVIGATE', 'REPLACE', 'POP_TO'].includes(action.type))
      return stack.getStateForAction(state, action, options)

    const isTabs = name === TABS
    const address = addressOf(name, params)
    const place = state.routes.findIndex((route) => addressOf(route.name, route.params) === address)
    const leadsBack =
      isTabs ||
      action.type === 'POP_TO' ||
      !(fillsIn(name, params) || state.routes.slice(place + 1).some(({ key }) => holdsTyping(key)))
    const getId = (route: { params?: object }) => addressOf(name, route.params)
    const go = (from: typeof state, change?: object) =>
      stack.getStateForAction(
        from,
        { ...action, ...change },
        { ...options, routeGetIdList: { [name]: getId } },
      )

    if (place >= 0 && leadsBack)
      return go(state, { type: 'POP_TO', payload: { ...action.payload, merge: true } })
    // A page can't take the place of the tabs, to which the first of two quick touches may have led.
    const isOverTabs = action.type === 'POP_TO' && state.routes[state.index]?.name === TABS
    if (place < 0 && !isTabs) return go(state, isOverTabs ? { type: 'PUSH' } : {})
    // Opens anew. Tabs that weren't there, as after the welcome pages, take the place of all.
    const last = action.type === 'REPLACE' ? state.index : -1
    const routes = state.routes.filter((_, at) => !isTabs && at !== place && at !== last)
    return go({ ...state, routes, index: routes.length - 1 }, { type: 'PUSH' })
  },
})
