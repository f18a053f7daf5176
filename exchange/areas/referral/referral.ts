/*
 * Answers the referral, affiliate and partner screens from fixed sample data. The demo account
 * sees invitees, payouts and a place on the leaderboard, while others get empty or general
 * answers. The only thing that requests change is the set of applications: applying adds the
 * person, and the status route reads it. Several answers mix text and numbers for the same kind of
 * value, so whoever reads them has to accept both.
 */
import { refuse, type Exchange } from '../../exchange.ts'
import type { Person } from '../../people.ts'
import { localTime } from '../../times.ts'

const DAY = 86_400_000

/**
 * `joined` is in milliseconds, and `email` may be null, as it is for the third invitee.
 */
interface Invitee {
  id: number
  email: string | null
  joined: number
  trades: number
  verified: boolean
}
/** Days ago, coin, amount, invitee, level, source, market. */
type Payout = [number, string, string, string, number, string, string?]

/**
 * Newest first, and sent in this order. Ages may be fractions: 0.1 days is 2.4 hours. The position
 * of a row also decides the shape in which it is sent, so inserting one flips all that follow.
 */
const payouts: Payout[] = [
  [0.1, 'USDT', '1.25', 'mira@mail.example', 1, 'TRADE', 'SPOT'],
  [2, 'usdt', '5', 'tom@mail.example', 1, 'SIGNUP_BONUS'],
  [5, 'USDT', '0.4821', 'mira@mail.example', 1, 'TRADE', 'FUTURES'],
  [12, 'USDT', '0.0312', 'night_owl', 2, 'TRADE', 'OPTIONS'],
  [26, 'USDT', '10', 'mira@mail.example', 1, 'KYC_BONUS'],
  [41, 'BTC', '0.00001204', 'mira@mail.example', 1, 'TRADE', 'SPOT'],
  [70, 'USDT', '3.1', 'mira@mail.example', 1, 'TRADE', 'SPOT'],
  [101, 'USDT', '2.05', 'night_owl', 2, 'WITHDRAWAL_FEE'],
]

