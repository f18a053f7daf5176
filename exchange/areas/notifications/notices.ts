import type { Exchange } from '../../exchange.ts'
import type { Person } from '../../people.ts'

export interface Notice {
  id: number
  type: string
  title: string
  message: string
  /** An address of the web site; the app finds its own screen for it. */
  action?: string
  metadata?: Record<string, unknown>
  read: boolean
  at: number
}
type News = Partial<Notice> & { title: string }

const all = new WeakMap<Exchange, Map<Person, Notice[]>>()
let notices = 7000

/** A person's notifications, newest first. */
export function noticesOf(exchange: Exchange, person: Person): Notice[] {
  const people = all.get(exchange) ?? new Map<Person, Notice[]>()
  all.set(exchange, people)
  const list = people.get(person) ?? []
  people.set(person, list)
  return list
}

/** Tells somebody what has happened to their account. */
export function notify(exchange: Exchange, person: Person, news: News): Notice {
  const notice = {
    id: ++notices,
    type: 'system',
    message: '',
    read: false,
    at: exchange.now(),
    ...news,
  }
  const list = noticesOf(exchange, person)
  const place = list.findIndex(({ at }) => at <= notice.at)
  list.splice(place < 0 ? list.length : place, 0, notice)
  return notice
}
