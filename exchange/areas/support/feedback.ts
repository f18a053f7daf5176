/*
 * Takes in feedback, lists a person's own entries page by page and lets a control answer the
 * newest one. All entries share one list, newest first, which the answering relies on. Pictures
 * are uploaded beforehand: an entry names the upload's path, and the file is then also recorded
 * under the entry's number. One answered entry of the demo account is there from the start.
 */
import { refuse, type Exchange } from '../../exchange.ts'
import { drawPicture, filesOf } from '../../files.ts'
import { pageOf } from '../../paging.ts'
import type { Person } from '../../people.ts'
import { notify } from '../notifications/notices.ts'

interface Feedback {
  id: number
  person: Person
  title: string
  category: string
  remark: string
  imgUrl: string
  status?: number
  adminReply?: string
  replies?: Record<string, unknown>[]
  at: number
  updatedAt?: number
}

const DAY = 24 * 3_600_000
const categories = ['suggestion', 'bug', 'ui', 'performance', 'trading', 'deposit', 'account', 'other']

/** What people think of the exchange, and what came of it. */
export default function feedback(exchange: Exchange): void {
  const all: Feedback[] = []
  const files = filesOf(exchange)
  const utc = (ms: number) => new Date(ms).toISOString()

  exchange.post(
    '/uc/feedback',
    { session: 'needed', form: ['title', 'category', 'remark', 'contact', 'imgUrl', 'rating?'] },
    ({ person, form: { title = '', category = '', remark = '', imgUrl = '', rating } }) => {
      if (!categories.includes(category)) throw refuse(400, `category "${category}" is not known`)
      // May be left out; otherwise it is a single digit from 1 to 5, so '0' and '10' are refused.
      if (rating !== undefined && !/^[1-5]$/.test(rating)) throw refuse(400, `${rating} stars`)
      if (title === '' || remark === '') throw refuse(400, 'title and remark are needed')
      // Nothing is ever removed, so the length gives a fresh number. The entry made at set-up has
      // 1, so the first one sent in gets 2.
      const id = all.length + 1
      const file = files.stored.get(imgUrl)
      // An empty path means no picture. An unknown path has no owner, so it is refused just like
      // somebody else's upload.
      if (imgUrl !== '' && file?.owner !== person) throw refuse(400, `there is no upload "${imgUrl}"`)
      if (file) files.records.set(`feedback/${id}`, file)
      all.unshift({ id, person, title, category, remark, imgUrl, at: exchange.now() })
    },
  )
  exchange.get(
    '/uc/feedback/my',
    { session: 'needed', query: ['pageNo', 'pageSize'] },
    ({ person, query }) => {
      const own = all.filter((one) => one.person === person)
      // The person is taken out of the row and times become ISO text. Status and updatedAt are
      // left out until there is an answer, and status goes out as text.
      return {
        content: pageOf(own, query).map(({ person: _person, at, updatedAt, status, ...one }) => ({
          ...one,
          ...(status !== undefined && { status: String(status) }),
          createTime: utc(at),
          ...(updatedAt !== undefined && { updatedAt: utc(updatedAt) }),
        })),
        total: own.length,
      }
    },
  )
  /** { reply, status } answers what was sent last. */
  exchange.control('answer-feedback', ({ reply, status }) => {
    // The entry added at set-up guarantees that there is one, whoever it belongs to.
    const latest = all[0]!
    const content = reply as string
    Object.assign(latest, { adminReply: content, status: Number(status ?? 1), updatedAt: exchange.now() })
    // Earlier answers stay in this list, while adminReply holds just the latest.
    latest.replies = [...(latest.replies ?? []), { message: content, createTime: utc(exchange.now()) }]
    notify(exchange, latest.person, { title: 'We have read your feedback', action: '/feedback' })
  })

  const { demo } = exchange
  // Its number has to be 1, to fit the numbering by length and the record feedback/1 below.
  all.push({
    ...{
      id: 1,
      person: demo,
      title: 'Dark charts',
      category: 'ui',
      status: 2,
      adminReply: 'They are there now.',
    },
    ...{ remark: 'Charts at night are too bright.', imgUrl: '/upload/private/old.png' },
    ...{ at: exchange.now() - 40 * DAY, updatedAt: exchange.now() - 12 * DAY },
  })
  // Drawn when somebody looks: most runs never do.
  files.records.set('feedback/1', {
    type: 'image/png',
    owner: demo,
    get content() {
      return drawPicture()
    },
  })
}
