/*
 * Serves a paged list of news, single announcements and fixed pages, all without a session. The
 * news are built once when the function runs: the seeds first, then generated entries up to 45,
 * newest first. The row function shapes them for both news routes, and the single one adds a
 * readable time on top. Fixed pages come from a table by their key.
 */
import { refuse, type Exchange } from '../../exchange.ts'
import { pageOf } from '../../paging.ts'
import { localTime } from '../../times.ts'

const DAY = 24 * 3_600_000
interface News {
  id: number
  title: string
  content: string
  kind?: number | string
  pinned?: number | string | boolean
  at: number
}

/** What everybody may read: news, and pages such as the terms. */
export default function announcements(exchange: Exchange): void {
  // The id decides the name and the form of the time. 300 gets createDate in milliseconds, 299
  // gets createTime as local time, and 297 gets createTime in milliseconds. An entry without a
  // kind has no classification field at all.
  const row = ({ id, title, content, kind, pinned, at }: News) => ({
    id,
    title,
    content,
    ...(kind !== undefined && { announcementClassification: kind }),
    isTop: pinned ?? '0',
    [id % 2 ? 'createTime' : 'createDate']: id % 3 ? localTime(at) : String(at),
  })

  // The place in the list gives the id and the age: the first seed is 300 and dated now, the
  // second 299 and three days old. Reordering the seeds therefore changes their ids.
  const news: News[] = seeds.map((seed, place) => ({
    ...{ id: 300 - place, at: exchange.now() - place * 3 * DAY },
    ...seed,
  }))
  // Goes on where the four seeds end: the first generated entry is 296, "New pair no. 42", with
  // the number 7 as its kind, and the last is 256, "New pair no. 2".
  while (news.length < 45)
    news.push({
      id: 300 - news.length,
      title: `New pair no. ${46 - news.length}`,
      content: '<p>Trading opens at noon.</p>',
      kind: news.length % 2 ? '6' : 7,
      at: exchange.now() - news.length * 3 * DAY,
    })

  exchange.post(
    '/uc/announcement/page',
    { session: 'none', form: ['pageNo', 'pageSize', 'lang'] },
    ({ form }) => ({ content: pageOf(news, form).map(row), totalElements: news.length }),
  )
  exchange.get('/uc/announcement/:id', { session: 'none' }, ({ params }) => {
    const found = news.find(({ id }) => String(id) === params.id)
    if (!found) throw refuse(404, 'There is no such announcement')
    // Local time replaces a createTime from the row. Entries with an even id carry createDate
    // beside it.
    return { ...row(found), createTime: localTime(found.at) }
  })
  exchange.get('/uc/cms/page/:key', { session: 'none' }, ({ params }) => {
    const { key = '' } = params
    // The own-property check keeps a key such as "constructor" from finding something inherited.
    // An unknown key is no error: it is answered with the key as title and null as content.
    const page = Object.hasOwn(pages, key) ? pages[key] : undefined
    return page ?? { title: key, content: null }
  })
}

/** Markup that tries to run scripts: the app must let none of it run. */
const hostile =
  '<script>document.title = "ran"</script><img src="x" alt="" onerror="document.title = \'ran\'"><a href="javascript:document.title=1" onclick=document.title=1>Details</a>'

const seeds: Omit<News, 'id' | 'at'>[] = [
  {
    ...{ title: 'Fees from May on', kind: '10', pinned: 1 },
    content: `<h2>What changes</h2><p>Bonus = 10 USDT for the first trade.</p><table><tr><th>Level</th><th>Maker</th></tr><tr><td>VIP 1</td><td>0.08%</td></tr></table>${hostile}`,
  },
  {
    ...{ title: 'Deposits of SOL are open again', kind: 5 },
    content: '<p>Thank you for waiting.</p><p>Withdrawals &amp; deposits work as usual.</p>',
  },
  { title: 'Terms of Service, new version', kind: '13', content: '<p>They hold from next month.</p>' },
  { title: 'Office hours', content: '' },
]

/**
 * Has to stand above pages, which reads it while the module loads.
 */
const terms = `<h1>Terms of Service</h1><p>These terms hold between you and <b>Norvanta</b>. <a href="#fees">What it costs</a></p>
<h2>1. Your account</h2><p>Keep your password to yourself. Conversion = 1.02 of the market price.</p>
<blockquote>Trading is risky: you may lose all you put in.</blockquote>
<h2 id="fees">2. Fees</h2><table><tr><th>Market</th><th>Fee</th></tr><tr><td>Spot</td><td>0.1%</td></tr></table><hr>
<p>See <a href="https://norvanta.example/fees?contract=BTC">all fees</a>.</p>${hostile}`

const pages: Record<string, { title: string; content: string }> = {
  terms: { title: 'Terms of Service', content: terms },
  privacy: { title: 'Privacy Policy', content: '<p>We keep what the law asks us to keep.</p>' },
  'risk-disclosure': { title: 'Risk Disclosure', content: '<p>Prices may fall to nothing.</p>' },
  p2p_terms: { title: 'P2P Terms', content: '<p>Pay from an account in your own name.</p>' },
  fees: { title: 'Fees', content: '<p>Spot: 0.1%. Futures: 0.02% and 0.05%.</p>' },
  about: { title: 'About', content: '<p>An exchange for everybody.</p>' },
}
