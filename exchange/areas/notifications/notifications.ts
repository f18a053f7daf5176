/*
 * Serves each signed-in person's notices, their unread count and their preferences, and lets
 * controls add notices or set how many are unread. The list, count and mark routes all take the
 * person's notices from noticesOf, and marking sets the read flag on those same objects, which
 * later calls then see. Preferences live in a map inside this function and affect the unread
 * count, not the list. At set-up the demo account is given the seeds and then forty monthly
 * statements.
 */
import { refuse, type Exchange } from '../../exchange.ts'
import { pageOf } from '../../paging.ts'
import type { Person } from '../../people.ts'
import { noticesOf, notify, type Notice } from './notices.ts'

const [MINUTE, HOUR, DAY] = [60_000, 3_600_000, 86_400_000]
const types = ['system', 'trading', 'account', 'security']
const categories = ['trading', 'account', 'system', 'promotions']
const channels = ['inApp', 'push', 'email']
type Preferences = Record<string, Record<string, boolean>>

/** Notifications, how many are unread, and which ones the user wants. */
export default function notifications(exchange: Exchange): void {
  const preferences = new Map<Person, Preferences>()
  // The first call for a person stores an all-on set and later calls return that same object, so a
  // caller that writes to the result has changed the stored preferences.
  const preferencesOf = (person: Person): Preferences => {
    const known =
      preferences.get(person) ??
      Object.fromEntries(categories.map((category) => [category, { inApp: true, push: true, email: true }]))
    preferences.set(person, known)
    return known
  }
  // A read notice doesn't count, and an unread one is left out only when inApp for its type is
  // exactly false. Types without a category of the same name, such as 'security' or 'PRICE_ALERT',
  // find no flags and count for as long as they are unread.
  const rings = (person: Person, { type, read }: Notice) =>
    !read && preferencesOf(person)[type]?.inApp !== false

  /** Two services write these rows, each in its own way. */
  const row = ({ id, type, title, message, action, metadata, read, at }: Notice) => ({
    id,
    type,
    title,
    ...(id % 2 ? { message, read } : { content: message, isRead: read ? 1 : 0 }),
    ...(action !== undefined && { action }),
    ...(metadata && { metadata }),
    [id % 2 ? 'createdAt' : 'createTime']: new Date(at).toISOString(),
  })

  exchange.get(
    '/uc/notifications',
    { session: 'needed', query: ['page', 'size', 'type?'] },
    ({ person, query: { page, size, type } }) => {
      // The filter takes the four known types alone. A seeded 'PRICE_ALERT' notice therefore shows
      // up in the unfiltered list but can't be asked for by its type.
      if (type !== undefined && !types.includes(type)) throw refuse(400, `type "${type}" is not known`)
      const list = noticesOf(exchange, person).filter((notice) => type === undefined || notice.type === type)
      // The total is taken after the type filter and before paging, so it tells how many pages
      // this filter has.
      return { records: pageOf(list, { pageNo: page, pageSize: size }).map(row), total: String(list.length) }
    },
  )
  exchange.get(
    '/uc/notifications/unread-count',
    { session: 'needed' },
    ({ person }) => noticesOf(exchange, person).filter((notice) => rings(person, notice)).length,
  )
  exchange.post('/uc/notifications/mark-read', { session: 'needed', form: ['id'] }, ({ person, form }) => {
    // Form fields are texts, so the id is compared as one. The search stays within the person's
    // own list, and somebody else's id ends in the same 404 as an unknown one.
    const notice = noticesOf(exchange, person).find(({ id }) => String(id) === form.id)
    if (!notice) throw refuse(404, 'No such notification')
    notice.read = true
  })
  exchange.post('/uc/notifications/mark-all-read', { session: 'needed' }, ({ person }) => {
    // This marks notices of every type, also those that the preferences keep out of the unread
    // count.
    for (const notice of noticesOf(exchange, person)) notice.read = true
  })

  exchange.get('/uc/notifications/preferences', { session: 'needed' }, ({ person }) => ({
    categories: preferencesOf(person),
  }))
  exchange.post('/uc/notifications/preferences', { session: 'needed', json: true }, ({ person, json }) => {
    const known = preferencesOf(person)
    // Nested flags become a flat list: { trading: { push: false } } gives one change with category
    // 'trading', channel 'push' and on false. Without categories there are no changes, and the
    // answer is the present state.
    const changes = Object.entries((json.categories ?? {}) as Preferences).flatMap(([category, flags]) =>
      Object.entries(flags).map(([channel, on]) => ({ category, channel, on })),
    )
    for (const { category, channel, on } of changes) {
      if (!known[category] || !channels.includes(channel) || typeof on !== 'boolean')
        throw refuse(400, `${category}.${channel} can't be ${String(on)}`)
      // known is the stored object, so this assignment is all the saving there is.
      known[category][channel] = on
    }
    return { categories: known }
  })

  const { demo } = exchange
  // An email that belongs to nobody falls back to the demo account instead of failing.
  const whose = (email: unknown) => exchange.people.byEmail(String(email)) ?? demo

  /** { title, type, action … } tells the demo account, or `email`'s, something new. */
  exchange.control('notify', ({ email, ...news }) => {
    return notify(exchange, whose(email), news as { title: string }).id
  })
  /** { count } leaves that many unread. */
  exchange.control('unread', ({ email, count }) => {
    const person = whose(email)
    const list = noticesOf(exchange, person)
    // The length is read anew on each pass, so the loop needs notify to add to this very list.
    while (list.length < Number(count)) notify(exchange, person, { title: 'Maintenance is over' })
    // With a count of 2 and five notices, places 0 and 1 become unread and the other three read,
    // whatever they were before.
    list.forEach((notice, place) => (notice.read = place >= Number(count)))
  })

  // Seeds hold ages, not times, so they are turned into times by the exchange's clock at set-up.
  for (const [age, news] of seeds) notify(exchange, demo, { at: exchange.now() - age, ...news })
  // Numbers fall as age grows: the statement of 30 days ago is no. 40, and the one of 1200 days
  // ago is no. 1.
  for (let month = 1; month <= 40; month++)
    notify(exchange, demo, {
      ...{ type: 'account', read: true, at: exchange.now() - 30 * DAY * month },
      ...{ title: 'Monthly statement', message: `Your statement no. ${41 - month} is ready.` },
    })
}

