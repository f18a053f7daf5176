import type { Exchange } from '../../exchange.ts'
import { move, type Person } from '../../people.ts'

/** Somebody whose futures orders others copy, or who has asked for that. */
export interface Lead {
  id: number
  /** Missing for those who only fill the list, until somebody copies them. */
  person?: Person
  nickname: string
  avatar: string
  introduction: string
  coins: string
  /** -1 rejected, 0 under review, 1 approved. */
  status: -1 | 0 | 1
  remarks: string
  profitShare: number
  paused: boolean
  past: Past
}
/** What a trader did before the exchange was opened. */
interface Past {
  /** Per cent in 30 days. */
  return: number
  managed: number
  followers: number
  trades: number
  /** Share of the trades that won. */
  won: number
}

const all = new WeakMap<Exchange, Lead[]>()

/** All lead traders, the best 30 days first. Whoever applies comes last. */
export function leadsOf(exchange: Exchange): Lead[] {
  const leads = all.get(exchange) ?? seedLeads()
  all.set(exchange, leads)
  return leads
}

export const publicId = ({ id }: Lead): string => `LT${id}`

const known = [
  [
    'Marta Lindqvist',
    'Swing trades in the two largest coins. I size small, cut losers early and never add to them.',
  ],
  ['Kestrel', 'Momentum, a few hours at a time.'],
  ['Ines Okafor', ''],
  ['On holiday', 'Back in the autumn.'],
]
const first = ['Amber', 'Quiet', 'Northern', 'Paper', 'Second', 'Silver', 'Slow', 'Tidal', 'Winter']
const second = ['Anchor', 'Ledger', 'Harbour', 'Meridian', 'Pine']

function seedLeads(): Lead[] {
  const names = first.flatMap((one) => second.map((other) => [`${one} ${other}`, '']))
  return [...known, ...names].slice(0, 45).map(([nickname = '', introduction = ''], place): Lead => {
    return {
      id: 501 + place,
      nickname,
      avatar: '',
      introduction,
      coins: place % 3 === 0 ? 'BTC/USDT,ETH/USDT' : 'BTC/USDT, SOL/USDT, XRP/USDT',
      status: 1,
      remarks: '',
      profitShare: 10,
      paused: nickname === 'On holiday',
      past: {
        return: Math.round((44 - place * 1.31) * 100) / 100,
        managed: 1500 + Math.round(90_000 / (place + 1)),
        followers: Math.round(812 / (place + 1)),
        trades: 12 + ((place * 37) % 140),
        won: (68 - Math.round(place * 0.7) + ((place * 13) % 7)) / 100,
      },
    }
  })
}

/** The account that a trader trades with. */
export function accountOf({ people }: Exchange, lead: Lead): Person {
  if (!lead.person) {
    const name = lead.nickname.replaceAll(' ', '.').toLowerCase()
    lead.person = people.add(`${name}@norvanta.example`, 'Trader1234', { realNameStatus: 2 })
    move(lead.person, 'futures', 'USDT', 50_000)
  }
  return lead.person
}

/** What was won up to each of the last `days` days, with ups and downs. */
export function pastCurve({ id, past }: Lead, days: number): number[] {
  const total = (past.return / 100) * past.managed
  return Array.from({ length: 30 }, (_, day) => {
    const wave = Math.sin(id + day / 2.3) * Math.sin((day / 29) * Math.PI) * 0.22
    return Math.round(total * (day / 29 + wave) * 100) / 100
  }).slice(-days)
}
