/*
 * Serves token sales: a paged list, conversion prices, a person's own orders and new
 * subscriptions. The sample projects are copied for each exchange, and their times count from the
 * moment it opened. A subscription passes the checks on window, repeat, limits and pay coin before
 * the spot wallet is charged; then it raises the project's sold figure and joins the order list
 * that is read back later. What was paid is kept in USDT, whichever coin was used.
 */
import Big from 'big.js'
import { refuse, type Exchange } from '../../exchange.ts'
import { pageOf } from '../../paging.ts'
import { move, type Person } from '../../people.ts'
import { readSum } from '../../sums.ts'
import { utcTime } from '../../times.ts'

const [HOUR, DAY] = [3_600_000, 86_400_000]

interface Project {
  id: number
  name: string
  coin: string
  price: string
  tokens: number
  sold: number
  min?: number
  max?: number
  payCoins: string
  category: string
  about: string
  /** Milliseconds from the exchange's opening. */
  opensAfter: number
  /**
   * The sale runs from opensAfter up to, but not including, this moment.
   */
  closesAfter: number
  /**
   * Spread last into the listed row, so a key here replaces a standard field of the same name.
   */
  others?: Record<string, unknown>
}

const offered: Project[] = [
  {
    id: 501,
    name: 'Lumen Grid',
    coin: 'LMG',
    price: '0.05',
    tokens: 20_000_000,
    sold: 12_480_000,
    min: 50,
    max: 5000,
    payCoins: 'usdt, bnb, eth,',
    category: 'Infrastructure',
    about: 'A market for spare solar power, where neighbours sell what their roofs don’t need.',
    opensAfter: -2 * DAY,
    closesAfter: 3 * DAY + 5 * HOUR,
    others: { isHot: 1, websiteUrl: 'https://lumengrid.example', twitterUrl: 'https://x.example/lumengrid' },
  },
  {
    id: 502,
    name: 'Harbor Protocol',
    coin: 'HBP',
    price: '0.0125',
    tokens: 80_000_000,
    sold: 18_000_000,
    min: 20,
    payCoins: 'BNB,USDT,NIX',
    category: 'DeFi',
    about: 'Freight papers that banks and captains can trust.',
    opensAfter: -6 * HOUR,
    closesAfter: 9 * HOUR,
    others: { kycRequired: '1', telegramUrl: 't.me/harbor' },
  },
  {
    id: 503,
    name: 'Tessera',
    coin: 'TSR',
    price: '1.2',
    tokens: 1_500_000,
    sold: 0,
    min: 100,
    max: 2000,
    payCoins: '',
    category: 'Gaming ',
    about: '',
    opensAfter: 2 * DAY + 3 * HOUR,
    closesAfter: 9 * DAY,
    others: { is_featured: true },
  },
  {
    id: 504,
    name: 'Quill',
    coin: 'QLL',
    price: '0.2',
    tokens: 6_000_000,
    sold: 6_000_000,
    payCoins: 'USDT',
    category: 'Gaming',
    about: 'Stories that their readers own a piece of.',
    opensAfter: -40 * DAY,
    closesAfter: -33 * DAY,
  },
]

interface Order {
  id: number
  person: Person
  project: Project
  /**
   * In USDT; divided by the project's price it gives the number of tokens bought.
   */
  paid: Big
  at: number
  /**
   * Tokens handed out; new orders leave it unset, and it is then shown as null.
   */
  given?: Big
}

