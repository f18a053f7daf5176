/*
 * Keeps an unread count for each person in memory. The route answers 0 for somebody without an
 * entry, and the control sets the demo account's count when no one has the given email.
 */
import type { Exchange } from '../../exchange.ts'
import type { Person } from '../../people.ts'

/** The bell's number. */
export default function home(exchange: Exchange): void {
  const unread = new Map<Person, number>([[exchange.demo, 3]])
  exchange.get(
    '/uc/notifications/unread-count',
    { session: 'needed' },
    ({ person }) => unread.get(person) ?? 0,
  )
  exchange.control('unread', ({ email, count }) => {
    const person = exchange.people.byEmail(String(email)) ?? exchange.demo
    unread.set(person, Number(count))
  })
}
