/*
 * Keeps in memory which outside accounts a person has linked, and lets the app list and unlink
 * them. Linking Telegram takes two steps: a signed-in person asks for a code, then the bot's
 * control call brings the code back and the account is entered under that person. The notice
 * settings live in a map of their own and are merged into the Telegram status while an account is
 * linked.
 */
import { randomBytes } from 'node:crypto'
import { refuse, type Exchange } from '../../exchange.ts'
import type { Person } from '../../people.ts'

const notices = ['priceAlerts', 'orderFills', 'deposits', 'copyTrades']
const CODE_LIFE_MS = 5 * 60_000

/** Accounts of other providers that are linked to this one, and the Telegram bot that sends notices. */
export default function linkedAccounts(exchange: Exchange): void {
  const { demo } = exchange
  const linked = new Map<Person, Record<string, object>>([
    [
      demo,
      {
        google: { email: 'demo@norvanta.example' },
        metamask: { address: '0x71C7656EC7ab88b098defB751B7401B5f6d8976F' },
      },
    ],
  ])
  const accountsOf = (person: Person) => {
    const accounts = linked.get(person) ?? {}
    // Stores the record even when it is new and empty, because callers change the returned object
    // in place and those changes must last.
    linked.set(person, accounts)
    return accounts
  }
  exchange.get('/uc/social/linked-accounts', { session: 'needed' }, ({ person }) => {
    const accounts = Object.entries(accountsOf(person))
    return {
      apple: { linked: false },
      ...Object.fromEntries(accounts.map(([provider, account]) => [provider, { linked: true, ...account }])),
    }
  })
  const unlink = (person: Person, provider = '') => {
    if (!(provider in accountsOf(person))) throw refuse(500, 'This account is not linked')
    delete accountsOf(person)[provider]
  }
  exchange.post('/uc/social/:provider/unlink', { session: 'needed' }, ({ person, params }) =>
    unlink(person, params.provider),
  )

  /** Which notices the bot sends to whom: 1 after linking, a boolean once the user has changed it. */
  const told = new Map<Person, Record<string, unknown>>()
  const codes = new Map<string, { person: Person; until: number }>()
  // The name under which a setting is stored and told: priceAlerts becomes notifyPriceAlerts.
  const field = (notice: string) => `notify${notice[0]!.toUpperCase()}${notice.slice(1)}`
  const statusOf = (person: Person) => {
    const account = accountsOf(person).telegram
    if (!account) return { linked: false }
    return { linked: true, telegramUsername: 'username' in account && account.username, ...told.get(person) }
  }
  exchange.get('/uc/telegram/link-status', { session: 'needed' }, ({ person }) => statusOf(person))
  exchange.post('/uc/telegram/generate-link-code', { session: 'needed' }, ({ person }) => {
    const code = randomBytes(4).toString('hex').toUpperCase()
    codes.set(code, { person, until: exchange.now() + CODE_LIFE_MS })
    exchange.say(`the Telegram bot waits for the code ${code}`)
    return { code }
  })
  exchange.post(
    '/uc/telegram/notifications',
    { session: 'needed', form: notices.map((notice) => `${notice}?`) },
    ({ person, form }) => {
      // The default [] lets an empty form reach the refusal below; without it, taking the pair
      // apart would throw.
      const [[notice, value] = [], ...others] = Object.entries(form)
      if (!notice || others.length || !/^(true|false)$/.test(value!))
        throw refuse(400, 'one notice at a time, "true" or "false"')
      told.set(person, { ...told.get(person), [field(notice)]: value === 'true' })
      return statusOf(person)
    },
  )
  exchange.post('/uc/telegram/unlink', { session: 'needed' }, ({ person }) => unlink(person, 'telegram'))

  /** Somebody sends "/start {code}" to the bot: { code, username? }. */
  exchange.control('telegram-bot', ({ code, username = 'demo_trader' }) => {
    const sent = codes.get(String(code))
    // The code goes before its age is checked, so it works once at most, and an expired one leaves
    // the map as soon as somebody tries it.
    codes.delete(String(code))
    if (!sent || sent.until < exchange.now()) return 'This code has expired'
    accountsOf(sent.person).telegram = { username }
    // Linking again replaces the whole record, so earlier choices are lost and each notice is back
    // at 1.
    told.set(sent.person, Object.fromEntries(notices.map((notice) => [field(notice), 1])))
    return 'Linked'
  })
}
