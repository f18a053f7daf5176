/*
 * Shows traders and their ratings to others, and keeps each person's list of blocked people. Ids
 * from outside go through `find`, except when unblocking, which searches the caller's own list.
 * Setting up also writes ratings for the first trader, so `p2p.traders` must already hold at least
 * two: one to be rated and one to rate.
 */
import { refuse, type Exchange } from '../../exchange.ts'
import { pageOf } from '../../paging.ts'
import type { Person } from '../../people.ts'
import { localTime } from '../../times.ts'
import { adViews } from './adViews.ts'
import { p2pOf } from './p2pEngine.ts'
import type { Trader } from './p2pRecords.ts'

const HOUR = 3_600_000
const comments = [
  'Fast and friendly',
  '',
  'Released within two minutes.',
  'Answered every question in the chat, and the money was there before I had finished my tea.',
  '',
]

/** Who somebody trades with, and with whom they no longer want to. */
export default function traders(exchange: Exchange): void {
  const p2p = p2pOf(exchange)
  const views = adViews(exchange)

  // Takes a person's number or a trader's public id. The number is tried first; public ids are
  // searched only when no person has it.
  function find(uid: string | undefined): Trader {
    const person = exchange.people.all.find(({ id }) => String(id) === uid)
    const trader = person ? p2p.traderOf(person) : p2p.traders.find(({ publicId }) => publicId === uid)
    if (!trader) throw refuse(404, 'Trader not found')
    return trader
  }

  // Enough ratings for more than one page.
  const [famous, ...others] = p2p.traders
  // Ratings are 31 hours apart, from 1860 hours ago to 496, and are pushed oldest first as the
  // record demands. Places 7, 22 and 37 are the negative ones.
  for (let place = 0; place < 45; place++)
    famous!.ratings.push({
      id: p2p.number(),
      by: others[place % others.length]!.person,
      isPositive: place % 15 !== 7,
      comment: place % 15 === 7 ? 'Took an hour to release.' : comments[place % comments.length]!,
      at: exchange.now() - (60 - place) * 31 * HOUR,
    })

  exchange.get('/uc/p2p/trader-profile', { session: 'none', query: ['uid'] }, ({ query }) => {
    const trader = find(query.uid)
    return {
      ...views.traderView(trader),
      activeAds: p2p.ads
        .filter(({ owner, isOnline, isDeleted }) => owner === trader.person && isOnline && !isDeleted)
        .map(views.offer),
    }
  })
  exchange.get(
    '/uc/p2p/user-ratings',
    { session: 'optional', query: ['uid', 'pageNo', 'pageSize'] },
    ({ query }) => {
      // Newest first. `toReversed` makes a copy, so the stored order stays as it is. The totals
      // below count all ratings, not the page: 45 at 20 a page are 3 pages.
      const ratings = find(query.uid).ratings.toReversed()
      return {
        records: pageOf(ratings, query).map(({ id, by, isPositive, comment, at }) => ({
          id,
          rating: isPositive ? 1 : 0,
          comment: comment || null,
          createdAt: localTime(at),
          raterName: p2p.traderOf(by).name,
          raterUid: by.id,
        })),
        total: ratings.length,
        pages: Math.ceil(ratings.length / Number(query.pageSize)),
      }
    },
  )

  // Hands out the array itself, so that adding and removing below change the trader's record.
  const blockedBy = (person: Person) => p2p.traderOf(person).blocked
  exchange.get('/uc/p2p/blocked-users', { session: 'needed' }, ({ person }) =>
    blockedBy(person).map(({ id, person: other, reason, at }) => ({
      id,
      blockedUid: other.id,
      blockedName: p2p.traderOf(other).name,
      reason,
      createdAt: localTime(at),
    })),
  )
  exchange.post('/uc/p2p/block-user', { session: 'needed', form: ['blockedUid'] }, ({ person, form }) => {
    const other = find(form.blockedUid).person
    if (other === person) throw refuse(400, 'You cannot block yourself')
    // Blocking somebody twice succeeds quietly and adds no second entry.
    if (!p2p.hasBlocked(person, other))
      blockedBy(person).push({ id: p2p.number(), person: other, reason: '', at: exchange.now() })
  })
  exchange.post('/uc/p2p/unblock-user', { session: 'needed', form: ['blockedUid'] }, ({ person, form }) => {
    const blocked = blockedBy(person)
    // Compares with the person's number, which is what the list above sends as `blockedUid`.
    const at = blocked.findIndex((one) => String(one.person.id) === form.blockedUid)
    // Must come before the splice: an index of -1 would remove the last entry instead.
    if (at < 0) throw refuse(404, 'This user is not blocked')
    blocked.splice(at, 1)
  })
}
