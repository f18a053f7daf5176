import type { Exchange } from '../../exchange.ts'

const MINUTE_MS = 60_000

/** Where a person is signed in, and what happened on the account. */
export default function devices(exchange: Exchange): void {
  exchange.get('/uc/account/sessions', { session: 'needed' }, () => [
    {
      jti: 'this',
      current: true,
      device: 'Mobile',
      os: 'Android',
      ip: '203.0.113.7',
      lastSeen: exchange.now(),
    },
    {
      jti: 'desk',
      current: false,
      device: 'Desktop',
      browser: 'Firefox',
      ip: '198.51.100.23',
      lastSeen: exchange.now() - 90 * MINUTE_MS,
    },
  ])

  const kinds = ['Login', 'Password change', 'Login', 'Withdraw address added', 'Login', '2FA check']
  const log = Array.from({ length: 45 }, (_, index) => ({
    id: 9000 - index,
    action: kinds[index % kinds.length],
    time:
      index % 2
        ? exchange.now() - index * 437 * MINUTE_MS
        : isoTime(exchange.now() - index * 437 * MINUTE_MS),
    device: index % 3 ? 'Mobile · Android' : 'Windows · Firefox',
    ip: index % 3 ? '203.0.113.7' : '198.51.100.23',
    location: index % 4 ? 'Lisbon, Portugal' : '',
  }))
  exchange.get(
    '/uc/activity/log',
    { session: 'needed', query: ['page', 'pageSize'] },
    ({ query: { page, pageSize } }) => {
      const from = (Number(page) - 1) * Number(pageSize)
      return { records: log.slice(from, from + Number(pageSize)), total: log.length }
    },
  )
}

const isoTime = (ms: number) => new Date(ms).toISOString()
