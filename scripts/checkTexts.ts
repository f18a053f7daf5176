import { globSync, readFileSync } from 'node:fs'
import { parseSync, Visitor, type Argument, type Span } from 'oxc-parser'
import { english, isOn, placeholders } from './checkTables.ts'

/**
 * The compiler knows the keys of the English table. This finds the rest: a text that stands only in the code, where no
 * language can have it, words that differ from it, and placeholders without a value. The import of `checkTables.ts` holds
 * the tables of all languages against the English one.
 */

// One button says "Close all", another one "Close All".
const wordsVary = new Set(['markets.futures.closeAll'])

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
]

const problems = new Set<string>()
for (const key of english.keys())
  if (isOn(notTranslated, key))
    problems.add(`translations/en.json: ${key} belongs at its call, with its words`)

const groups = new Set(
  Array.from(english.keys()).flatMap((key) => key.split('.').map((_, at, all) => all.slice(0, at).join('.'))),
)
const looksLikeKey = (text: string) => /^\w+(\.[\w-]+)+$/.test(text) && groups.has(text.split('.', 1)[0]!)

/** The texts that an argument may be. */
function textsOf(node: Argument | undefined): string[] {
  if (node?.type === 'ConditionalExpression') return [node.consequent, node.alternate].flatMap(textsOf)
  return node?.type === 'Literal' && typeof node.value === 'string' ? [node.value] : []
}

/** Values that are put together elsewhere can't be judged here. */
const fills = (values: Argument | undefined, name: string) =>
  values?.type === 'ObjectExpression'
    ? values.properties.some((one) => one.type !== 'Property' || ('name' in one.key && one.key.name === name))
    : values !== undefined && values.type !== 'Literal'

const wordsOf = new Map(english)
for (const file of globSync('{core,market-data,features,routes}/**/*.{ts,tsx}')) {
  if (/\.test\.tsx?$/.test(file)) continue
  const source = readFileSync(file, 'utf8')
  const refuse = ({ start }: Span, problem: string) =>
    problems.add(`${file}:${source.slice(0, start).split('\n').length}: ${problem}`)
  const needTable = (node: Span, key: string) => {
    if (!english.has(key) && !groups.has(key) && !isOn(notTranslated, key))
      refuse(node, `${key} stands only here, where no language can have it: add it to the English table`)
  }

  new Visitor({
    Literal(node) {
      if (typeof node.value === 'string' && looksLikeKey(node.value)) needTable(node, node.value)
    },
    CallExpression(call) {
      const called = call.callee.type === 'MemberExpression' ? call.callee.property : call.callee
      if (called.type !== 'Identifier' || called.name !== 't') return
      const [keyNode, ...rest] = call.arguments
      const [words] = textsOf(rest[0])
      for (const key of textsOf(keyNode)) {
        needTable(call, key)
        const text = wordsOf.get(key) ?? words ?? ''
        wordsOf.set(key, text)
        if (words !== undefined && words !== text && !wordsVary.has(key))
          refuse(call, `${key} says "${words}", but "${text}" elsewhere`)
        const open = placeholders(text).filter((name) => !fills(rest.at(-1), name))
        if (open.length) refuse(call, `${key} shows {${open.join('}, {')}} as it stands, no value is given`)
      }
    },
  }).visit(parseSync(file, source).program)
}

for (const problem of problems) console.error(problem)
if (problems.size) process.exitCode = 1
