import type { Exchange } from '../../exchange.ts'

/** The demo account, everybody's user record, and the end of a session. */
export default function account(exchange: Exchange): void {
  const { people, demo } = exchange
  exchange.say(`demo account: ${demo.email}, password ${demo.password}`)

  exchange.get('/uc/user-info', { session: 'needed' }, ({ person }) => ({
    id: person.id,
    email: person.email,
    ...person.record,
  }))
  exchange.post('/uc/logout', { session: 'needed' }, ({ request }) =>
    people.signOut(request.headers.authorization ?? ''),
  )

  /** A session without the log-in screen, for tests that begin signed in. */
  exchange.control('sign-in', ({ email = demo.email }) =>
    people.signIn(people.byEmail(String(email)) ?? demo),
  )
  exchange.control('end-sessions', ({ email = demo.email }) =>
    people.endSessions(people.byEmail(String(email)) ?? demo),
  )
  exchange.control('user', ({ email = demo.email, ...record }) =>
    Object.assign((people.byEmail(String(email)) ?? demo).record, record),
  )
}