/** Friends who were brought along, and what their trades pay. */
export default function referral(exchange: Exchange): void {
  const { demo } = exchange
  demo.record.promotionCode = 'NRV7K2QX'
  // Reads the clock on each call. Payouts are dated per request and keep their age, whereas the
  // invitees' `joined` is fixed once at set-up.
  const ago = (days: number) => exchange.now() - days * DAY
  const invitees: Invitee[] = [
    { id: 204411, email: 'mira@mail.example', joined: ago(120), trades: 48, verified: true },
    { id: 204987, email: 'tom@mail.example', joined: ago(2), trades: 0, verified: false },
    { id: 205003, email: null, joined: ago(1), trades: 3, verified: false },
  ]
  const isDemo = (person: Person) => person === demo
  // Lives as long as this exchange does and is keyed by the person object, not by the email in the
  // form.
  const applications = new Set<Person>()

  // The demo account gets the text "3", everybody else the number 0.
  exchange.post('/uc/referral/count', { session: 'needed' }, ({ person }) =>
    isDemo(person) ? String(invitees.length) : 0,
  )
  exchange.get('/uc/referral/list', { session: 'needed' }, ({ person }) =>
    isDemo(person)
      ? invitees.map(({ id, email, joined, trades, verified }) => ({
          ...{ id, email, trade_count: trades },
          registration_time: localTime(joined),
          realNameStatus: verified ? 2 : 0,
        }))
      : [],
  )
  // Rows at odd places go out in camel case with numbers, those at even places in snake case with
  // text. The first has `reward_amount` "1.25" and `level` "1"; the second has `rewardAmount` 5
  // and `tier` 1. Without a market, the even shape says null and the odd one leaves `eventSource`
  // undefined.
  exchange.post('/uc/referral/commission-history', { session: 'needed' }, ({ person }) =>
    isDemo(person)
      ? payouts.map(([days, coin, amount, user, level, source, market], index) =>
          index % 2
            ? {
                ...{ rewardAmount: Number(amount), coin, depositUsername: user, tier: level },
                ...{ sourceType: source, eventSource: market, auditDate: localTime(ago(days)) },
              }
            : {
                ...{ reward_amount: amount, coin, deposit_username: user, level: String(level) },
                ...{ source_type: source, event_source: market ?? null, audit_date: localTime(ago(days)) },
              },
        )
      : [],
  )

  exchange.get(
    '/uc/referral/leaderboard',
    { session: 'needed', query: ['period', 'limit'] },
    ({ person, query }) => {
      // The part of the all-time commission that falls in the period. An unknown period finds
      // nothing here and is refused, rather than giving NaN amounts.
      const share = { all: 1, '90d': 0.4, '30d': 0.15, '7d': 0.03 }[query.period!]
      if (share === undefined) throw refuse(400, `period "${query.period}" is not known`)
      // Only commission shrinks with the period; invitee counts stay at 310, 220 and 130. For
      // "30d" the three get 1230.00, 915.00 and 600.00, as text with two decimals.
      const others = ['cr***@mail.example', 'Satoshi fan', 'jo***@mail.example'].map(
        (displayName, place) => ({
          ...{ rank: place + 1, displayName, inviteeCount: 310 - 90 * place, isMe: false },
          ...{ totalCommission: ((8200 - 2100 * place) * share).toFixed(2), commissionUnit: 'USDT' },
        }),
      )
      // This commission stays an unrounded number without a unit, unlike the text in the rows
      // above. `rank` is a number too, but `myRank` repeats it as text.
      const own = { rank: 4, displayName: '', inviteeCount: 3, totalCommission: 21.9 * share, isMe: true }
      return isDemo(person) ? { entries: [...others, own], myRank: '4' } : { entries: others, myRank: null }
    },
  )
  // Tiers are not in order, and one rate has no `enabled` at all, so neither position nor that
  // field can be relied on.
  exchange.post('/uc/referral/public-rates', { session: 'optional' }, () => ({
    rates: [
      { event_source: 'SPOT', tier_level: 2, share_rate: '0.1', enabled: 1 },
      { event_source: 'SPOT', tier_level: 1, share_rate: '0.25' },
      { event_source: 'SPOT', tier_level: 3, share_rate: 0.05, enabled: true },
      { event_source: 'FUTURES', tier_level: 1, share_rate: '0.3', enabled: 1 },
    ],
    signupBonusAmount: '5',
    kycBonusAmount: 10,
    signupBonusEnabled: 1,
    kycBonusEnabled: true,
  }))
  // Written by hand, not summed from the lists above. The event counts match `payouts`, six rows
  // of level 1 and two of level 2, and depth 1 matches the three invitees; a change there has to
  // be repeated here.
  exchange.post('/uc/referral/network', { session: 'needed' }, ({ person }) =>
    isDemo(person)
      ? {
          maxTier: 3,
          tiers: [
            { depth: 1, member_count: 3 },
            { depth: '2', member_count: '7' },
          ],
          earningsByTier: [
            { level: 1, event_count: 6, total_earned: '19.84' },
            { level: 2, event_count: 2, total_earned: 2.08 },
          ],
        }
      : { maxTier: 3, tiers: [], earningsByTier: [] },
  )

  exchange.get('/uc/affiliate/tiers-public', { session: 'none' }, () => ({
    tiers: [
      { tierName: 'Bronze', commissionRate: 0.3 },
      { tierName: 'Silver', commissionRate: '0.4' },
      { tierName: 'Gold', commissionRate: 0.5 },
    ],
  }))
  // `status` stays null even after applying; only the flag changes.
  exchange.get('/uc/affiliate/my-status', { session: 'needed' }, ({ person }) => ({
    status: null,
    hasPendingApplication: applications.has(person),
  }))
  exchange.post(
    '/uc/partner/apply',
    { session: 'needed', form: ['businessName', 'email', 'url?'] },
    ({ person, form }) => {
      // Asks for no more than an @ with something other than spaces on both sides.
      if (!/^\S+@\S+$/.test(form.email!)) throw refuse(500, 'This email address is not valid')
      // Nothing takes a person out of the set, so a second application is refused from then on.
      if (applications.has(person)) throw refuse(500, 'Your application is being reviewed already')
      applications.add(person)
    },
  )
}
