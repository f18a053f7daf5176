/*
 * Takes applications from people who want to be lead traders, lets an admin decide on them and
 * lets approved traders edit their profile. An application starts at status 0, and the review
 * turns it into 1 or -1. All of this changes the entries of the list from `leadsOf`, which the
 * copy engine uses as well, so a decision or an edit takes effect there without further steps.
 */
import { refuse, type Exchange } from '../../exchange.ts'
import { balanceOf, type Person } from '../../people.ts'
import { leadsOf, type Lead } from './leadTraders.ts'

const REQUIRED = { usdt: 500, trades: 10 }
const MOST_SHARE = 30

/** How somebody becomes a lead trader, and what copiers then read about them. */
export default function leadProfile(exchange: Exchange): void {
  const leads = leadsOf(exchange)
  // Traders who only fill the list have no `person` until somebody copies them, so they don't
  // match someone who is signed in.
  const leadOf = (person: Person) => leads.find((lead) => lead.person === person)

  function requirementsOf(person: Person) {
    const balance = balanceOf(person, 'spot', 'USDT').available
    // Counts closings, not positions: a position closed in two parts adds two.
    const closed = exchange.futures.closings.filter(({ ticket }) => ticket.person === person).length
    return {
      requiredUsdt: `${REQUIRED.usdt}`,
      balanceUsdt: balance.toFixed(),
      depositOk: balance.gte(REQUIRED.usdt),
      requiredMinTrades: REQUIRED.trades,
      closedTrades: String(closed),
      tradesOk: closed >= REQUIRED.trades,
      requiredKycStatus: 2,
      kycOk: person.record.realNameStatus === 2,
    }
  }
  exchange.get('/uc/apply-trader/requirements', { session: 'needed' }, ({ person }) => ({
    ...requirementsOf(person),
    alreadyApplied: leadOf(person) ? 1 : 0,
    alreadyApproved: leadOf(person)?.status === 1,
  }))

  exchange.post(
    '/uc/apply-trader',
    { session: 'needed', form: ['nickname', 'coins', 'avatar', 'introduction'] },
    ({ person, form: { nickname = '', coins = '', avatar = '', introduction = '' } }) => {
      // The requirements are worked out again here, so what an earlier look at them said has no
      // weight. Exactly 500 USDT and exactly 10 closings are enough.
      const { depositOk, tradesOk, kycOk } = requirementsOf(person)
      if (!depositOk || !tradesOk || !kycOk) throw refuse(500, 'You do not meet the requirements yet')
      if (!nickname || !coins) throw refuse(400, 'nickname or coins is empty')
      // Only a rejected application may be sent again. It overwrites the old entry, which keeps
      // its id, profit share and past, and the check for taken names skips that entry so that the
      // same name can be used again.
      const before = leadOf(person)
      if (before && before.status !== -1) throw refuse(500, 'You have applied already')
      if (leads.some((lead) => lead !== before && lead.nickname === nickname))
        throw refuse(500, 'This name is taken')
      const asked = { nickname, coins, avatar, introduction, status: 0, remarks: '' } as const
      // With the 45 traders of the seeded list, the first applicant gets id 945 and the next 946,
      // clear of the seeded 501 to 545. Like the ids, this relies on entries never being removed.
      if (before) Object.assign(before, asked)
      else leads.push({ ...asked, ...newcomer, id: 900 + leads.length, person })
      exchange.say(`${nickname} wants to be a lead trader: POST /_control/review-trader {"approve":true}`)
    },
  )

  const mine = (person: Person): Lead => {
    const lead = leadOf(person)
    if (!lead) throw refuse(404, 'No trader profile')
    return lead
  }
  exchange.get('/uc/copy-trader/my-profile', { session: 'needed' }, ({ person }) => {
    const { status, remarks, avatar, nickname, introduction, coins, profitShare } = mine(person)
    return {
      ...{ status: String(status), isApproved: status === 1, remarks, avatar: avatar || null },
      ...{ nickname, introduction, coins, profitSharePct: profitShare, profitShareCap: `${MOST_SHARE}` },
    }
  })
  exchange.post(
    '/uc/copy-trader/my-profile',
    { session: 'needed', form: ['nickname', 'introduction', 'coins', 'avatar', 'profitSharePct'] },
    ({ person, form: { nickname = '', introduction = '', coins = '', avatar = '', profitSharePct } }) => {
      const lead = mine(person)
      if (lead.status !== 1) throw refuse(500, 'Your profile cannot be edited yet')
      if (!nickname) throw refuse(500, 'Enter a name')
      const share = Number(profitSharePct)
      // Written as a negation so that NaN is refused, too: "abc" fails both comparisons. 0 and 30
      // themselves are allowed.
      if (!(share >= 0 && share <= MOST_SHARE))
        throw refuse(400, `profitSharePct "${profitSharePct}" is too much`)
      Object.assign(lead, { nickname, introduction, coins, avatar, profitShare: share })
    },
  )

  /** An admin has looked at an application: { email, approve, remarks }. */
  exchange.control('review-trader', ({ email = exchange.demo.email, approve = true, remarks = '' }) => {
    const lead = mine(exchange.people.byEmail(String(email))!)
    // Status 1 opens the profile for editing and lets others join; with -1 the person may apply
    // again.
    Object.assign(lead, { status: approve ? 1 : -1, remarks })
    return { id: lead.id }
  })
}

/**
 * Spreading this copies only the top level, so newcomers share one `past` object. Replace it for a
 * single trader rather than changing its fields.
 */
const newcomer = {
  profitShare: 10,
  paused: false,
  past: { return: 0, managed: 0, followers: 0, trades: 0, won: 0 },
}
