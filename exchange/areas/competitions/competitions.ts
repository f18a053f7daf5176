/*
 * Lists trading competitions, shows a leaderboard for each and lets people join. The competitions
 * are a fixed table with times relative to the exchange's opening; what changes is `joined`, a set
 * of people for each competition. The list reads it for the number of participants, the
 * leaderboard for the caller's own entry, and joining is the one step that writes to it.
 */
import { refuse, type Exchange } from '../../exchange.ts'
import type { Person } from '../../people.ts'
import { utcTime } from '../../times.ts'

const DAY = 86_400_000

/**
 * `others` counts participants besides those who join here, and `most` goes out as
 * `maxParticipants`. `status` is plain text that doesn't follow from `from` and `to`, so a change
 * to the days needs a look at it as well.
 */
interface Competition {
  publicId: string
  name: string
  type: string
  status: string
  prizePool: number
  coin?: string
  prizes: unknown
  /** Days from the exchange's opening. */
  from: number
  to: number
  others: number
  most: number
}

/**
 * `prizes` takes a different form in each entry (JSON text, null, a plain word, an empty array)
 * and is passed on unchanged, so readers of the list have to cope with all of them.
 */
const competitions: Competition[] = [
  {
    ...{ publicId: 'winter/26', name: 'Winter Volume Cup', type: 'volume', status: 'active' },
    ...{ prizePool: 10_000, coin: 'USDT', prizes: '[{"rank":1,"amount":"5000"},{"rank":2,"amount":3000}]' },
    ...{ from: -5, to: 9, others: 1289, most: 0 },
  },
  {
    ...{ publicId: 'pnl-7', name: 'Best P&L of the week', type: 'pnl', status: 'upcoming' },
    ...{ prizePool: 2500, prizes: null, from: 2, to: 9, others: 44, most: 500 },
  },
  {
    ...{ publicId: 'roi-1', name: 'ROI Masters', type: 'roi', status: 'completed', coin: 'BTC' },
    ...{ prizePool: 0.25, prizes: 'soon', from: -40, to: -12, others: 310, most: 0 },
  },
  {
    ...{ publicId: 'old', name: 'Autumn Sprint', type: 'volume', status: 'cancelled' },
    ...{ prizePool: 1000, prizes: [], from: -90, to: -80, others: 12, most: 0 },
  },
]

/** Who trades most, or best, wins. */
export default function tradingCompetitions(exchange: Exchange): void {
  const openedAt = exchange.now()
  // The keys are the objects of the table themselves, so lookups must use an entry found in
  // `competitions`, never a copy. As each has its set from the start, `get(one)!` holds.
  const joined = new Map<Competition, Set<Person>>(competitions.map((one) => [one, new Set()]))

  exchange.get('/uc/competition/list', { session: 'optional' }, ({ person }) => ({
    records: competitions.map((one) => {
      // The fields taken out here stay internal or go out under another name. With `from: -5` and
      // `to: 9`, the cup starts five days before the opening and ends nine days after it; the
      // start goes through `utcTime`, the end stays a number of milliseconds.
      const { prizes, from, to, others, most, ...rest } = one
      const isIn = person !== undefined && joined.get(one)!.has(person)
      return {
        ...rest,
        ...{
          startTime: utcTime(openedAt + from * DAY),
          endTime: openedAt + to * DAY,
          prizeDistribution: prizes,
        },
        ...{ participants: others + joined.get(one)!.size, maxParticipants: most },
        ...{ joined: isIn ? 1 : 0, disqualified: false },
      }
    }),
  }))

  exchange.get(
    '/uc/competition/leaderboard',
    { session: 'optional', query: ['competitionId'] },
    ({ person, query }) => {
      const one = competitions.find(({ publicId }) => publicId === query.competitionId)
      if (!one) throw refuse(404, 'No such competition')
      if (one.status === 'upcoming') return []
      // The same four rivals appear in each competition that isn't upcoming, with volumes of
      // 2,400,000, 1,200,000, 800,000 and 600,000.
      const others = ['cr***er', 'Satoshi fan', 'night_owl', 'anna'].map((displayName, place) => ({
        ...{ rank: place + 1, displayName, isMe: false },
        ...{ tradingVolume: 2_400_000 / (place + 1), pnl: [1234.5, -50, 8800, 0][place] },
      }))
      const isIn = person !== undefined && joined.get(one)!.has(person)
      // Comes after the four rivals, hence rank 5. Its numbers are strings and `isMe` is 1, unlike
      // in the other entries.
      const own = { rank: '5', displayName: 'me', tradingVolume: '1200', pnl: '12.5', isMe: 1 }
      return {
        entries: isIn ? [...others, own] : others,
        myRank: isIn ? 5 : null,
        meDisqualified: false,
        lastUpdated: new Date(exchange.now()).toISOString(),
      }
    },
  )

  exchange.post(
    '/uc/competition/join',
    { session: 'needed', form: ['competitionId'] },
    ({ person, form }) => {
      const one = competitions.find(({ publicId }) => publicId === form.competitionId)
      if (!one || !['active', 'upcoming'].includes(one.status))
        throw refuse(500, 'This competition is closed')
      if (joined.get(one)!.has(person)) throw refuse(500, 'You have joined already')
      joined.get(one)!.add(person)
    },
  )
}
