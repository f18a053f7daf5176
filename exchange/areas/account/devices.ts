import { refuse, type Exchange } from '../../exchange.ts'
import { pageOf } from '../../paging.ts'
import type { Person } from '../../people.ts'

interface Device {
  jti: string
  device?: string
  os?: string
  browser?: string
  ip: string
  country?: string
  seen: number
}

const MINUTE_MS = 60_000
const DAY_MS = 24 * 60 * MINUTE_MS

/** Where a person is signed in, and what happened on the account. */
export default function devices(exchange: Exchange): void {
  const { people, demo, http } = exchange
  /** Devices by session token. */
  const known = new Map<string, Device>()
  let sessions = 0
  const deviceOf = (token: string): Device => {
    const device = known.get(token) ?? { jti: `s-${++sessions}`, ip: '203.0.113.7', seen: exchange.now() }
    known.set(token, device)
    return device
  }
  http.addHook('onRequest', async ({ headers }) => {
    const token = headers.authorization
    if (!token || !people.bySession(token)) return
    const isPhone = /NorvantaApp|Android/.test(headers['user-agent'] ?? '')
    const client = isPhone ? { device: 'Mobile', os: 'Android' } : { device: 'Desktop', browser: 'Chrome' }
    Object.assign(deviceOf(token), { ...client, seen: exchange.now() })
  })
  const elsewhere = (device: Omit<Device, 'jti' | 'seen'>, ago: number) =>
    Object.assign(deviceOf(people.signIn(demo)), { ...device, seen: exchange.now() - ago })
  elsewhere(
    { device: 'Desktop', browser: 'Firefox', ip: '198.51.100.23', country: 'Portugal' },
    90 * MINUTE_MS,
  )
  elsewhere({ ip: '192.0.2.44' }, 12 * DAY_MS)

  exchange.get('/uc/account/sessions', { session: 'needed' }, ({ person, request }) =>
    people.sessionsOf(person).map((token) => {
      const { seen, ...device } = deviceOf(token)
      return {
        ...device,
        current: token === request.headers.authorization,
        lastSeen: seen,
        inactive: exchange.now() - seen > DAY_MS,
      }
    }),
  )
  exchange.post('/uc/account/sessions/revoke', { session: 'needed', form: ['jti'] }, ({ person, form }) => {
    const token = people.sessionsOf(person).find((one) => deviceOf(one).jti === form.jti)
    if (!token) throw refuse(500, 'This device is logged out already')
    people.signOut(token)
  })
  exchange.post('/uc/account/sessions/revoke-others', { session: 'needed' }, ({ person, request }) => {
    const others = people.sessionsOf(person).filter((token) => token !== request.headers.authorization)
    others.forEach((token) => people.signOut(token))
    return { revoked: others.length }
  })

  const kinds = ['Login', 'Password change', 'Login', 'Withdraw address added', 'Login', '2FA check']
  const log = Array.from({ length: 45 }, (_, index) => ({
    id: 9000 - index,
    action: kinds[index % kinds.length],
    time:
      index % 2
        ? exchange.now() - index * 437 * MINUTE_MS
        : isoTime(exchange.now() - index * 437 * MINUTE_MS),
    // The oldest entries name no device yet.
    ...(index > 42
      ? { browser: 'Web' }
      : { device: index % 3 ? 'Mobile · Android' : 'Windows 10 · Firefox' }),
    ip: index % 3 ? '203.0.113.7' : '198.51.100.23',
    location: index % 4 ? 'Lisbon, Portugal' : '',
  }))
  const firstLine = ({ record }: Person) => ({
    id: 1,
    action: 'Login',
    time: record.lastLoginTime,
    device: 'Mobile · Android',
    ip: '203.0.113.7',
  })
  exchange.get(
    '/uc/activity/log',
    { session: 'needed', query: ['page', 'pageSize'] },
    ({ person, query: { page, pageSize } }) => {
      const lines = person.newcomer ? [firstLine(person)] : log
      return { records: pageOf<object>(lines, { pageNo: page, pageSize }), total: lines.length }
    },
  )
}

const isoTime = (ms: number) => new Date(ms).toISOString()
