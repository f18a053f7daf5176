import type { Exchange } from '../../exchange.ts'
import type { Person } from '../../people.ts'

/** The bell's number, and the traders that the home tab shows. */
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

  const query = ['pageNo', 'pageSize', 'sort?', 'dir?', 'window?']
  exchange.get('/uc/copy-trader/page', { session: 'none', query }, () => ({
    content: [
      trader('t1', 'Marta Lindqvist', {
        windowed_pnl: '18420.5',
        aum: '96000',
        windowed_trades: 41,
        follower_count: 812,
      }),
      trader('t2', 'Kestrel', {
        windowed_pnl: 0,
        windowed_trades: 0,
        lifetime_30d_return: '14.62',
        followersCount: 377,
      }),
      trader('t3', 'On holiday', { windowed_pnl: -420, aum: 9000 }),
      trader('t4', 'Ines Okafor', { windowed_pnl: 6120, aum: 61000, follower_count: '154' }),
      trader('t5', 'Newcomer', { status: 0, lifetime_30d_return: 90 }),
    ],
  }))
}

const trader = (public_id: string, nickname: string, figures: object) => ({
  public_id,
  nickname,
  status: 1,
  ...figures,
})
