import { globSync, readFileSync } from 'node:fs'
import { parseSync } from 'oxc-parser'
import { isOn, placeholders, readTable, tableProblems } from './checkTables.ts'

/**
 * Checks that every text that the app looks up exists in English, so that every language can have it, and that a call
 * that repeats the words repeats the same ones. Then holds the tables of all languages against the English one.
 */

// One button says "Close all", another one "Close All".
const wordsVary = new Set(['markets.futures.closeAll'])
// The caller fills in these placeholders after the look-up.
const filledLater = new Set(['common.stopOrderExpiredPair'])

// These stay English in every language: names of sections, and what the exchange itself calls its things. Their words
// stand at the call. An asterisk stands for everything below a group.
const notTranslated = [
  'account.devices.activeNow',
  'account.profile.apiKeys',
  'account.support.viewAttachment',
  'alerts.title',
  'auth.social.continueWith.*',
  'bots.footer.*',
  'brand.name',
  'common.done',
  'common.uploading',
  'copyTrading.footer.desk',
  'copyTrading.footer.discover',
  'copyTrading.footer.home',
  'copyTrading.footer.portfolio',
  'earn.footer.*',
  'earn.sortApyHigh',
  'earn.sortApyLow',
  'earn.sortMin',
  'earn.sortTerm',
  'feedback.categories.*',
  'feedback.ratings.*',
  'giftCards.styles.*',
  'loans.footer.borrow',
  'loans.footer.history',
  'loans.footer.home',
  'markets.futures.closeAll',
  'nav.futures',
  'nav.markets',
  'nav.trade',
  'nav.wallet',
  'notifications.aml.*',
  'p2p.appeal.type.*',
  'p2p.footer.*',
  'support.categories.*',
  'support.priorities.*',
  'support.status.*',
  'terms.*',
  'tradeNav.*',
  'wallet.orders.cancelRequested',
]
const isNotTranslated = (key: string) => isOn(notTranslated, key)

const problems: string[] = []

const english = readTable('translations/en.json')
for (const key of english.keys())
  if (isNotTranslated(key)) problems.push(`translations/en.json: ${key} belongs at its call, with its words`)
problems.push(...tableProblems(english))

// --- What the code looks up

interface Node {
  type: string
  start: number
  [field: string]: unknown
}
const isNode = (value: unknown): value is Node => typeof (value as Node | null)?.type === 'string'

const englishKeys = [...english.keys()]
const groups = new Set(
  englishKeys.flatMap((key) => key.split('.').map((_, at, all) => all.slice(0, at).join('.'))),
)
const namespaces = new Set(englishKeys.map((key) => key.split('.', 1)[0]))
const looksLikeKey = (text: string) => /^\w+(\.[\w-]+)+$/.test(text) && namespaces.has(text.split('.', 1)[0])
const writtenAt = new Map<string, { words: string; place: string }>()

/** The fixed parts of a text, with gaps where something is filled in: `a.${b}.c` is ['a.', '.c']. */
function pieces(node: Node | undefined): string[] | undefined {
  if (node?.type === 'Literal' && typeof node.value === 'string') return [node.value]
  if (node?.type === 'TemplateLiteral')
    return (node.quasis as { value: { cooked: string } }[]).map((quasi) => quasi.value.cooked)
  return undefined
}

const properties = (node: Node | undefined) =>
  node?.type === 'ObjectExpression' ? (node.properties as Node[]) : undefined
const nameOf = (property: Node) =>
  String((property.key as Node | undefined)?.name ?? (property.key as Node | undefined)?.value)