/**
 * Each entry pairs an age in milliseconds with its news, youngest first. The list may stand below
 * the function because it is read when that is called, not when it is defined.
 */
const seeds: [number, Partial<Notice> & { title: string }][] = [
  [
    4 * MINUTE,
    {
      ...{ type: 'account', title: 'Withdrawal completed' },
      ...{ message: '120 USDT have left for the address ending in 9f3c.', action: '/wallet/history' },
    },
  ],
  [
    3 * HOUR,
    {
      ...{ type: 'trading', title: 'Order update', message: 'Your stop order has ended.' },
      metadata: { reasonCode: 'order.expired.stop_not_fillable', symbol: 'btc/usdt' },
    },
  ],
  [
    DAY + HOUR,
    { type: 'security', title: 'New login', message: 'Somebody logged in from a new device in Lisbon.' },
  ],
  [
    2 * DAY,
    {
      ...{ type: 'system', title: 'Message from our team', message: 'Read it in your inbox.', read: true },
      metadata: { source: 'admin-message' },
    },
  ],
  [
    3 * DAY,
    {
      ...{ type: 'account', title: 'Compliance', message: 'Screening has ended.', read: true },
      metadata: { reasonCode: 'aml.passed' },
    },
  ],
  [
    4 * DAY,
    { type: 'PRICE_ALERT', title: 'BTC above 70,000', message: 'Your price was reached.', read: true },
  ],
  [
    6 * DAY,
    { type: 'system', title: 'Scheduled maintenance', message: 'Sunday, 02:00 to 02:30 UTC.', read: true },
  ],
]
