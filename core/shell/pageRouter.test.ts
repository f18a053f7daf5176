/*
 * Walks a stack through the app's real router rules, without drawing a screen. `openStack` keeps
 * the state that each action returns, and the tests compare keys, which tell one opened page from
 * another, and addresses, which tell what a page shows. Typed text is kept outside the stack, by
 * the page in front, so `go` has to name that page before and after each action.
 */
import { StackRouter } from 'expo-router/build/layouts/stack-router'
import { forgetTyping, noteTyping, setPageInFront } from '#/core/ui/typedPages'
import { pageRouter } from './pageRouter'

const pages = [
  '(tabs)',
  'margin',
  'options',
  'wallet/transfer',
  'wallet/deposit',
  'p2p/order/[id]',
  'onboarding',
]
const original = StackRouter({})
/**
 * The order matters: `pageRouter` replaces `getStateForAction` and passes on to the one in
 * `original`, while the other methods stay as they were.
 */
const router = { ...original, ...pageRouter(original) }

/** A stack that shows the tabs. */
function openStack() {
  let state = router.getStateForDeclaredRoutes(
    { key: 'root', type: 'stack', stale: false, index: -1, routeKeySeq: 0, routeNames: [], routes: [] },
    pages,
  )
  return {
    keys: () => state.routes.map(({ key }) => key),
    addresses: () => state.routes.map(({ name, params }) => name.replace('[id]', String(Object(params).id))),
    /** Goes there in one of the ways that the app's router knows. */
    go(type: string, name: string, params: object = {}): void {
      setPageInFront(state.routes.at(-1)!.key)
      const action = { type, payload: { name, params } }
      const result = router.getStateForAction(state, action as never, {
        routeNames: pages,
        routeGetIdList: {},
      })
      // The router answers null to an action that it can't carry out, such as going back from the
      // last page; the stack then stays as it is.
      if (result !== null && typeof result === 'object') state = result.state as typeof state
      setPageInFront(state.routes.at(-1)!.key)
    },
  }
}

/** The same row of numbers in every run. */
let seed = 1
/**
 * Each seed is the last one times 48271, modulo 2147483647: 1 becomes 48271, which gives 6 for a
 * limit of 7. The products stay below 2^53 and so are exact, and the seed can't reach 0, where it
 * would stay, because the modulus is prime.
 */
const below = (limit: number) => (seed = (seed * 48271) % 2147483647) % limit
const oneOf = <Value>(values: readonly Value[]) => values[below(values.length)]!

test('however people walk, no page changes its place, none is there twice, and the tabs lie below all', () => {
  // `PUSH` fills half of the list, so that the stack grows often enough for pages to meet again.
  const ways = [
    'PUSH',
    'PUSH',
    'PUSH',
    'PUSH',
    'PUSH',
    'NAVIGATE',
    'REPLACE',
    'POP_TO',
    'GO_BACK',
    'POP_TO_TOP',
  ]
  const stack = openStack()
  for (let step = 0; step < 10_000; step++) {
    oneOf([() => noteTyping(`${step}`), forgetTyping, forgetTyping])()
    const name = oneOf(pages)
    const way = oneOf(ways)
    // With only two ids, the same order soon comes up again, and so does another one of the same
    // name.
    const params = { ...(name.includes('[id]') && { id: below(2) }), ...oneOf([{}, {}, { coin: 'BTC' }]) }
    const before = stack.keys()
    const hadTabs = stack.addresses()[0] === '(tabs)'
    stack.go(way, name, params)

    const after = stack.keys()
    const addresses = stack.addresses()
    // The old pages that are left, in their old order. They must be the beginning of the new
    // stack: a page that was moved, or a new one put in below them, would break the match.
    const stayed = before.filter((key) => after.includes(key))
    const isCovered = addresses.lastIndexOf('(tabs)') > 0
    // Only the welcome pages replace them.
    const isLost = hadTabs && way !== 'REPLACE' && addresses[0] !== '(tabs)'
    const found = { stayed, addresses, tabs: isCovered || isLost }
    // The step and its action stand on both sides, so that a failure prints them.
    expect({ step, way, name, params, ...found }).toEqual({
      ...{ step, way, name, params },
      stayed: after.slice(0, stayed.length),
      addresses: [...new Set(addresses)],
      tabs: false,
    })
  }
})

test.each([
  ['leads back to a page, as it was left', '', {}, ['(tabs)', 'wallet/transfer'], true],
  ['opens it anew where it fills it in', '', { coin: 'BTC' }, ['(tabs)', 'margin', 'wallet/transfer'], false],
  [
    'opens another for another record',
    '',
    { id: 7 },
    ['(tabs)', 'wallet/transfer', 'margin', 'wallet/transfer'],
    false,
  ],
  ['opens it anew above typed text', 'typed', {}, ['(tabs)', 'margin', 'wallet/transfer'], false],
])('a link %s', (_what, typed, params, left, isSame) => {
  const stack = openStack()
  stack.go('PUSH', 'wallet/transfer', { coin: 'ETH' })
  // Text on the transfer page itself doesn't keep a link from leading back to it; only text on the
  // pages above does, as they would close.
  noteTyping('coin')
  const [, transfer] = stack.keys()
  stack.go('PUSH', 'margin')
  if (typed) noteTyping('amount')
  stack.go('PUSH', 'wallet/transfer', params)
  expect(stack.addresses()).toEqual(left)
  // The addresses look alike whether the page was kept or opened anew; only the key tells the two
  // apart.
  expect(stack.keys().at(-1) === transfer).toBe(isSame)
})