function checkCall(call: Node, place: string): void {
  const [keyNode, ...rest] = call.arguments as Node[]
  if (keyNode?.type === 'ConditionalExpression') {
    for (const branch of [keyNode.consequent, keyNode.alternate])
      checkCall({ ...call, arguments: [branch, ...rest] }, place)
    return
  }
  const key = pieces(keyNode)
  if (!key) return // The key comes from a list, where checkCarried looks at it.
  const values = rest.map(properties).find(Boolean)
  const defaultNode =
    rest[0] && !properties(rest[0])
      ? rest[0]
      : (values?.find((value) => nameOf(value) === 'defaultValue')?.value as Node)

  if (key.length > 1) {
    const pattern = new RegExp(`^${key.map((piece) => piece.replace(/\W/g, '\\$&')).join('[^]+')}$`)
    if (!defaultNode && !englishKeys.some((known) => pattern.test(known)))
      problems.push(`${place}: no English text matches ${key.join('*')}`)
    return
  }

  const name = key[0]!
  const words = pieces(defaultNode)
  const text = english.get(name) ?? (words?.length === 1 ? words[0] : undefined)
  if (!english.has(name) && !groups.has(name) && !defaultNode)
    problems.push(`${place}: ${name} has neither an English text nor a default`)
  if (!english.has(name) && !groups.has(name) && defaultNode && !isNotTranslated(name))
    problems.push(
      `${place}: ${name} stands only here, where no language can have it: add it to the English table`,
    )
  if (words?.length === 1 && !wordsVary.has(name)) {
    const before = english.has(name)
      ? { words: english.get(name)!, place: 'the English table' }
      : writtenAt.get(name)
    if (before && before.words !== words[0])
      problems.push(`${place}: ${name} says "${words[0]}", but "${before.words}" in ${before.place}`)
    else if (!before) writtenAt.set(name, { words: words[0]!, place })
  }
  // A list of values that is put together elsewhere cannot be judged here.
  const given = values?.every((value) => value.type === 'Property')
    ? values.map(nameOf)
    : rest.every(pieces)
      ? []
      : undefined
  const open =
    given && text !== undefined && !filledLater.has(name)
      ? placeholders(text).filter((placeholder) => !given.includes(placeholder))
      : []
  if (open.length)
    problems.push(`${place}: ${name} shows {${open.join('}, {')}} as it stands, no value is given`)
}

/** A key in a list or record: in the English table, or side by side with its words. */
function checkCarried(key: string, parent: Node, place: string): void {
  if (english.has(key) || groups.has(key)) return
  const siblings = Object.values(parent).flat().filter(isNode)
  const withWords = siblings.some((sibling) => {
    const text = pieces((sibling.type === 'Property' ? sibling.value : sibling) as Node)?.join('')
    return text !== undefined && /[A-Z ]/.test(text) && !looksLikeKey(text)
  })
  if (!withWords) problems.push(`${place}: ${key} is not in the English table, and no words stand beside it`)
  else if (!isNotTranslated(key))
    problems.push(
      `${place}: ${key} stands only here, where no language can have it: add it to the English table`,
    )
}

for (const file of globSync('{core,market-data,features,routes}/**/*.{ts,tsx}')) {
  if (/\.test\.tsx?$/.test(file)) continue
  const source = readFileSync(file, 'utf8')
  const walk = (node: Node, parent: Node, list: Node) => {
    const place = () => `${file}:${source.slice(0, node.start).split('\n').length}`
    const callee = node.type === 'CallExpression' ? (node.callee as Node) : undefined
    const called = callee?.type === 'MemberExpression' ? (callee.property as Node).name : callee?.name
    if (called === 't') checkCall(node, place())
    const inCall = parent.type === 'CallExpression' && ((parent.callee as Node).name ?? 't') === 't'
    const isImport = parent.type.startsWith('Import')
    if (
      node.type === 'Literal' &&
      typeof node.value === 'string' &&
      !inCall &&
      !isImport &&
      looksLikeKey(node.value)
    )
      checkCarried(node.value, list, place())
    for (const value of Object.values(node)) {
      for (const child of Array.isArray(value) ? value : [value])
        if (isNode(child)) walk(child, node, node.type === 'Property' ? parent : node)
    }
  }
  const program = parseSync(file, source).program as unknown as Node
  walk(program, program, program)
}

for (const problem of problems) console.error(problem)
process.exit(problems.length ? 1 : 0)
