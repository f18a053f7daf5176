/*
 * Holds a mailbox for each person and serves it as a list, as single letters and for deletion. At
 * start it fills the demo account's box and registers the attached files under the letters' ids.
 * The routes work on the same arrays and letters, so a read mark or a deletion shows in the next
 * list.
 */
import { refuse, type Exchange } from '../../exchange.ts'
import { drawPicture, filesOf, writePdf } from '../../files.ts'
import { pageOf } from '../../paging.ts'
import type { Person } from '../../people.ts'

const DAY = 24 * 3_600_000
interface Letter {
  id: number
  title?: string
  content: string
  category?: string
  media?: 'PHOTO' | 'DOCUMENT'
  read: boolean
  at: number
}

/** What the exchange writes to its customers. */
export default function messages(exchange: Exchange): void {
  const boxes = new Map<Person, Letter[]>()
  // Creates the box on first use and returns the stored array itself, not a copy. Map.set returns
  // the map, which allows the get after it.
  const boxOf = (person: Person) => boxes.get(person) ?? boxes.set(person, []).get(person)!

  // The names of some fields depend on the id: letter 1 has mediaId, isRead and createTime, letter
  // 2 has media_id, status and sendTime. Absent titles and categories are left out altogether.
  const row = ({ id, title, content, category, media, read, at }: Letter) => ({
    id,
    ...(title !== undefined && { title }),
    content,
    ...(category !== undefined && { category }),
    ...(media && (id % 2 ? { mediaId: id, mediaKind: media } : { media_id: String(id), media_kind: media })),
    ...(id % 2 ? { isRead: read ? 1 : 0 } : { status: read ? 1 : 0 }),
    [id % 2 ? 'createTime' : 'sendTime']: new Date(at).toISOString(),
  })
  exchange.post(
    '/uc/message/list',
    { session: 'needed', form: ['pageNo', 'pageSize'] },
    ({ person, form }) => ({ records: pageOf(boxOf(person), form).map(row) }),
  )
  // Looks only in the person's own box, so another person's id is refused like an unknown one.
  const find = (person: Person, id: string | undefined): Letter => {
    const letter = boxOf(person).find((one) => String(one.id) === id)
    if (!letter) throw refuse(404, 'No such message')
    return letter
  }
  exchange.post('/uc/message/detail', { session: 'needed', form: ['id'] }, ({ person, form }) => {
    const letter = find(person, form.id)
    // Opening a letter marks it as read, before the row is built, so the answer already says so.
    letter.read = true
    return row(letter)
  })
  exchange.post('/uc/message/delete', { session: 'needed', form: ['id'] }, ({ person, form }) => {
    const box = boxOf(person)
    // find throws for an unknown id before splice runs; otherwise an index of -1 would remove the
    // last letter.
    box.splice(box.indexOf(find(person, form.id)), 1)
  })

  const { demo } = exchange
  const box = boxOf(demo)
  // Ids count up from 1 in the order of these calls, and letters are added from newest to oldest.
  const add = (daysAgo: number, letter: Partial<Letter> & { content: string }) =>
    box.push({ id: box.length + 1, read: false, at: exchange.now() - daysAgo * DAY, ...letter })
  const files = filesOf(exchange).records
  add(0.1, {
    ...{ title: 'Your account statement', category: 'SYSTEM', media: 'DOCUMENT' },
    content: '<p>The statement of last month is attached.</p>',
  })
  // The number must equal the id of the letter just added. A letter inserted ahead of it would
  // shift the ids and part the file from its letter.
  files.set('message/1', { type: 'application/pdf', content: writePdf('Account statement'), owner: demo })
  add(1, {
    ...{ title: 'A card for you', category: 'Promotions ', media: 'PHOTO' },
    content: 'The <b>Norvanta</b> card is here. This is what it looks like.',
  })
  files.set('message/2', {
    type: 'image/png',
    owner: demo,
    // A getter, so the picture is drawn when somebody reads it and not at start.
    get content() {
      return drawPicture(480, 320, [20, 60, 52], [14, 24, 30])
    },
  })
  add(2, {
    ...{ title: 'Was this you?', category: 'SECURITY' },
    content: 'Your account was opened on a new device. If it was not you, change your password.',
  })
  add(4, { content: 'Deposits of <b>TRX</b> are open again.', category: 'trading', read: true })
  add(9, { title: 'Survey', category: 'NEWS', content: 'How do you like the app?', read: true })
  // Tops the box up to 120 letters. With five there already, the first is "Market letter 115" from
  // 35 days ago, and the last is number 1 from 833 days ago.
  while (box.length < 120)
    add(box.length * 7, {
      ...{ title: `Market letter ${120 - box.length}`, category: 'TRADING', read: true },
      content: 'What moved the markets this week.',
    })
}
