/*
 * Opens sub-accounts as separate people who point to their master, and serves the routes with
 * which that master lists, limits, empties and enters them. Routes that name a sub-account go
 * through find, which looks only in the caller's own family. Rights are stored by set-perms and
 * freeze, and take effect in a preHandler hook ahead of trading and withdrawal routes. Transfers
 * carry a request id that is checked before the move and recorded after it.
 */
import type Big from 'big.js'
import { randomBytes } from 'node:crypto'
import { refuse, type Exchange } from '../../exchange.ts'
import { move, type Person, type Reason } from '../../people.ts'
import { readSum } from '../../sums.ts'
import { isOpenToAll } from '../../suspension.ts'
import { apiKeysOf } from './keyRecords.ts'

/**
 * A removed sub-account keeps its place in the array with this status: the list still shows it,
 * while find treats it as gone.
 */
const REMOVED = -1
const MOST = 20
const rights = ['canTrade', 'canWithdraw', 'canDeposit'] as const

interface SubAccount {
  person: Person
  status: number
  /** Missing until somebody has set them. */
  rights: Partial<Record<(typeof rights)[number], number>>
}
interface Entry {
  master: Person
  subId: number
  action: string
  detail?: string
}

/** People of their own, with one master who moves their money and says what they may do. */
export default function subAccounts(exchange: Exchange): void {
  const { people } = exchange
  const subs: SubAccount[] = []
  const log: Entry[] = []
  /** Request ids that were carried out: a repeated one moves nothing. */
  const moved = new Set<string>()

  // Includes removed sub-accounts, so callers filter by status where it matters. It also refuses a
  // sub-account as the caller, which keeps the tree one level deep.
  const family = (master: Person) => {
    if (master.master) throw refuse(403, 'Sub-accounts have no sub-accounts')
    return subs.filter(({ person }) => person.master === master)
  }
  const find = (master: Person, id: string | undefined) => {
    const sub = family(master).find(({ person, status }) => `${person.id}` === id && status !== REMOVED)
    if (!sub) throw refuse(500, 'This sub-account is gone')
    return sub
  }
  // Puts the newest entry first, so the audit route can cut its page from the front.
  const note = (master: Person, { person }: SubAccount, action: string, detail?: string) =>
    log.unshift({ master, subId: person.id, action, ...(detail !== undefined && { detail }) })

  exchange.post('/uc/sub/list', { session: 'needed' }, ({ person }) =>
    family(person).map((sub) => ({
      id: sub.person.id,
      status: sub.status,
      ...sub.rights,
      balances: [...sub.person.balances.spot].map(([coin, { available }]) => ({
        coin: coin.toLowerCase(),
        available: available.toFixed(8),
      })),
    })),
  )
  exchange.post('/uc/sub/audit', { session: 'needed', form: ['pageSize'] }, ({ person, form }) =>
    log.filter(({ master }) => master === person).slice(0, Number(form.pageSize)),
  )

  exchange.post('/uc/sub/create', { session: 'needed', form: ['label?'] }, ({ person, form }) => {
    // Removed ones don't count: with 20 open and 3 removed the next is refused, and removing one
    // makes room again.
    if (family(person).filter(({ status }) => status !== REMOVED).length >= MOST)
      throw refuse(500, `You have ${MOST} sub-accounts already`)
    const sub: SubAccount = {
      person: people.add('', randomBytes(12).toString('hex'), {
        googleState: 0,
        realNameStatus: person.record.realNameStatus,
        registrationTime: exchange.now(),
      }),
      status: 0,
      rights: {},
    }
    // This link is what family looks for, and what marks the person as a sub-account in the hook
    // and in pass.
    sub.person.master = person
    subs.push(sub)
    note(person, sub, 'create', form.label)
  })
  exchange.post('/uc/sub/remove', { session: 'needed', form: ['subId'] }, ({ person, form }) => {
    const sub = find(person, form.subId)
    // Frozen money counts as well: with 0 available and 5 frozen the removal is refused.
    if ([...sub.person.balances.spot.values()].some(({ available, frozen }) => available.plus(frozen).gt(0)))
      throw refuse(500, 'Move its funds to your master account first')
    sub.status = REMOVED
    people.endSessions(sub.person)
    note(person, sub, 'REMOVE')
  })

  exchange.post(
    '/uc/sub/set-perms',
    { session: 'needed', form: ['subId', ...rights] },
    ({ person, form }) => {
      const sub = find(person, form.subId)
      for (const right of rights) {
        if (!/^[01]$/.test(form[right]!)) throw refuse(400, `${right} is 0 or 1`)
        sub.rights[right] = Number(form[right])
      }
      note(person, sub, 'SET_PERMS')
    },
  )
  exchange.post('/uc/sub/freeze', { session: 'needed', form: ['subId', 'frozen'] }, ({ person, form }) => {
    const sub = find(person, form.subId)
    if (!/^(true|false)$/.test(form.frozen!)) throw refuse(400, 'frozen is "true" or "false"')
    // Lifting the freeze sets all three rights to 1, whatever set-perms had stored before.
    for (const right of rights) sub.rights[right] = form.frozen === 'true' ? 0 : 1
    note(person, sub, 'FREEZE')
  })
  const trades =
    /^\/tx\/|^\/uc\/(margin\/(trade|borrow)|forex\/(order|position)|copy-trader|v2\/asset\/flash)/
  exchange.http.addHook('preHandler', async ({ method, headers, routeOptions: { url = '' } }, reply) => {
    // Withdrawal is tested first, so a path that matches both patterns asks for canWithdraw. Other
    // paths need no right.
    const right = /withdraw\/apply/.test(url) ? 'canWithdraw' : trades.test(url) ? 'canTrade' : undefined
    if (!right || method === 'GET' || isOpenToAll(url)) return undefined
    const owner = people.bySession(headers.authorization ?? '')
    // Only a stored 0 blocks. A right that nobody has set is undefined and lets the request
    // through. For a removed sub-account find itself refuses.
    if (owner?.master && find(owner.master, `${owner.id}`).rights[right] === 0)
      return reply.send({ code: 500, message: 'Your master account has switched this off', data: null })
    return undefined
  })

  // Shows the first six and last four characters: abcdef1234567890 becomes abcdef****7890.
  exchange.post('/uc/sub/api-keys', { session: 'needed', form: ['subId'] }, ({ person, form }) =>
    apiKeysOf(find(person, form.subId).person).map(({ id, label, apiKey, enabled }) => ({
      id,
      apiKeyMasked: `${apiKey.slice(0, 6)}****${apiKey.slice(-4)}`,
      label,
      enabled,
    })),
  )
  exchange.post(
    '/uc/sub/api-key-revoke',
    { session: 'needed', form: ['subId', 'keyId'] },
    ({ person, form }) => {
      const key = apiKeysOf(find(person, form.subId).person).find(({ id }) => `${id}` === form.keyId)
      if (!key) throw refuse(500, 'No such API key')
      // The key is switched off but stays in the list, where it shows enabled as 0.
      key.enabled = 0
    },
  )

  /** Returns false, and moves nothing, when there is too little. */
  const pass = (from: Person, to: Person, coin: string, amount: Big, number: string) => {
    // The direction follows from the payer: one who has a master is a sub-account paying upwards.
    // The first kind is booked on the payer, the second on the receiver.
    const [out, into]: Reason['kind'][] = from.master
      ? ['SUB_TO_MASTER', 'SUB_TRANSFER_IN']
      : ['SUB_TRANSFER_OUT', 'SUB_TRANSFER']
    // The debit comes first, so a payer with too little ends the transfer before anything is
    // credited.
    if (!move(from, 'spot', coin, amount.times(-1), { kind: out!, number })) return false
    return move(to, 'spot', coin, amount, { kind: into!, number })
  }
  // Only checks and doesn't record; the caller adds the id once the money has moved. The id needs
  // "sub-" and at least eight characters after it. The master's id is part of the entry, so two
  // masters may use the same request id.
  const isNew = (master: Person, reqId = '') => {
    if (!/^sub-.{8}/.test(reqId)) throw refuse(400, `"${reqId}" is no request id`)
    return !moved.has(`${master.id} ${reqId}`)
  }
  exchange.post(
    '/uc/sub/transfer',
    { session: 'needed', form: ['subId', 'direction', 'coin', 'amount', 'reqId'] },
    ({ person, form: { subId, direction = '', coin = '', amount, reqId = '' } }) => {
      const sub = find(person, subId)
      // A repeat ends here without an error, so a client that missed the first answer can send it
      // again and nothing moves twice.
      if (!isNew(person, reqId)) return
      const sum = readSum(amount)
      const ways: Record<string, [Person, Person]> = {
        MASTER_TO_SUB: [person, sub.person],
        SUB_TO_MASTER: [sub.person, person],
      }
      if (!ways[direction]) throw refuse(400, `direction "${direction}" is not known`)
      if (!pass(...ways[direction], coin, sum, reqId)) throw refuse(500, 'Insufficient balance')
      // Recorded only after success: a transfer refused for lack of balance can be tried again
      // with the same id.
      moved.add(`${person.id} ${reqId}`)
      note(person, sub, 'TRANSFER')
    },
  )
  exchange.post('/uc/sub/push', { session: 'needed', form: ['subId', 'reqId'] }, ({ person, form }) => {
    const sub = find(person, form.subId)
    if (!isNew(person, form.reqId)) return
    // Takes what is available and leaves frozen money behind: with 5 available and 2 frozen, 5
    // move. All coins share one request id.
    for (const [coin, { available }] of sub.person.balances.spot)
      if (available.gt(0)) pass(sub.person, person, coin, available, form.reqId!)
    moved.add(`${person.id} ${form.reqId}`)
    note(person, sub, 'PUSH')
  })

  // Hands the master a session as the sub-account itself, so the hook then applies that
  // sub-account's rights to the master, too.
  exchange.post('/uc/sub/switch', { session: 'needed', form: ['subId'] }, ({ person, form }) => ({
    token: people.signIn(find(person, form.subId).person),
  }))
  exchange.post('/uc/sub/switch-back', { session: 'needed' }, ({ person }) => {
    if (!person.master) throw refuse(500, 'This is no sub-account')
    return { token: people.signIn(person.master) }
  })
}