/** New tokens, sold for a time at a fixed price and handed out afterwards. */
export default function ieo(exchange: Exchange): void {
  const { prices, demo } = exchange
  const openedAt = exchange.now()
  // Subscriptions raise sold in place, so without copies one exchange would change the figures of
  // the next.
  const projects = offered.map((project) => ({ ...project }))
  const orders: Order[] = [
    {
      id: 30_001,
      person: demo,
      project: projects[3]!,
      paid: new Big(250),
      at: openedAt - 35 * DAY,
      given: new Big(1250),
    },
  ]
  const givenOut = ({ closesAfter }: Project) => utcTime(openedAt + closesAfter + 2 * DAY)

  // Two field names depend on the id: 501 is sent with name and max, 502 with projectName and
  // maxAllocation.
  exchange.get('/uc/ieo/page-query', { session: 'none', query: ['pageNo', 'pageSize'] }, ({ query }) => ({
    content: pageOf(projects, query).map((project) => ({
      id: String(project.id),
      [project.id % 2 ? 'name' : 'projectName']: project.name,
      coin: project.coin,
      price: project.price,
      allCount: String(project.tokens),
      alreadySoldCnt: project.sold,
      soldPercentage: null,
      min: project.min ?? 0,
      [project.id % 2 ? 'max' : 'maxAllocation']: project.max,
      startTime: utcTime(openedAt + project.opensAfter),
      endTime: utcTime(openedAt + project.closesAfter),
      acceptedPayCoins: project.payCoins,
      category: project.category,
      short_description: project.about,
      distributionDate: givenOut(project),
      createTime: openedAt + project.opensAfter - 20 * DAY,
      ...project.others,
    })),
  }))

  exchange.get('/uc/ieo/detail', { session: 'none', query: ['id'] }, ({ query }) => {
    const project = projects.find(({ id }) => String(id) === query.id)
    if (!project) throw refuse(404, 'There is no such project')
    // A coin without a price is left out here, just as submit-order refuses it.
    const coins = coinsOf(project).filter((coin) => coin !== 'USDT' && prices.of(coin) > 0)
    return {
      id: project.id,
      payCoinPrices: Object.fromEntries(coins.map((coin) => [coin, `${prices.of(coin)}`])),
    }
  })

  // New orders go to the front, so the first page holds the latest. The seeded order shows 250 /
  // 0.2 = 1250.0000 as its buyCount.
  exchange.get(
    '/uc/ieo/user-order',
    { session: 'needed', query: ['page', 'limit'] },
    ({ person, query }) => ({
      records: pageOf(
        orders.filter((order) => order.person === person),
        { pageNo: query.page, pageSize: query.limit },
      ).map(({ id, project, paid, at, given }) => ({
        id,
        project_id: String(project.id),
        currencyName: project.coin,
        projectName: project.name,
        lockedAmount: paid.toFixed(2),
        buyCount: paid.div(project.price).toFixed(4),
        createTime: utcTime(at),
        distributionDate: givenOut(project),
        giveAmount: given?.toNumber() ?? null,
      })),
    }),
  )

  exchange.post(
    '/uc/ieo/submit-order',
    { session: 'needed', form: ['project_id', 'amount', 'pay_coin'] },
    ({ person, form: { project_id, amount = '', pay_coin = '' } }) => {
      const project = projects.find(({ id }) => String(id) === project_id)
      if (!project) throw refuse(404, 'There is no such project')
      const age = exchange.now() - openedAt
      if (age < project.opensAfter || age >= project.closesAfter) throw refuse(500, 'This sale is not open')
      // Comparing by identity works because orders point at the same project copies that the
      // search above returns.
      if (orders.some((order) => order.person === person && order.project === project))
        throw refuse(500, 'You have already subscribed to this project')
      const paid = readSum(amount)
      // The upper limit is compared as a plain number, since a sale without one uses Infinity,
      // which big.js cannot hold.
      if (paid.lt(project.min ?? 0) || paid.toNumber() > (project.max ?? Infinity))
        throw refuse(500, 'This amount is outside the limits of the sale')
      const price = prices.of(pay_coin)
      // Must come before the division below, which would throw on a price of 0.
      if (!coinsOf(project).includes(pay_coin) || price === 0)
        throw refuse(500, `${pay_coin} is not accepted for this project`)

      // Rounded up so that the coins never cover less than the subscribed value: 100 USDT at a
      // price of 600 costs 0.16666667.
      const cost = paid.div(price).round(8, Big.roundUp)
      // Orders are not removed, so the length gives a fresh id; the first new one is 30002.
      const id = 30_001 + orders.length
      const reason = { kind: 'IEO_SUBSCRIBE', number: `IEO${id}`, memo: project.name }
      // The last check, and the one that takes the money; the sale's own figures change only once
      // it succeeds.
      if (!move(person, 'spot', pay_coin, cost.times(-1), reason))
        throw refuse(500, `Insufficient ${pay_coin} balance`)
      project.sold += paid.div(project.price).toNumber()
      orders.unshift({ id, person, project, paid, at: exchange.now() })
    },
  )
}

/**
 * Turns 'usdt, bnb, eth,' into USDT, BNB and ETH; the filter drops the blank after the last comma.
 * A project that names no coins takes USDT.
 */
const coinsOf = ({ payCoins }: Project): string[] =>
  (payCoins || 'USDT')
    .split(',')
    .map((coin) => coin.trim().toUpperCase())
    .filter(Boolean)
